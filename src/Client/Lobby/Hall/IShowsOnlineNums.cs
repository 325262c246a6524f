namespace Lumora.Client.Lobby;

/// <summary>A window that shows online counts.</summary>
public interface IShowsOnlineNums
{
    void UpdateOnlineNums();
}

namespace Lumora.Client.Lobby;

/// <summary>The lobby's interface for other features.</summary>
public interface IHallView
{
    void UpdateOnlineNums();
    void ReopenFromBack();
    void UpdateAppGuide();
    void UpdateRed();
    void UpdateLeft();
}

namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class CreateFriendRoomWindow : BaseWindow
{
    public void SendMsg(bool located) { }
}

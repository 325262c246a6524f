namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class SelectAvatarWindow : BaseWindow
{
    public void ChangeAvatar(string path) { }
}

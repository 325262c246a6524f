namespace Lumora.Client.Lobby;

/// <summary>A test window whose one button writes to the log. Only the gallery opens it.</summary>
public sealed class MyInfoWindow : BaseWindow
{
    void OnClickBtn() => Log.Debug("OnClick MyInfoWindow");
}

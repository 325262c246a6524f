namespace Lumora.Client.Samples;

/// <summary>Windows of the lobby.</summary>
static class LobbySamples
{
    [WindowSample("SettingWindow")] static void Settings() => App.WindowManager.Open(WindowConst.SettingWindow);
    [WindowSample("FriendRoomWindow")] static void Friends() => App.WindowManager.Open(WindowConst.FriendRoomWindow);
    [WindowSample("JoinRoomWindow")] static void Keypad() => App.WindowManager.Open(WindowConst.JoinRoomWindow);
}

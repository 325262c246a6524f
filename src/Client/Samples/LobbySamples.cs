namespace Lumora.Client.Samples;

/// <summary>Windows of the lobby.</summary>
static class LobbySamples
{
    [WindowSample("SettingWindow")] static void Settings() => App.WindowManager.Open(WindowConst.SettingWindow);
    [WindowSample("FriendRoomWindow")] static void Friends() => App.WindowManager.Open(WindowConst.FriendRoomWindow);
    [WindowSample("HallView")]
    static void OlderLobby()
    {
        PlayerInfoMgr.Instance.loginData.UseNewHall = false;
        Templates.Instantiate("HallView", Stage.Current.FindTag("UICanvas")!.Transform.Find("Ground"));
    }

    [WindowSample("JoinRoomWindow")] static void Keypad() => App.WindowManager.Open(WindowConst.JoinRoomWindow);
}

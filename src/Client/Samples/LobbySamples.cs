/*
 * Shows the lobby in its newer and older forms, and the windows reached from it. ShowLobby fills
 * the login data, registers the hall controller and creates the background and the view. Variants
 * set their special state before calling it, or act on the finished view afterwards. They share
 * the login data and GameContext, so what one sets stays until another overwrites it.
 */
namespace Lumora.Client.Samples;

/// <summary>Windows of the lobby.</summary>
static class LobbySamples
{
    [WindowSample("SettingWindow")]
    static void Settings() => App.WindowManager.Open(WindowConst.SettingWindow);

    [WindowSample("FriendRoomWindow")]
    static void Friends()
    {
        (GameContext.loginSuccess, GameContext.Uid) = (true, (int)SampleTable.Own);
        App.WindowManager.Open(WindowConst.FriendRoomWindow);
    }

    [WindowSample("FriendRoomWindow", "open to friends, a seat kept elsewhere")]
    static void OpenFriends()
    {
        // The signs are set before the window opens, so it starts with them.
        ShowFriendSigns();
        Friends();
    }

    [WindowSample("NewHallView")]
    static void Lobby() => ShowLobby("荔湾阿梅", 1);

    [WindowSample("NewHallView", "a long name, large sums")]
    static void RichLobby()
    {
        ShowLobby("东山口最会打麻将的老街坊陈伯", 98_765);
        // The lobby listens once it has settled.
        App.ViewManager.GetView<NewHallView>(ViewConst.Hall)!.InvokeLater(OfferPack, 1);
    }

    /// <summary>
    /// Sends the pack as a server message in JSON. Three braces mark an inserted value in this
    /// string, so the single braces of the JSON stay as text. The end time is one hour after the
    /// present server time.
    /// </summary>
    static void OfferPack() =>
        App.MessageCenter.Dispatch(
            HttpMsg.GifePackage,
            $$$"""{"code":0,"data":{"giftType":{{{PayKind.GiftPack}}},"giftId":{{{(int)ReChargeType.FIRST}}},"giftData":{{{PlayerInfoMgr.ServerSeconds + 3600}}}}}"""
        );

    /// <summary>
    /// Wealth multiplies each sum: 1 gives 1,286,000 coins and 98,765 gives 127,011,790,000, which
    /// needs a long.
    /// </summary>
    static void ShowLobby(string name, long wealth)
    {
        var login = PlayerInfoMgr.Instance.loginData;
        (GameContext.loginSuccess, GameContext.Uid) = (true, (int)SampleTable.Own);
        (login.userInfo.nickname, login.userInfo.avatarUrl) = (name, SamplePictures.Face());
        login.wallet.Set(RewardType.Coin, 1_286_000 * wealth);
        login.wallet.Set(RewardType.Diamond, 1280 * wealth);
        login.wallet.Set(RewardType.Ticket, 66 * wealth);
        login.wallet.Set(RewardType.Bean, 3450 * wealth);
        login.sw = new() { shareOpen = 1 };
        login.fc.freeGold = 1;
        App.SignManager.signInfo = new() { isopen = true };
        login.SetFcHallCards("[[1,29,2,15],[29,2]]");
        // Registered first, because the next line uses the current hall model without a null
        // check.
        App.ControllerManager.Register<HallController>(ControllerConst.Hall);
        HallModel.Current!.UpdateHallLeftBtnIDDict("3:1,2:2,8:3,9:4,1:5,6:6");
        GameUtils.SetLocalStorage(LocalStorageKey.IsOpenNewDressWindow, "1");
        var ground = SampleCanvas.Ground;
        // The background is added before the view, so it comes earlier among the children of the
        // ground.
        Templates.Instantiate("NewHallBg", ground);
        Templates.Instantiate<NewHallView>("NewHallView", ground).UpdateLeft();
    }

    [WindowSample("NewHallView", "open to friends")]
    static void OpenLobby()
    {
        ShowFriendSigns();
        Lobby();
    }

    /// <summary>
    /// Marks the game as open and takes a guest seat in another one. Callers run it before they
    /// build their window or lobby.
    /// </summary>
    static void ShowFriendSigns()
    {
        var game = Stage.Current.Single<OpenGame>();
        game.IsOpen = game.IsInNewNetwork = true;
        GuestSeat.Take(new(new("http://192.168.1.5:9100"), 123456, "小茶壶"), GuestSeat.LongestAbsence);
    }

    [WindowSample("NewHallView", "new year")]
    static void NewYearLobby()
    {
        // Set before the lobby is built, so the view is created with the new year configuration
        // present.
        SpecialConfigMgr.Instance.SetNewYear(Json.Parse("""{"channel": "official", "order": 1, "endTime": 4102444800, "gray": 9}""")!);
        Lobby();
    }

    [WindowSample("NewHallView", "sign-in guide")]
    static void SignInGuide()
    {
        // Here the lobby comes first, since the guide is shown on the existing view.
        Lobby();
        App.ViewManager.GetView<NewHallView>(ViewConst.Hall)!.UpdateQDGuide(null);
    }

    [WindowSample("NewHallBgGyro")]
    static void GyroScenery() => Templates.Instantiate("NewHallBgGyro", SampleCanvas.Ground);

    [WindowSample("HallView")]
    static void OlderLobby()
    {
        var login = PlayerInfoMgr.Instance.loginData;
        // Switched off before the older view is created, as for the level map.
        login.UseNewHall = false;
        (login.userInfo.nickname, login.userInfo.avatarUrl) = ("荔湾阿梅不打烊茶楼", SamplePictures.Face());
        login.wallet.Set(RewardType.Coin, 987_654_321);
        login.wallet.Set(RewardType.Bean, 3450);
        Templates.Instantiate("HallView", SampleCanvas.Ground);
    }

    [WindowSample("JoinRoomWindow")]
    static void Keypad() => App.WindowManager.Open(WindowConst.JoinRoomWindow);

    [WindowSample("JoinRoomWindow", "an invitation that was declined")]
    static void CopiedInvitation()
    {
        App.Http.initServer("http://127.0.0.1:9100/server1/");
        // The invitation must be on the clipboard before the keypad opens. It names a different
        // server from the one set above.
        Stage.Current.Host.System.Clipboard = Invitation.Write(
            "东山口最会打麻将的老街坊陈伯邀请你打推倒胡 房号：123456（8局）",
            "4人",
            "http://192.168.1.5:9100/share/share_6.html?"
        );
        Keypad();
    }
}

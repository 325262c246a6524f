namespace Lumora.Client.Lobby;

/// <summary>Entry pop-ups and the server's notices.</summary>
public sealed partial class NewHallView
{
    static readonly PopWindowType[] greetings =
    [
        PopWindowType.RealNameWindow,
        PopWindowType.NoviceWelfareWindow,
        PopWindowType.SignWindow,
        PopWindowType.TimedOnlineRewardWindow,
        PopWindowType.RechargeWindow,
        PopWindowType.NoticeWindow,
        PopWindowType.FirePowerHzslWindow,
        PopWindowType.CarnivalTaskWindow,
    ];

    public RunHintWindow runHintWindow = null!;

    bool checkPopNotice;

    /// <summary>After a friend-room match the friend panel opens, and the pop-ups wait until it closes.</summary>
    void ShowGuide()
    {
        quickEffect.SetActive(true);
        if (GameUtils.CheckOpenFriendRoom() && GameUtils.isFriendRoomOpen())
        {
            checkPopNotice = true;
            OnCreateRoom();
        }
        else
            StartGreetings(greetings);
        App.AppGuideManager.GetAppGuideInfo();
    }

    /// <summary>Registers the entry pop-ups, each with a short time to become due; the list order is their priority.</summary>
    static void StartGreetings(IEnumerable<PopWindowType> types)
    {
        foreach (var type in types)
            App.PopWindowManager.RegisterActivity(type);
        App.PopWindowManager.StartCountDown(PopWindowManager.MaxWaitTime);
        MahjongHttpCmd.GetNewUserAwardInfo();
        TimedOnlineRewardMgr.Instance.CheckAutoPop();
        App.NoticeManager.CheckPopNotice(true);
        App.SignManager.CheckPop();
        MahjongHttpCmd.GiftPackage();
    }

    /// <summary>Greets a player who is in the lobby at midnight as if he had just entered it, once he has closed all windows.</summary>
    public void GreetNewDay()
    {
        UpdateRed(); // a notice may begin with the day
        StartGreetings(greetings);
    }

    /// <summary>Once on each device, and not in a new account's first lobby.</summary>
    static void OfferNewDress()
    {
        if (GameUtils.GetLocalStorage(LocalStorageKey.IsOpenNewDressWindow) != "")
            return;
        if (Login.isNew && GameUtils.GetLocalStorage(LocalStorageKey.IsOpenNewHallView) == "")
        {
            GameUtils.SetLocalStorage(LocalStorageKey.IsOpenNewHallView, "1");
            return;
        }
        App.PopWindowManager.Greet(
            PopWindowType.NewDressWindow,
            () =>
            {
                GameUtils.SetLocalStorage(LocalStorageKey.IsOpenNewDressWindow, "1");
                Statistic.SkinNewsShown();
            }
        );
    }

    // ---- a new player's welfare ----

    void ReceiveInfo(object? data)
    {
        var info = Json.Parse(data).Get("data").Object("active_info");
        NoviceWelfareWindow.active_info = info;
        App.WindowManager.GetWindow<NoviceWelfareWindow>(WindowConst.NoviceWelfareWindow)?.ReceiveInfo();
        if (info == null)
            return;
        // The day that it is for the player, and for each of the seven whether it was claimed.
        const int Week = 7;
        var days = (info.Get("res") as JsonArray ?? []).Select(day => day.AsInt()).ToArray();
        var now = days.FirstOrDefault();
        var all = Enumerable.Range(1, Week).All(IsClaimed);
        ShowRedPoint(EHallLeftBtnID.NoviceWelfare, Enumerable.Range(1, Math.Clamp(now, 0, Week)).Any(day => !IsClaimed(day)));
        isNoviceWelfareBtnNotVisible = info.Text("isopen") != "true" || now >= Week && all;
        if (!isNoviceWelfareBtnNotVisible)
            GreetOnceADay();
        UpdateLeft();

        bool IsClaimed(int day) => day < days.Length && days[day] == 1;
    }

    static void GreetOnceADay()
    {
        var now = PlayerInfoMgr.ServerSeconds;
        if (Login.isNew || !GameUtils.CheckIsAnotherDay(StoredTime.Get(LocalStorageKey.NoviceWelfare, now), now))
            return;
        App.PopWindowManager.Greet(
            PopWindowType.NoviceWelfareWindow,
            () =>
            {
                StoredTime.Set(LocalStorageKey.NoviceWelfare, PlayerInfoMgr.ServerSeconds);
                // It stands in for the sign-in, whose answer may have been the first.
                App.PopWindowManager.End(PopWindowType.SignWindow);
            }
        );
    }

    // ---- notices of the server ----

    void CheckBroad()
    {
        Log.Debug(" :: NewHallView . CheckBroad - 1 ");
        runHintWindow.ShowWindow(false);
        if (App.ControllerManager.GetController<BroadCastController>(ControllerConst.BroadCast) is not { } news)
            return;
        Log.Debug(" :: NewHallView . CheckBroad - 2  broad.Clear() ");
        news.Clear();
        Log.Debug(" :: NewHallView . CheckBroad - 3  broad.InitData() ");
        news.DelayInitData(1);
    }

    /// <summary>Offers to withdraw a requested deletion of the account, or says once that it was done.</summary>
    static void ShowDeletionNotice()
    {
        const string Told = "ToldOfDeletion";
        if (Login.ds != "")
        {
            Login.ds = "";
            GameUtils.ShowSmallPopTips(
                PopUpType.NORMAL,
                "该账号已申请注销，7日冻结期满将注销此账号。确定要撤回注销申请吗？",
                sureCallBack: () => MahjongHttpCmd.CancelDestroyAccount("", ""),
                cancelCallBack: () => { },
                sureLabel: "撤回申请",
                cancelLabel: "仍要注销"
            );
        }
        else if (Login.followsDeletion && GameUtils.GetPlayerLocalStorage(Told) == "")
        {
            GameUtils.SetPlayerLocalStorage(Told, "1");
            SmallPopWindow.ShowNotice("您原来的账号已按您的申请注销，现在使用的是新账号。", "知道了", () => { });
        }
    }
}

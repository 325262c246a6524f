/*
 * Sets up the lobby in numbered steps, from the buttons, icons and listeners in Init_1 to the last
 * offers and the timing report in Init_11. The order matters: the icons must exist before an
 * answer can reach the listeners, and the old pop-up queue must be emptied before Init_8 fills it
 * through ShowGuide. Many steps only send a request or start a check, and the result arrives later
 * through a listener or a callback. ReopenFromBack repeats some of those requests when the player
 * returns.
 */
namespace Lumora.Client.Lobby;

/// <summary>The steps of the set-up, in the order in which they run.</summary>
public sealed partial class NewHallView
{
    const float QuietDownload = 3,
        LongScreenBar = 1.1f;

    (string Name, MessageDelegate Call)[] Listeners =>
        [
            (HttpMsg.HttpServerInfo, OnServerInfo),
            (EventConst.UpdateNickName, OnUpdateNickName),
            (EventConst.UpdateAvatar, OnUpdateAvatar),
            (HallMsg.QUICK_START_GAME, OnQuickStartHandler),
            (HttpMsg.GET_NEW_USER_AWARD_INFO, ReceiveInfo),
            (EventConst.GetReliefData, UpdateWelfareCenterRedPoint),
            (EventConst.GetFreeGoldData, UpdateFreeGoldRedPoint),
            (EventConst.UpdateOnlineRewardData, CheckOnlineRewardIcon),
            (EventConst.UpdateRechargeIcon, UpdateRechargeIcon),
            (HttpMsg.GifePackage, OnGifePackage),
            (EventConst.UpdateHallLeft, OnUpdateLeft),
            (EventConst.ShowCarnivalIconRedPoint, OnShowCarnivalIconRedPoint),
            (EventConst.NOBLE_DATA_UPDATE, OnNobleDataUpdate),
            (EventConst.NEW_YEAR_UPDATE, OnNewYearUpdate),
            (SocketMsg.SocketConfigChange, OnConfigChange),
        ];

    void Init_1()
    {
        ShowOpenAnimate();
        InitCardGroup();
        TimerManager.Instance.doLoop(1000, OpenNobleMainWindowAndDisplayLevelUpAnimationIfNeed);
        InitNobleBtn();
        // Fills the icons dictionary, which handlers such as ReceiveInfo and UpdateRechargeIcon
        // index directly. Without the entries they would throw, so this comes before the listeners
        // are added.
        InitLeftBtnViewData();
        HideMore();
        App.AppGuideManager.SetIsRequstAward(false);
        // Must stay ahead of ShowGuide in Init_8, or it would drop the greetings registered there.
        App.PopWindowManager.ClearActivities();
        NewSkinMgr.Instance.ShowHallTips(true);
        var messenger = WeChatController.Instance.IsWeChatAppInstalled();
        Log.Debug($"微信是否安装：{messenger}");
        // Any one of the three is enough to hide the button: no messenger installed, sharing
        // switched off, or the OPPO channel.
        if (!messenger || !GameUtils.isShareOpen() || Android.GetChannel() == AndroidChannel.OPPO)
            ShareBtn.SetActive(false);
        uidText.Value = Login.userInfo.nickname;
        idText.Value = $"ID {GameContext.Uid}";
        App.LevelManager.InitLevelInfo();
        foreach (var (name, call) in Listeners)
            App.MessageCenter.AddListener(name, call);
    }

    void Init_2()
    {
        App.NoticeManager.GetRealNameInfo();
        CarnivalMgr.Instance.PullInfo(false);
        UpdateRed();
        ShowQuickStartType();
        ConfigCenter.Instance.GetConfigByName(ConfigConst.AppFunction, OnAppFunction);
        OnUpdateAvatar(null);
        CheckJoinFriendRoom();
        RateManager.Instance.CheckShowRate();
    }

    void OnAppFunction(string text)
    {
        // The configuration may arrive after the lobby has been closed, when its buttons must no
        // longer be touched.
        if (!this.IsAlive())
            return;
        if (Json.Parse(text).FirstItem("data") is JsonObject functions)
        {
            // Only an explicit number 0 hides the notice button. The check of the kind keeps a
            // missing or non-numeric entry from counting as 0.
            if (functions.Get("openAppActivityCenter").Is(JsonValueKind.Number) && functions.Int("openAppActivityCenter") == 0)
                NoticeBtn.SetActive(false);
            if (functions.Int("zhiBo") != 0)
                UpdateLeft();
        }
        // Runs even when the text held no entry, so the bottom buttons are placed in either case.
        ResetDownBtnPos();
    }

    void Init_3() => CheckGetAppGuideCoin();

    void Init_4() => App.AppGuideManager.GetMinGoldPaid();

    void Init_5()
    {
        CheckRecordWindow();
        QuickStartNewMgr.Instance.reset(true);
        App.AlmsMgr.GetReliefInfo();
    }

    void Init_6() => AskForFreeCoins();

    /// <summary>
    /// Asks under the same condition that lets the FreeGold icon show, so no request goes out for
    /// an icon that would stay hidden.
    /// </summary>
    static void AskForFreeCoins()
    {
        if (GameUtils.isShareOpen() && Login.fc.freeGold == 1)
            App.FreeGoldMgr.GetFreeGoldInfo();
    }

    /// <summary>Asks again for the daily rewards, whose icons would be missing if the first answers were lost with the connection.</summary>
    public override void ReopenFromBack()
    {
        base.ReopenFromBack();
        CarnivalMgr.Instance.PullInfo(false);
        AskForFreeCoins();
        App.SignManager.ReqSignInfo();
        MahjongHttpCmd.GetNewUserAwardInfo();
    }

    void Init_7() => UpdateLeft();

    void Init_8()
    {
        // Either starts the greetings, which send their own requests, or opens the friend panel
        // and leaves checkPopNotice set for later.
        ShowGuide();
        MahjongHttpCmd.GetMyInfo();
        ReportSettings();
    }

    static void ReportSettings()
    {
        Tell(Statistic.Setting.Music, LocalStorageKey.MusicOn);
        Tell(Statistic.Setting.Sound, LocalStorageKey.SoundOn);
        Tell(Statistic.Setting.SecondVoice, LocalStorageKey.LocalLanguage2);
        Tell(Statistic.Setting.EnlargedDiscard, LocalStorageKey.ZoomEnable);
        Tell(Statistic.Setting.Slide, LocalStorageKey.SlideOn);
        Tell(Statistic.Setting.Effects, LocalStorageKey.EffectEnable);
        Tell(Statistic.Setting.Arms, LocalStorageKey.HandOn);
        // The gender comes from the account and not from a stored switch, so it is compared here
        // instead of going through Tell.
        Statistic.SettingState(Statistic.Setting.Male, Login.userInfo.gender == UserInfo.Male);
        Tell(Statistic.Setting.Vibration, LocalStorageKey.Vibrate);

        static void Tell(Statistic.Setting setting, string key) => Statistic.SettingState(setting, App.LocalStorage.GetBool(key));
    }

    void Init_9() { } // only lets a frame pass

    void Init_10()
    {
        CheckBroad();
        ShowDeletionNotice();
        AndroidVersionManager.RepeatOffer();
        // The pointing hand shows until "1" is stored under the quick start key.
        var known = GameUtils.GetLocalStorage(LocalStorageKey.ClickQuickStart) == "1";
        finger.SetActive(!known);
        Log.Debug(known ? "隐藏手0" : "显示手0");
        App.FanDesMgr.InitFanDes();
        GameUtils.GetBatteryLevel();
        App.BagManager.ReqInitData(3);
        TimedOnlineRewardMgr.Instance.CheckPullData(true);
        // New accounts are left out, as are lobbies without friend rooms and runs in which the
        // download has already been started.
        if (!Login.isNew && GameUtils.isFriendRoomOpen() && Shared.NeedCheckDownloadSilence)
            InvokeLater(DownloadQuietly, QuietDownload);
        App.FirePowerMgr.CheckShowSupplyCoinWindow(0.3f);
        ConfigCenter.Instance.GetConfigByName(ConfigConst.AppShopConfig, _ => { });
        App.TicketMgr.ChekcTicketFirstBuy(0.3f);
    }

    void DownloadQuietly()
    {
        Log.Debug("CheckDownloadAbSilence downloadstart");
        // Cleared when the download starts, not when it ends, so a lobby built in the meantime
        // does not schedule a second one.
        Shared.NeedCheckDownloadSilence = false;
        AssetBundleMgr.Instance.CheckDownloadAbSilence(
            [AssetBundleName.ClubHall],
            this,
            () => Log.Debug("CheckDownloadAbSilence downloadEnd")
        );
    }

    void WidenBottomBar() => App.DisplayUtils.WidenOnLongScreen(downBgRectTransform, LongScreenBar);

    void Init_11()
    {
        App.PopWindowManager.HandlePushMessage(); // the greetings wait until it is read
        CarnivalTaskMgr.Instance.PopWindow();
        CombineMgr.Instance.CheckShowCombineTips();
        HandleMore();
        OfferNewDress();
        UserClothMgr.Instance.OnRefresh(null, true);
        WidenBottomBar();
        // Greys the lobby as it stands now. Icons that may appear later are greyed one by one
        // through GreyIfAsked.
        if (GameUtils.Gray)
            App.DisplayUtils.SetGray(Object);
        // Stopped before it is read, so the statistic and the log give the same time.
        stopWatch.Stop();
        Statistic.HallViewInit(stopWatch.ElapsedMilliseconds.ToString());
        Log.Debug($"性能监测 NewHallView初始化耗时：{stopWatch.ElapsedMilliseconds}");
    }
}

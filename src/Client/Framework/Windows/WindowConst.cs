namespace Lumora.Client.Framework;

/// <summary>Window keys (also the names of their templates and objects) and per-window settings.</summary>
public static class WindowConst
{
    public const string RoleInfoWindow = "NewRoleInfoWindow",
        OlderRoleInfoWindow = "RoleInfoWindow",
        SkinInfoWindow = "NewSkinInfoWindow",
        SettingWindow = "SettingWindow",
        MatchWindow = "MatchWindow",
        NewMatchWindow = "NewMatchWindow",
        StartEffWindow = "StartEffWindow",
        DisbandVote = "DisbandVoteWindow",
        GameLiuShui = "GameLiuShuiWindow",
        GameLiuShuiOld = "GameLiuShuiOldWindow",
        GameLiuShuiOld2 = "GameLiuShuiOldWindow2",
        GameLiuShuiMultiHuWindow = "GameLiuShuiMultiHuWindow",
        LevelTargetWindow = "LevelTargetWindow",
        LevelResultWindow = "LevelResultWindow",
        ChangeSceneWindow = "ChangeSceneWindow",
        GameMenuWindow = "GameMenuWindow",
        TipsWindow = "TipsWindow",
        NewTipsWindow = "NewTipsWindow",
        SmallPopWindow = "SmallPopWindow",
        SmallPopWindow2 = "SmallPopWindow2",
        SmallPopWindow3 = "SmallPopWindow3",
        SmallPopTipsWindow = "SmallPopTipsWindow",
        OtherLoginWindow = "OtherLoginWindow",
        GameLegalWindow = "GameLegalWindow",
        PayLegalWindow = "PayLegalWindow",
        LogoutWindow = "LogoutWindow",
        LegalCheckWindow = "LegalCheckWindow",
        RuleWindow = "RuleWindow",
        ToastWindow = "ToastWindow",
        NetToastWindow = "NetToastWindow",
        GetLifeWindow = "GetLifeWindow",
        VersionUpdateView = "VersionUpdateView",
        HallMainWindow = "HallMainWindow",
        NewHallMainWindow = "NewHallMainWindow",
        GameRuleWindow = "GameRuleWindow",
        AlmsWindow = "AlmsWindow",
        GoldBrokenWindow = "GoldBrokenWindow",
        ClaimReward = "RewardWindow",
        RequstMaskWindow = "RequstMaskWindow",
        Result = "ResultWindow",
        NewResult = "NewResultWindow",
        Result2Player = "Result2PlayerWindow",
        ShowGhost = "GameShowGhost",
        Kaima = "KaimaView",
        LiuJuWindow = "LiuJuWindow",
        RealNameWindow = "RealNameWindow",
        ResultDetailWindow = "ResultDetailWindow",
        CreateFriendRoomWindow = "CreateFriendRoomWindow",
        JoinRoomWindow = "JoinRoomWindow",
        RoundResult = "RoundResultWindow",
        RoundKaiMa = "RoundKaiMaWindow",
        JihuKaima = "JihuKaima",
        FinalResult = "FinalResultWindow",
        FriendRule = "FriendRuleWindow",
        ChatWindow = "ChatWindow",
        ChatInterEmoWindow = "ChatInterEmoWindow",
        Invitation = "InvitationWindow",
        VoiceChat = "VoiceChatWindow",
        FeedBack = "FeedBackWindow",
        FreeGoldWindow = "FreeGoldWindow",
        HistoryRecord = "HistoryRecordWindow",
        HistoryRecordDetail = "HistoryRecordDetailWindow",
        HistoryRecordLiuShui = "HistoryRecordLiuShuiWindow",
        UnlockTotalScore = "UnlockTotalScoreWindow",
        ExtendRoundApply = "ExtendRoundApplyWindow",
        SvrBoardWindow = "SvrBoardWindow",
        GetCoinWindow = "GetCoinWindow",
        Record = "RecordWindow",
        BindAccountWindow = "BindAccountWindow",
        AppGuideAwardWindow = "AppGuideAwardWindow",
        AppGuideLoginWindow = "AppGuideLoginWindow",
        AndroidUpdateWindow = "AndroidUpdateWindow",
        GPSMapWindow = "GPSMapWindow",
        CaiShenJiangLinWindow = "CaiShenJiangLinWindow",
        MiniGoldAwardWindow = "MiniGoldAwardWindow",
        ResetNickNameWindow = "ResetNickNameWindow",
        SelectAvatarWindow = "SelectAvatarWindow",
        BigAvatarWindow = "BigAvatarWindow",
        ShopWindow = "ShopWindow",
        ShopBuyWindow = "ShopBuyWindow",
        BagWindow = "BagWindow",
        Hint = "HintWindow",
        ScmjChangeCard = "ScmjChangeCardWindow",
        ScmjChangeCardAni = "ScmjChangeCardAni",
        ScmjMissCardType = "ScmjMissCardTypeWindow",
        ScmjResult = "ScmjResultWindow",
        ScmjRoundResult = "ScmjRoundResultWindow",
        ScmjFinalResult = "ScmjFinalResultWindow",
        ScmjRoundChaJiao = "ScmjRoundChaJiaoWindow",
        BrokeBuyWindow = "BrokeBuyWindow",
        BrokeExchangeWindow = "BrokeExchangeWindow",
        DisclaimerWindow = "DisclaimerWindow",
        NoticeWindow = "NoticeWindow",
        UpdateNoticeWindow = "UpdateNoticeWindow",
        FanShuangGuiWindow = "FanShuangGuiWindow",
        ZuoPaiTuiDaoHuWindow = "ZuoPaiTuiDaoHuWindow",
        CzmjFanWindow = "CzmjFanWindow",
        CzmjBXPFanWindow = "CzmjBXPFanWindow",
        RuleHelpWindow = "RuleHelpWindow",
        SignWindow = "SignWindow",
        SelectCategoryWindow = "SelectCategoryWindow",
        NoviceWelfareWindow = "NoviceWelfareWindow",
        LogoutPhoneWindow = "LogoutPhoneWindow",
        RunHint = "RunHintWindow",
        BigWinShareWindow = "BigWinShareWindow",
        WelfareCenterWindow = "WelfareCenterWindow",
        GameStartWindow = "GameStartWindow",
        TimedOnlineRewardWindow = "TimedOnlineRewardWindow",
        DownloadAbProgressWindow = "DownloadAbProgressWindow",
        FriendRoomWindow = "FriendRoomWindow",
        GameResurrectionWindow = "GameResurrectionWindow",
        GameResurrectionWindowOld = "GameResurrectionWindowOld",
        GameResurrectionConfirmWindow = "GameResurrectionConfirmWindow",
        NoLoseWindow = "NoLoseWindow",
        DoubleWindow = "DoubleWindow",
        CardRecordWindow = "CardRecordWindow",
        CardRecordUseWindow = "CardRecordUseWindow",
        CardRecordBuyWindow = "CardRecordBuyWindow",
        AdvancedRechargeWindow = "AdvancedRechargeWindow",
        FirstRechargeWindow = "FirstRechargeWindow",
        GratiaRechargeWindow = "GratiaRechargeWindow",
        CrazyRechargeWindow = "CrazyRechargeWindow",
        FirePowerWindow = "FirePowerWindow",
        FirePowerHzslWindow = "FirePowerHzslWindow",
        GetGoldWindow = "GetGoldWindow",
        PreviewWindow = "PreviewWindow",
        CarnivalWindow = "CarnivalWindow",
        GoldToGoldenBeanWindow = "GoldToGoldenBeanWindow",
        CarnivalEntranceWindow = "CarnivalEntranceWindow",
        CarnivalRuleWindow = "CarnivalRuleWindow",
        CarnivalRewardListWindow = "CarnivalRewardListWindow",
        CarnivalRecordWindow = "CarnivalRecordWindow",
        FillAddressWindow = "FillAddressWindow",
        CarnivalExchangeFailWindow = "CarnivalExchangeFailWindow",
        CarnivalTipsWindow = "CarnivalTipsWindow",
        CarnivalReceiveGoldenBeanWindow = "CarnivalReceiveGoldenBeanWindow",
        CarnivalEditPhoneCodeWindow = "CarnivalEditPhoneCodeWindow",
        AddressSelectWindow = "AddressSelectWindow",
        CarnivalAddressWindow = "CarnivalAddressWindow",
        CarnivalRewardHistoryWindow = "CarnivalRewardHistoryWindow",
        CarnivalConfirmReceiverInfoWindow = "CarnivalConfirmReceiverInfoWindow",
        CarnivalRewardWindow = "CarnivalRewardWindow",
        CarnivalTaskWindow = "CarnivalTaskWindow",
        CarnivalTaskFinishWindow = "CarnivalTaskFinishWindow",
        CarnivalCardRuleWindow = "CarnivalCardRuleWindow",
        CarnivalNoticeWindow = "CarnivalNoticeWindow",
        CombineInfoWindow = "CombineInfoWindow",
        NewDressWindow = "NewDressWindow",
        ItemDetailWindow = "ItemDetailWindow",
        HistoryRecordComponentSum = "HistoryRecordComponentSum",
        CommonTipsWindow = "CommonTipsWindow",
        GameNobleMainWindow = "GameNobleMainWindow",
        GameNobleRuleWindow = "GameNobleRuleWindow",
        BlessWindow = "BlessWindow",
        BlessPlayWindow = "BlessPlayWindow",
        GPSMapNewWindow = "GPSMapNewWindow",
        GPSTestWindow = "GPSTestWindow",
        GPSBuyWindow = "GPSBuyWindow",
        GPSBuyTipWindow = "GPSBuyTipWindow",
        GPSTipWindow = "GPSTipWindow";

    /// <summary>A higher number is stacked higher in its layer; a window without one goes on top.</summary>
    static readonly Dictionary<string, int> priorities = new()
    {
        [AppGuideLoginWindow] = 2,
        [AppGuideAwardWindow] = 3,
        [MiniGoldAwardWindow] = 4,
        [SignWindow] = 5,
        [TimedOnlineRewardWindow] = 6,
        [NoticeWindow] = 7,
        [NoviceWelfareWindow] = 8,
        [NoLoseWindow] = 9,
        [DoubleWindow] = 10,
        [FirePowerWindow] = 11,
        [AdvancedRechargeWindow] = 12,
        [FirstRechargeWindow] = 13,
        [CrazyRechargeWindow] = 14,
        [GratiaRechargeWindow] = 15,
        [FirePowerHzslWindow] = 16,
        [GPSBuyTipWindow] = 17,
        [CarnivalTaskWindow] = 90,
        [ClaimReward] = 97,
        [SmallPopTipsWindow] = 98,
        [RealNameWindow] = 99,
        [ToastWindow] = 100,
    };

    static readonly HashSet<string> animated =
    [
        SettingWindow,
        GameRuleWindow,
        AlmsWindow,
        GoldBrokenWindow,
        RealNameWindow,
        JoinRoomWindow,
        FriendRule,
        FeedBack,
        HistoryRecordDetail,
        MiniGoldAwardWindow,
        BrokeBuyWindow,
        BrokeExchangeWindow,
        NoticeWindow,
        FanShuangGuiWindow,
        ZuoPaiTuiDaoHuWindow,
        RuleHelpWindow,
    ];

    /// <summary>These fill the screen, and the player goes back from them.</summary>
    static readonly HashSet<string> places =
    [
        HallMainWindow,
        NewHallMainWindow,
        SelectCategoryWindow,
        HistoryRecord,
        CreateFriendRoomWindow,
        WelfareCenterWindow,
        ShopWindow,
        CarnivalEntranceWindow,
    ];

    /// <returns>A <see cref="WindowType"/>, or a number that makes no difference.</returns>
    public static int GetWindowType(string key) =>
        key switch
        {
            // What the player has opened for a round ends with it.
            MatchWindow or NewMatchWindow or StartEffWindow => WindowType.ClosesOthers,
            Result or NewResult or LevelResultWindow or RoundResult or ScmjRoundResult or LiuJuWindow or Kaima => WindowType.ClosesOthers,
            ChangeSceneWindow or DisbandVote or Invitation or Record => WindowType.StaysOpen,
            ClaimReward => 3,
            _ => 0,
        };

    public static int GetWindowShowPriority(string key) => priorities.GetValueOrDefault(key);

    public static bool IsShowAnimation(string key) => animated.Contains(key);

    /// <summary>The window fades in and out as a whole, over the scenery or the table that it covers.</summary>
    public static bool IsPlace(string key) => places.Contains(key);

    /// <summary>The only scene a window may open in; no window is restricted.</summary>
    public static SceneConst GetWindowScene(string key) => SceneConst.Default;

    /// <summary>The template name for a key. The network toast shares the toast's template but is a separate window.</summary>
    public static string ConvertPath(string key) => key == NetToastWindow ? ToastWindow : key;

    public static string GetPrePath(string key) =>
        AssetBundleMgr.Instance.IsABWindow(key) ? AssetBundleMgr.Instance.GetTemplatePrePathByABName(key) : "";

    public static bool IsAsynLoad(string key, string bundle) =>
        AssetBundleMgr.Instance.IsABWindow(key) && !AssetBundleMgr.Instance.HasLoadAb(bundle);

    /// <summary>Every key of this table.</summary>
    public static IEnumerable<string> All =>
        typeof(WindowConst)
            .GetFields()
            .Where(f => f.IsLiteral && f.FieldType == typeof(string))
            .Select(f => (string)f.GetRawConstantValue()!);
}

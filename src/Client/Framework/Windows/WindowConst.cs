/*
 * Answers questions about a window from its key alone, with no instance needed. The type, priority
 * and animation flag go through Read, which looks at the root of a template and falls back to the
 * caller's default when there is no such template or the value has another type. ConvertPath,
 * GetPrePath and IsAsynLoad serve WindowManager.Create: they supply the asset path and decide
 * whether the window is built at once or when its bundle arrives. The class holds no state, but
 * its answers follow Templates and AssetBundleMgr, so IsAsynLoad can change for the same key once
 * a bundle has loaded.
 */
namespace Lumora.Client.Framework;

/// <summary>
/// Window keys, which are also the names of their templates and objects. How a window behaves stands at the root of its template, with
/// the names that <see cref="BaseWindow"/> gives; the functions here read it there.
/// </summary>
public static class WindowConst
{
    /// <summary>
    /// The value counts, not the constant's name: RoleInfoWindow opens "NewRoleInfoWindow", while
    /// OlderRoleInfoWindow holds "RoleInfoWindow". WindowManager gives the value to the new object
    /// as its name and later finds the window by comparing names, so two constants with one value
    /// would share one window. A value that matches no template opens nothing and raises no error
    /// in Build, so a typing mistake here shows only as a window that does not appear. All collects
    /// these by reflection and takes public string constants only; a static readonly field or a
    /// private constant would be missing from it.
    /// </summary>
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

    /// <returns>A <see cref="WindowType"/>.</returns>
    public static int GetWindowType(string key) => (int)Read(key, nameof(BaseWindow.windowType), WindowType.Default);

    /// <summary>
    /// Zero, also the answer for a missing template, means no ordering: CheckShowIndex returns
    /// early and the window stays where it was put, in front when it is reopened. Otherwise the
    /// window takes the lowest sibling index among the open windows of higher priority under the
    /// same root. With priority 2, and open windows of priority 1 at index 3 and priority 5 at
    /// index 4, it gets index 4, above the first and below the second. Equal priorities do not hold
    /// each other back. A negative value would put a window below those with 0 as well.
    /// </summary>
    public static int GetWindowShowPriority(string key) => Read(key, nameof(BaseWindow.showPriority), 0);

    /// <summary>
    /// Reads the flag from the template's root, not from a living window, so a change to
    /// m_animation on an open instance does not show here. A key without a template gives false.
    /// The attribute marks it as called by code patches, so a search through the C# code may find
    /// no caller; keep its name and signature when changing it.
    /// </summary>
    [CalledByPatches]
    public static bool IsShowAnimation(string key) => Read(key, nameof(BaseWindow.m_animation), false);

    /// <summary>What the template of that name says of its window's behaviour, also before the window exists.</summary>
    internal static T Read<T>(string template, string property, T otherwise) =>
        Templates.Has(template) && Templates.Get(template).OfRoot(property) is T written ? written : otherwise;

    /// <summary>The only scene in which a window may open; Default for any. None is restricted here, but a code patch may do so.</summary>
    public static SceneConst GetWindowScene(string key) => SceneConst.Default;

    /// <summary>The template name for a key. The network toast shares the toast's template but is a separate window.</summary>
    public static string ConvertPath(string key) => key == NetToastWindow ? ToastWindow : key;

    /// <summary>
    /// Create puts this directly in front of the template name, with no separator between, so a
    /// prefix that stands for a folder must bring its own slash. The name behind it has been
    /// through ConvertPath, while the prefix is looked up by the unconverted key. The empty string
    /// for a window outside the bundles leaves the bare name; Create then loads from its own
    /// windows folder if the key has no bundle name, and does not use this path.
    /// </summary>
    public static string GetPrePath(string key) =>
        AssetBundleMgr.Instance.IsABWindow(key) ? AssetBundleMgr.Instance.GetTemplatePrePathByABName(key) : "";

    /// <summary>
    /// True only for a bundle window whose bundle is not loaded yet. A window outside the bundles
    /// gives false without the bundle being asked about, and so does one whose bundle is there;
    /// both can be built within the same call. True makes Create return before the window exists:
    /// Open&lt;T&gt; then gives null unless the window was already open, and Arrived must check
    /// again that the root is the same and that no window of that key has been opened meanwhile.
    /// Create asks this only after it has dealt with an empty bundle name.
    /// </summary>
    public static bool IsAsynLoad(string key, string bundle) =>
        AssetBundleMgr.Instance.IsABWindow(key) && !AssetBundleMgr.Instance.HasLoadAb(bundle);

    /// <summary>Every key of this table.</summary>
    public static IEnumerable<string> All =>
        typeof(WindowConst)
            .GetFields()
            .Where(f => f.IsLiteral && f.FieldType == typeof(string))
            .Select(f => (string)f.GetRawConstantValue()!);
}

namespace Lumora.Client.Framework;

/// <summary>Names of the stored settings.</summary>
public static class LocalStorageKey
{
    /// <summary>What the player has switched on or off.</summary>
    public const string HuVibrator = "HuVibrator",
        MusicOn = "MusicOn",
        SoundOn = "SoundOn",
        Vibrate = "Vibrate",
        LocalLanguage2 = "LocalLanguage2",
        ZoomEnable = "ZoomEnable",
        SlideOn = "SlideOn",
        EffectEnable = "EffectEnable",
        HandOn = "HandOn",
        YakuAniSwitch = "YakuAniSwitch",
        NewScnene = "NewScnene";

    /// <summary>The terms that the player has agreed to, and when.</summary>
    public const string GameLegalOn = "GameLegalOn",
        GameLegalDate = "GameLegalDate";

    /// <summary>What the player has chosen last.</summary>
    public const string GameLiuShuiIndex = "GameLiuShuiIndex",
        CreateRoomIndex = "CreateRoomIndex",
        LastHistoryHomeType = "LastHistoryHomeType",
        LocalSubGameType = "LocalSubGameType",
        SignViewDouble = "SignViewDouble";

    /// <summary>The kind of table played last, by which the next login chooses its server.</summary>
    public const string LastPlayHomeType = "LastPlayHomeType";

    /// <summary>The kind of table played last, by which the records choose their first tab.</summary>
    public const string LastPlayHomeType2 = "LastPlayHomeType2";

    /// <summary>What the player has seen or done, so that it is not shown again.</summary>
    public const string IsYakuAniHasShow = "IsYakuAniBubbleHasShow",
        NewSceneTip1 = "NewSceneTip1",
        LaunchStatsic = "LaunchStatsic",
        NoviceWelfare = "NoviceWelfare",
        NotificationState = "NotificationState",
        NotificationPopDay = "NotificationPopDay",
        UseJiPaiQiNotRemind = "UseJiPaiQiNotRemind",
        GuideHorseDifen = "GuideHorseDifen",
        GuideFlowerScore = "GuideFlowerScore",
        BlessIconTxt = "BlessIconTxt",
        BlessImgIconClick = "BlessImgIconClick",
        BlessRoundIconShow = "BlessRoundIconShow",
        ClickQuickStart = "ClickQuickStart",
        ShowCrazyMjGuide = "ShowCrazyMjGuide",
        IsOpenNewHallView = "IsOpenNewHallView",
        IsOpenNewDressWindow = "IsOpenNewDressWindow";

    /// <summary>The session, and what belongs to the login.</summary>
    public const string SessionKey = "SessionKey",
        SessionGrayScaleKey = "SessionGrayScaleKey",
        DebugIDKey = "DebugIDKey",
        LoadingViewShowCustom = "LoadingViewShowCustom",
        LocalStatisticChannel = "LocalStatisticChannel",
        IsCombining = "IsCombining";

    [CalledByPatches]
    public const string SoundSex = "SoundSex",
        NewSceneTip0 = "NewSceneTip0",
        NewSceneTip2 = "NewSceneTip2",
        ShowSettingWindow = "ShowSettingWindow",
        NobleBtnRedPoint = "NobleBtnRedPoint";

    /// <summary>The game on the lobby's last card.</summary>
    public const string LastGameType = "lastGameType";

    /// <summary>The version on which the player's account was created.</summary>
    public const string FirstVersion = "isNewVersion";

    /// <summary>How the player signed in last; one at a time.</summary>
    public const string WeixinRefresh = "weixin_refresh",
        AppleSession = "apple_session",
        GuestCode = "guest_code",
        DozLogin = "DozLogin";

    /// <summary>Credentials: kept in the protected store, never in the plain preferences.</summary>
    internal static readonly HashSet<string> Secrets = [SessionKey, WeixinRefresh, AppleSession, GuestCode];

    public static string GetSubGameKey(int mainGameType) => $"{LocalSubGameType}_{mainGameType}";
}

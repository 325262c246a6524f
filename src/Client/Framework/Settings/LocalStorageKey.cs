namespace Lumora.Client.Framework;

/// <summary>Names of the stored settings.</summary>
public static class LocalStorageKey
{
    public const string HuVibrator = "HuVibrator",
        MusicOn = "MusicOn",
        SoundOn = "SoundOn",
        Vibrate = "Vibrate",
        LocalLanguage2 = "LocalLanguage2",
        ZoomEnable = "ZoomEnable",
        SlideOn = "SlideOn",
        EffectEnable = "EffectEnable",
        HandOn = "HandOn",
        SoundSex = "SoundSex",
        GameLegalOn = "GameLegalOn",
        GameLegalDate = "GameLegalDate",
        GameLiuShuiIndex = "GameLiuShuiIndex",
        CreateRoomIndex = "CreateRoomIndex",
        LastPlayHomeType = "LastPlayHomeType",
        LastHistoryHomeType = "LastHistoryHomeType",
        NewScnene = "NewScnene",
        YakuAniSwitch = "YakuAniSwitch",
        IsYakuAniHasShow = "IsYakuAniBubbleHasShow",
        NewSceneTip0 = "NewSceneTip0",
        NewSceneTip1 = "NewSceneTip1",
        NewSceneTip2 = "NewSceneTip2",
        LaunchStatsic = "LaunchStatsic",
        NoviceWelfare = "NoviceWelfare",
        ShowSettingWindow = "ShowSettingWindow",
        NotificationState = "NotificationState",
        NotificationPopDay = "NotificationPopDay",
        LastPlayHomeType2 = "LastPlayHomeType2",
        UseJiPaiQiNotRemind = "UseJiPaiQiNotRemind",
        SignViewDouble = "SignViewDouble",
        LocalSubGameType = "LocalSubGameType",
        LoadingViewShowCustom = "LoadingViewShowCustom",
        LocalStatisticChannel = "LocalStatisticChannel",
        IsCombining = "IsCombining",
        SessionKey = "SessionKey",
        SessionGrayScaleKey = "SessionGrayScaleKey",
        DebugIDKey = "DebugIDKey",
        GuideHorseDifen = "GuideHorseDifen",
        NobleBtnRedPoint = "NobleBtnRedPoint",
        GuideFlowerScore = "GuideFlowerScore",
        BlessIconTxt = "BlessIconTxt",
        BlessImgIconClick = "BlessImgIconClick",
        BlessRoundIconShow = "BlessRoundIconShow",
        ClickQuickStart = "ClickQuickStart",
        ShowCrazyMjGuide = "ShowCrazyMjGuide",
        IsOpenNewHallView = "IsOpenNewHallView",
        IsOpenNewDressWindow = "IsOpenNewDressWindow";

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

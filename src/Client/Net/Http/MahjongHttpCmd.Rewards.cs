namespace Lumora.Client.Net;

/// <summary>Commands for relief, free coins and the rewards of the welfare windows.</summary>
public static partial class MahjongHttpCmd
{
    public static void GetReliefInfo() => Ask(HttpMsg.GetReliefInfo, UrlData.GetReliefInfo);

    public static void GetReliefAward(int id) => AlmsMgr.VideoCoins.Ask(("uid", Uid), ("id", id));

    /// <param name="type">0 asks for the relief directly, 1 after a video.</param>
    /// <param name="awardtype">Not sent when it is empty.</param>
    public static void GetReliefAwardGold(int type, string awardtype)
    {
        if (awardtype.Length == 0)
            AlmsMgr.CoinRelief.Ask(("gettype", type));
        else
            AlmsMgr.CoinRelief.Ask(("gettype", type), ("awardtype", awardtype));
    }

    /// <param name="getType">0 asks for the relief directly, 1 after a video.</param>
    public static void GetBeanReliefAward(int getType) => AlmsMgr.BeanRelief.Ask(("gettype", getType));

    /// <param name="getType">0 at a coin table, 1 at a bean table.</param>
    public static void GetFreeLifeAward(int getType) => AlmsMgr.Revival.Ask(("gettype", getType));

    public static void GetFreeGoldInfo() => Ask(HttpMsg.GetFreeGoldInfo, UrlData.GetFreeGoldInfo);

    public static void GetFreeGoldAward() => FreeGoldMgr.FreeCoins.Ask();

    public static void GetFreeBeanAward() => FreeGoldMgr.FreeBeans.Ask();

    /// <summary>The count lets the server tell a repeated request from one for another video.</summary>
    public static void GetVideoReward() =>
        Claim(HttpMsg.VIDEO_AWARD, UrlData.HTTP_VIDEO_AWARD, ("seen", PlayerInfoMgr.Instance.loginData.profileInfo.VideosSeen));

    public static void GetAppGuideInfo() => Ask(HttpMsg.GetAppGuideInfo, UrlData.GetAppGuideInfo);

    public static void GetAppGuideAward() => AppGuideManager.WeeklyAward.Ask();

    public static void GetAppGuideDayAward() => AppGuideManager.DailyAward.Ask();

    public static void GetAppGuideRegAward() => AppGuideManager.RegistrationAward.Ask();

    /// <summary>The code may be something else that was copied, so a refusal is silent.</summary>
    public static void GetAppGuideCoin(string code) =>
        new Claim<JsonNode>(UrlData.GetAppGuideCoin, HttpMsg.GetAppGuideCoin).Load(("code", code));

    // ---- welfare ----

    public static void ReqAppDailySignInfo() => Ask(HttpMsg.APP_DAILY_SIGNIN_INFO, UrlData.APP_DAILY_SIGNIN_INFO);

    public static void ReqAppDailySignGetReward(bool video) => SignManager.Reward.Ask(("video", video ? "true" : "false"));

    public static void GetNewUserAwardInfo() => Ask(HttpMsg.GET_NEW_USER_AWARD_INFO, UrlData.GET_NEW_USER_AWARD_INFO);

    public static void GetNewUserAward(int day) => NoviceWelfareWindow.Day.Ask(("day", day));

    public static void CanGetVersionAward(string channel, string versionCode) =>
        Ask(HttpMsg.CAN_GET_VERSION_AWARD, UrlData.CAN_GET_VERSION_AWARD, ("version", versionCode), ("channelid", channel));

    public static void GetVersionAward(string channel, string versionCode) =>
        Claim(HttpMsg.GET_VERSION_AWARD, UrlData.GET_VERSION_AWARD, ("version", versionCode), ("channelid", channel));

    public static void GiftPackage()
    {
        if (SignedIn)
            Ask(HttpMsg.GifePackage, UrlData.GifePackage, ("uid", Uid));
    }

    [CalledByPatches]
    public static void GetBlessInfo(Action<string> onfinished) =>
        App.Http.Send(HttpMsg.BlessInfo, UrlData.GetBlessInfo, null, true, HttpPriority.Default, onfinished);
}

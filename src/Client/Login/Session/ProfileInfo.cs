/*
 * Keeps reward counters that server answers overwrite field by field, and works out today's lobby
 * video count from a stored count and its time.
 */
namespace Lumora.Client.Login;

/// <summary>Counters of what the player has been given.</summary>
public sealed class ProfileInfo
{
    public int shareAwardCount;
    public long shareAwardTime,
        uid;
    public int videoAwardCount;
    public long videoAwardTime;
    /// <summary>
    /// Not reset at midnight: a 3 from yesterday stays 3 here, while VideosSeen gives 0.
    /// </summary>
    public int homeVideoNum;
    /// <summary>
    /// In seconds, as VideosSeen compares it with the server's clock.
    /// </summary>
    public long lastHomeVideoTime;
    public int cgAchieve,
        commonGuide,
        commonGuideFinish;

    /// <summary>The lobby's videos that were rewarded today.</summary>
    public int VideosSeen => GameUtils.CheckIsAnotherDay(lastHomeVideoTime, PlayerInfoMgr.ServerSeconds) ? 0 : homeVideoNum;

    /// <summary>
    /// Each current value is passed as the fallback, so an answer with only some fields leaves the
    /// others as they were.
    /// </summary>
    public void SetUserInfoFromServerData(JsonNode? node)
    {
        shareAwardCount = node.Int("shareAwardCount", shareAwardCount);
        shareAwardTime = node.Long("shareAwardTime", shareAwardTime);
        videoAwardCount = node.Int("videoAwardCount", videoAwardCount);
        videoAwardTime = node.Long("videoAwardTime", videoAwardTime);
        // Belongs with the time below; a new count with an old day's time would read as 0.
        homeVideoNum = node.Int("homeVideoNum", homeVideoNum);
        lastHomeVideoTime = node.Long("lastHomeVideoTime", lastHomeVideoTime);
        cgAchieve = node.Int("cgAchieve", cgAchieve);
        commonGuide = node.Int("commonGuide", commonGuide);
        commonGuideFinish = node.Int("commonGuideFinish", commonGuideFinish);
        uid = node.Long("uid", uid);
    }
}

namespace Lumora.Client.Login;

/// <summary>Counters of what the player has been given.</summary>
public sealed class ProfileInfo
{
    public int shareAwardCount;
    public long shareAwardTime,
        uid;
    public int videoAwardCount;
    public long videoAwardTime;
    public int homeVideoNum;
    public long lastHomeVideoTime;
    public int cgAchieve,
        commonGuide,
        commonGuideFinish;

    /// <summary>The lobby's videos that were rewarded today.</summary>
    public int VideosSeen => GameUtils.CheckIsAnotherDay(lastHomeVideoTime, PlayerInfoMgr.ServerSeconds) ? 0 : homeVideoNum;

    public void SetUserInfoFromServerData(JsonNode? node)
    {
        (shareAwardCount, shareAwardTime) = (node.Int("shareAwardCount", shareAwardCount), node.Long("shareAwardTime", shareAwardTime));
        (videoAwardCount, videoAwardTime) = (node.Int("videoAwardCount", videoAwardCount), node.Long("videoAwardTime", videoAwardTime));
        (homeVideoNum, lastHomeVideoTime) = (node.Int("homeVideoNum", homeVideoNum), node.Long("lastHomeVideoTime", lastHomeVideoTime));
        (cgAchieve, commonGuide, commonGuideFinish) = (
            node.Int("cgAchieve", cgAchieve),
            node.Int("commonGuide", commonGuide),
            node.Int("commonGuideFinish", commonGuideFinish)
        );
        uid = node.Long("uid", uid);
    }
}

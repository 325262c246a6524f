namespace Lumora.Client.Lobby;

/// <summary>Distinguishes robots from people, and keeps the opponents' statistics at a coin table.</summary>
public sealed class RobotInfoManager : Singleton<RobotInfoManager>
{
    /// <summary>Every id below this one is a robot's.</summary>
    public const int MaxRobotUid = 178359;

    readonly Dictionary<long, RobotScoreInfo> RobotRecordList = [];

    public bool IsRobot(long uid) => uid < MaxRobotUid;

    public RobotScoreInfo? GetRobotScoreInfo(long uid) => RobotRecordList.GetValueOrDefault(uid);

    public void SetRobotScoreInfo(RobotScoreInfo info) => RobotRecordList[info.uid] = info;

    [CalledByPatches]
    public void ResetData() => RobotRecordList.Clear();

    /// <summary>Adds what the table knows of a player to an answer without any figures.</summary>
    public void Complete(ScoreInfoResultData answer)
    {
        if (answer.scoreInfo is not { Length: > 0 } && answer.userInfo is { } user)
            answer.scoreInfo = GetRobotScoreInfo(user.uid)?.scoreInfo;
    }

    /// <summary>Asks for each id above 0, except for robots whose statistics are known.</summary>
    public void ReqRobotRecordInfo(long id1, long id2, long id3)
    {
        App.MessageCenter.AddListener(SocketMsg.REQ_ROBO_RECORD_INFO, OnRobotRecordInfo);
        foreach (var uid in (long[])[id1, id2, id3])
            if (uid > 0 && !(IsRobot(uid) && RobotRecordList.ContainsKey(uid)))
                MahjongSocketCmd.ReqRobotRecordInfo(uid);
    }

    void OnRobotRecordInfo(object? body)
    {
        if (body is not PbMessage { ResHomeUserRecordInfo: { } answer })
            return;
        var scores = answer.Info.Select(game => new ScoreInfo
        {
            uid = answer.TargetUid,
            deskType = game.DeskType,
            category = game.Category,
            roundCount = game.RoundCount,
            winCount = Math.Min(game.WinningStreak + game.WinCount, game.RoundCount),
            loseCount = game.LoseCount,
            maxFan = game.MaxFan,
            fanId = game.FanId,
            ghost = game.Ghost,
            winCard = game.WinCard,
            cardList = game.CardList,
        });
        SetRobotScoreInfo(new(answer.TargetUid, [.. scores]));
    }
}

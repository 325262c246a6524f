namespace Lumora.Client.Lobby;

/// <summary>Starts the replay of a friend match at its first round, for the view that lists the match.</summary>
public sealed class MatchReplay
{
    /// <summary>What a match's rounds are asked for; the answer repeats it.</summary>
    internal const int ForDetails = 0,
        ForReplay = 1;

    int awaitedBattle;

    /// <param name="match">The match.</param>
    /// <param name="inProfile">It is listed in a player's profile, not in the records window.</param>
    public void Start(MyFriendRoomRecord match, bool inProfile)
    {
        var record = match.record;
        if (record.BattleId == 0)
        {
            if (match.startTime < 1)
                return;
            App.HistoryRecordManager.BeginReplay(inDetails: false);
            RecordManager.Instance.recordIndex = 0;
            App.HistoryRecordManager.ShowReplay(match.startTime, record.HomeId);
            return;
        }
        Statistic.RecordsClick(Statistic.RecordsButton.Replay, inProfile);
        if (!MatchDetails.CheckGameType(record))
            return;
        App.HistoryRecordManager.BeginReplay(inDetails: false);
        awaitedBattle = record.BattleId;
        MahjongSocketCmd.LookHistoryRecordDetail(record.BattleId, match.Caption.Uids(), ForReplay);
    }

    public void OnGetBattleInfo(object? body)
    {
        if (awaitedBattle == 0 || body is not PbMessage { ResStageFriendRoomRecordSplit: { } answer })
            return;
        var battle = awaitedBattle;
        awaitedBattle = 0;
        // The round details were opened meanwhile: no replay starts over them.
        if (answer.ReqType == ForDetails)
            return;
        if (Keep(answer.FriendRoomRecordSplit?.UserPointList ?? [], battle) is not [var first, ..])
        {
            ReplayLoader.Refuse(ReplayLoader.Unavailable);
            return;
        }
        ReplayLoader.Pull(new ReplayInfo().SetData(first.Time, first.PlayCode, battle));
    }

    /// <summary>Hands a match's rounds to the replay engine, earliest first.</summary>
    public static Bean_Stage_UserBattlePointWithTime[] Keep(IEnumerable<Bean_Stage_UserBattlePointWithTime> rounds, int battleId)
    {
        var replay = RecordManager.Instance;
        (replay.recordIndex, replay.battleId) = (0, battleId);
        return replay.recordList = [.. rounds.OrderBy(round => round.Time)];
    }

    /// <summary>The server has unlocked the replay of a match, or locked it.</summary>
    /// <param name="body">Its answer.</param>
    /// <param name="view">The list that holds the match.</param>
    public void OnUnlockReplay(object? body, RecordsView view)
    {
        var answer = Json.Parse(body);
        if (!GameUtils.CheckHttpResData(answer) || answer.Get("data").Get("reviewinfo") is not { } review)
            return;
        var battle = review.Int("bid");
        if (view.Source.cacheData.Find(listed => listed.record.BattleId == battle) is not { } match)
            return;
        match.record.ReviewSwitch = review.Bool("isopen");
        if (!match.record.ReviewSwitch)
            return;
        GameUtils.ShowSmallPop(
            PopUpType.NORMAL,
            "您已成功解锁该房间的回放，快去查看吧！",
            sureCallBack: () =>
            {
                var code = view.videoPlaycode;
                view.videoPlaycode = -1;
                if (code == -1)
                {
                    Start(match, view.IsInProfile);
                    return;
                }
                App.HistoryRecordManager.BeginReplay(inDetails: false);
                ReplayLoader.Pull(new() { playCode = code, battleId = battle });
            }
        );
    }
}

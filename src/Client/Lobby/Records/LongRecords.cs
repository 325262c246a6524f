namespace Lumora.Client.Lobby;

/// <summary>
/// The friend matches of the thirty days before today, which the record server keeps. It knows the players by their ids only, so the
/// matches are listed once the names have come.
/// </summary>
/// <param name="targetUid">Whose matches; 0 for the local player's.</param>
public sealed class LongRecords(long targetUid)
{
    /// <summary>In days.</summary>
    const int longRecordTime = 30;

    /// <summary>Asked for before the first day, in seconds, so that no match at its beginning is missed.</summary>
    const int Margin = 100;

    /// <summary>In seconds. The record server's days end at midnight in China.</summary>
    const int ChinaOffset = 28800;

    /// <summary>Matches that wait for the players' names.</summary>
    List<MyFriendRoomRecord> tempRecords = [];
    JsonNode? longRecordReplayInfo;
    PlayerNames? names;

    /// <summary>The beginning of the day on which the matches were asked for; 0 before.</summary>
    long longRecordStartTime;

    /// <summary>The names have come, and with them the matches.</summary>
    public event Action? Completed;

    /// <summary>The matches whose names have come, newest first.</summary>
    public List<MyFriendRoomRecord> longRecords { get; private set; } = [];

    /// <summary>The player's points in all these matches.</summary>
    public long longRecordScore { get; private set; }

    public bool AwaitsNames => tempRecords.Count > 0;
    public int Count => longRecords.Count + tempRecords.Count;

    /// <summary>Asks for the matches, once on each day.</summary>
    public void Search()
    {
        var midnight = (GameUtils.GetTimestamp() / 1000 + ChinaOffset) / DateUtils.Day * DateUtils.Day - ChinaOffset;
        if (midnight == longRecordStartTime)
            return;
        (longRecordStartTime, longRecordScore, longRecords) = (midnight, 0, []);
        GameUtils.SetLocalStorage("30daysRecordShow", "1");
        MahjongHttpCmd.GetLongRecordReplayInfo();
        MahjongHttpCmd.GetLongRecord(midnight - longRecordTime * DateUtils.Day - Margin, midnight, targetUid);
    }

    /// <summary>The answer tells when each replay was unlocked.</summary>
    public void OnLongRecordReplayInfo(object? answer)
    {
        var status = Json.Parse(answer);
        if (GameUtils.CheckHttpResData(status))
            longRecordReplayInfo = status.Get("data");
    }

    public void OnLongRecord(object? answer)
    {
        if (longRecordStartTime == 0)
            return; // another view has asked
        tempRecords = [.. Json.Parse(answer).Items("records").Select(MyFriendRoomRecord.FromSearch).OfType<MyFriendRoomRecord>().Order()];
        var players = tempRecords.SelectMany(match => match.Totals.UserPoints).ToArray();
        var shown = targetUid != 0 ? targetUid : GameContext.Uid;
        longRecordScore = players.Where(player => player.Uid == shown).Sum(player => (long)player.Point);
        MahjongHttpCmd.ReqTotalScore();
        if (tempRecords.Count == 0)
            return;
        StopPost();
        names = new(players.Select(player => player.Uid), OnUserInfo);
    }

    /// <summary>Without the names the matches are still shown, with the players' ids.</summary>
    void OnUserInfo(PlayerNames known)
    {
        var now = PlayerInfoMgr.ServerSeconds;
        foreach (var match in tempRecords)
        {
            foreach (var player in match.Totals.UserPoints)
                if (known.Of(player.Uid) is { Nickname: not "" } found)
                    (player.Nickname, player.AvatarUrl) = found;
            // A replay stays unlocked for a day.
            if (longRecordReplayInfo.Get($"{match.Totals.Time}:{match.record.HomeId}") is { } unlocked)
                match.record.ReviewSwitch = unlocked.AsLong() + DateUtils.Day > now;
        }
        (longRecords, tempRecords) = (tempRecords, []);
        Completed?.Invoke();
    }

    public void StopPost() => names?.Stop();
}

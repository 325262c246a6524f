namespace Lumora.Client.Lobby;

/// <summary>One friend match in a list of records. Matches sort newest first.</summary>
public sealed class MyFriendRoomRecord(Bean_Stage_FriendRoomRecord record) : IComparable<MyFriendRoomRecord>
{
    public readonly Bean_Stage_FriendRoomRecord record = record;

    /// <summary>Ticked for the summary.</summary>
    public bool isChecked;

    /// <summary>Rounds agreed, of a thirty-day record.</summary>
    public int roundNum = 8;

    /// <summary>Start of a thirty-day record in Unix seconds, by which the record server knows it; otherwise 0.</summary>
    public long startTime;

    /// <summary>The record holds no rules that could be shown.</summary>
    public bool hideRule;

    MatchCaption? caption;

    /// <summary>The match's time and its players with their points.</summary>
    public Bean_Stage_UserBattlePointWithTime Totals => record.UserPointList[0];

    /// <summary>When its first round began, or its end where the server does not tell.</summary>
    public long Began => Totals.StartTime > 0 ? Totals.StartTime : Totals.Time;

    /// <summary>The texts of its row, made once so that scrolling makes none.</summary>
    public MatchCaption Caption => caption ??= new(this);

    public int CompareTo(MyFriendRoomRecord? other) => other?.Totals.Time.CompareTo(Totals.Time) ?? -1;

    /// <summary>A match of the record server's list; none when it has no end time to be sorted by.</summary>
    public static MyFriendRoomRecord? FromSearch(JsonNode match)
    {
        if (!match.Has("EndTime"))
            return null;
        var totals = new Bean_Stage_UserBattlePointWithTime { Time = match.Long("EndTime"), StartTime = match.Long("StartTime") };
        for (var seat = 1; seat <= 4; seat++)
            if (match.Long($"Uid{seat}") is not 0 and var uid)
                totals.UserPoints.Add(
                    new Bean_Stage_UserBattlePoint
                    {
                        Uid = uid,
                        Point = match.Int($"Score{seat}"),
                        Nickname = uid.ToString(),
                    }
                );
        var record = new Bean_Stage_FriendRoomRecord
        {
            GameType = match.Int("Category", 1),
            HomeId = match.Int("HomeId"),
            Round = match.Int("RndFinal"),
            OwnerUid = match.Long("Owner"),
            UserPointList = { totals },
        };
        return new(record)
        {
            roundNum = match.Int("RndLimit", 8),
            startTime = match.Long("StartTime"),
            hideRule = true,
        };
    }
}

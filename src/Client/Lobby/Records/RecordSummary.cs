namespace Lumora.Client.Lobby;

/// <summary>Every player's points summed over some friend matches, with the big winner marked.</summary>
public sealed class RecordSummary
{
    readonly HashSet<int> games = [];
    int matches;
    long earliest,
        latest;

    public List<HistoryRecordSumData> listData { get; private set; } = [];

    public string Counts => $"场次总数:{matches}    玩家:{listData.Count}    玩法:{games.Count}";
    public string Earliest => "最早时间:" + App.DateUtils.GetFormatBySecond(earliest * 1000, DateStyle.DateAndTimeWithDashes);
    public string Latest => "最晚时间:" + App.DateUtils.GetFormatBySecond(latest * 1000, DateStyle.DateAndTimeWithDashes);

    /// <summary>The counts and times as text, without the players.</summary>
    public string Header => $"场次总数:{matches}\n玩家:{listData.Count}人\n玩法:{games.Count}种\n{Earliest}\n{Latest}";

    /// <summary>The summary as text, to paste into a chat.</summary>
    public string clipboardData =>
        Header
        + string.Concat(
            listData.Select(line =>
                $"\n\n{(line.win ? "【大赢家】" : "")}{line.nickname}\nUID:{line.uid}\n总分:{MatchCaption.Signed(line.point)}"
            )
        );

    /// <summary>From the matches themselves. The local player comes first.</summary>
    public static RecordSummary Of(IReadOnlyList<MyFriendRoomRecord> records)
    {
        var summary = new RecordSummary
        {
            matches = records.Count,
            earliest = records.Select(match => match.Began).DefaultIfEmpty().Min(),
            latest = records.Select(match => match.Totals.Time).DefaultIfEmpty().Max(),
        };
        summary.Add(records);
        summary.Rank(summary.listData.Order().OrderBy(line => line.uid != GameContext.Uid));
        return summary;
    }

    /// <summary>
    /// From the server's sums, which hold no names, and the thirty-day records that they do not cover. The highest points come first, and
    /// of equal ones the local player's.
    /// </summary>
    public static RecordSummary Of(BattleUserSumInfo sums, int matches, IReadOnlyList<MyFriendRoomRecord> older)
    {
        var summary = new RecordSummary
        {
            matches = matches,
            earliest = older.Count > 0 ? older[^1].Began : sums.LastAt,
            latest = sums.FirstAt,
        };
        summary.games.UnionWith(sums.Categories.Where(game => game.Num > 0).Select(game => game.Category));
        foreach (var player in sums.Points.Where(player => player.TotalCount >= 1))
            summary.LineOf(player.Uid).point += player.TotalPoint;
        summary.Add(older);
        summary.Rank(summary.listData.OrderBy(line => line.uid != GameContext.Uid).Order());
        return summary;
    }

    void Add(IEnumerable<MyFriendRoomRecord> records)
    {
        foreach (var match in records)
        {
            games.Add(match.record.GameType);
            foreach (var player in match.Totals.UserPoints)
            {
                var line = LineOf(player.Uid);
                (line.nickname, line.avatarUrl, line.point) = (player.Nickname, player.AvatarUrl, line.point + player.Point);
            }
        }
    }

    HistoryRecordSumData LineOf(long uid)
    {
        if (listData.Find(line => line.uid == uid) is not { } line)
            listData.Add(line = new(uid, 0, false));
        return line;
    }

    /// <summary>Of equal points the earlier line wins.</summary>
    void Rank(IEnumerable<HistoryRecordSumData> order)
    {
        listData = [.. order];
        listData.MaxBy(line => line.point)?.win = true;
    }
}

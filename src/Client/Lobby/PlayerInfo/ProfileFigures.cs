namespace Lumora.Client.Lobby;

/// <summary>Formats a profile's totals over all games.</summary>
public sealed record ProfileFigures(string Rounds, string WinRate, string RecentRate, string BiggestWin)
{
    const int CoinDesk = 1,
        RecentRounds = 20,
        NotableMultiple = 8;

    /// <summary>Robots have no recent rounds; this share of their wins is shown instead.</summary>
    const float RobotRecentShare = 0.81f;

    public static ProfileFigures Of(long uid, ScoreInfoResultData score, IEnumerable<int> games, IReadOnlyList<GoldHistoryRecord> recent)
    {
        var robot = App.RobotInfoManager.IsRobot(uid);
        var entries = games.Select(game => score.GetCurScoreInfoByCategory(uid, CoinDesk, game, robot)).OfType<ScoreInfo>().ToList();
        var (rounds, wins) = (entries.Sum(entry => entry.roundCount), entries.Sum(entry => entry.winCount));
        var overall = Rate(wins, rounds);
        var lately = rounds <= RecentRounds ? overall : Rate(recent.Take(RecentRounds).Count(IsWon), Math.Min(recent.Count, RecentRounds));
        var biggest = (score.bigWinInfo ?? "").Split(',') is [var multiple, _, var pattern, ..]
            ? $"{pattern}\n{multiple}倍".TrimStart()
            : "暂无";
        if (robot && entries.MaxBy(entry => entry.maxFan) is { maxFan: > NotableMultiple } best && PatternName(best) is not "" and var name)
            (biggest, lately) = ($"{name}\n{best.maxFan}倍", Rate(wins * RobotRecentShare, rounds));
        return new($"{rounds}", overall, lately, biggest);
    }

    /// <summary>In whole percent; halves go to the even neighbour.</summary>
    public static string Rate(float won, int played) => won < 0 || played < 1 ? "0%" : $"{(int)MathF.Round(won / played * 100)}%";

    /// <summary>The pattern of the best win; empty without one.</summary>
    public static string PatternName(ScoreInfo entry) =>
        (GameType)entry.category != GameType.TypeTuiDaoHu ? App.StringUtils.GetFanDes(entry.fanId)
        : (YakuType)entry.fanId is YakuType.HaoHuaQiXiaoDui or YakuType.QiXiaoDui ? "七小对"
        : entry.fanId >= 1 ? "平胡"
        : "";

    static bool IsWon(GoldHistoryRecord round) =>
        GameUtils.GetPlayType((GameType)round.GameKind) == PlayType.AreaSc ? round.CostCoin >= 0 : round.CostCoin > 0;
}

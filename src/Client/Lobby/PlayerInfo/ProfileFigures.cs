namespace Lumora.Client.Lobby;

/// <summary>Formats a profile's totals over all games. They sum up the figures that it shows of each game.</summary>
public sealed record ProfileFigures(string Rounds, string WinRate, string RecentRate, string BiggestWin)
{
    const int RecentRounds = 20;
    const string Unknown = "暂无";

    /// <param name="games">The figures of each game.</param>
    /// <param name="recent">The last rounds, newest first; none when the player hides them.</param>
    /// <param name="biggestWin">The biggest win as the server names it: its multiple, a number and its pattern. It may leave it out.</param>
    public static ProfileFigures Of(IReadOnlyList<ScoreInfo> games, IReadOnlyList<GoldHistoryRecord> recent, string biggestWin)
    {
        var (rounds, wins) = (games.Sum(game => game.roundCount), games.Sum(game => game.winCount));
        var overall = Rate(wins, rounds);
        var latest = recent.Take(RecentRounds).ToList();
        var lately =
            rounds <= RecentRounds ? overall
            : latest.Count == 0 ? Unknown
            : Rate(latest.Count(IsWon), latest.Count);
        return new(
            $"{rounds}",
            overall,
            lately,
            biggestWin.Split(',') is [var multiple, _, var pattern, ..] ? $"{pattern}\n{multiple}倍" : BestOf(games)
        );
    }

    /// <summary>In Sichuan games nobody else wins what a player keeps.</summary>
    static bool IsWon(GoldHistoryRecord round) =>
        round.CostCoin > 0 || round.CostCoin == 0 && GameUtils.GetPlayType((GameType)round.GameKind) == PlayType.AreaSc;

    static string BestOf(IReadOnlyList<ScoreInfo> games) =>
        games.MaxBy(game => game.maxFan) is { maxFan: > 0 } best
            ? $"{PatternName(best)}\n{App.StringUtils.ConvertToChineseUnit(best.maxFan)}倍".TrimStart()
            : Unknown;

    /// <summary>In whole percent; halves go to the even neighbour.</summary>
    public static string Rate(float won, int played) => won < 0 || played < 1 ? "0%" : $"{(int)MathF.Round(won / played * 100)}%";

    /// <summary>The pattern of the best win; empty without one.</summary>
    public static string PatternName(ScoreInfo entry) =>
        (GameType)entry.category != GameType.TypeTuiDaoHu ? App.StringUtils.GetFanDes(entry.fanId)
        : (YakuType)entry.fanId is YakuType.HaoHuaQiXiaoDui or YakuType.QiXiaoDui ? "七小对"
        : entry.fanId >= 1 ? "平胡"
        : "";
}

namespace Lumora.Client.Helpers;

/// <summary>Turns a round's scoring into rows of labels and multipliers.</summary>
public static partial class GameUtils
{
    /// <summary>The base multiplier and what doubled it.</summary>
    public static List<BeanResultMap> ParseBaseMulti(int endType, Bean_Desk_BaseMultiInfo data)
    {
        List<BeanResultMap> rows =
        [
            new(
                data.FanName.Length > 0 ? data.FanName
                    : endType == (int)EndType.Tumo ? "自摸"
                    : "抢杠胡",
                Big(data.BaseMulti) + "倍"
            ),
        ];
        Add(data.NoGhost, NoGhostName(Room?.Category ?? 0), "x");
        Add(data.SevenPair, SevenPairsName(data), "x");
        Add(data.LastTileWin, "海底捞月加倍", "x");
        Add(data.ExtraTileWin, "杠开加倍", "x");
        Add(data.RobKongWin, "抢杠加倍", "x");
        Add(data.ExtRedDragon, "红中加分", "+");
        Add(data.JieJieGaoPoint, "节节高加分", "+");
        if (data.Tumo > 0)
            rows.Add(new("自摸加倍", "x2倍"));
        if (data.GuoHuPoint > 1)
            Add(data.GuoHuPoint, "过胡加倍", "x");
        return rows;

        void Add(int multi, string label, string sign)
        {
            if (multi > 0)
                rows.Add(new(label, $"{sign}{Big(multi)}倍"));
        }
    }

    /// <summary>The bonus for a win without a wild tile, named by what is wild in the game.</summary>
    public static string NoGhostName(int category) =>
        category == (int)GameType.TypeZhuanZhuan ? "无红中加倍"
        : IsHongZhongXueLiuType(category) ? "素胡"
        : "无鬼加倍";

    /// <summary>The bonus for seven pairs, which is doubled for each four equal tiles.</summary>
    public static string SevenPairsName(Bean_Desk_BaseMultiInfo data) =>
        data.QiduiKongCount switch
        {
            < 1 => "七对加倍",
            1 => "豪华七对加倍",
            2 => "双豪华七对加倍",
            _ => "三豪华七对加倍",
        };

    /// <summary>
    /// One player's extra gains and payments. <paramref name="contractor"/>, if above 0, pays for the others;
    /// <paramref name="myUid"/> 0 is the signed-in player, from whom all seats are named. Records without a known label are skipped.
    /// </summary>
    /// <param name="round">Tells whether a kong was robbed, and how many birds were caught.</param>
    public static List<BeanResultMap> ParseExtralMulti(
        Bean_Desk_ResultItemInfo data,
        long contractor,
        long myUid,
        Bean_Desk_RoundItemInfo? round = null
    )
    {
        if (myUid == 0)
            myUid = GameContext.Uid;
        var category = Room?.Category ?? 0;
        var rows = new List<BeanResultMap>();
        foreach (var income in data.BaseIncomeResult)
            if (IncomeLabel(income, category, myUid, round?.RobbedKong == true) is { } label)
                rows.Add(new(label, Signed(income.Multi) + "倍"));
        AddHits(rows, data, contractor, category, round);
        if (data.PiaoFenIncomResult is { } stake)
            rows.Add(new("打漂", Signed(stake.Multi) + "倍"));
        foreach (var kong in data.KongResult)
            if (KongLabel(kong, myUid) is { } label)
                rows.Add(new(label, Signed(kong.Multi) + "倍"));
        if (data.FollowDealerMulti != 0)
            rows.Add(new(data.FollowDealerMulti > 0 ? "跟庄" : "被跟庄", Signed(data.FollowDealerMulti) + "倍"));
        return rows;
    }

    /// <summary>How a player came to give the tile that another one won on.</summary>
    public static string GaveTile(bool robbedKong) => robbedKong ? "被抢杠" : "点炮";

    /// <summary>These games turn up birds after a win, where others bet on horses.</summary>
    public static bool HasBirds(int category) => (GameType)category is GameType.TypeZhuanZhuan or GameType.TypeHongZhongMj;

    /// <summary>How many birds this player has caught.</summary>
    public static int CaughtBirds(Bean_Desk_RoundItemInfo round, long owner) =>
        round.BirdInfo.GetValueOrDefault(owner)?.HorseList.Count(bird => bird.Hit == 1) ?? 0;

    static string? IncomeLabel(Bean_Desk_BaseIncomeInfo income, int category, long myUid, bool robbedKong) =>
        (EndType)income.EndType switch
        {
            EndType.Tumo => Table?.GetPlayerRelativeDirection(income.WinnerUid, myUid) switch
            {
                Direction.Front => category == (int)GameType.TypeTwo ? "自摸" : "自摸三家",
                Direction.Unknown or null => null,
                _ => $"被{SeatName(income.WinnerUid)}自摸",
            },
            EndType.Ron => SeatName(income.GunnerUid) + GaveTile(robbedKong),
            _ => null,
        };

    static void AddHits(
        List<BeanResultMap> rows,
        Bean_Desk_ResultItemInfo data,
        long contractor,
        int category,
        Bean_Desk_RoundItemInfo? round
    )
    {
        var birds = HasBirds(category);
        foreach (var (source, target, win, multi) in BeanResultHourseInfo.Fold(birds ? data.TieBirdResult : data.OpenHorseResult))
        {
            var label = SeatName(source);
            if (birds)
                label += round == null ? "抓鸟" : $"抓{CaughtBirds(round, source)}鸟";
            else
            {
                label += $"买中{(win ? "赢" : "输")}家（{SeatName(target)}）";
                if (contractor > 0 && category != (int)GameType.TypeTwo && !win)
                    label += SeatName(contractor) + "承包";
            }
            rows.Add(new(label, Signed(multi) + "倍"));
        }
    }

    static string? KongLabel(Bean_Desk_KongWinInfo kong, long myUid)
    {
        var seat = SeatName(kong.SourceUid);
        var own = myUid == kong.SourceUid;
        return (FuuroType)kong.KongType switch
        {
            FuuroType.MinKong when myUid == kong.TargetUid => $"被{seat}明杠",
            FuuroType.MinKong when own => "明杠" + SeatName(kong.TargetUid),
            FuuroType.AnKong => own ? seat + "暗杠" : $"被{seat}暗杠",
            FuuroType.KaKong => own ? seat + "补杠" : $"被{seat}补杠",
            _ => null,
        };
    }

    static string Big(long number) => App.StringUtils.ConvertToChineseUnit(number);

    static string Signed(long number) => number >= 0 ? $"+{number}" : number.ToString();
}

/*
 * Checks the titles, seats, multiples, money and labels of the score flow, both for payments
 * during a round and for the results at its end. Most tests deal a ScriptedTable, then either push
 * a journal message through Tell or hand a round record straight to Logic.GetLiushuiDuiju, and
 * compare the lines left in the model. Seats are worded from the local player's side: 1002 is 下家,
 * 1003 is 对家 and 1004 is 上家. The sharing rule behind cut payments is tested on its own, without
 * using the table.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>The lines of the score flow, as the player reads them.</summary>
public sealed class ScoreFlowTests : IDisposable
{
    /// <summary>
    /// Deal needs some tiles for the local player; none of the expected lines names them.
    /// </summary>
    static readonly int[] hand = [21, 22, 45];

    readonly ScriptedTable table = new();

    public void Dispose() => table.Dispose();

    /// <summary>
    /// A property read at run time, not a constant, so it cannot be used in InlineData.
    /// </summary>
    static long Own => ScriptedTable.Own;

    /// <summary>
    /// Joins five fields with bars, so one string comparison covers them all. A line without labels
    /// ends in a bare bar, as in "被跟庄|下家|-1倍|-100|".
    /// </summary>
    string[] Lines(List<LiuShuiData> lines) =>
        [.. lines.Select(line => $"{line.title}|{line.fangwei}|{line.beishu}|{line.money}|{string.Join(',', line.labels)}")];

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueZhanDaoDi)]
    public void A_round_end_without_points_keeps_those_of_the_match(GameType type)
    {
        table.Deal(type, HomeType.FriendGame, hand);
        table.Logic.GetLiushuiDuiju(
            new() { RoundItemPointInfoList = { new Bean_Desk_RoundItemPointInfo { UserPointMap = { [Own] = 12 } } } }
        );
        // This record has an empty point list. It must not replace the stored points, so winNum
        // stays at the 1 counted for the 12 points above.
        table.Logic.GetLiushuiDuiju(new());
        Assert.Equal(1, table.Model.GetFriendGameSimpleInfo().winNum);
    }

    // ---- Guangdong ----

    static PbMessage Journal(params Bean_Desk_JournalAccountInfo[] entries) =>
        new() { PushDeskJournalAccountInfo = new() { JournalAccountInfoList = { entries } } };

    [Fact]
    public void Payments_of_a_running_coin_round()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        table.Tell(
            Journal(
                new()
                {
                    AccountCountType = 5,
                    Multi = 6,
                    Score = 600,
                    LoserUids = { Own, 1002, 1003, 1004 },
                    BreakUsers = { 1003 },
                },
                new()
                {
                    AccountCountType = 3,
                    Multi = 3,
                    Score = -300,
                    LoserUids = { 1002, Own },
                    BreakUsers = { Own },
                },
                new()
                {
                    AccountCountType = 10,
                    Multi = 1,
                    Score = -100,
                    LoserUids = { Own, 1002 },
                }
            )
        );
        // Each entry lists the local player in LoserUids, yet the seat column names only the
        // others: three of them become 三家, 1002 alone becomes 下家. A negative Score goes with the
        // passive titles in 被. The label names the seat of the bankrupt player, with 本家 for the
        // local one.
        Assert.Equal(
            ["暗杠|三家|+6倍|600|对家破产", "被明杠|下家|-3倍|-300|本家破产", "被跟庄|下家|-1倍|-100|"],
            Lines(table.Model.liushuiInfoGold)
        );
        // In this coin game the running payments go to liushuiInfoGold and leave the other list
        // empty. The total is the plain sum: 600 - 300 - 100 = 200.
        Assert.Empty(table.Model.liushuiInfo);
        Assert.Equal(200, table.Model.liushuiTotalMoney);
    }

    [Theory]
    [InlineData(HomeType.FriendGame, 2)]
    [InlineData(HomeType.GoldGame, 1)]
    public void The_end_of_a_round_shares_out_what_it_cost(HomeType kind, int lines)
    {
        table.Deal(GameType.TypeTuiDaoHu, kind, hand);
        table.Logic.GetLiushuiDuiju(
            new()
            {
                BasePoint = 1,
                BeanDeskRoundItemInfo = new()
                {
                    ResultList =
                    {
                        new Bean_Desk_ResultItemInfo
                        {
                            // One multiple is worth 100 here, which equals ActualCoinIncome
                            // divided by FanNum (-300 / -3), although BasePoint is 1. So -4 gives
                            // -400 and the kong's +1 gives 100, together the -300 of the income.
                            Uid = Own,
                            FanNum = -3,
                            ActualCoinIncome = -300,
                            BaseIncomeResult =
                            {
                                new Bean_Desk_BaseIncomeInfo
                                {
                                    // With the local player losing, EndType 2 is worded from the
                                    // winner's seat: 1002 gives 被下家自摸.
                                    Multi = -4,
                                    EndType = 2,
                                    WinnerUid = 1002,
                                },
                            },
                            KongResult =
                            {
                                new Bean_Desk_KongWinInfo
                                {
                                    KongType = 3,
                                    SourceUid = Own,
                                    TargetUid = 1004,
                                    Multi = 1,
                                },
                            },
                        },
                    },
                },
            }
        );
        // The range cuts the expected lines to the first one for the coin game, where the kong
        // gets no line of its own. The total stays -300 in both kinds of game, so it follows the
        // income and not the sum of the visible lines.
        Assert.Equal(new[] { "被下家自摸|下家|-4倍|-400|", "明杠上家|上家|+1倍|100|" }[..lines], Lines(table.Model.liushuiInfo));
        Assert.Equal(-300, table.Model.liushuiTotalMoney);
    }

    /// <summary>
    /// The shares must add up to what was really paid, and only one side is cut. If the dues exceed
    /// the payment, the gains shrink and losses stay whole: 800 and -200 with 300 paid leave 500
    /// and -200. If the dues fall below it, the losses shrink: -600, -300 and 100 with -200 paid
    /// need losses of -300, split two to one into -200 and -100. A coin left by the division goes
    /// to the first share, as in 334, 333, 333.
    /// </summary>
    [Theory]
    [InlineData(new long[] { 400, 400, 400 }, 1000, new long[] { 334, 333, 333 })]
    [InlineData(new long[] { 800, -200 }, 300, new long[] { 500, -200 })]
    [InlineData(new long[] { -600, -300, 100 }, -200, new long[] { -200, -100, 100 })]
    [InlineData(new long[] { 400, -400 }, -150, new long[] { 250, -400 })]
    [InlineData(new long[] { -500, -500 }, 0, new long[] { 0, 0 })]
    public void A_cut_payment_is_shared_out_to_the_last_coin(long[] due, long paid, long[] shares) =>
        Assert.Equal(shares, FlowShares.Of(due, paid));

    [Fact]
    public void Horses_of_one_owner_and_outcome_make_one_line()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.FriendGame, hand);
        table.Logic.GetLiushuiDuiju(
            new()
            {
                BasePoint = 10,
                BeanDeskRoundItemInfo = new()
                {
                    ResultList =
                    {
                        new Bean_Desk_ResultItemInfo
                        {
                            // The two winning horses of 1003 merge into 2 + 1 = 3, worth 30 at a
                            // BasePoint of 10. The losing one keeps its own line of -20, since
                            // gains and losses are not netted even for the same owner.
                            Uid = Own,
                            OpenHorseResult = { Horse(1003, true, 2), Horse(1003, true, 1), Horse(1003, false, -2) },
                        },
                    },
                },
            }
        );
        Assert.Equal(["本家买中(赢家)|对家|+3倍|30|", "本家买中(输家)|对家|-2倍|-20|"], Lines(table.Model.liushuiInfo));

        static Bean_Desk_HorseWinInfo Horse(long target, bool win, int multi) =>
            new()
            {
                SourceUid = Own,
                TargetUid = target,
                Win = win,
                Multi = multi,
            };
    }

    // ---- Sichuan ----

    static Bean_Desk_BaseMultiInfo Win(int roots = 3) =>
        new()
        {
            Tumo = 1,
            RootNum = roots,
            AllFanDetail =
            {
                new Bean_Desk_PerFanDetail { FanType = 80, Point = 8 },
                new Bean_Desk_PerFanDetail { FanType = 82, Point = 2 },
                new Bean_Desk_PerFanDetail
                {
                    FanType = 95,
                    Point = 16,
                    FanCount = 2,
                },
            },
        };

    [Theory]
    [InlineData(GameType.TYPE_CRAZYMJ, "自摸({95}x2,{80},{82},自摸,四归一 x3)")]
    [InlineData(GameType.TYPE_HONGZHONGXUELIU, "自摸({95}x2,{80},{82},自摸,根 x3)")]
    [InlineData(GameType.TypeXueLiuChengHe, "自摸")]
    public void A_crazy_win_names_its_patterns_by_worth(GameType type, string title)
    {
        // Pattern names are looked up at run time, so the expected titles carry numbers in braces
        // that are swapped for the names first. The triple braces produce one literal pair around
        // the number.
        foreach (var fan in new[] { 80, 82, 95 })
            title = title.Replace($"{{{fan}}}", App.StringUtils.GetFanDes(fan));
        table.Deal(type, HomeType.GoldGame, hand);
        table.Tell(
            Journal(
                new Bean_Desk_JournalAccountInfo
                {
                    AccountCountType = 8,
                    Multi = 64,
                    Score = 640,
                    SourceUid = Own,
                    LoserUids = { Own, 1002, 1003, 1004 },
                    MultiInfo = Win(),
                }
            )
        );
        // Patterns are ordered by Point, not as listed: 95 with 16, then 80 with 8, then 82 with
        // 2, and FanCount 2 adds x2. Then come 自摸 and the three roots, whose word depends on the
        // game type; TypeXueLiuChengHe shows only the bare title. Unlike the coin payments of
        // TypeTuiDaoHu, these lines land in liushuiInfo, and the multiple has no plus sign.
        Assert.Equal([$"{title}|三家|64倍|640|"], Lines(table.Model.liushuiInfo));
    }

    /// <summary>
    /// The title depends on WinType, on the sign of the score and on the game type. For 7 a gain
    /// reads 被退税 and a loss 退税, while a loss under 5 reads 被查大叫 or, in TYPE_CRAZYMJ, 未听牌.
    /// </summary>
    [Theory]
    [InlineData(GameType.TypeXueZhanDaoDi, 7, 50, "被退税")]
    [InlineData(GameType.TypeXueZhanDaoDi, 7, -50, "退税")]
    [InlineData(GameType.TypeXueZhanDaoDi, 5, -50, "被查大叫")]
    [InlineData(GameType.TYPE_CRAZYMJ, 5, -50, "未听牌")]
    [InlineData(GameType.TypeXueZhanDaoDi, 1, -50, "点炮")]
    public void A_result_line_says_who_suffered(GameType type, int kind, int score, string title)
    {
        table.Deal(type, HomeType.FriendGame, hand);
        table.Logic.GetLiushuiDuiju(
            new()
            {
                BeanDeskSCMJRoundItemInfo = new()
                {
                    ResultList =
                    {
                        new Bean_Desk_SCMJ_ResultItemInfo
                        {
                            Uid = Own,
                            ResultPointInfo =
                            {
                                new Bean_Desk_Result_Point_Info_XL
                                {
                                    // FanNum is a tenth of the score, so 50 gives "+5倍 " and -50
                                    // gives "-5倍 ".
                                    WinType = kind,
                                    Score = score,
                                    FanNum = score / 10,
                                    Others = { 1002 },
                                    OverOrBreak = 1,
                                },
                            },
                        },
                    },
                },
            }
        );
        // OverOrBreak is 1 in each case, but TYPE_CRAZYMJ is expected to show no bankruptcy label.
        var labels = type == GameType.TYPE_CRAZYMJ ? "" : "本家破产";
        // The plus sign has to be added by hand, while a minus comes with the number. The space
        // after 倍 is part of the expected text.
        Assert.Equal([$"{title}|下家|{(score > 0 ? "+" : "")}{score / 10}倍 |{score}|{labels}"], Lines(table.Model.liushuiInfo));
        Assert.Equal(score, table.Model.liushuiTotalMoney);
    }
}

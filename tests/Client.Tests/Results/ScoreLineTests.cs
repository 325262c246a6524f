/*
 * Feeds hand-made payment records to ScmjScoreLines.SCMJParseExtralMulti and checks the two
 * strings it makes of them, the words and the worth. A case holds the rule set's number, one
 * record and the strings expected for it. The table is dealt before the parsing, because the words
 * name seats as seen from the player. The loop at the end wraps a record in a result of its own,
 * so exactly one line must come back for it.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Results;

/// <summary>The payments of a Sichuan round as the player reads them.</summary>
public sealed class ScoreLineTests
{
    /// <summary>
    /// User ids of the other three players. The expected words depend on where the dealt table
    /// seats them: 1002 must read as 下家, 1003 as 对家 and 1004 as 上家.
    /// </summary>
    const long Right = 1002,
        Top = 1003,
        Left = 1004;

    /// <summary>
    /// One pattern of a winning hand. A count of 1 leaves the name bare, while 3 adds "x3" to it.
    /// The points decide the order in the text: the case with 8, 16 and 2 points expects the
    /// pattern of 16 first, although it is added second.
    /// </summary>
    static Bean_Desk_PerFanDetail Fan(YakuType type, int point, int count = 1) =>
        new()
        {
            FanType = (int)type,
            Point = point,
            FanCount = count,
        };

    [Fact]
    public void Payments_name_the_seats_the_patterns_and_the_limits()
    {
        using var table = new ScriptedTable();
        table.Deal(GameType.TypeXueZhanDaoDi, HomeType.GoldGame, 1, 2, 3);
        // Pattern names come from the game's own strings, so a reworded pattern does not break
        // these cases; only their choice, order and counts are fixed here.
        var name = App.StringUtils;
        // The rule set decides which fields tell who went broke or hit the limit. Under 16 the
        // entries of OtherSOverOrBreak pair with Others by position, so { 1, 2 } for Right and Top
        // reads 下家破产,对家封顶. Here BreakUids and WinOverUsers name the players by id instead. One
        // root also reads 1根 under 16 but 四归一 here.
        var unlimited = (int)GameType.TYPE_CRAZYMJ;
        (int Game, Bean_Desk_Result_Point_Info_XL Paid, string Words, string Worth)[] cases =
        [
            (
                16,
                new()
                {
                    WinType = 1,
                    Score = -8,
                    FanNum = -8,
                    Others = { Right },
                },
                "点炮(下家)",
                "-8倍"
            ),
            (
                16,
                new()
                {
                    WinType = 2,
                    Score = 12,
                    FanNum = 4,
                    Others = { Right, Left },
                    MutiInfo = new() { FanName = "清一色", RootNum = 1 },
                },
                "自摸(两家)(清一色,1根)",
                "+4倍"
            ),
            (
                16,
                new()
                {
                    WinType = 7,
                    Score = 2,
                    FanNum = 2,
                    Others = { Top },
                },
                "被退税(对家)",
                "+2倍"
            ),
            (
                16,
                new()
                {
                    WinType = 3,
                    Score = -2,
                    FanNum = -2,
                    Others = { Left },
                    MutiInfo = new() { Tumo = 1 },
                },
                "被刮风(上家)",
                "-2倍"
            ),
            (
                16,
                new()
                {
                    WinType = 2,
                    Score = 3,
                    FanNum = 12800,
                    Others = { Right, Top },
                    OtherSOverOrBreak = { 1, 2 },
                },
                "自摸(两家)(下家破产,对家封顶)",
                "+1万倍"
            ),
            (
                16,
                new()
                {
                    WinType = 2,
                    Score = 3,
                    FanNum = 1,
                    OverOrBreak = 2,
                    Others = { Right },
                    OtherSOverOrBreak = { 1, 2 },
                },
                "自摸(下家)(本家封顶)",
                "+1倍"
            ),
            (
                unlimited,
                new()
                {
                    WinType = 5,
                    Score = -3,
                    FanNum = -3,
                    Others = { Right, Top, Left },
                },
                "未听牌(三家)",
                "-3倍"
            ),
            (
                unlimited,
                new()
                {
                    WinType = 2,
                    Score = 3,
                    FanNum = 3,
                    BreakUids = { Right, Top, Left },
                    MaxWin = true,
                    WinOverUsers = { GameContext.Uid },
                },
                "自摸(三家破产,本家封顶)",
                "+3倍"
            ),
            (
                unlimited,
                new()
                {
                    WinType = 1,
                    Score = 3,
                    FanNum = 3,
                    Others = { Top },
                    MutiInfo = new()
                    {
                        RootNum = 1,
                        AllFanDetail = { Fan(YakuType.PengHu, 8), Fan(YakuType.QingYiShe, 16), Fan(YakuType.DanDiao, 2, 3) },
                    },
                },
                $"接炮胡(对家)({name.GetFanDes(7)},{name.GetFanDes(4)},{name.GetFanDes(30)}x3,四归一)",
                "+3倍"
            ),
            (
                (int)GameType.TYPE_HONGZHONGXUELIU,
                new()
                {
                    WinType = 2,
                    Score = 3,
                    FanNum = 3,
                    MutiInfo = new()
                    {
                        RootNum = 2,
                        NoGhost = 1,
                        AllFanDetail = { Fan(YakuType.PengHu, 8) },
                    },
                },
                $"自摸({name.GetFanDes(4)},素胡,根x2)",
                "+3倍"
            ),
        ];
        // The worth follows FanNum and not Score: a score of 12 with FanNum 4 gives +4倍. From ten
        // thousand on the rest is dropped, so 12800 gives +1万倍. The sign also picks the words, as
        // WinType 1 is 点炮 at -8 and 接炮胡 at +3.
        foreach (var (game, paid, words, worth) in cases)
            Assert.Equal(
                new BeanResultMap(words, worth),
                Assert.Single(ScmjScoreLines.SCMJParseExtralMulti(new() { ResultPointInfo = { paid } }, 0, game))
            );
    }
}

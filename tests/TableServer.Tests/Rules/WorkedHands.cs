/*
 * Checks RoundJudge against a table of hands with known results. Each row of Hands carries its
 * rules, wild kinds, hand, winning tile and luck, followed by the expected total and pattern ids;
 * xUnit runs the one test method once per row. Coin and Friend build the rules for the two sorts
 * of room, while Pong and Kong shorten the claimed melds. Rows share no state, so one can be added
 * or changed without touching the others.
 */
using Lumora.TableServer.Rules;
using Protocol;
using Xunit;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>Hands worked out by hand, one or two for each family and room option that changes a win's value.</summary>
public class WorkedHands
{
    /// <summary>
    /// Luck values combine with |, as in Drawn | Luck.AfterKong. A discard is simply the absence of
    /// flags, so a row for a robbed kong passes that flag without Drawn.
    /// </summary>
    const Luck Drawn = Luck.SelfDrawn,
        Discard = Luck.None;

    /// <summary>
    /// The var pattern matches whatever ForType returns and only names it, so the flag alone
    /// decides: true gives the rules unchanged, false a copy without wild tiles. The row's own list
    /// of wild kinds has to agree, which is why Coin(2, false) goes with an empty one.
    /// </summary>
    static GameRules Coin(int type, bool wild = true) =>
        GameRules.ForType(type) is var rules && wild ? rules : rules with { Wild = WildRule.None };

    /// <summary>
    /// The options below apply only when no rule is passed. A passed rule replaces them as a whole
    /// and is not merged, so a row that wants RonWin or HasHonors along with FanComb must set them
    /// again; what it leaves out stays at the message's own default.
    /// </summary>
    static GameRules Friend(int type, Bean_Stage_HomeCreate_Basic_Rule? asked = null) =>
        GameRules.ForFriend(
            type,
            asked
                ?? new()
                {
                    OpenGhostType = 3,
                    NoneGhostMultiple = 2,
                    WinAfterKongMultiple = 2,
                    SevenPairsMultiple = 2,
                    RonWin = true,
                    HasHonors = true,
                    FlowerScore = 1,
                    FlowerCount = 4,
                }
        );

    static Meld Pong(int cid) => Meld.Of(MeldKind.Pong, cid);

    /// <summary>
    /// Makes an exposed kong, so a hand that uses it does not count as fully concealed.
    /// </summary>
    static Meld Kong(int cid) => Meld.Of(MeldKind.ExposedKong, cid);

    /// <summary>
    /// Columns are matched to the test's parameters by position, so both must change together. A
    /// hand leaves out the winning tile and holds three concealed tiles fewer per claimed meld: 13
    /// with none, 10 with one, 1 with four. A hand that must not win is written as 0 and an empty
    /// string. Some rows differ in one condition to show its effect: the same chicken hand is worth
    /// 0 on a discard and 2 when drawn, and the same little dragons give 8 under id 10 alone but 16
    /// under ids 10, 5 and 4 with FanComb.
    /// </summary>
    public static TheoryData<string, GameRules, int[], Holding, int, Luck, int, string> Hands =>
        new()
        {
            { "2 without wild tiles", Coin(2, false), [], new([1, 2, 3, 5, 5, 5, 14, 15, 16, 22, 23, 24, 31], []), 31, Drawn, 2, "" },
            {
                "2, seven pairs with a wild one",
                Friend(2),
                [14],
                new([1, 1, 1, 1, 5, 5, 13, 13, 22, 22, 27, 27, 31], []),
                14,
                Drawn,
                8,
                ""
            },
            {
                "2, robbed kong, no wild tile in hand",
                Coin(2),
                [14],
                new([23, 24, 1, 1, 1, 2, 3, 4, 11, 12, 13, 16, 16], []),
                25,
                Luck.RobbedKong,
                4,
                ""
            },
            { "1, all pongs on a discard", Coin(1), [24], new([11, 11, 13, 13, 13, 25, 25, 25, 31, 31], [Pong(22)]), 11, Discard, 8, "4" },
            {
                "1, a chicken hand on a discard",
                Coin(1),
                [24],
                new([11, 12, 13, 14, 15, 22, 22, 22, 25, 26, 27, 35, 35], []),
                16,
                Discard,
                0,
                ""
            },
            { "1, a chicken hand drawn", Coin(1), [24], new([11, 12, 13, 14, 15, 22, 22, 22, 25, 26, 27, 35, 35], []), 16, Drawn, 2, "1" },
            {
                "1, orphans; wild tiles stand for ends the wall lacks",
                Coin(1),
                [14, 15],
                new([11, 19, 21, 29, 31, 31, 32, 33, 34, 35, 36, 37, 14], []),
                15,
                Drawn,
                20,
                "23"
            },
            {
                "3, two red dragons aside",
                Coin(3),
                [37],
                new([1, 1, 1, 4, 4, 4, 7, 7, 7, 33, 33, 33, 9], [], SetAside: 2),
                9,
                Drawn,
                18,
                "8"
            },
            { "4, self-drawn doubles", Coin(4), [34], new([21, 22, 22, 23, 23, 24, 24, 25, 25, 26, 27, 28, 29], []), 22, Drawn, 32, "7" },
            {
                "30, two wins passed",
                Coin(30),
                [24],
                new([11, 12, 13, 14, 15, 16, 17, 17, 17, 32, 32, 32, 36], []) { PassedWins = 2 },
                24,
                Drawn,
                16,
                "5"
            },
            { "31, wild in hand", Coin(31), [35], new([1, 2, 3, 8, 11, 12, 13, 24, 25, 26, 27, 27, 27], []), 35, Drawn, 2, "" },
            {
                "6, little dragons: the higher id names a tie",
                Friend(6, new() { RonWin = true, HasHonors = true }),
                [],
                new([12, 12, 12, 18, 18, 18, 35, 35, 35, 36, 36, 36, 37], []),
                37,
                Discard,
                8,
                "10"
            },
            {
                "6, patterns add up",
                Friend(
                    6,
                    new()
                    {
                        RonWin = true,
                        HasHonors = true,
                        FanComb = true,
                    }
                ),
                [],
                new([12, 12, 12, 18, 18, 18, 35, 35, 35, 36, 36, 36, 37], []),
                37,
                Discard,
                16,
                "10 5 4"
            },
            {
                "1, four wild tiles in the dealt hand",
                Coin(1),
                [37],
                new([11, 13, 16, 19, 21, 24, 27, 29, 31, 32, 37, 37, 37], []),
                37,
                Drawn | Luck.Heaven,
                20,
                "21"
            },
            {
                "6, orphans in the dealt hand where patterns add up",
                Friend(6, new() { HasHonors = true, FanComb = true }),
                [],
                new([1, 9, 11, 19, 21, 29, 31, 32, 33, 34, 35, 36, 37], []),
                31,
                Drawn | Luck.Heaven,
                40,
                "23 21"
            },
            {
                "19, three flowers",
                Friend(19),
                [],
                new([2, 3, 4, 8, 12, 13, 14, 15, 16, 17, 23, 24, 25], [], SetAside: 3),
                8,
                Drawn,
                5,
                "2"
            },
            { "14, kong bloom", Friend(14), [22], new([3, 3, 3, 9, 16, 17, 18, 31, 31, 31], [Kong(5)]), 9, Drawn | Luck.AfterKong, 4, "1" },
            {
                "18, four claimed pongs of one suit",
                Friend(18),
                [41, 42, 43, 44],
                new([13], [Pong(11), Pong(15), Pong(17), Pong(18)]),
                13,
                Drawn,
                24,
                "12"
            },
            {
                "6, only orphans rob a concealed kong",
                Friend(6),
                [],
                new([1, 9, 11, 19, 21, 29, 31, 32, 33, 34, 35, 36, 37], []),
                31,
                Luck.RobbedKong | Luck.RobbedConcealedKong,
                40,
                "23"
            },
            {
                "6, and nobody else",
                Friend(6),
                [],
                new([1, 1, 1, 2, 2, 2, 3, 3, 3, 5, 5, 5, 31], []),
                31,
                Luck.RobbedKong | Luck.RobbedConcealedKong,
                0,
                ""
            },
            {
                "9, a hand that waits on all robs no kong",
                Coin(9) with
                {
                    WaitingOnAllCannotRob = true,
                },
                [41, 42, 43, 44, 45, 46, 47, 48],
                new([1, 2, 3, 4, 5, 6, 11, 12, 13, 21, 22, 23, 41], []),
                9,
                Luck.RobbedKong,
                0,
                ""
            },
            { "16, no ends and a root", Coin(16), [], new([4, 5, 6, 12, 14, 15, 16, 16, 17, 18], [Kong(3)], 3), 12, Discard, 4, "33" },
            {
                "16, pure dragon pairs on the last tile",
                Coin(16),
                [],
                new([21, 21, 22, 22, 23, 23, 25, 25, 27, 27, 27, 27, 29], [], 1),
                29,
                Drawn | Luck.LastTile,
                128,
                "45"
            },
            {
                "16, four kongs are roots where that is worth more",
                Coin(16),
                [],
                new([18], [Kong(2), Kong(5), Kong(12), Kong(15)], 3),
                18,
                Discard,
                256,
                "43"
            },
            {
                "29, four concealed pongs",
                Coin(29),
                [41, 42, 43, 44, 45, 46, 47, 48],
                new([11, 11, 11, 12, 21, 21, 31, 31, 31, 34, 34, 34, 42], []),
                12,
                Drawn,
                1000,
                "107 120 83 77"
            },
            { "35, capped", Coin(35), [35], new([35], [Pong(13), Pong(24), Pong(26), Kong(15)], 1), 35, Drawn, 1000, "138 130 119 82" },
        };

    /// <summary>
    /// MemberData finds the rows by name, so Hands has to stay public and static.
    /// </summary>
    [Theory]
    [MemberData(nameof(Hands))]
    public void Are_worth_what_the_table_says(
        string what,
        GameRules rules,
        int[] wild,
        Holding hand,
        int winning,
        Luck luck,
        int total,
        string fans
    )
    {
        // The wild kinds come from the row rather than from the rules, which keeps each result
        // repeatable. The winning tile is passed apart from the hand, since it is not among the
        // concealed tiles.
        var verdict = new RoundJudge(rules, wild).Judge(hand, winning, luck);
        // Ids are joined in the order the verdict lists them, so a row must give them in that
        // order: "10 5 4" would not match "4 5 10". A null verdict yields an empty string.
        var found = string.Join(' ', verdict?.Fans.Select(fan => fan.Id) ?? []);
        // Total and ids are compared as one pair, so a right total reached through the wrong
        // patterns still fails. A null verdict counts as 0, which matches the rows for hands that
        // must not win. The message adds the row's name and the verdict's factors, because a total
        // alone would not show which multiplier is off.
        Assert.True(
            (total, fans) == (verdict?.Total ?? 0, found),
            $"{what}: {verdict?.Total} by {found} {string.Join(' ', verdict?.Factors ?? new Dictionary<string, int>())}"
        );
    }
}

/*
 * Deals random hands and checks that the quick RoundJudge and the slow reference judge give each
 * the same total. The table of rooms supplies the rules, the wild tiles and how many of them a
 * hand may hold, and the lucks are gone through in turn. Where the reference can also name its
 * patterns, those must agree too, and a minimum of winning hands keeps the comparison from passing
 * on worthless ones.
 */
using Lumora.Rounds;
using Lumora.TableServer.Rules;
using Lumora.TableServer.Tests.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>Compares the fast scorers with the slow reference. Set LUMORA_HANDS to check more hands.</summary>
public class AgreementTests
{
    /// <summary>
    /// A missing or unreadable number falls back to 1500 hands for each room.
    /// </summary>
    static readonly int Hands = int.TryParse(Environment.GetEnvironmentVariable("LUMORA_HANDS"), out var asked) ? asked : 1500;

    static readonly Luck[] lucks =
    [
        Luck.None,
        Luck.SelfDrawn,
        Luck.SelfDrawn | Luck.AfterKong,
        Luck.SelfDrawn | Luck.Heaven,
        Luck.SelfDrawn | Luck.Earth | Luck.LastTile,
        Luck.RobbedKong,
        Luck.LastDiscard | Luck.DiscardAfterKong,
    ];

    static GameRules AddingUp(int openGhostType, Dictionary<int, int>? values = null) =>
        GameRules.ForFriend(
            6,
            new()
            {
                FanComb = true,
                HasHonors = true,
                OpenGhostType = openGhostType,
            },
            values
        );

    static GameRules Coin(int type, int level = 3) => House.Room(type, level).Rules with { MaxWin = 0 };

    /// <summary>
    /// MostWild is the limit handed to RandomHands. The key serves as the test's argument, and the
    /// test looks up the rest by it.
    /// </summary>
    static readonly Dictionary<string, (GameRules Rules, int[] Wild, int MostWild)> rooms = new()
    {
        ["14 without wild tiles"] = (Coin(14, level: 1), [], 0),
        ["14"] = (Coin(14), [15], 2),
        ["1"] = (Coin(1), [24, 25], 2),
        ["2"] = (Coin(2), [24], 2),
        ["3"] = (Coin(3), [37], 2),
        ["4"] = (Coin(4), [31, 32], 2),
        ["6"] = (GameRules.ForFriend(6, new() { HasHonors = true, RonWin = true }), [], 0),
        ["6, patterns add up, without wild tiles"] = (AddingUp(1), [], 0),
        ["6, patterns add up"] = (AddingUp(3), [24], 2),
        ["6, patterns add up, plain hands double"] = (AddingUp(3, new() { [1] = 2, [2] = 4 }), [24], 2),
        ["16"] = (Coin(16), [], 0),
        ["29"] = (Coin(29), [.. Tile.Each(Tile.Flowers)], 1),
        ["35"] = (Coin(35), [35], 1),
    };

    public static TheoryData<string> Rooms => [.. rooms.Keys];

    [Theory]
    [MemberData(nameof(Rooms))]
    public void Hands_are_worth_what_the_slow_judge_says(string room)
    {
        var (rules, wild, mostWild) = rooms[room];
        // Seeded by the category, so a room meets the same hands on each run and a failure can be
        // repeated.
        var random = new Random(rules.Category);
        var hands = new RandomHands(rules, wild, random);
        var quick = new RoundJudge(rules, wild);
        var slow = ISlowJudge.For(rules, wild);
        var won = 0;
        for (var i = 0; i < Hands; i++)
        {
            var (hand, winning) = hands.Next(mostWild);
            // Hands with an exposed chow are compared in the Guangdong family only. Skipped hands
            // still use up a turn of the loop and count as not won.
            if (rules.Family != Family.Guangdong && hand.Melds.Any(meld => meld.Kind == MeldKind.Chow))
                continue;
            var luck = lucks[i % lucks.Length];
            var verdict = quick.Judge(hand, winning, luck);
            var total = slow.Total(hand, winning, luck);
            // The quick judge returns null for a hand that does not win, which has to match a
            // total of 0 from the slow one.
            Assert.True(
                total == (verdict?.Total ?? 0),
                $"{Show(hand)} + {winning}, {luck}: {verdict?.Total} by {string.Join(' ', verdict?.Fans ?? [])}, should be {total}"
            );
            if (total == 0)
                continue;
            won++;
            // Where patterns add up, several readings can be worth the same.
            if (slow is SlowJudge judge && !rules.FansAddUp)
                Assert.Equal(judge.Fans(hand, winning, luck)!.Order(), verdict!.Fans.Select(fan => (YakuType)fan.Id).Order());
        }
        // At least a fifth of the hands must win, 300 of the usual 1500; otherwise two judges that
        // reject nearly everything would seem to agree.
        Assert.InRange(won, Hands / 5, Hands);
    }

    static string Show(Holding hand) =>
        string.Join(' ', hand.Concealed.Order()) + string.Concat(hand.Melds.Select(meld => $" ({string.Join(' ', meld.Cids)})"));
}

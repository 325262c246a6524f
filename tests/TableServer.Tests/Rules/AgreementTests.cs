using Lumora.Rounds;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>Compares the fast scorer with the slow reference. Set LUMORA_HANDS to check more hands.</summary>
public class AgreementTests
{
    static readonly int Hands = int.TryParse(Environment.GetEnvironmentVariable("LUMORA_HANDS"), out var asked) ? asked : 1500;

    public static TheoryData<int, int[], int> Rooms =>
        new()
        {
            { 6, [], 0 },
            { 14, [], 0 },
            { 14, [15], 2 },
            { 1, [24, 25], 2 },
            { 3, [37], 2 },
            { 4, [31], 2 },
        };

    [Theory]
    [MemberData(nameof(Rooms))]
    public void PatternsAndWaitsAreThoseOfTheSlowJudge(int type, int[] wild, int mostWild)
    {
        var rules = GameRules.ForType(type) with
        {
            Wild = wild.Length > 0 ? WildRule.Next : WildRule.None,
            NoWild = 0,
            SelfDrawn = 0,
            LastTile = 0,
        };
        var random = new Random(type);
        var hands = new RandomHands(rules, wild, random);
        var quick = new RoundJudge(rules, wild);
        var slow = new SlowJudge(rules, wild);
        var won = 0;
        for (var i = 0; i < Hands; i++)
        {
            var (hand, winning) = hands.Next(mostWild);
            var verdict = quick.Judge(hand, winning, Luck.SelfDrawn);
            var (value, pattern) = slow.Best(hand, winning);
            var found = (YakuType)(verdict?.MainFan ?? 0);
            Assert.True(
                (value, pattern) == (verdict?.Total ?? 0, found),
                $"{Show(hand)} + {winning}: {verdict?.Total} by {found}, should be {value} by {pattern}"
            );
            if (value > 0)
                won++;
            if (i % 50 > 0)
                continue;

            // Each kind of the wall once more, for the waits.
            var waits = quick.Waits(hand).Select(wait => wait.Cid).ToHashSet();
            foreach (var cid in Tile.Each(rules.Kinds & ~rules.SetAside))
                Assert.True(slow.Best(hand, cid).Value > 0 == waits.Contains(cid), $"{Show(hand)} waits on {cid}: {waits.Contains(cid)}");
        }
        Assert.InRange(won, Hands / 4, Hands);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(3, 2)]
    public void PatternsAddUpToWhatTheSlowJudgeSays(int openGhostType, int mostWild)
    {
        var asked = new Bean_Stage_HomeCreate_Basic_Rule
        {
            FanComb = true,
            HasHonors = true,
            OpenGhostType = openGhostType,
        };
        var rules = GameRules.ForFriend(6, asked);
        int[] wild = mostWild > 0 ? [24] : [];
        var hands = new RandomHands(rules, wild, new Random(openGhostType));
        var quick = new RoundJudge(rules, wild);
        var slow = new SlowJudge(rules, wild);
        var won = 0;
        for (var i = 0; i < Hands; i++)
        {
            var (hand, winning) = hands.Next(mostWild);
            var verdict = quick.Judge(hand, winning, Luck.SelfDrawn);
            var worth = slow.Sum(hand, winning);
            Assert.True(
                worth == (verdict?.Total ?? 0),
                $"{Show(hand)} + {winning}: {verdict?.Total} by {string.Join(' ', verdict?.Fans ?? [])}, should be {worth}"
            );
            if (worth > 0)
                won++;
        }
        Assert.InRange(won, Hands / 4, Hands);
    }

    [Theory]
    [InlineData(16)]
    [InlineData(29)]
    [InlineData(35)]
    public void SichuanHandsAreWorthWhatTheSlowJudgesSay(int type)
    {
        var rules = GameRules.ForType(type) with { MaxWin = 0 };
        var natural = type switch
        {
            16 => Tile.Characters | Tile.Dots,
            35 => Tile.Suited,
            _ => rules.Kinds,
        };
        var hands = new RandomHands(rules with { Kinds = natural }, [], new Random(type));
        var quick = new RoundJudge(rules, Wall.WildKinds(rules));
        var slow = new SlowCrazyJudge(rules);
        var won = 0;
        for (var i = 0; i < Hands; i++)
        {
            var (hand, winning) = hands.Next(0);
            if (hand.Melds.Any(meld => meld.Kind == MeldKind.Chow))
                continue;
            var selfDrawn = i % 2 == 0;
            var verdict = quick.Judge(hand, winning, selfDrawn ? Luck.SelfDrawn : Luck.None);
            var worth = type == 16 ? SlowBloodJudge.Best(hand, winning, selfDrawn) : slow.Best(hand, winning, selfDrawn);
            Assert.True(
                worth == (verdict?.Total ?? 0),
                $"{Show(hand)} + {winning}{(selfDrawn ? " drawn" : "")}: {verdict?.Total} by {string.Join(' ', verdict?.Fans ?? [])}, should be {worth}"
            );
            if (worth > 0)
                won++;
        }
        Assert.InRange(won, Hands / 4, Hands);
    }

    static string Show(Holding hand) =>
        string.Join(' ', hand.Concealed.Order()) + string.Concat(hand.Melds.Select(meld => $" ({string.Join(' ', meld.Cids)})"));
}

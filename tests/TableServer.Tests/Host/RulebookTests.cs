/*
 * Compares the rule pages that players read with the judge that scores their hands. Two tests
 * parse the example hands of the pages, have RoundJudge score them and look for the pattern that
 * the page names. The third compares the multipliers in the page titles with the values in
 * GameRules and CrazyFan. The example tests gather their misfits in a list and assert at the end,
 * so one run reports them together.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Host;

/// <summary>The rule pages state the same pattern values as the scorer pays.</summary>
public sealed class RulebookTests
{
    static readonly Configurations configurations = Configurations.Read(new ServerOptions().Assets);

    [Theory]
    [InlineData(29, "pointInGoldCrazy")]
    [InlineData(35, "pointInGoldHong")]
    public void Every_example_of_the_crazy_types_holds_its_pattern(int type, string points)
    {
        int[] wild = type == 29 ? [41, 42, 43, 44, 45, 46, 47, 48] : [35];
        var judge = new RoundJudge(GameRules.ForType(type), wild);
        var wrong = new List<string>();
        // Leaves out patterns that are worth nothing in this type and those without an example.
        foreach (var fan in configurations["crazy_fan_config"].Where(fan => (int)fan![points]! > 0 && (string)fan["cards"]! != ""))
        {
            var (id, name) = ((int)fan!["id"]!, (string)fan["name"]!);
            var pieces = ((string)fan["cards"]!).Split(',');
            // The example does not mark its kongs as concealed or exposed, so the pattern's name
            // decides for all of them.
            var kong = name.Contains('暗') ? MeldKind.ConcealedKong : MeldKind.ExposedKong;
            // A meld is a tile number followed by three characters in brackets: "12(碰)" is a pong
            // of 12, and any other mark makes a kong.
            var melds = pieces
                .Where(piece => piece.Contains('('))
                .Select(piece => Meld.Of(piece.EndsWith("(碰)", StringComparison.Ordinal) ? MeldKind.Pong : kong, int.Parse(piece[..^3])))
                .ToList();
            var tiles = pieces.Where(piece => !piece.Contains('(')).Select(int.Parse).ToList();
            // The example does not say which tile came last. Each different tile is tried as the
            // winning one, and the patterns of all tries are put together.
            var found = tiles
                .Distinct()
                .SelectMany(winning =>
                {
                    // A copy, from which Remove takes a single tile: 11, 11, 12 with 11 as the
                    // winning tile leaves 11, 12.
                    var rest = tiles.ToList();
                    rest.Remove(winning);
                    return judge.Judge(new Holding(rest, melds, type == 35 ? 1 : 0), winning, Luck.SelfDrawn)?.Fans.Select(f => f.Id) ?? [];
                })
                .ToHashSet();
            if (!found.Contains(id))
                wrong.Add($"{id} {name}: {string.Join(' ', found)}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Fact]
    public void Every_type_has_its_pages_with_the_values_that_it_is_scored_by()
    {
        foreach (var type in GameRules.Playable)
        {
            var rows = configurations["game_rule_config"].Where(row => (int)row!["tab"]! == type).ToList();
            // Further sub-tabs are allowed, but these four must exist.
            Assert.Superset(new HashSet<int> { 0, 1, 2, 3 }, rows.Select(row => (int)row!["subTab"]!).ToHashSet());
            var rules = GameRules.ForType(type);
            // These types skip the comparison of values below, though their pages had to exist
            // above.
            if (rules.Family == Family.Blood || rules.FlatValue > 0)
                continue;
            var scored =
                rules.Family == Family.Crazy
                    ? CrazyFan.All.Select(fan => fan.Factor(type)).Where(value => value > 0)
                    : rules.FanValues.Values;
            var titles = rows.Where(row => (int)row!["subTab"]! == 1 && (int)row["key"]! == 0).Select(row => (string)row!["data"]!);
            // A title ending in "（8倍）" is cut to "8倍）". The scored values are sorted but the
            // titles are not, so the pages must go from the lowest value to the highest and repeat
            // a value as often as patterns share it.
            Assert.Equal(scored.Order().Select(value => $"{value}倍）"), titles.Select(title => title.Split('（')[^1]));
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(14)]
    public void Every_example_of_the_friend_types_holds_its_pattern(int type)
    {
        var pages = configurations["game_rule_config"].Where(row => (int)row!["tab"]! == type && (int)row["subTab"]! == 1).ToList();
        // The judge answers with ids while the pages give names, and this table leads from one to
        // the other.
        var ids = configurations["fan_config"].ToDictionary(fan => (int)fan!["id"]!, fan => (string)fan!["name"]!);
        RoundJudge Judge(int form, bool addUp) =>
            new(
                GameRules.ForFriend(
                    form,
                    new()
                    {
                        RonWin = true,
                        HasHonors = true,
                        FanComb = addUp,
                        OpenGhostType = 1,
                    }
                ),
                []
            );
        // Where patterns add up, a higher one does not hide the one under test.
        RoundJudge[] judges = [Judge(6, true), Judge(6, false), Judge(type, false)];
        var wrong = new List<string>();
        // Pairs each row with the one two places below and keeps the pairs whose lower row is an
        // example, so the title must stay exactly two rows above it.
        foreach (var (title, example) in pages.Zip(pages.Skip(2)).Where(pair => (int)pair.Second!["key"]! == 2))
        {
            var name = ((string)title!["data"]!).Split('（')[0];
            // Four wild tiles win with any others, and eight flowers with any hand.
            if (name is "四鬼胡牌" or "八花胡牌")
                continue;
            // A 0 between commas parts the groups: "11,11,11,0,12,13" becomes three tiles and two
            // tiles.
            var groups = ((string)example!["data"]!).Split(",0,").Select(group => group.Split(',').Select(int.Parse).ToArray()).ToList();
            // Four tiles are a kong only beside other groups; a single group is the whole hand,
            // whatever its length.
            var kongs = groups
                .Where(group => groups.Count > 1 && group.Length == 4)
                .Select(group => Meld.Of(MeldKind.ExposedKong, group[0]))
                .ToList();
            var tiles = groups.Where(group => groups.Count == 1 || group.Length != 4).SelectMany(group => group).ToList();
            // The last tile of the example is taken as the winning one.
            var holding = new Holding(tiles[..^1], kongs);
            // It is enough that one judge finds the pattern. An id without a name becomes an empty
            // string, which matches no title.
            var found = judges
                .SelectMany(one => one.Judge(holding, tiles[^1], Luck.None)?.Fans.Select(fan => ids.GetValueOrDefault(fan.Id, "")) ?? [])
                .ToHashSet();
            if (!found.Contains(name))
                wrong.Add($"{name}: {string.Join(' ', found)}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }
}

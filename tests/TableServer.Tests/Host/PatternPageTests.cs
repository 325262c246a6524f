/*
 * Compares the stored pattern lists and rule pages with the rules that the server plays by. One
 * test generates the lists again and expects the same rows; the others take example hands from the
 * pages or the patterns and have the rules judge them, or look for patterns that have no example.
 * The exceptions stand in the inline data, so a change to rules, options or examples may call for
 * a change there.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lumora.Rounds;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>What players read about the patterns is what the server pays.</summary>
public sealed class PatternPageTests
{
    static readonly Configurations configurations = Configurations.Read(new ServerOptions().Assets);
    /// <summary>
    /// Both sides of a comparison are written with these options, so equal rows give equal text.
    /// </summary>
    static readonly JsonSerializerOptions plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    [Fact]
    public void The_stored_lists_and_pages_are_those_that_the_rules_give()
    {
        Same("fan_config", PatternLists.OfForms());
        Same("crazy_fan_config", PatternLists.OfUnlimitedGames());
        Same("game_rule_config", RulePages.All());
    }

    /// <summary>
    /// Compares row by row as text, so the order of the rows and of the properties within them
    /// matters. The message names the tool that writes the lists anew.
    /// </summary>
    static void Same(string name, JsonArray written)
    {
        var stored = configurations[name].Select(row => row!.ToJsonString(plain));
        Assert.True(
            stored.SequenceEqual(written.Select(row => row!.ToJsonString(plain))),
            $"{name} is old: dotnet run tools/server-data/rulebook.cs"
        );
    }

    [Fact]
    public void The_hand_that_shows_how_a_game_is_won_wins_there()
    {
        // On the first tab of a game, the row with key 2 holds the winning hand as numbers with
        // commas between.
        foreach (var row in configurations["game_rule_config"].Where(row => (int)row!["subTab"]! == 0 && (int)row["key"]! == 2))
        {
            var rules = GameRules.ForType((int)row!["tab"]!);
            // Numbers that are not above 0 are no tiles and are dropped.
            List<int> tiles = [.. ((string)row["data"]!).Split(',').Select(int.Parse).Where(cid => cid > 0)];
            // Where a game needs an indicator, its wild tiles are not settled by the rules alone,
            // so the judge gets none.
            var judge = new RoundJudge(rules, rules.NeedsIndicator ? [] : Wall.WildKinds(rules));
            // The last tile is kept out of the hand and handed to the judge as the one that wins.
            var hand = new Holding(tiles[..^1], [], rules.MissingSuit ? 1 : 0);
            Assert.True(judge.Judge(hand, tiles[^1], Luck.SelfDrawn) != null, $"{rules.Type}: {row["data"]}");
        }
    }

    /// <summary>An example that no game scores as its pattern is wrong: the pages leave it out.</summary>
    [Fact]
    public void Every_example_hand_is_its_pattern_in_some_game()
    {
        // A hand is wrong if it shows its pattern in none of the games for which the pattern has a
        // value; one game is enough.
        var wrong =
            from pattern in Pattern.All
            from hand in pattern.Hands
            where !pattern.Values.Keys.Any(type => new ExampleHand(hand).Shows(pattern, GameRules.ForType(type)))
            select $"{pattern.Name}: {hand}";
        Assert.Empty(wrong);
    }

    /// <summary>
    /// Neither the usual room nor one with an option that switches patterns off. What forms offer in vain all the same is explained on the
    /// rule pages, or counts where the owner leaves out a higher pattern.
    /// </summary>
    [Theory]
    [InlineData(1, "清幺九七小对")]
    [InlineData(2, "")]
    [InlineData(3, "小三元 大三元")]
    [InlineData(6, "")]
    [InlineData(9, "")]
    [InlineData(14, "")]
    [InlineData(18, "")]
    [InlineData(19, "四鬼胡")]
    public void No_room_offers_a_pattern_that_no_hand_can_score(int type, string known)
    {
        // Several patterns can be switched off by the same option, so each pair of option and
        // value is tried once.
        var options = Pattern.All.SelectMany(pattern => pattern.OffWhileIn(type)).Distinct();
        var vain = new List<string>();
        // Values that the form of this game does not offer are left out. The prepended pair stands
        // for the usual room, with all options at their defaults.
        foreach (
            var (option, value) in options
                .Where(off => RoomOption.Find(off.Option, type)?.Values.Contains(off.Value) == true)
                .Prepend(("", 0))
        )
        {
            // One option is changed at a time and the others keep their defaults, so a pattern
            // found in vain can be put down to that option.
            var request = FriendForm.Fill(type, any => any.Key == option ? value : any.Default, points => points.First(point => point > 0));
            var rules = TrialTable.InFriendRoom(request, seed: 1).Room.Rules;
            // A pattern counts as offered if the room's rules give it a value above 0.
            var offered = Pattern.All.Where(pattern => rules.FanValue(pattern.Id) > 0);
            vain.AddRange(
                offered
                    .Where(pattern => !ExampleHand.CanScore(pattern, rules))
                    .Select(pattern => pattern.Name)
                    .Where(name => !known.Split(' ').Contains(name))
                    .Select(name => $"{name} {option}={value}")
            );
        }
        Assert.True(
            vain.Count == 0,
            $"none of their example hands in patterns.txt scores there; where a new rule has taken them, add one: {string.Join(", ", vain)}"
        );
    }

    /// <summary>Only luck, the way of waiting, and tiles that the game has as wild ones alone go without an example.</summary>
    [Theory]
    [InlineData(1, "清幺九 天胡 地胡 13幺")]
    [InlineData(3, "天胡 地胡 小三元、大三元")]
    [InlineData(4, "天胡 地胡 13幺")]
    [InlineData(6, "天胡 地胡")]
    [InlineData(9, "")]
    [InlineData(14, "天胡 地胡")]
    [InlineData(15, "天胡、地胡 加倍")]
    [InlineData(18, "天胡 地胡")]
    [InlineData(19, "天胡 地胡 四鬼胡")]
    [InlineData(29, "不求人 坎张 边张 绝张 三鬼拍阵 天听 五鬼闹判 地胡 天胡")]
    [InlineData(35, "不求人 坎张 边张 绝张 三鬼拍阵 天听 五鬼闹判 地胡 天胡")]
    public void Every_pattern_of_a_game_has_an_example(int type, string without)
    {
        var page = configurations["game_rule_config"].Where(row => (int)row!["tab"]! == type && (int)row["subTab"]! == 1).ToList();
        // These are values of "key" in the rows: a pattern's title and its example tiles.
        const int title = 0,
            tiles = 2;
        // The tiles stand two rows below their title. A title too near the end of the page finds
        // no row there and counts as bare too. The name is cut at the opening bracket.
        var bare = page.Index()
            .Where(row => (int)row.Item!["key"]! == title && (int?)page.ElementAtOrDefault(row.Index + 2)?["key"] != tiles)
            .Select(row => ((string)row.Item!["data"]!).Split('（')[0]);
        // The names are joined in the order of the page, so the inline data has to keep that
        // order.
        Assert.Equal(without, string.Join(' ', bare));
    }
}

/*
 * Compares what players are told about a room with the rules that its table holds. The coin tests
 * go through the rooms of TrialTable.Catalogue and set the rules of a trial table against
 * GameRules.ForType or the rows of game_rule_config. The friend test changes one option at a time
 * and reads the room's own HomeConfig and FanConfig. Differences are collected as text and handed
 * to AssertNone at the end, so one run shows them together.
 */
using System.Reflection;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Lumora.Rounds;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>What is written about a room is what its table plays.</summary>
public sealed class PromisedRulesTests
{
    /// <summary>
    /// Static, so the assets are read once for the class and not for each test.
    /// </summary>
    static readonly Configurations served = Configurations.Read(new ServerOptions().Assets);

    /// <summary>The prices on the page of patterns, by name.</summary>
    static Dictionary<string, int> PricesOf(int category) =>
        served["game_rule_config"]
            .Where(row => (int)row!["tab"]! == category && (int)row["subTab"]! == 1)
            .Select(row => Regex.Match((string)row!["data"]!, "^(.+)（([0-9]+)倍）$"))
            .Where(heading => heading.Success)
            .ToDictionary(heading => heading.Groups[1].Value, heading => int.Parse(heading.Groups[2].Value));

    /// <summary>
    /// The message has one difference per line, since one wrong rule often shows in many rooms.
    /// </summary>
    static void AssertNone(List<string> differences) => Assert.True(differences.Count == 0, string.Join('\n', differences));

    /// <summary>The pages on payment, wild tiles and horses are written from the type's rules. Only what a room's card shows may differ.</summary>
    [Fact]
    public void Every_coin_table_plays_by_the_rules_of_its_type()
    {
        // Rules are found by reflection, so a new writable property of GameRules is compared
        // without a change here. It needs equality by value, because Equals on two separate lists
        // would report a difference. FanValues is left to the next test, which compares the
        // prices.
        string[] onCards = ["Wild", "Horses", "MaxWin", "OpenHand"];
        var differences =
            from room in TrialTable.Catalogue.CoinRooms
            let played = TrialTable.InCoinRoom(room, seed: 1).Room.Rules
            let written = GameRules.ForType(room.Category)
            from rule in typeof(GameRules).GetProperties(BindingFlags.Instance | BindingFlags.Public)
            where rule.CanWrite && rule.Name != "FanValues" && !onCards.Contains(rule.Name)
            where !Equals(rule.GetValue(played), rule.GetValue(written))
            select $"{room.ServerId} {rule.Name}: the pages say {rule.GetValue(written)}, the table {rule.GetValue(played)}";
        AssertNone([.. differences]);
    }

    [Fact]
    public void Every_coin_table_pays_the_patterns_that_the_rule_pages_price()
    {
        var differences = new List<string>();
        var rooms = TrialTable.Catalogue.CoinRooms.ToList();
        foreach (var room in rooms)
        {
            var rules = TrialTable.InCoinRoom(room, seed: 1).Room.Rules;
            // Such a room is not compared with the price page, but it still counts among the 79
            // below.
            if (rules.FlatValue > 0)
                continue;
            // A heading of the form 名（8倍） gives the name 名 and the price 8; rows of another form
            // are dropped. Two headings with the same name would make ToDictionary throw.
            var prices = PricesOf(room.Category);
            foreach (var pattern in Pattern.All.Where(pattern => pattern.Values.ContainsKey(room.Category)))
            {
                // A pattern that the page does not name has the price 0. Page 8 and table 0 is
                // always reported; page 0 and table 8 only if a hand can be scored as that
                // pattern.
                var (price, paid) = (prices.GetValueOrDefault(pattern.Name), rules.FanValue(pattern.Id));
                // The page leaves out what no hand can be scored as.
                if (price != paid && (price > 0 || ExampleHand.CanScore(pattern, rules)))
                    differences.Add($"{room.ServerId} {pattern.Name}: the page says {price}, the table {paid}");
            }
        }
        // Shows that the loop really saw the whole catalogue. Whoever adds or removes a coin room
        // must change the number.
        Assert.Equal(79, rooms.Count);
        AssertNone(differences);
    }

    [Fact]
    public void The_pages_of_a_coin_game_say_which_tiles_are_wild()
    {
        // One row with the phrase is enough, on any sub-tab but 4. The last arm takes every rule
        // not named above it, so a new WildRule needs its own arm to be looked up by its own
        // words.
        var differences =
            from room in TrialTable.Catalogue.CoinRooms
            let wild = TrialTable.InCoinRoom(room, seed: 1).Room.Rules.Wild switch
            {
                WildRule.None => "",
                WildRule.White => "白板是鬼牌",
                WildRule.Red => "红中是鬼牌",
                WildRule.Flowers => "花牌是鬼牌",
                WildRule.Next => "“翻鬼”",
                _ => "“翻双鬼”",
            }
            let pages = served["game_rule_config"].Where(row => (int)row!["tab"]! == room.Category && (int)row["subTab"]! != 4)
            where !pages.Any(row => ((string)row!["data"]!).Contains(wild))
            select $"{room.ServerId}: {wild}";
        AssertNone([.. differences]);
    }

    /// <summary>The view of a friend room's rules shows its form again, from this text.</summary>
    [Fact]
    public void A_friend_room_tells_every_option_as_it_was_chosen()
    {
        var differences = new List<string>();
        foreach (var form in RoomFormLayout.All)
        foreach (var changed in RoomOption.OfferedIn(form.GameType))
        foreach (var value in changed.Values)
        {
            // Gives the changed option its value and leaves the others at their defaults, with one
            // exception. If the changed option is off while option A has the value 0, and 0 is A's
            // default, A gets its first other value, so that the change takes effect. The form is
            // filled by this same function and checked against it.
            int Choose(RoomOption option) =>
                option.Key == changed.Key ? value
                // What another option disables has no effect until that one changes.
                : changed.OffWhile.Any(off => off == (option.Key, option.Default)) ? option.Values.First(free => free != option.Default)
                : option.Default;
            var room = TrialTable.InFriendRoom(FriendForm.Fill(form.GameType, Choose, points => points[^1]), seed: 1).Room;
            var told = JsonNode.Parse(room.HomeConfig)!.AsObject();
            // Options are told as numbers or as truth values; true is compared as 1 and false as
            // 0. An option that is not told at all stops the test with an exception.
            differences.AddRange(
                from option in RoomOption.OfferedIn(form.GameType)
                let shown = told[option.Key]!.GetValueKind() switch
                {
                    System.Text.Json.JsonValueKind.Number => (int)told[option.Key]!,
                    _ => (bool)told[option.Key]! ? 1 : 0,
                }
                where shown != Choose(option)
                select $"game {form.GameType}, {changed.Key} {value}: {option.Key} is told as {shown}, not {Choose(option)}"
            );
            // The points come from the last choice that the form offers. Each pattern in the told
            // list must carry the value that the table would pay.
            differences.AddRange(
                from fan in JsonNode.Parse(room.FanConfig)!.AsArray()
                let id = (int)fan!["FanType"]!
                where (int)fan["Point"]! != room.Rules.FanValue(id)
                select $"game {form.GameType}, {changed.Key} {value}: pattern {id} is told as {fan["Point"]}"
            );
        }
        AssertNone(differences);
    }
}

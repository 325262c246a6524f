/*
 * Compares the configuration tables served to the client with the rules the server builds. Room
 * options, pattern values and the lists of the crazy rules are each looked up in their table by
 * key or id, in the column that belongs to the game type, and held against what GameRules and
 * RoomOption say. Other tests make sure that each choice of an option has an effect and that the
 * walls have a size from a fixed list. The loops run over the forms and options themselves, so new
 * ones are covered without a change here.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>What the client offers and explains from the configurations must be what the rules play.</summary>
public class OfferTests
{
    static readonly Configurations Served = Configurations.Read(new ServerOptions().Assets);

    [Fact]
    public void Room_options_are_accepted_as_offered()
    {
        var rows = Served["friend_rule_config"].ToDictionary(row => (string)row!["key"]!, row => row!);
        foreach (var form in RoomFormLayout.All)
        foreach (var option in RoomOption.OfferedIn(form.GameType))
        {
            Assert.True(rows.TryGetValue(option.Key, out var row), $"{option.Key} is not served: dotnet run tools/server-data/make.cs");
            // Each value the server accepts must be in the served list; the served list may hold
            // more.
            Assert.Subset(Numbers(row["options"]).ToHashSet(), option.Values.ToHashSet());
            Assert.True(option.Default == (int)row["valIn" + form.OptionColumn]!, $"{option.Key} in {form.GameType}");
        }
    }

    /// <summary>What the room does with these is no matter of the rules.</summary>
    const string OfTheRoom = "quickMode roundNum systemCountdownTime toolSwitch voiceSwitch positionSwitch";

    [Fact]
    public void Every_option_changes_the_rules()
    {
        foreach (var form in RoomFormLayout.All)
        foreach (var option in RoomOption.OfferedIn(form.GameType).Where(option => !OfTheRoom.Contains(option.Key)))
        {
            // Builds the rules once for each value of the option. Each must have a description of
            // its own, so two values that lead to the same rules fail.
            var played = option.Values.Select(value => Describe(GameRules.ForFriend(form.GameType, Asked(form.GameType, option, value))));
            Assert.True(played.Distinct().Count() == option.Values.Count, $"{option.Key} in {form.GameType}");
        }

        // The pattern values are written out one by one, because the text of a collection does not
        // show what is in it.
        static string Describe(GameRules rules) => $"{rules} {string.Join(' ', rules.FanValues)}";

        static Bean_Stage_HomeCreate_Basic_Rule Asked(int type, RoomOption changed, int value)
        {
            // The order matters: first the defaults of all options, then whatever would disable
            // the tested one is moved away, and the tested value last, so that nothing overwrites
            // it.
            var rule = new Bean_Stage_HomeCreate_Basic_Rule();
            foreach (var option in RoomOption.OfferedIn(type))
                Set(option.Key, option.Default);
            // What another option disables has no effect until that one changes.
            foreach (var (other, disabling) in changed.OffWhile)
                if (RoomOption.Find(other, type) is { } source && source.Default == disabling)
                    Set(other, source.Values.First(free => free != disabling));
            Set(changed.Key, value);
            return rule;

            void Set(string key, int to)
            {
                var field = MessageField.Find<Bean_Stage_HomeCreate_Basic_Rule>(key)!;
                // Options are numbers throughout, but some fields of the message are booleans; for
                // those anything above 0 means true.
                field.SetValue(rule, field.Type == typeof(bool) ? to > 0 : to);
            }
        }
    }

    [Fact]
    public void Patterns_are_worth_what_is_offered()
    {
        var rows = Served["fan_config"].ToDictionary(row => (int)row!["id"]!, row => row!);
        // A room that switches no pattern off.
        var options = new Bean_Stage_HomeCreate_Basic_Rule
        {
            HasHonors = true,
            OpenGhostType = 2,
            FlowerCount = 4,
        };
        foreach (var form in RoomFormLayout.All)
        {
            var usual = GameRules.ForFriend(form.GameType, options);
            foreach (var fan in GameRules.OfferedFans(form.GameType))
            {
                var row = rows[fan];
                Assert.True(
                    usual.FanValue(fan) == (int)row["defaultPointInFriend" + form.PatternColumn]!,
                    $"pattern {fan} in {form.GameType}"
                );
                // A value of 0 is tried only for patterns above 2, which must then really be worth
                // 0. For patterns 1 and 2 a 0 in the list is passed over.
                foreach (var points in Numbers(row["pointInFriend" + form.PatternColumn]).Where(points => points > 0 || fan > 2))
                    Assert.True(
                        GameRules.ForFriend(form.GameType, options, new Dictionary<int, int> { [fan] = points }).FanValue(fan) == points,
                        $"pattern {fan} for {points} in {form.GameType}"
                    );
            }
        }
    }

    [Fact]
    public void Crazy_patterns_are_worth_what_is_listed()
    {
        var rows = Served["crazy_fan_config"].ToDictionary(row => (int)row!["id"]!, row => row!);
        // Rows worth 0 in a column must be missing from the rules of that type. Both sides are
        // sorted by id and compared whole, so a pattern too many fails like one too few.
        foreach (var (type, column) in ((int, string)[])[(29, "Crazy"), (32, "CrazyV2"), (35, "Hong"), (36, "HongV2")])
            Assert.Equal(
                GameRules.ForType(type).FanValues.OrderBy(fan => fan.Key),
                rows.Where(row => (int)row.Value["pointInGold" + column]! > 0)
                    .Select(row => KeyValuePair.Create(row.Key, (int)row.Value["pointInGold" + column]!))
                    .OrderBy(fan => fan.Key)
            );
    }

    [Fact]
    public void Every_coin_room_has_a_wall_its_table_can_lay_out()
    {
        int[] walls = [64, 80, 100, 104, 108, 112, 114, 116, 136, 138, 140, 142, 144];
        // A room whose wall has another number of tiles fails here.
        foreach (var room in new RoomCatalogue(Served).CoinRooms)
            Assert.Contains(Wall.Tiles(room.Rules).Count, walls);
    }

    /// <summary>
    /// The lists are text with commas and not JSON arrays: "0,2,4" gives 0, 2 and 4. A missing list
    /// or an empty entry throws, which fails the test.
    /// </summary>
    static IEnumerable<int> Numbers(JsonNode? list) => ((string)list!).Split(',').Select(int.Parse);
}

/*
 * Checks the configuration rows against what the creation forms, the coin rooms and the pictures
 * need, without starting a server. The rows are read once from the default assets folder into
 * static fields, which the tests share and only read. One test looks up option and pattern rows
 * for each form, one builds the room catalogue and compares neighbouring levels, and one follows
 * references from rows to files and to other rows. Messages name the missing key, id or picture,
 * so a failure points to the row to add.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Lumora.TableServer.Tests.Host;

/// <summary>A missing row silently hides an option, a room or a picture from the player; these checks name it.</summary>
public sealed partial class ConfigurationTests
{
    /// <summary>
    /// The folder that a server started with default options would use, so the tests see the
    /// shipped rows.
    /// </summary>
    static readonly string folder = new ServerOptions().Assets;
    static readonly Configurations configurations = Configurations.Read(folder);

    /// <summary>
    /// Keys that each form needs, parted by spaces. The trailing space matters, because the keys of
    /// a form are appended directly: without it the last key here and the first one there would
    /// become one word.
    /// </summary>
    const string Common =
        "quickMode playerNum roundNum systemCountdownTime maxWinFen horseNum horseKong buyHorseType horseDiFen deadHorseScore "
        + "canWinByRobKong drawnWithKong robKongContract kongBombContract robKongWinMultiple winAfterKongMultiple confirmDealer roundDealer toolSwitch "
        + "voiceSwitch positionSwitch onlyGroup ";
    /// <summary>
    /// Ids of fan_config that several forms share. It ends with a space for the same reason as
    /// above.
    /// </summary>
    const string Patterns = "1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20 21 22 23 26 51 ";

    /// <summary>What each creation form shows beyond the options that all of them have.</summary>
    [Theory]
    [InlineData(
        "100",
        "100",
        "openGhostType horseRule higherAndHigher noneGhostMultiple twelveGroundContract highMutiContract followDealer",
        Patterns + "52 53"
    )]
    [InlineData(
        "Push",
        "Push",
        "openGhostType horseRule ronWin hasHonors twelveGroundContract followDealer higherAndHigher noneGhostMultiple lastRoundCantPon sevenPairsMultiple",
        "7 23"
    )]
    [InlineData(
        "Red",
        "Red",
        "openGhostType noneGhostMultiple horseRule higherAndHigher hasHonors twelveGroundContract followDealer redDragonPoint lastTileWinMultiple",
        Patterns + "52 53"
    )]
    [InlineData(
        "Chaoshan",
        "Chaoshan",
        "openGhostType horseRule ronWin chickenCantRonwin smallWin twelveGroundContract noneGhostMultiple followDealer twoRoomCard hasHonors "
            + "higherAndHigher anKangRobKong tenMutiCanWin forceWin cancelPon cancelHu lastRoundCantPon lastTileWinMultiple tenMutiRelief twelveGroundMinMulti fanComb",
        Patterns + "56 57 58 60 61 62"
    )]
    [InlineData("BaiDa", "BaiDa", "openGhostType hasHonors noneGhostMultiple tingAllCannotRobKong followDealer", "23")]
    [InlineData(
        "Zuo",
        "ZuoPush",
        "openGhostType horseRule ronWin hasHonors twelveGroundContract followDealer higherAndHigher noneGhostMultiple",
        Patterns + "52 53"
    )]
    [InlineData(
        "HuizhouGhost",
        "HuiZhouGhost",
        "flowerCount horseRule ronWin chickenWin twelveGroundContract highMutiContract noneGhostMultiple anKangRobKong cancelPon cancelHu",
        Patterns + "52 53"
    )]
    [InlineData(
        "HuizhouFlower",
        "HuiZhouFlower",
        "flowerScore horseRule ronWin chickenCantRonwin twelveGroundContract highMutiContract followDealer anKangRobKong cancelPon cancelHu",
        Patterns + "48 52 53"
    )]
    public void Every_option_of_a_creation_form_has_its_entry(string ruleSuffix, string fanSuffix, string keys, string fans)
    {
        // ToDictionary throws on a key that occurs twice, so duplicate rows fail here too.
        var rules = configurations["friend_rule_config"].ToDictionary(row => (string)row!["key"]!, row => row!);
        foreach (var key in (Common + keys).Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Assert.True(rules.TryGetValue(key, out var rule), $"friend_rule_config lacks {key}");
            // The options are numbers in one string, parted by commas. The default in the column
            // of this form, such as valInPush, must be among them, or the form would start with a
            // value it does not offer.
            var offered = ((string)rule!["options"]!).Split(',').Select(int.Parse).ToArray();
            // Flowers are wild in one form only, which has no choice of wild tiles.
            if (key != "openGhostType")
                Assert.Contains((int)rule["valIn" + ruleSuffix]!, offered);
        }
        // The same check for patterns, with the offered points and the default each in a column
        // per form. The column suffix is passed separately because it can differ from that of the
        // rules, as Zuo and ZuoPush do.
        var patterns = configurations["fan_config"].ToDictionary(row => (int)row!["id"]!, row => row!);
        foreach (var id in fans.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse))
        {
            Assert.True(patterns.TryGetValue(id, out var fan), $"fan_config lacks {id}");
            var offered = ((string)fan!["pointInFriend" + fanSuffix]!).Split(',').Select(int.Parse).ToArray();
            Assert.Contains((int)fan["defaultPointInFriend" + fanSuffix]!, offered);
        }
    }

    [Fact]
    public void Every_coin_game_type_has_six_open_levels_and_a_beginner_can_enter_the_first()
    {
        var rooms = new RoomCatalogue(configurations);
        int[] types = [1, 2, 3, 4, 14, 15, 16, 29, 30, 31, 32, 35, 36];
        foreach (var type in types)
        {
            // Rooms marked SureWin are left out, since they would add to the six levels expected
            // here.
            var levels = rooms.CoinRooms.Where(room => room.Category == type && !room.SureWin).ToList();
            // Compares the sequence, so a missing, doubled or misplaced level fails, not just a
            // wrong count.
            Assert.Equal([1, 2, 3, 4, 5, 6], levels.Select(room => room.Level));
            // OrderBy is stable, so this holds exactly when the base points never fall from one
            // level to the next. Equal neighbours would pass.
            Assert.Equal(levels.OrderBy(room => room.BasePoint), levels);
            // A new account must get into the first level with the start amount of whichever
            // currency that level takes.
            Assert.True(
                levels[0].Admits(levels[0].Currency == Currency.Bean ? Accounts.AccountStore.StartBeans : Accounts.AccountStore.StartCoins)
            );
            // Works in both directions: the listed types must have a rule in each level, and the
            // others must have none.
            Assert.All(levels, room => Assert.Equal(type is 29 or 30 or 32 or 35 or 36, room.Rule is not null));
            // Who grows too rich for a level has enough for a while in the next, and too little for the one above it.
            Assert.All(
                levels.Zip(levels.Skip(1)),
                pair => Assert.True(pair.First.MaxCoins - pair.Second.MinCoins >= 100 * pair.Second.BasePoint)
            );
            // Pairs each level with the one two above. Say a level ends at 15,000 and the next has
            // base point 100: the next may then ask for at most 5,000, which leaves 100 base
            // points, and the one after it must ask for at least 30,000.
            Assert.All(levels.Zip(levels.Skip(2)), pair => Assert.True(2 * pair.First.MaxCoins <= pair.Second.MinCoins));
        }
        // Searches the whole catalogue, including SureWin rooms and types not listed above, and
        // fails on none as well as on two.
        Assert.Single(rooms.CoinRooms, room => room.BasePoint == 500);
    }

    [Fact]
    public void Pictures_and_items_that_the_rows_name_exist()
    {
        // Searches the raw text and not single columns, so a picture is found in whatever field it
        // stands.
        foreach (var name in Configurations.Names)
        foreach (Match picture in PictureAddress().Matches(configurations.Text(name)))
            Assert.True(File.Exists(Path.Combine(folder, picture.Groups[1].Value)), $"{name} names {picture.Groups[1].Value}");

        var cloths = configurations["cloth_config"].Select(row => (int)row!["id"]!).ToHashSet();
        // The first argument is the subset: these six ids must be there, and other rows may be
        // added freely.
        Assert.Superset(new HashSet<int> { 100000, 300000, 400000, 901000, 1001000, 1101000 }, cloths);
        // Rows of type 6 are suits. Their suitId is a string that itself holds a JSON array of
        // ids, and each must be a row of the same table.
        foreach (var suit in configurations["cloth_config"].Where(row => (int)row!["type"]! == 6))
            Assert.All(JsonNode.Parse((string)suit!["suitId"]!)!.AsArray(), part => Assert.Contains((int)part!, cloths));
        // A gift may be an item, a piece of clothing or one of four ids that are accepted here
        // without a row.
        var items = configurations["item_config"]
            .Select(row => (int)row!["itemId"]!)
            .Concat(cloths)
            .Concat([10001, 10002, 10010, 10012])
            .ToHashSet();
        // Each gift is an object with exactly one property, whose name is the item id. Single
        // throws if there are none or several.
        foreach (var level in configurations["noble_level_config"])
        foreach (var gift in level!["gift"]!.AsArray())
            Assert.Contains(int.Parse(gift!.AsObject().Single().Key), items);
    }

    /// <summary>
    /// Matches only png files directly in the pictures folder, with names of letters, digits,
    /// underscores and hyphens. A picture in a subfolder or of another type would go unchecked.
    /// </summary>
    [GeneratedRegex(@"(pictures/[\w-]+\.png)")]
    private static partial Regex PictureAddress();
}

using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>What the client offers and explains from the configurations must be what the rules play.</summary>
public class OfferTests
{
    static readonly Configurations Served = Configurations.Read(new ServerOptions().Assets);

    // Types by the name their columns have in the rule options and in the patterns.
    static readonly (int Type, string Option, string Fan)[] Forms =
    [
        (1, "100", "100"),
        (2, "Push", "Push"),
        (3, "Red", "Red"),
        (6, "Chaoshan", "Chaoshan"),
        (9, "BaiDa", "BaiDa"),
        (14, "Zuo", "ZuoPush"),
        (18, "HuizhouGhost", "HuiZhouGhost"),
        (19, "HuizhouFlower", "HuiZhouFlower"),
    ];

    [Fact]
    public void RoomOptionsAreAcceptedAsOffered()
    {
        var rows = Served["friend_rule_config"].ToDictionary(row => (string)row!["key"]!, row => row!);
        foreach (var (type, column, _) in Forms)
        foreach (var option in RoomOption.All.Where(option => option.Types.Contains(type)))
        {
            // The client itself knows which wild tiles and kinds of horses each type can have.
            if (option.Key is "openGhostType" or "buyHorseType")
                continue;
            Assert.Equal(option.Values.Order(), Numbers(rows[option.Key]["options"]).Order());
            Assert.True(option.Default == (int)rows[option.Key]["valIn" + column]!, $"{option.Key} in {type}");
        }
    }

    [Fact]
    public void PatternsAreWorthWhatIsOffered()
    {
        var rows = Served["fan_config"].ToDictionary(row => (int)row!["id"]!, row => row!);
        foreach (var (type, _, column) in Forms)
        {
            var usual = GameRules.ForFriend(type, new());
            foreach (var fan in GameRules.OfferedFans(type))
            {
                var row = rows[fan];
                Assert.True(usual.FanValue(fan) == (int)row["defaultPointInFriend" + column]!, $"pattern {fan} in {type}");
                foreach (var points in Numbers(row["pointInFriend" + column]).Where(points => points > 0 || fan > 2))
                    Assert.True(
                        GameRules.ForFriend(type, new(), new Dictionary<int, int> { [fan] = points }).FanValue(fan) == points,
                        $"pattern {fan} for {points} in {type}"
                    );
            }
        }
    }

    [Fact]
    public void CrazyPatternsAreWorthWhatIsListed()
    {
        var rows = Served["crazy_fan_config"].ToDictionary(row => (int)row!["id"]!, row => row!);
        foreach (var (type, column) in ((int, string)[])[(29, "Crazy"), (32, "CrazyV2"), (35, "Hong"), (36, "HongV2")])
            Assert.Equal(
                GameRules.ForType(type).FanValues.OrderBy(fan => fan.Key),
                rows.Where(row => (int)row.Value["pointInGold" + column]! > 0)
                    .Select(row => KeyValuePair.Create(row.Key, (int)row.Value["pointInGold" + column]!))
                    .OrderBy(fan => fan.Key)
            );
    }

    [Fact]
    public void EveryCoinRoomHasAWallItsTableCanLayOut()
    {
        int[] walls = [64, 80, 100, 104, 108, 112, 114, 116, 136, 138, 140, 142, 144];
        foreach (var room in new RoomCatalogue(Served).CoinRooms)
            Assert.Contains(Wall.Tiles(GameRules.ForCoin(room.Category, room.Record, room.Rule)).Count, walls);
    }

    static IEnumerable<int> Numbers(JsonNode? list) => ((string)list!).Split(',').Select(int.Parse);
}

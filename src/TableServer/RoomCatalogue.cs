using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer;

/// <summary>The configuration of one kind of coin room, identified by its server id.</summary>
/// <param name="Record">The whole row of "home_config".</param>
/// <param name="Rule">The row of "gold_rule_config", for the types that have one.</param>
public sealed record CoinRoom(
    int ServerId,
    int Category,
    int Level,
    long BasePoint,
    long Cost,
    long MinCoins,
    long MaxCoins,
    int PlayerNum,
    bool Locked,
    JsonObject Record,
    JsonObject? Rule
)
{
    /// <summary>What its tables play.</summary>
    public GameRules Rules => GameRules.ForCoin(Category, Record, Rule);

    /// <summary>The currency at stake.</summary>
    public Currency Currency => GameRules.UsesBeans((GameType)Category) ? Currency.Bean : Currency.Coin;

    /// <summary>Nobody loses coins here; the house pays.</summary>
    public bool SureWin => ServerId == SureWinRoom.ServerId;

    public bool Admits(long balance) => balance >= MinCoins && (MaxCoins == 0 || balance <= MaxCoins);
}

/// <summary>The kinds of rooms, read from the configurations that the client reads too.</summary>
public sealed class RoomCatalogue
{
    const int FriendLevel = 7;
    readonly Dictionary<int, CoinRoom> rooms = [];

    public RoomCatalogue(Configurations configurations)
    {
        var rules = configurations["gold_rule_config"].ToDictionary(row => (int)row!["serverId"]!, row => row!.AsObject());
        foreach (var row in configurations["home_config"].Select(row => row!.AsObject()))
        {
            var id = (int)row["serverId"]!;
            rooms.Add(
                id,
                new CoinRoom(
                    id,
                    (int)row["category"]!,
                    (int)row["level"]!,
                    (long)row["basePoint"]!,
                    (long)row["cost"]!,
                    (long)row["minEnterCoin"]!,
                    (long)row["maxEnterCoin"]!,
                    (int)row["playerNum"]!,
                    (bool)row["locked"]!,
                    row,
                    rules.GetValueOrDefault(id)
                )
            );
        }
    }

    /// <summary>The coin rooms, lowest stakes first within each game type.</summary>
    public IEnumerable<CoinRoom> CoinRooms => rooms.Values.Where(room => room.Level < FriendLevel);

    /// <summary>A coin room by its server id; null when there is no such room.</summary>
    public CoinRoom? Find(int serverId) => rooms.GetValueOrDefault(serverId) is { Level: < FriendLevel } room ? room : null;

    /// <summary>The row that friend rooms of a type refer to with their "serverId"; it says how a match may be extended.</summary>
    public CoinRoom? FriendRoom(int category) =>
        rooms.Values.FirstOrDefault(room => room.Level == FriendLevel && room.Category == category);
}

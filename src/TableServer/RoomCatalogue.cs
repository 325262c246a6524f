namespace Lumora.TableServer;

/// <summary>The kinds of rooms, read from the configurations that the client reads too.</summary>
public sealed class RoomCatalogue
{
    /// <summary>The level of the rows that describe friend rooms.</summary>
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

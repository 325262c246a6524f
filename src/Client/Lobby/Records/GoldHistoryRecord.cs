namespace Lumora.Client.Lobby;

/// <summary>One round of a coin match in the records. Rounds sort by their number, largest first.</summary>
public sealed class GoldHistoryRecord : IComparable<GoldHistoryRecord>
{
    const int MostKept = 20;

    /// <summary>The <see cref="CostType"/> of an entry that is no round.</summary>
    const int NotARound = 22;

    /// <summary>The records name the rooms of the Sichuan games without this part of their ids.</summary>
    const int SichuanRooms = 10000;

    public string ID = "",
        DataTime = "";
    public int GameKind,
        SubType,
        Win,
        CostType;

    /// <summary>The server id of the room level.</summary>
    public long RoomType;

    /// <summary>Coins won or lost.</summary>
    public long CostCoin;
    public long BattleId;

    /// <summary>The end of the round in Unix milliseconds.</summary>
    public long TimeStamp;

    long Number => long.TryParse(ID, out var number) ? number : 0;

    public int CompareTo(GoldHistoryRecord? other) => other?.Number.CompareTo(Number) ?? -1;

    /// <summary>The rounds of the server's answer; none when it is a refusal.</summary>
    public static List<GoldHistoryRecord> ListFrom(JsonNode? answer) =>
        GameUtils.CheckHttpResData(answer)
            ? [.. answer.Get("data").Items("records").Select(From).Where(round => round.CostType != NotARound).Take(MostKept).Order()]
            : [];

    static GoldHistoryRecord From(JsonNode round)
    {
        var (game, room) = (round.Int("GameKind"), round.Long("RoomType"));
        var sichuan = GameUtils.GetPlayType((GameType)game) == PlayType.AreaSc && !GameUtils.IsCrazyMjType(game);
        return new()
        {
            ID = round.Text("ID"),
            GameKind = game,
            // Some servers name here the mode of the game, and others the room.
            SubType = GameUtils.IsAvailableGameType((GameType)round.Int("ServerId")) ? round.Int("ServerId") : 0,
            RoomType = sichuan && room < 2 * SichuanRooms ? room + SichuanRooms : room,
            Win = round.Int("Win"),
            CostCoin = round.Long("CostCoin"),
            CostType = round.Int("CostType"),
            BattleId = round.Long("BattleId"),
            TimeStamp = round.Long("TimeStamp"),
            DataTime = round.Text("DataTime"),
        };
    }
}

using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>
/// All tables of the server: who sits where, and which room answers which request. Everything runs on the loop.
/// Answers the routes "home.desk.*", "stage.home.*", the table's chat and votes; see <see cref="Register"/>.
/// </summary>
public sealed partial class Tables
{
    readonly IBank bank;
    readonly RoomCatalogue catalogue;
    readonly Func<long, IPlayerLink?> linkOf;
    readonly IRoundHistory? history;
    readonly Dictionary<long, Room> seated = [];
    readonly Dictionary<int, Room> rooms = [];
    int battles;

    /// <param name="history">Stores finished rounds; null stores nothing.</param>
    /// <param name="chance">The random source; a test passes a seeded one.</param>
    public Tables(
        ServerLoop loop,
        IBank bank,
        RoomCatalogue catalogue,
        Func<long, IPlayerLink?> linkOf,
        IRoundHistory? history = null,
        Random? chance = null
    )
    {
        Loop = loop;
        this.bank = bank;
        this.catalogue = catalogue;
        this.linkOf = linkOf;
        this.history = history;
        Chance = chance ?? new SecureRandom();
        RobotPool = new RobotPool(bank, Chance);
    }

    internal ServerLoop Loop { get; }
    internal Random Chance { get; }
    internal RobotPool RobotPool { get; }
    internal IBank Bank => bank;
    internal RoomCatalogue Catalogue => catalogue;

    /// <summary>The player's room and status in it, including a room left during a running round; null when there is none.</summary>
    public (Bean_Home_HomeInfo Room, int Status)? SeatOf(long uid) =>
        FindSeat(uid) is var (room, player) ? (room.Info(), (int)(player.Away ? PlayerState.Left : player.State)) : null;

    /// <summary>The number of the room the player sits in, 0 for none.</summary>
    public (int Number, bool IsLevel) RoomOf(long uid) =>
        FindSeat(uid) is (var room, { Away: false }) ? (room.Id, room.Kind == RoomKind.Level) : default;

    /// <summary>How many play: by game type for category 0, else by room level within that type.</summary>
    public IReadOnlyDictionary<int, int> PlayerCounts(int category) =>
        rooms
            .Values.Where(room => category == 0 || room.Category == category)
            .GroupBy(room => category == 0 ? room.Category : room.ServerId)
            .ToDictionary(group => group.Key, group => group.Sum(room => room.Players.Count));

    /// <summary>
    /// Drops the table's messages until the player requests a snapshot. The client has just learnt that it is seated, and discards
    /// anything sent before that snapshot.
    /// </summary>
    public void ExpectReload(long uid)
    {
        if (FindSeat(uid) is (_, { Away: false }))
            Mute(uid);
    }

    /// <summary>Call when a player's socket opens or closes.</summary>
    public void PresenceChanged(long uid)
    {
        if (FindSeat(uid) is var (room, player))
            Loop.Step(() => room.PresenceChanged(player, linkOf(uid) is { Online: true }));
    }

    /// <summary>Call when a player's coins changed outside the tables, so that a bankrupt player can play on.</summary>
    public void BalanceChanged(long uid)
    {
        if (FindSeat(uid) is var (room, player))
            Loop.Step(() => room.Round?.Recharges.Recharged(player));
    }

    /// <summary>Whether a round can still cost the player this currency, also at a table that he has left.</summary>
    public bool IsAtStake(long uid, Currency currency) => TableWithStake(uid, currency) is not null;

    internal CoinTable? TableWithStake(long uid, Currency currency) =>
        rooms.Values.OfType<CoinTable>().FirstOrDefault(table => table.Level.Currency == currency && table.HoldsStakeOf(uid));

    /// <summary>
    /// The player's waits after discarding a tile of this kind (0: no discard), how many of each are left in the wall, and the hand in
    /// the client's notation. Null when the player is not in a round.
    /// </summary>
    internal (Round Round, string Hand, IDictionary<int, int> Left)? CheckWaits(long uid, int discard) =>
        FindSeat(uid) is ({ Round: { IsDealt: true, IsOver: false } round }, var player)
        && round.ReadyHands.Check(player, discard) is var (hand, left)
            ? (round, hand, left)
            : null;

    /// <summary>
    /// Call when a player bought coins or beans for this much premium currency; one who was bankrupt at a table also gets shields.
    /// </summary>
    public void RevivePackBought(long uid, long price)
    {
        if (FindSeat(uid) is var (_, player))
            RunningRound(uid)?.Shields.Give(player, price);
    }

    /// <summary>The round that a player is in, from its deal to its end.</summary>
    internal Round? RunningRound(long uid) => seated.GetValueOrDefault(uid)?.Round is { IsDealt: true, IsOver: false } round ? round : null;

    /// <summary>Preset walls for these players' next rounds, for tests.</summary>
    internal Dictionary<long, PresetWall> PresetWalls { get; } = [];

    /// <summary>The level mode; null disables it.</summary>
    public ILevelMode? LevelMode { get; set; }

    /// <summary>Whether a friend room stands that somebody may still come to, or come back to.</summary>
    internal bool HasFriendRoom => rooms.Values.Any(room => room is FriendRoom { HasPeople: true });

    /// <summary>How long robots stay out of a friend room after a person has come, in milliseconds.</summary>
    public int TimeForFriends { get; private set; }

    /// <summary>
    /// Call when the server is opened to friends or closed. Where a match has not begun, robots leave at once for the friends who may
    /// come now.
    /// </summary>
    /// <param name="time">From now on robots stay out for so long, in milliseconds; 0 expects nobody.</param>
    public void ExpectFriends(int time)
    {
        TimeForFriends = time;
        Loop.Post(() =>
        {
            foreach (var room in rooms.Values.OfType<FriendRoom>().ToList())
                room.ExpectFriends();
        });
    }

    internal int NewBattle() => (int)(history?.NewBattle() ?? ++battles);

    internal void Keep(PlayedRound round)
    {
        history?.Write(round);
        RoundStored?.Invoke(round);
    }

    // Opening and closing rooms.

    internal void Seated(long uid, Room room)
    {
        seated[uid] = room;
        insteadOfSnapshot.Remove(uid);
        SeatChanged?.Invoke(uid, room.Id);
    }

    internal void Left(long uid, Room room)
    {
        if (!seated.TryGetValue(uid, out var current) || current != room)
            return;
        seated.Remove(uid);
        SeatChanged?.Invoke(uid, 0);
        Unmute(uid);
        if (postponed.Contains(uid))
            Loop.Post(() => RepeatInvitation(uid)); // once it is known whether he has sat down elsewhere
    }

    /// <summary>
    /// Tells a player, in one message, that his seat has ended, what the round has changed for him, and his balances. One who had given up
    /// the seat before learns only the balances.
    /// </summary>
    internal void TellSeatEnded(long uid, Room room, Push_Desk_CoinUpdate? round)
    {
        var message = new PbMessage { PushStagePlayerInfoChange = BalancesOf?.Invoke(uid) };
        if (RoomWhereSeated(uid) == room)
        {
            message.PushHomeDisbanded = new() { HomeId = room.Id };
            message.PushDeskCoinUpdate = round;
            // His next connection repeats it, since this one may be dead.
            if (round != null && linkOf(uid) is { Online: true })
                LastMessageSent?.Invoke(uid, new() { PushHomeDisbanded = message.PushHomeDisbanded, PushDeskCoinUpdate = round });
        }
        Send(uid, message);
    }

    /// <summary>Shows everybody at the player's table what he has changed about himself.</summary>
    internal void PersonaChanged(long uid)
    {
        if (FindSeat(uid) is not var (room, player))
            return;
        player.Persona = Bank.Persona(uid);
        room.TellAll(new() { PushStagePlayerInfoChange = new() { PlayerInfo = player.Info(room.Id) } });
    }

    internal Room? RoomWhereSeated(long uid) => seated.GetValueOrDefault(uid);

    (Room Room, Player Player)? FindSeat(long uid) =>
        RoomWhereSeated(uid) is { } room && room.Find(uid) is { } player ? (room, player) : null;

    internal Room? Find(int id) => rooms.GetValueOrDefault(id);

    internal T Open<T>(T room)
        where T : Room
    {
        rooms.Add(room.Id, room);
        return room;
    }

    internal void Closed(Room room)
    {
        rooms.Remove(room.Id);
        RoundSettled?.Invoke(room);
    }

    /// <summary>
    /// Ends all rooms, since the program ends. A round that has been dealt is played to its end first, at once and by auto-play: otherwise
    /// who is about to lose it would only have to quit.
    /// </summary>
    internal void FinishRounds(TableLoop loop)
    {
        // Who sits in a room and is not connected learns at his next login that it is gone.
        SeatChanged = null;
        IsEnding = true;
        // Rooms without a round go first, or they would begin one.
        Close(room => !room.IsInRound);
        foreach (var room in rooms.Values)
            room.LeaveToAutoPlay();
        loop.Hurry(() =>
        {
            Close(room => !room.IsInRound);
            return rooms.Count > 0;
        });

        void Close(Func<Room, bool> chosen)
        {
            foreach (var room in rooms.Values.Where(chosen).ToList())
                room.EndWithProgram();
        }
    }

    /// <summary>A number of six digits, as players type it.</summary>
    int FreeNumber()
    {
        while (true)
            if (Chance.Next(100_000, 1_000_000) is var id && !rooms.ContainsKey(id) && !HostedRooms.ContainsKey(id))
                return id;
    }
}

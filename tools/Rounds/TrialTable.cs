using Lumora.TableServer;
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.Rounds;

/// <summary>
/// A table as the server opens it for players, where beginners play against its robots. It runs one job at a time, so that it can be
/// checked after each.
/// </summary>
sealed class TrialTable
{
    const long FirstPerson = 178_360;

    public static readonly RoomCatalogue Catalogue = new(Configurations.Read(new ServerOptions().Assets));

    readonly TrialLoop loop = new();
    readonly Beginner[] people;
    Round? lastRound;

    TrialTable(int seed, Purses purses, Func<long, ServerLoop, Beginner>? person, int count, Action<Tables, Beginner> enter)
    {
        Purses = purses;
        people = [.. Enumerable.Range(0, count).Select(i => (person ?? NewBeginner)(FirstPerson + i, loop))];
        Tables = new(loop, purses, Catalogue, uid => Array.Find(people, one => one.Uid == uid), history: null, new Random(seed));
        foreach (var one in people)
        {
            one.Tables = Tables;
            enter(Tables, one);
        }
        Room = Tables.RoomWhereSeated(FirstPerson) ?? throw new BrokenRule("the server has refused the room");
    }

    static Beginner NewBeginner(long uid, ServerLoop loop) => new(uid, loop);

    public static TrialTable InCoinRoom(
        CoinRoom room,
        int seed,
        long? balance = null,
        Func<long, ServerLoop, Beginner>? person = null,
        int people = 1
    ) => new(seed, new(balance ?? Suitable(room)), person, people, (tables, one) => tables.Match(one, room.ServerId));

    /// <summary>A balance between the room's limits.</summary>
    static long Suitable(CoinRoom room) => room.MaxCoins == 0 ? 3 * room.MinCoins : (room.MinCoins + room.MaxCoins) / 2;

    /// <summary>The first person opens the room as requested and the others join it.</summary>
    public static TrialTable InFriendRoom(
        Req_Stage_HomeCreate request,
        int seed,
        Func<long, ServerLoop, Beginner>? person = null,
        int people = 1
    ) =>
        new(
            seed,
            new(0),
            person,
            people,
            (tables, one) =>
            {
                if (one.Uid == FirstPerson)
                    tables.Create(one, request);
                else
                    JoinFriends(tables, one, tables.RoomWhereSeated(FirstPerson)!.Id);
            }
        );

    /// <summary>A robot's friend room, for the game types that have no creation form.</summary>
    public static TrialTable InHostedRoom(int number, int seed) =>
        new(seed, new(0), null, 1, (tables, one) => JoinFriends(tables, one, number));

    static void JoinFriends(Tables tables, Beginner one, int number)
    {
        tables.Join(one, new() { HomeId = number, PositionOn = true });
        if (tables.RoomWhereSeated(one.Uid) is FriendRoom room)
            room.Ready(room.Find(one.Uid)!);
    }

    public ServerLoop Loop => loop;
    public Tables Tables { get; }
    public Room Room { get; }
    public Purses Purses { get; }
    public IEnumerable<Player> People => people.Select(one => Room.Find(one.Uid)).OfType<Player>();

    /// <summary>What the players have been sent at the end of the last round.</summary>
    public Push_Desk_RoundEndInfo? Result => people[0].Result;

    /// <summary>Does the next job of the server.</summary>
    public void Step()
    {
        if (!loop.Step())
            throw new BrokenRule("the table stands still");
    }

    /// <summary>The people are ready for the next round, with as much money as the room asks for.</summary>
    public void Agree()
    {
        foreach (var player in People)
        {
            if (Room is CoinTable { Level: var level } && !level.Admits(Room.Held(player)))
                Purses.Set(player.Uid, level.Currency, Suitable(level));
            if (Room.Confirm(player) is { } refusal)
                throw new BrokenRule($"{player.Uid} may not go on: {refusal}");
        }
    }

    /// <summary>Runs until the next round begins.</summary>
    public Round BeginRound()
    {
        for (; Room.Round == lastRound; Step())
            if (Room is FriendRoom { State: RoomState.Waiting } room && room.Players.Count == room.Rules.Seats)
                room.StartBy(room.Find(FirstPerson)!);
        return lastRound = Room.Round!;
    }
}

/// <summary>Thrown when a table breaks an invariant of the rules.</summary>
public sealed class BrokenRule(string message) : Exception(message);

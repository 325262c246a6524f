using Lumora.TableServer;
using Lumora.TableServer.Play;

namespace Lumora.Rounds;

/// <summary>Plays many robot rounds of one game type and collects their statistics.</summary>
public sealed class Trial
{
    public int Category { get; private init; }
    public int Rounds { get; private set; }
    public int Won { get; private set; }
    public int SelfDrawn { get; private set; }
    public int Discards { get; private set; }
    public int Kongs { get; private set; }
    public double Minutes { get; private set; }
    public int BestWin { get; private set; }
    readonly List<long> losses = [];

    /// <summary>The length of the shortest match on offer.</summary>
    const int RoundsInFriendRoom = 4;

    /// <summary>The 90th percentile of a round's worst loss, in base points.</summary>
    long Stakes => losses.Order().ElementAt(losses.Count * 9 / 10);

    /// <summary>
    /// Plays this many rounds in the coin rooms of the type, and checks the table after every step; throws <see cref="BrokenRule"/> at the
    /// first fault.
    /// </summary>
    public static Trial Play(int category, int rounds, int seed = 1)
    {
        var trial = new Trial { Category = category };
        CoinRoom[] rooms = [.. TrialTable.Catalogue.CoinRooms.Where(room => room.Category == category)];
        for (var i = 0; i < rooms.Length; i++)
            trial.Play($"room {rooms[i].ServerId}", TrialTable.InCoinRoom(rooms[i], seed + i), (rounds + i) / rooms.Length, seed + i);
        return trial;
    }

    /// <summary>Plays friend matches in rooms with random options, or in a robot's room where the type has no creation form.</summary>
    public static Trial PlayWithFriends(int category, int rounds, int seed = 1)
    {
        var trial = new Trial { Category = category };
        for (; trial.Rounds < rounds; seed++)
        {
            var table = FriendRoom.CanCreate(category)
                ? TrialTable.InFriendRoom(FriendForm.FillAtRandom(category, new Random(seed)), seed)
                : TrialTable.InHostedRoom(Tables.HostedRooms.First(room => room.Value == category).Key, seed);
            trial.Play("friend room", table, Math.Min(RoundsInFriendRoom, rounds - trial.Rounds), seed);
        }
        return trial;
    }

    /// <summary>Whether friends can play the type.</summary>
    public static bool HasFriendRoom(int category) => FriendRoom.CanCreate(category) || Tables.HostedRooms.Values.Contains(category);

    void Play(string where, TrialTable table, int rounds, int seed)
    {
        for (var i = 0; i < rounds; i++)
        {
            try
            {
                if (i > 0)
                    table.Agree();
                Add(table.Room, PlayOne(table));
            }
            catch (Exception fault)
            {
                throw new BrokenRule(
                    $"type {Category}, {where}, seed {seed}, round {i + 1}: {(fault is BrokenRule ? fault.Message : $"{fault}")}"
                );
            }
        }
    }

    /// <summary>Nobody is dealt in without coins. So that somebody goes broke now and then, one in five loses most of them now.</summary>
    static void TakeCoins(TrialTable table)
    {
        if (table.Room is CoinTable room)
            foreach (var player in room.Players)
                if (room.Chance.Next(5) == 0)
                {
                    player.Stake = room.Fee + room.Chance.NextInt64(1, 50 * room.BasePoint);
                    table.Purses.Set(player.Uid, room.Level.Currency, player.Stake);
                }
    }

    static long PlayOne(TrialTable table)
    {
        var round = table.BeginRound();
        TakeCoins(table);
        var began = table.Loop.Now;
        var referee = new Referee(table);
        for (var steps = 0; !round.IsOver; steps++)
        {
            if (steps > 5000)
                throw new BrokenRule("the round never ends");
            table.Step();
            TableCheck.Check(round);
            referee.Watch();
        }
        ResultCheck.Check(table);
        return table.Loop.Now - began;
    }

    void Add(Room room, long lasted)
    {
        var round = room.Round!;
        Rounds++;
        Minutes += lasted / 60_000.0;
        Discards += round.Seats.Sum(seat => seat.Discards);
        Kongs += round.Seats.Sum(seat => seat.Melds.Count(meld => meld.ForRules.IsKong));
        if (round.WinningSeats.Count > 0)
            Won++;
        if (round.EndedSelfDrawn)
            SelfDrawn++;
        BestWin = Math.Max(BestWin, round.BestWin);
        losses.Add(-round.Seats.Min(round.Ledger.Income) / room.BasePoint);
    }

    public override string ToString() =>
        $"{Category, 4} {Rounds, 7} {100.0 * Won / Rounds, 6:0.0} % {100.0 * SelfDrawn / Math.Max(1, Won), 6:0.0} % {(double)Discards / Rounds, 8:0.0} {(double)Kongs / Rounds, 6:0.00} {Minutes / Rounds, 8:0.0} {BestWin, 7} {Stakes, 7}";

    public const string Heading = "type  rounds    won  selfdrawn discards  kongs  minutes  best x  stakes";
}

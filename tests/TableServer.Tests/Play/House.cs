/*
 * Runs real tables on a manual clock and acts as their bank and round history, so that tests can
 * read balances and played rounds. Welcome adds a guest, whom the tables find by uid, and Until
 * moves the clock, without which no scheduled reaction or countdown runs.
 */
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>The tables with the fixtures that a test needs: a manual clock, balances and a seeded random source.</summary>
sealed class House : IBank, IRoundHistory
{
    /// <summary>
    /// Read once and shared by all houses, as the configuration is the same for each test.
    /// </summary>
    static readonly RoomCatalogue catalogue = new(Configurations.Read(new ServerOptions().Assets));

    readonly Dictionary<(long, Currency), long> purses = [];
    readonly Dictionary<long, Guest> guests = [];

    public House(int seed = 1, int timeForFriends = 0)
    {
        // The lookup runs at each call, so guests welcomed later are found; a uid without a guest
        // gives null.
        Tables = new Tables(Loop, this, catalogue, uid => guests.GetValueOrDefault(uid), this, new Random(seed));
        Tables.ExpectFriends(timeForFriends);
        Loop.Advance();
        // Guest.Ask asserts that its route is handled, so the routes are registered before any
        // guest exists.
        Tables.Register(Routes);
    }

    public ManualLoop Loop { get; } = new();
    public Routes Routes { get; } = new(new Accounts.Database(null, new ServerLog(null)));
    public Tables Tables { get; }

    /// <summary>What players and robots have won from the house or lost to it, including fees and the robots' balances.</summary>
    public long HousePaid { get; private set; }

    public Guest Welcome(long uid = 178_360, long coins = 20_000)
    {
        var guest = new Guest(this, uid);
        guests.Add(uid, guest);
        purses[(uid, Currency.Coin)] = purses[(uid, Currency.Bean)] = coins;
        return guest;
    }

    public static CoinRoom Room(int category, int level = 3) =>
        catalogue.CoinRooms.First(room => room.Category == category && room.Level == level);

    public Persona Persona(long uid) => new(uid, $"P{uid}", $"face-{uid % 12}", (int)(uid % 2), uid < Accounts.AccountStore.FirstPerson);

    /// <summary>
    /// An unknown uid has 0, so its first change must not be negative.
    /// </summary>
    public long Balance(long uid, Currency currency) => purses.GetValueOrDefault((uid, currency));

    public void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason)
    {
        foreach (var (uid, change) in changes)
        {
            var after = Balance(uid, currency) + change;
            Assert.True(after >= 0, $"{reason} takes {-change} from {uid}, who has {Balance(uid, currency)}");
            purses[(uid, currency)] = after;
            HousePaid += change;
        }
    }

    public List<PlayedRound> Played { get; } = [];

    /// <summary>
    /// The number grows only when a round is written: 100 before the first, 101 after it.
    /// </summary>
    public long NewBattle() => 100 + Played.Count;

    public void Write(PlayedRound round) => Played.Add(round);

    /// <summary>Lets time pass in steps until something has happened.</summary>
    public void Until(Func<bool> happened, int seconds = 3600, int stepMilliseconds = 200)
    {
        // The condition is checked before each step, so one that already holds lets no time pass.
        // The defaults allow 3600 * 1000 / 200 = 18,000 steps.
        for (var i = 0; i < seconds * 1000 / stepMilliseconds; i++)
        {
            if (happened())
                return;
            Loop.Advance(stepMilliseconds);
        }
        Assert.Fail("it never happened");
    }
}

using System.Text.Json.Nodes;
using Lumora.TableServer;
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;

namespace Lumora.Rounds;

/// <summary>A table of robots that plays round after round for coins that are not stored.</summary>
sealed class RobotTable : Room
{
    readonly RoomKind kind;
    readonly Dictionary<long, long> purses = [];
    Dictionary<long, long> before = [];
    List<Piece>? lastTiles;
    long dealer;
    int rounds,
        keptDeals;

    /// <param name="people">How many of the seats are people's.</param>
    public RobotTable(Tables tables, GameRules rules, RoomKind kind = RoomKind.Coin, int people = 0)
        : base(tables, 100_000, kind, rules)
    {
        this.kind = kind;
        int[] places = rules.Seats == 2 ? [1, 3] : [1, 2, 3, 4];
        foreach (var place in places.Take(rules.Seats))
        {
            var player = Sit(new Persona(place, $"Player {place}", "", place % 2, IsRobot: Players.Count >= people), place);
            player.Stake = purses[player.Uid] = Stake;
        }
    }

    const int Stake = 100_000;

    public override int ServerId => 0;

    protected override JsonObject Options() => [];

    public override int TimeToAct => 15_000;
    public override long BasePoint => kind == RoomKind.Coin ? 100 : 1;

    public override long Held(Player player) => purses[player.Uid];

    public void Recharge(Player player) => player.Stake = purses[player.Uid] = Stake;

    public RoundOutcome? Outcome { get; private set; }

    /// <summary>What the round has cost the unluckiest player, in base points.</summary>
    public long WorstLoss => before.Max(purse => purse.Value - purses[purse.Key]) / BasePoint;

    public void Begin()
    {
        Outcome = null;
        // One in five begins the round nearly broke.
        foreach (var player in Players)
            if (Chance.Next(5) == 0)
                player.Stake = purses[player.Uid] = Chance.Next(1, Stake / 20);
            else if (purses[player.Uid] < Stake / 20)
                Recharge(player);
        before = new(purses);
        var (order, tiles) = SetTable(dealer, lastTiles);
        dealer = order[0].Uid;
        Round = new Round(this, order, tiles, new RoundPlace(1, ++rounds, rounds, keptDeals, 0));
        Round.Start();
    }

    public override void Pay(IReadOnlyDictionary<long, long> changes, string reason)
    {
        // For a person with a shield, the house pays.
        if (changes.Values.Sum() != 0 && Players.All(player => player.IsRobot))
            throw new BrokenRule($"{reason}: the payments sum to {changes.Values.Sum()}");
        foreach (var (uid, change) in changes)
            if ((purses[uid] += change) < 0 && kind == RoomKind.Coin)
                throw new BrokenRule($"{reason} leaves seat {uid} with {purses[uid]}");
    }

    public override void RoundEnded(RoundOutcome outcome)
    {
        Outcome = outcome;
        keptDeals = outcome.NextDealer == dealer ? keptDeals + 1 : 0;
        dealer = outcome.NextDealer;
        lastTiles = [.. Round!.Gathered];
    }

    public override Refusal? Confirm(Player player) => null;

    public override Refusal? Exit(Player player) => null;
}

/// <summary>Thrown when a table breaks an invariant of the rules.</summary>
public sealed class BrokenRule(string message) : Exception(message);

using System.Text.Json.Nodes;
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Play;

/// <summary>
/// A table whose wall is laid by hand, with four people who do what the test says. Tiles are written as
/// "123m 45p 6s 17z": characters, dots, bamboo, and honours from east (1) to white (7); "1f" is the first flower.
/// </summary>
sealed class ScriptedTable : Room
{
    const long Purse = 1000;

    readonly long[] purses = [Purse, Purse, Purse, Purse];

    /// <param name="hands">The dealer first; he holds a tile more.</param>
    /// <param name="draws">What comes off the wall; with <paramref name="replacements"/> that is all there is.</param>
    public ScriptedTable(GameRules rules, string[] hands, string draws, string replacements = "")
        : base(new Tables(new ManualLoop(), new Nobody(), null!, _ => null, null, new Random(1)), 100_000, RoomKind.Coin, rules.Category, new JsonObject())
    {
        for (var place = 1; place <= hands.Length; place++) Sit(new Persona(place, $"P{place}", "", 1, false), place).Entry = Purse;
        var left = Wall.Tiles(rules);
        Piece Pick(int cid)
        {
            var piece = left.First(piece => piece.Cid == cid);
            left.Remove(piece);
            return piece;
        }
        var dealt = hands.Select(hand => new Queue<Piece>(Read(hand).Select(Pick))).ToArray();
        var wall = new List<Piece>();
        for (var handful = 0; handful < 3; handful++)
            foreach (var hand in dealt)
                for (var i = 0; i < 4; i++) wall.Add(hand.Dequeue());
        foreach (var hand in dealt) wall.Add(hand.Dequeue());
        wall.Add(dealt[0].Dequeue());
        wall.AddRange(Read(draws).Select(Pick));
        wall.AddRange(Read(replacements).Select(Pick).Reverse());
        Round = new Round(this, rules, Players, [.. wall], new(1, 1, 1, 0, 0));
        Round.Start();
        Loop.Advance(10_000);
    }

    new ManualLoop Loop => (ManualLoop)base.Loop;
    public RoundOutcome? Outcome { get; private set; }

    /// <summary>What the round has brought each seat so far.</summary>
    public long[] Won => [.. purses.Take(Players.Count).Select(purse => purse - Purse)];

    public ScriptedTable Discard(int seat, string tile) => Do(Round!.Putdown(Players[seat], Round.Seats[seat].Hand.First(piece => piece.Cid == Read(tile).Single()).Sid));
    public ScriptedTable Claim(int seat, Act act) => Do(Round!.AnswerClaim(Players[seat], act));
    public ScriptedTable Own(int seat, Act act) => Do(Round!.AnswerOwnTurn(Players[seat], act));

    ScriptedTable Do(Refusal? refusal)
    {
        Assert.Null(refusal);
        Loop.Advance(4000);
        return this;
    }

    static IEnumerable<int> Read(string tiles)
    {
        foreach (var group in tiles.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            foreach (var rank in group[..^1])
                yield return rank - '0' + group[^1] switch { 'm' => 0, 'p' => 10, 's' => 20, 'z' => 30, _ => 40 };
    }

    public override int TimeToAct => 0;
    public override long Held(Player player) => purses[player.Place - 1];

    public override void Pay(IReadOnlyDictionary<long, long> changes, string reason)
    {
        foreach (var (uid, change) in changes) purses[uid - 1] += change;
    }

    public override void RoundEnded(RoundOutcome outcome) => Outcome = outcome;
    public override Refusal? Confirm(Player player) => null;
    public override Refusal? Exit(Player player) => null;

    sealed class Nobody : IBank
    {
        public Persona Persona(long uid) => new(uid, "", "", 1, false);
        public long Balance(long uid, Currency currency) => 0;
        public void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason) { }
    }
}

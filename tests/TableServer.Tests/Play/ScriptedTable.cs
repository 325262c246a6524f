using System.Text.Json.Nodes;
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Play;

/// <summary>A table with a preset wall and scripted players; <see cref="PresetWall"/> describes the tile notation.</summary>
sealed class ScriptedTable : Room
{
    const long Purse = 1000;

    readonly long[] purses = [Purse, Purse, Purse, Purse];

    /// <param name="hands">The dealer first; he holds a tile more.</param>
    public ScriptedTable(GameRules rules, string[] hands, string draws, string replacements = "")
        : base(
            new Tables(new ManualLoop(), new Nobody(), null!, _ => null, null, new Random(1)),
            100_000,
            RoomKind.Coin,
            rules.Category,
            new JsonObject()
        )
    {
        for (var place = 1; place <= hands.Length; place++)
            Sit(new Persona(place, $"P{place}", "", 1, false), place).Entry = Purse;
        var wall = new PresetWall(hands, draws, replacements, Short: true);
        Round = new Round(this, rules, Players, wall.Build(rules, Chance), new(1, 1, 1, 0, 0));
        Round.Start();
        Loop.Advance(10_000);
    }

    new ManualLoop Loop => (ManualLoop)base.Loop;
    public RoundOutcome? Outcome { get; private set; }

    /// <summary>What the round has brought each seat so far.</summary>
    public long[] Won => [.. purses.Take(Players.Count).Select(purse => purse - Purse)];

    public ScriptedTable Discard(int seat, string tile) =>
        Do(Round!.Putdown(Players[seat], Round.Seats[seat].Hand.First(piece => piece.Cid == PresetWall.Read(tile).Single()).Sid));

    public ScriptedTable Claim(int seat, Act act) => Do(Round!.AnswerClaim(Players[seat], act));

    public ScriptedTable Own(int seat, Act act) => Do(Round!.AnswerOwnTurn(Players[seat], act));

    ScriptedTable Do(Refusal? refusal)
    {
        Assert.Null(refusal);
        Loop.Advance(4000);
        return this;
    }

    public override int TimeToAct => 0;

    public override long Held(Player player) => purses[player.Place - 1];

    public override void Pay(IReadOnlyDictionary<long, long> changes, string reason)
    {
        foreach (var (uid, change) in changes)
            purses[uid - 1] += change;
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

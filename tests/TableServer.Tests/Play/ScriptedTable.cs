/*
 * Runs one real Round in a coin room on a preset wall, with a manual clock and with purses kept in
 * plain arrays. The constructor seats one player per hand, starts the round and lets the opening
 * pass, so a test can act at once. Discard, Claim and Own send an action to the round and pass its
 * answer to Do, which fails on a refusal and moves the clock on. The round pays through Pay and
 * reports its end through RoundEnded; what it sends to players lands in the Mailbox, from which
 * Tips and AwaitedTiles read.
 */
using System.Text.Json.Nodes;
using Lumora.Rounds;
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>A table with a preset wall and scripted players; <see cref="PresetWall"/> describes the tile notation.</summary>
sealed class ScriptedTable : Room
{
    const long Purse = 1000;

    /// <summary>
    /// Indexed by seat. The difference between the two arrays is what the round has won or lost for
    /// a seat.
    /// </summary>
    readonly long[] brought = [Purse, Purse, Purse, Purse],
        purses = [Purse, Purse, Purse, Purse];
    readonly Mailbox mailbox;

    /// <param name="hands">The dealer first; he holds a tile more.</param>
    public ScriptedTable(GameRules rules, string[] hands, string draws, string replacements = "")
        : this(rules, hands, draws, replacements, new Mailbox()) { }

    /// <summary>
    /// Takes the mailbox as a parameter because the base constructor already needs it for the
    /// player links, before any field can be set from a constructor body.
    /// </summary>
    ScriptedTable(GameRules rules, string[] hands, string draws, string replacements, Mailbox mailbox)
        : base(
            new Tables(new ManualLoop(), new Purses(Purse), null!, uid => mailbox.Of(uid), null, new Random(1)),
            100_000,
            RoomKind.Coin,
            rules
        )
    {
        this.mailbox = mailbox;
        // The uid equals the place, which starts at 1. Pay relies on this when it turns a uid into
        // an index.
        for (var place = 1; place <= hands.Length; place++)
            Sit(new Persona(place, $"P{place}", "", 1, false), place).Stake = Purse;
        var wall = new PresetWall(hands, draws, replacements, Short: true);
        Round = new Round(this, Players, wall.Build(rules, Chance), new(1, Number: 1, KeptDeals: 0, LastDealer: 0));
        Round.Start();
        Loop.Advance(12_000);
    }

    /// <summary>
    /// Hides the base property to make Advance reachable. The cast relies on the ManualLoop that
    /// the constructor hands to Tables.
    /// </summary>
    new ManualLoop Loop => (ManualLoop)base.Loop;
    public RoundOutcome? Outcome { get; private set; }

    /// <summary>What the round has brought each seat so far.</summary>
    public long[] Won => [.. purses.Zip(brought, (purse, own) => purse - own).Take(Players.Count)];

    /// <summary>The numbers of the tips that the player has been sent.</summary>
    public IEnumerable<int> Tips(int seat) =>
        mailbox
            .Sent.Where(sent => sent.Uid == Players[seat].Uid && sent.Message.PushHomeTips is not null)
            .Select(sent => sent.Message.PushHomeTips.TipId);

    /// <summary>How many of the awaited tiles were left, each time that the player was told of his waits.</summary>
    public IEnumerable<int> AwaitedTiles(int seat) =>
        mailbox
            .Sent.Where(sent => sent.Uid == Players[seat].Uid)
            .Select(sent => sent.Message.PushDeskHandCardTingInfo?.BeanDeskHandCardTingInfo)
            .Where(waits => waits is { IsLastTing: true })
            .Select(waits => waits!.TingListMap.GetValueOrDefault(0)?.BeanCardTingInfo.Sum(wait => wait.RemainCount) ?? 0);

    /// <summary>Leaves the player with this many coins.</summary>
    public ScriptedTable GiveCoins(int seat, long coins)
    {
        // Moves both arrays by the same amount, so a gift never shows up in Won. A seat with 1000
        // that is set to 1 has 1 in both and still stands at 0.
        brought[seat] += coins - purses[seat];
        purses[seat] = coins;
        Round!.Recharges.Recharged(Players[seat]);
        return Do(null);
    }

    /// <summary>
    /// Takes the first piece of that kind in the hand, and throws if there is none or if the text
    /// names more than one tile.
    /// </summary>
    public ScriptedTable Discard(int seat, string tile) =>
        Do(Round!.Putdown(Players[seat], Round.Seats[seat].Hand.First(piece => piece.Cid == PresetWall.Read(tile).Single()).Sid));

    public ScriptedTable Claim(int seat, Act act) => Do(Round!.AnswerClaim(Players[seat], act));

    public ScriptedTable Own(int seat, Act act) => Do(Round!.AnswerOwnTurn(Players[seat], act));

    /// <summary>
    /// Advances the clock so that whatever the round has scheduled within 4000 is done before the
    /// next step of the script.
    /// </summary>
    ScriptedTable Do(Refusal? refusal)
    {
        Assert.Null(refusal);
        Loop.Advance(4000);
        return this;
    }

    public override int TimeToAct => 0;
    public override int ServerId => 0;

    protected override JsonObject Options() => [];

    public override long Held(Player player) => purses[player.Place - 1];

    public override void Pay(IReadOnlyDictionary<long, long> changes, string reason)
    {
        foreach (var (uid, change) in changes)
            purses[uid - 1] += change;
    }

    public override void RoundEnded(RoundOutcome outcome) => Outcome = outcome;

    public override Refusal? Confirm(Player player) => null;

    public override Refusal? Exit(Player player) => null;

    /// <summary>
    /// Keeps the messages to all players in one list, in the order of sending, each with its
    /// receiver.
    /// </summary>
    sealed class Mailbox
    {
        public List<(long Uid, PbMessage Message)> Sent { get; } = [];

        public IPlayerLink Of(long uid) => new Slot(this, uid);

        sealed record Slot(Mailbox Mailbox, long Uid) : IPlayerLink
        {
            public bool Online => true;

            public void Send(PbMessage message) => Mailbox.Sent.Add((Uid, message));
        }
    }
}

using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>What lies on the table in one round, and whose turn it is. It sends nothing and decides nothing.</summary>
sealed class Board
{
    /// <param name="players">In turn order, the dealer first.</param>
    /// <param name="tiles">The shuffled wall.</param>
    /// <param name="now">Unix milliseconds.</param>
    public Board(GameRules rules, IReadOnlyList<Player> players, Piece[] tiles, RoundPlace place, (int First, int Second) dice, long now)
    {
        StartedAt = now;
        Rules = rules;
        Place = place;
        Dice = dice;
        Wall = new Pile(tiles);
        Seats = [.. players.Select((player, index) => new Seat(player, index))];
        Turn = Dealer;
        Judge = new RoundJudge(rules, Wild);
    }

    public GameRules Rules { get; }
    public RoundPlace Place { get; }
    public (int First, int Second) Dice { get; }
    public long StartedAt { get; }
    public Pile Wall { get; }
    public List<Seat> Seats { get; }
    public Seat Dealer => Seats[0];

    /// <summary>The kinds that are wild, known once the tiles are dealt.</summary>
    public IReadOnlyList<int> Wild { get; private set; } = [];

    /// <summary>The tile turned over after the deal to show what is wild.</summary>
    public Piece? Indicator { get; private set; }
    public RoundJudge Judge { get; private set; }

    public Stage Stage { get; set; } = Stage.Gathering;
    public Seat Turn { get; set; }
    public (Discarded Tile, Seat Seat)? LastDiscard { get; set; }

    /// <summary>The payment of a kong made in this turn; it stays set while the discard after it can be claimed.</summary>
    public Payment? KongThisTurn { get; set; }
    public bool AnyMeldLaid { get; set; }
    public bool AnyDrawnTileLaidAside { get; set; }

    public bool IsDealt => Stage > Stage.Dice;
    public bool IsOver => Stage == Stage.Over;

    public Seat? SeatOf(Player player) => Seats.Find(seat => seat.Player == player);

    /// <summary>The indexes of the seats that are still in the round.</summary>
    public int[] InPlay => [.. Seats.Where(seat => !seat.IsOut).Select(seat => seat.Index)];

    /// <summary>The next seat in turn order that still plays.</summary>
    public Seat After(Seat seat)
    {
        var index = seat.Index;
        do index = (index + 1) % Seats.Count;
        while (Seats[index].IsOut && index != seat.Index);
        return Seats[index];
    }

    /// <summary>The other seats that are still in the round, in turn order after this one.</summary>
    public IEnumerable<Seat> OthersAfter(Seat seat)
    {
        for (var i = 1; i < Seats.Count; i++)
        {
            var other = Seats[(seat.Index + i) % Seats.Count];
            if (!other.IsOut)
                yield return other;
        }
    }

    /// <summary>How many seats further on in turn order the other one is.</summary>
    public int Distance(Seat from, Seat to) => (to.Index - from.Index + Seats.Count) % Seats.Count;

    /// <summary>The players for whose seats the mark is set.</summary>
    public IEnumerable<long> Marked(bool[] marks) => Seats.Where(seat => marks[seat.Index]).Select(seat => seat.Uid);

    /// <summary>The hand with all that the value of its next win depends on.</summary>
    /// <param name="without">A tile to leave out.</param>
    /// <param name="winning">Another player's tile that it may win on, and which lies on the table already.</param>
    public Holding HandOf(Seat seat, Piece? without = null, Piece? winning = null) =>
        seat.Holding(without) with
        {
            KeptDeals = seat == Dealer ? Place.KeptDeals : 0,
            LastCopies = Rules.Family == Family.Crazy ? LastCopies(winning) : 0,
        };

    /// <summary>The hand, in the same way, as it will be after discarding a tile.</summary>
    public Holding HandAfter(Seat seat, Piece discard) =>
        HandOf(seat, discard) with
        {
            ReadySinceDeal = KeepsDealtHand(seat, discard.Cid),
            LastCopies = Rules.Family == Family.Crazy ? LastCopies(discard: discard) : 0,
        };

    /// <summary>Whether a hand that is ready after discarding this kind has been ready since the deal.</summary>
    public bool KeepsDealtHand(Seat seat, int cid) =>
        // The dealer is dealt a tile more, so only his first discard shows whether the dealt hand is ready.
        seat == Dealer
        && seat.Discards == 0
            ? Rules.Family == Family.Crazy
            : seat.ReadySinceDeal && cid == seat.Drawn?.Cid;

    public bool IsWild(Piece piece) => Wild.Contains(piece.Cid);

    /// <summary>Wild tiles belong to no suit, nor do honours.</summary>
    public bool IsOfSuit(Piece piece, int suit) => suit != 0 && ToProtocol.SuitOf(piece.Cid) == suit && !IsWild(piece);

    // The deal.

    public void Deal()
    {
        // Four at a time, then one each and one more for the dealer, as at a real table.
        for (var handful = 0; handful < 3; handful++)
            foreach (var seat in Seats)
                for (var i = 0; i < 4; i++)
                    seat.Hand.Add(Wall.Draw());
        foreach (var seat in Seats)
            seat.Hand.Add(Wall.Draw());
        Dealer.Drawn = Wall.Draw();
        Dealer.Hand.Add(Dealer.Drawn.Value);

        if (Rules.NeedsIndicator)
        {
            Indicator = Wall.Draw();
            Dealer.River.Add(new Discarded(Indicator.Value, 0));
        }
        Wild = TableServer.Rules.Wall.WildKinds(Rules, Indicator?.Cid ?? 0);
        Judge = new RoundJudge(Rules, Wild);
        foreach (var seat in Seats)
            LayAsideDealt(seat);
    }

    /// <summary>Red dragons or flowers among the dealt tiles are replaced before anybody sees the hands.</summary>
    void LayAsideDealt(Seat seat)
    {
        while (seat.Hand.FindIndex(piece => Tile.IsIn(piece.Cid, Rules.SetAside)) is >= 0 and var found)
        {
            var aside = seat.Hand[found];
            seat.Hand.RemoveAt(found);
            LayAside(seat, aside);
            var replacement = Wall.DrawReplacement();
            seat.Hand.Add(replacement);
            if (seat.Drawn == aside)
                seat.Drawn = replacement;
        }
    }

    public void LayAside(Seat seat, Piece piece)
    {
        seat.SetAside++;
        seat.River.Add(new Discarded(piece, seat.River.Count + 1));
    }

    // Where the tiles are.

    /// <summary>The tiles seat by seat, for a next round that is dealt without a shuffle.</summary>
    public IEnumerable<Piece> Gathered =>
        Seats
            .SelectMany(seat =>
                seat.Melds.SelectMany(meld => meld.Tiles.Select(tile => tile.Piece))
                    .Concat(seat.Hand)
                    .Concat(seat.River.Where(tile => tile.TakenBy is null).Select(tile => tile.Piece))
                    .Concat(seat.Won.Select(won => won.Piece))
            )
            .Concat(Indicator is { } shown ? [shown] : [])
            .Concat(Wall.Rest.ToArray())
            .Distinct();

    /// <summary>Copies of each kind that a player cannot see anywhere; the wall may hold fewer.</summary>
    public int[] Unseen(Seat viewer, bool seesOpenHands = true) => Hidden(seat => seat == viewer || seesOpenHands && seat.OpenHand > 1);

    /// <summary>The kinds of which all copies but one lie open on the table. Flowers have no copies.</summary>
    /// <param name="winning">A tile on the table that is counted as the last copy.</param>
    /// <param name="discard">A tile that is about to lie there too.</param>
    ulong LastCopies(Piece? winning = null, Piece? discard = null)
    {
        var last = 0UL;
        var hidden = Hidden(_ => false, winning);
        if (discard is { } open)
            hidden[open.Cid]--;
        foreach (var group in Wall.Order.CountBy(piece => piece.Cid))
            if (group.Value >= 4 && hidden[group.Key] == 1)
                last |= Tile.Bit(group.Key);
        return last;
    }

    /// <summary>Copies of each kind that lie neither open on the table nor in the hands that can be seen.</summary>
    /// <param name="except">A tile on the table that counts as hidden.</param>
    int[] Hidden(Predicate<Seat> seesHand, Piece? except = null)
    {
        var counts = new int[Tile.Kinds];
        foreach (var piece in Wall.Order)
            counts[piece.Cid]++;
        var seen = new HashSet<int>();
        void See(Piece piece)
        {
            if (piece != except && seen.Add(piece.Sid))
                counts[piece.Cid]--;
        }
        foreach (var seat in Seats)
        {
            if (seesHand(seat))
                seat.Hand.ForEach(See);
            foreach (var meld in seat.Melds)
            foreach (var tile in meld.Tiles)
                See(tile.Piece);
            foreach (var tile in seat.River)
                See(tile.Piece);
            foreach (var won in seat.Won)
                See(won.Piece);
        }
        return counts;
    }
}

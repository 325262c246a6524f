using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Which moves the rules allow a player as the table stands.</summary>
sealed class Moves(Board board)
{
    readonly GameRules rules = board.Rules;

    /// <summary>
    /// Tiles of the missing suit must be discarded first. A wild tile may be discarded only from an all-wild hand, or as a kong in the
    /// crazy games.
    /// </summary>
    public bool MayDiscard(Seat seat, Piece piece)
    {
        if (board.IsWild(piece))
            return rules.Family == Family.Crazy || seat.Hand.TrueForAll(board.IsWild) && piece == (seat.Drawn ?? piece);
        return board.IsOfSuit(piece, seat.MissingSuit) || !seat.Hand.Exists(held => board.IsOfSuit(held, seat.MissingSuit));
    }

    /// <summary>In a room with that rule, a win is the only choice, and a pass takes it too.</summary>
    public bool MustWin(Verdict? win) => win is not null && rules.WinCannotBePassed;

    /// <summary>What the player can do with another's tile, besides passing.</summary>
    public List<Act> Claims(Seat seat, Claimable tile, Verdict? win)
    {
        var offers = new List<Act>();
        if (win is not null)
            offers.Add(Act.WinOnDiscard);
        if (tile.RobbedFrom is not null || MustWin(win) || board.IsOfSuit(tile.Piece, seat.MissingSuit))
            return offers;

        var cid = tile.Piece.Cid;
        var held = seat.CountOf(cid);
        var blocked = seat.PongsBlocked.Contains(cid);
        if (held == 3 && !board.Wall.IsEmpty && !blocked && (!seat.IsLocked || WaitsSurvive(seat, cid)))
            offers.Add(Act.ExposedKong);
        if (seat.IsLocked)
            return offers;
        if (held >= 2 && !blocked && !(rules.NoPongInLastTurns && board.Wall.Remaining <= board.Seats.Count))
            offers.Add(Act.Pong);
        if (rules.Chow && seat == board.After(tile.From) && Chows(seat, tile.Piece).Count > 0)
            offers.Add(Act.Chow);
        return offers;
    }

    /// <summary>The pairs of hand tiles that form a chow with the tile, lowest first.</summary>
    public List<Piece[]> Chows(Seat seat, Piece piece)
    {
        var rows = new List<Piece[]>();
        if (!Tile.IsSuited(piece.Cid))
            return rows;
        foreach (var (first, second) in (ReadOnlySpan<(int, int)>)[(-2, -1), (-1, 1), (1, 2)])
            if (Lowest(seat, piece.Cid + first) is { } low && Lowest(seat, piece.Cid + second) is { } high)
                rows.Add([low, high]);
        return rows;
    }

    // The copy of a kind with the lowest id. No tile has rank 0, so a chow cannot run into the next suit.
    Piece? Lowest(Seat seat, int cid)
    {
        if (board.Wild.Contains(cid))
            return null;
        Piece? found = null;
        foreach (var piece in seat.Hand)
            if (piece.Cid == cid && (found is null || piece.Sid < found.Value.Sid))
                found = piece;
        return found;
    }

    /// <summary>The kongs that the player can make on his own turn.</summary>
    public List<KongChoice> OwnKongs(Seat seat)
    {
        var kongs = new List<KongChoice>();
        if (board.Wall.IsEmpty)
            return kongs;
        foreach (var piece in seat.Hand)
        {
            if (board.IsWild(piece) || board.IsOfSuit(piece, seat.MissingSuit))
                continue;
            if (seat.IsLocked && piece != seat.Drawn)
                continue;
            if (seat.Melds.Find(meld => meld.Kind == MeldKind.Pong && meld.Cid == piece.Cid) is { } pong)
            {
                kongs.Add(new(MeldKind.AddedKong, [piece, .. pong.Tiles.Select(tile => tile.Piece)]));
                continue;
            }
            if (seat.CountOf(piece.Cid) < 4 || kongs.Exists(kong => kong.Tiles[0].Cid == piece.Cid))
                continue;
            if (!seat.IsLocked || WaitsSurvive(seat, piece.Cid))
                kongs.Add(new(MeldKind.ConcealedKong, [.. seat.Hand.Where(held => held.Cid == piece.Cid)]));
        }
        return kongs;
    }

    /// <summary>Whether a hand that has won still waits on the same tiles with these laid down as a kong.</summary>
    bool WaitsSurvive(Seat seat, int cid)
    {
        var before = seat.Holding(seat.Drawn);
        var after = before with
        {
            Concealed = [.. before.Concealed.Where(held => held != cid)],
            Melds = [.. before.Melds, Meld.Of(MeldKind.ConcealedKong, cid, seat.Index)],
        };
        return WaitsOf(before).SequenceEqual(WaitsOf(after));
    }

    IEnumerable<int> WaitsOf(Holding holding) => board.Judge.Waits(holding).Select(wait => wait.Cid).Order();

    // The Sichuan opening.

    /// <summary>Whether these tiles can be passed on in the exchange: three different ones, of one suit in the blood games.</summary>
    public bool MayPassOn(Piece[] three) =>
        three.Length == 3
        && three.Distinct().Count() == 3
        && !three.Any(board.IsWild)
        && (rules.Family != Family.Blood || three.Select(piece => ToProtocol.SuitOf(piece.Cid)).Distinct().Count() == 1);

    /// <summary>The three lowest tiles of the shortest suit that has three; any three where no suit does.</summary>
    public Piece[] ThreeToPassOn(Seat seat)
    {
        var free = seat.Hand.Where(piece => !board.IsWild(piece)).OrderBy(piece => piece.Sid).ToList();
        var suit = free.GroupBy(piece => ToProtocol.SuitOf(piece.Cid))
            .Where(group => group.Count() >= 3)
            .OrderBy(group => group.Count())
            .ThenBy(group => group.Key)
            .FirstOrDefault();
        return [.. (suit ?? free.AsEnumerable()).Take(3)];
    }

    /// <summary>The suit with the fewest tiles; the lowest one on a tie.</summary>
    public int ShortestSuit(Seat seat) => Enumerable.Range(1, 3).MinBy(suit => seat.Hand.Count(piece => board.IsOfSuit(piece, suit)));
}

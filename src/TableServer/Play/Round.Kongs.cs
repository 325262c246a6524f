using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Kongs on a player's own turn: the choices, robbing the kong and the replacement tile.</summary>
sealed partial class Round
{
    /// <summary>A kong that can be made now. The first tile identifies it.</summary>
    sealed record KongChoice(MeldKind Kind, Piece[] Tiles);

    List<KongChoice> OwnKongs(Seat seat)
    {
        var kongs = new List<KongChoice>();
        if (wall.IsEmpty)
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
        return board
            .Judge.Waits(before)
            .Select(wait => wait.Cid)
            .Order()
            .SequenceEqual(board.Judge.Waits(after).Select(wait => wait.Cid).Order());
    }

    void Kong(Seat seat, KongChoice kong)
    {
        var pong =
            kong.Kind == MeldKind.AddedKong ? seat.Melds.Find(meld => meld.Kind == MeldKind.Pong && meld.Cid == kong.Tiles[0].Cid) : null;
        LayDown(
            seat,
            pong is null
                ? new TableMeld(MeldKind.ConcealedKong, seat, null, [.. kong.Tiles.Select(piece => (piece, seat))])
                : new TableMeld(MeldKind.AddedKong, pong.From, pong.Claimed, [.. pong.Tiles, (kong.Tiles[0], seat)])
        );

        var canBeRobbed = pong is null ? rules.OrphansRobConcealedKongs : rules.CanRobKongs;
        if (canBeRobbed && OpenClaims(new Claimable(seat, kong.Tiles[0], kong)))
            return;
        FinishKong(seat, kong);
    }

    void FinishKong(Seat seat, KongChoice kong)
    {
        board.KongThisTurn = PayKong(seat, seat.Melds.Find(meld => meld.Kind == kong.Kind && meld.Cid == kong.Tiles[0].Cid)!);
        IfSolvent(KongShown, () => BeginTurn(seat, From.FarEnd));
    }

    /// <summary>Undoes a robbed kong: the winner takes the tile, and the meld becomes a pong.</summary>
    void UndoRobbedKong(Seat seat, KongChoice kong)
    {
        var place = seat.Melds.FindIndex(meld => meld.Kind == kong.Kind && meld.Cid == kong.Tiles[0].Cid);
        var meld = seat.Melds[place];
        if (kong.Kind == MeldKind.AddedKong)
        {
            seat.Melds[place] = new TableMeld(MeldKind.Pong, meld.From, meld.Claimed, [.. meld.Tiles.Take(3)]) { Robbed = kong.Tiles[0] };
            return;
        }
        seat.Melds.RemoveAt(place);
        seat.Hand.AddRange(kong.Tiles.Skip(1));
    }
}

using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Kongs on a player's own turn: robbing the kong and the replacement tile.</summary>
sealed partial class Round
{
    void Kong(Seat seat, KongChoice kong)
    {
        var pong =
            kong.Kind == MeldKind.AddedKong ? seat.Melds.Find(meld => meld.Kind == MeldKind.Pong && meld.Cid == kong.Tiles[0].Cid) : null;
        var meld = pong is null
            ? new TableMeld(MeldKind.ConcealedKong, seat, null, [.. kong.Tiles.Select(piece => (piece, seat))])
            : new TableMeld(MeldKind.AddedKong, pong.From, pong.Claimed, [.. pong.Tiles, (kong.Tiles[0], seat)]);
        LayDown(seat, meld);

        var canBeRobbed = pong is null ? rules.OrphansRobConcealedKongs : rules.CanRobKongs;
        if (!canBeRobbed || !OpenClaims(new Claimable(seat, kong.Tiles[0], meld)))
            FinishKong(seat, meld);
    }

    /// <summary>Pays the kong, and gives its maker a replacement tile.</summary>
    void FinishKong(Seat seat, TableMeld kong)
    {
        board.KongThisTurn = Pay(BalanceChange.Kong, Payment.ForKong(board, seat, kong));
        WhenSolvent(KongShown, () => BeginTurn(seat, From.FarEnd));
    }

    /// <summary>Undoes a robbed kong: the winner takes the tile, and the meld becomes a pong.</summary>
    static void UndoRobbedKong(Seat seat, TableMeld kong, Piece robbed)
    {
        var place = seat.Melds.IndexOf(kong);
        if (kong.Kind == MeldKind.AddedKong)
        {
            seat.Melds[place] = new TableMeld(MeldKind.Pong, kong.From, kong.Claimed, [.. kong.Tiles.Take(3)]) { Robbed = robbed };
            return;
        }
        seat.Melds.RemoveAt(place);
        seat.Hand.AddRange(kong.Tiles.Select(tile => tile.Piece).Where(piece => piece != robbed));
    }
}

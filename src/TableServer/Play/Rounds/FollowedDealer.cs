using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Watches whether everybody's first discard is the same tile as the dealer's, who then pays them.</summary>
sealed class FollowedDealer(Board board)
{
    const int Broken = -2;

    int lastFollower = -1,
        dealersFirst;

    /// <summary>Call at each discard. True when it is the last one that was needed.</summary>
    public bool IsCompletedBy(Seat seat, Piece discard)
    {
        if (lastFollower == Broken || board.Seats.Count == 2)
            return false;
        if (seat == board.Dealer && seat.Discards == 1)
            dealersFirst = discard.Cid;
        var follows =
            !board.AnyMeldLaid
            && !board.AnyDrawnTileLaidAside
            && seat.Discards == 1
            && seat.Index == lastFollower + 1
            && discard.Cid == dealersFirst;
        lastFollower = follows ? lastFollower + 1 : Broken;
        if (lastFollower != board.Seats.Count - 1)
            return false;
        lastFollower = Broken;
        return true;
    }
}

/*
 * Turns a drawn or claimed tile into a verdict by giving the board's judge the hand, the tile and
 * the luck flags read from the board's present state.
 */
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Judges whether a player wins on a tile, with the luck by which it came to him.</summary>
sealed class WinJudge(Board board)
{
    public Verdict? OnDraw(Seat seat, Piece drawn) => board.Judge.Judge(board.HandOf(seat, without: drawn), drawn.Cid, DrawLuck(seat));

    public Verdict? OnClaim(Seat seat, Claimable tile) =>
        board.Judge.Judge(board.HandOf(seat, winning: tile.Piece), tile.Piece.Cid, ClaimLuck(tile));

    public Luck DrawLuck(Seat seat)
    {
        var luck = Luck.SelfDrawn;
        if (board.KongThisTurn is not null)
            luck |= Luck.AfterKong;
        if (board.Wall.IsEmpty)
            luck |= Luck.LastTile;
        // Heaven needs a dealer with no draw counted, Earth another player with exactly one. An
        // own discard, a laid meld or an earlier win rules out both.
        if (seat.Discards == 0 && !board.AnyMeldLaid && seat.Won.Count == 0)
        {
            if (seat == board.Dealer && seat.Draws == 0)
                luck |= Luck.Heaven;
            else if (seat != board.Dealer && seat.Draws == 1)
                luck |= Luck.Earth;
        }
        return luck;
    }

    public Luck ClaimLuck(Claimable tile)
    {
        var luck = Luck.None;
        // A robbed tile gets only the kong flags, even when the wall is empty. A concealed kong
        // sets both, so a test for RobbedKong still matches.
        if (tile.RobbedFrom is { } kong)
            luck |= kong.Kind == MeldKind.ConcealedKong ? Luck.RobbedKong | Luck.RobbedConcealedKong : Luck.RobbedKong;
        else
        {
            if (board.KongThisTurn is not null)
                luck |= Luck.DiscardAfterKong;
            if (board.Wall.IsEmpty)
                luck |= Luck.LastDiscard;
        }
        return luck;
    }
}

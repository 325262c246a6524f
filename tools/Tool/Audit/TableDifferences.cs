/*
 * Checks the tiles in the client's scene against the server's board and yields a Fault for each
 * mismatch in content or place. The seats come first, then the wall, then the leftovers. The seat
 * and wall checks enter the tiles they find in the shared set placed, and Strays reports visible
 * tiles that are not in it. Much of this runs lazily, so the set fills while the result is
 * enumerated, and the leftovers are right only after the earlier checks have run to their end.
 * TableAudit makes a new instance for each comparison.
 */
using System.Numerics;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Table;
using Lumora.Engine;
using Lumora.TableServer.Play;
using Lumora.Tool.Monkey;
using Stage = Lumora.TableServer.Play.Stage;

namespace Lumora.Tool.Audit;

/// <summary>Finds what a client's table shows and the server does not know, or the other way round, and tiles in a wrong place.</summary>
/// <param name="own">The player who looks at the table.</param>
sealed class TableDifferences(GameView3D view, GameModel model, Board board, Seat own)
{
    /// <summary>
    /// Tolerance for lengths and scales alike; rotations have limits of their own.
    /// </summary>
    const float Near = 1e-3f;

    /// <summary>The own tile under the pointer stands a little higher.</summary>
    const float UnderPointer = 0.0065f;

    /// <summary>The tiles that belong somewhere.</summary>
    readonly HashSet<BaseCard3D> placed = [];

    public IEnumerable<Fault> All() => board.Seats.SelectMany(OfSeat).Concat(OfWall()).Concat(Strays());

    /// <summary>The tiles that are seen below an object.</summary>
    public static IEnumerable<BaseCard3D> Tiles(SceneObject below) =>
        below.GetComponentsInChildren<BaseCard3D>().Where(tile => tile.Object.Active);

    IEnumerable<Fault> OfSeat(Seat seat)
    {
        var direction = model.GetPlayerRelativeDirection(seat.Uid);
        var hand = (BaseHandView3D)view.handCardViewMap[direction];
        // OfType drops places that hold no tile, so this list can be shorter than GetCardCount
        // says. Hidden tiles stay in it, and the hand checks filter or count them themselves.
        var held = Enumerable.Range(0, hand.GetCardCount()).Select(hand.GetCardWithIndex).OfType<BaseCard3D>().ToList();
        placed.UnionWith(Tiles(hand.Object));
        // Tiles under openCardRoot are entered too, or Strays would report those lying outside the
        // hand's own object. Without such a root the pattern does not match and nothing is added.
        if (hand is FrontHandView3D { openCardRoot.Object: var opened })
            placed.UnionWith(Tiles(opened));
        // The first case that fits decides about the hand: after the round even a seat that is out
        // has its opened tiles checked, while during play it gets no hand check.
        return OfRiver(direction, seat)
            .Concat(OfMelds(direction, seat))
            .Concat(Compare("won tiles", direction, $"{view.scmjHuCardView!.GetHuPaiNum(direction)}", $"{seat.Won.Count}"))
            .Concat(
                board.IsOver ? OfOpenHand(direction, held)
                : seat.IsOut ? []
                : seat == own ? OfOwnHand((FrontHandView3D)hand)
                : OfHand(direction, seat, hand, held)
            );
    }

    /// <summary>
    /// Yields one fault or none. The texts must match exactly, so the order of tiles counts ("3 5"
    /// differs from "5 3"); a caller to whom order is irrelevant sorts both sides first.
    /// </summary>
    static IEnumerable<Fault> Compare(string what, object where, string shown, string known)
    {
        if (shown != known)
            yield return new(what, $"{where} shows {what} {shown}, the server has {known}");
    }

    IEnumerable<Fault> OfRiver(Direction direction, Seat seat)
    {
        var river = view.cardRiverViewMap[direction].GetRiverCardList().Cast<BaseRiverItem3D>().ToList();
        // Cards of hidden items are entered as well; only the active ones are compared below.
        placed.UnionWith(river.Select(item => item.Card));
        var shown = river.FindAll(item => item.Object.Active);
        // A tile taken from the river stays in the server's list with TakenBy set, but must no
        // longer show: for 5, 12 (taken), 7 the client has to show "5 7".
        foreach (
            var fault in Compare(
                "river",
                direction,
                string.Join(' ', shown.Select(item => item.CardInfo.Cid)),
                string.Join(' ', seat.River.Where(tile => tile.TakenBy == null).Select(tile => tile.Piece.Cid))
            )
        )
            yield return fault;
        foreach (var item in shown)
        {
            // The angle has to read as 270, since -90 would fail here. Two tiles closer than 0.02
            // are both reported.
            var t = item.Object.Transform;
            if (
                MathF.Abs(t.LocalRotation.X - 270) > 1
                || MathF.Abs(t.LocalScale.X - CardManager.GetCardScale()) > Near
                || item.Object.Layer != LayerTag.Card
                || shown.Exists(other => other != item && Vector3.Distance(other.Object.Transform.Position, t.Position) < 0.02f)
            )
                yield return Misplaced("river tile", direction, item.Card);
        }
    }

    IEnumerable<Fault> OfMelds(Direction direction, Seat seat)
    {
        var melds = view.fuuroViewMap[direction].FuuroList;
        var tiles = melds.SelectMany(meld => Tiles(meld.Object)).ToList();
        placed.UnionWith(tiles);
        // A meld is written as its lowest Cid and its number of tiles, so a fourth tile missing
        // from the scene gives 3×3 against 3×4. The Cid comes from the client's data, the number
        // from the tiles that are visible.
        foreach (
            var fault in Compare(
                "melds",
                direction,
                string.Join(' ', melds.Select(meld => $"{meld.fuuroInfo!.CardList.Min(tile => tile.Cid)}×{Tiles(meld.Object).Count()}")),
                string.Join(' ', seat.Melds.Select(meld => $"{meld.Tiles.Min(tile => tile.Piece.Cid)}×{meld.Tiles.Count}"))
            )
        )
            yield return fault;
        foreach (var tile in tiles)
            if (tile.Transform.LocalPosition.Length() > 0.4f || tile.Transform.Position.Y > 0.12f || tile.Object.Layer != LayerTag.Card)
                yield return Misplaced("meld tile", direction, tile);
    }

    static IEnumerable<Fault> OfOpenHand(Direction direction, List<BaseCard3D> held)
    {
        // One fault sums up the whole hand; a tile that is both hidden and blank counts in both
        // numbers. The number of tiles is not compared with the server's.
        if (held.Exists(tile => !tile.Object.Active || tile.Face == 0))
            yield return new(
                "open hand",
                $"{direction} opens {held.Count} tiles: {held.Count(tile => !tile.Object.Active)} hidden, {held.Count(tile => tile.Face == 0)} blank"
            );
    }

    IEnumerable<Fault> OfHand(Direction direction, Seat seat, BaseHandView3D hand, List<BaseCard3D> held)
    {
        // Only the number of tiles is compared here, not their faces.
        foreach (var fault in Compare("hand", direction, $"{held.Count(tile => tile.Object.Active)}", $"{seat.Hand.Count}"))
            yield return fault;
        if (seat.OpenHand > 1)
            yield break; // it lies sorted, with gaps
        // The drawn tile is left out, because it stands apart from its regular place.
        for (var i = 0; i < held.Count; i++)
            if (!IsDrawn(i, held.Count) && Vector3.Distance(held[i].Transform.LocalPosition, hand.GetCardPos(i)) > 2 * Near)
                yield return Misplaced($"hand tile", direction, held[i]);
    }

    IEnumerable<Fault> OfOwnHand(FrontHandView3D hand)
    {
        var row = ((IFrontHandView)hand).Cards.Cast<BaseCard3D>().ToList();
        // Both sides are sorted, so the player's arrangement of the row does not matter, only
        // which pieces it holds.
        foreach (
            var fault in Compare(
                "own hand",
                Direction.Front,
                string.Join(' ', row.Where(tile => tile.Object.Active).Select(tile => tile.GetCardInfo()!.Sid).Order()),
                string.Join(' ', own.Hand.Select(piece => piece.Sid).Order())
            )
        )
            yield return fault;
        // The first two tiles set the measure for the row. With two tiles the second gap is
        // therefore the width itself and can never look apart, which is why the check below asks
        // for more than two.
        var width = row.Count > 1 ? row[1].Transform.LocalPosition.X - row[0].Transform.LocalPosition.X : 0;
        for (var i = 0; i < row.Count; i++)
        {
            var t = row[i].Transform;
            // The first tile has no neighbour before it and is given the regular width, so it
            // passes as an ordinary one.
            var gap = i == 0 ? width : t.LocalPosition.X - row[i - 1].Transform.LocalPosition.X;
            // A gap of 1.2 widths is apart. One of 1.5 is not, and then fails as an irregular gap,
            // so a drawn tile that stands too far off is reported too.
            var isApart = gap > width + Near && gap < 1.4f * width;
            // In the MissingSuit stage any tile may stand apart or not, but other gaps still fail.
            // The raised UpCard is exempt from the height check alone.
            if (
                isApart != (row.Count > 2 && IsDrawn(i, row.Count)) && board.Stage != Stage.MissingSuit
                || !isApart && MathF.Abs(gap - width) > Near
                || MathF.Abs(t.LocalPosition.Z) > Near
                || Vector3.Distance(t.LocalScale, Vector3.One) > Near
                || MathF.Abs(t.LocalRotation.X - row[0].Transform.LocalRotation.X) > 0.01f
                || MathF.Abs(t.LocalPosition.Y - hand.GetCardBaseY()) > UnderPointer && hand.UpCard != row[i]
                || row[i].Object.Layer != LayerTag.Hand
            )
                yield return Misplaced(
                    "own tile",
                    FormattableString.Invariant($"{i + 1} of {row.Count}, {gap / width:0.00} widths after the last one"),
                    row[i]
                );
        }
    }

    /// <summary>The fourteenth tile stands apart from the others.</summary>
    static bool IsDrawn(int index, int count) => count % 3 == 2 && index == count - 1;

    IEnumerable<Fault> OfWall()
    {
        var tiles = view.cardWallViewMap.Values.SelectMany(side => Tiles(side.Object)).ToList();
        placed.UnionWith(tiles);
        var count = board.Wall.Remaining;
        // Half a stack shows whole; only presets have an odd number of tiles.
        if (Math.Abs(tiles.Count - count) > board.Wall.Size % 2)
            yield return new("wall", $"the wall shows {tiles.Count - count} tiles too many");
        // The counter is a number apart from the drawn tiles and gets no allowance for half a
        // stack. A negative result means too few.
        if (model.wallInfo!.RemainCardNum != count)
            yield return new("wall count", $"the wall counts {model.wallInfo.RemainCardNum - count} tiles too many");
    }

    IEnumerable<Fault> Strays()
    {
        // These two calls run as soon as All is called, as nothing here yields; the filter below
        // waits until its results are asked for, when placed is complete.
        placed.UnionWith(Tiles(view.KaimaCard!));
        placed.UnionWith(Tiles(view.scmjHuCardView!.Object));
        // Strays under the same parent make one fault, which gives their number and the place of
        // the first.
        return Tiles(view.Object)
            .Where(tile => !placed.Contains(tile) && !IsDragged(tile))
            .GroupBy(tile => tile.Transform.Parent!.Path)
            .Select(group => Misplaced("stray tile", $"{group.Count()} at {group.Key}", group.First()));
    }

    /// <summary>The player holds it above the row. Once he has let it go, it is a stray like any other.</summary>
    bool IsDragged(BaseCard3D tile) =>
        tile.Object.Name == "dragCard"
        && Engine.Stage.Current.Host.Input.PrimaryHeld
        && ((FrontHandView3D)view.handCardViewMap[Direction.Front]).UpCard?.Face == tile.Face;

    /// <summary>
    /// TableAudit tells the same text once in a round, so with the position in it a tile that is
    /// wrong in another place is told again.
    /// </summary>
    static Fault Misplaced(string what, object where, BaseCard3D tile)
    {
        var t = tile.Transform;
        return new(
            $"misplaced {what}",
            FormattableString.Invariant(
                $"{where}: {what} {tile.Face} at {t.Position:0.000} (local {t.LocalPosition:0.000}, turned {t.LocalRotation:0}, scale {t.LocalScale:0.00}, layer {tile.Object.Layer})"
            )
        );
    }
}

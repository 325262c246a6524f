/*
 * Poses arms, and the tiles that they hold, for a single moment of an animation clip and adds them
 * to the frame of a sample table. Each public method works out where an arm stands, then passes
 * the same clip, time and arm matrix to Act for the arm and, where a tile is held, to Hold, so
 * that the tile stays in the hand. LayOpen and Throw instead compute the tiles and the dice from
 * the time.
 */
using System.Numerics;
using Lumora.Engine.Effects;
using Lumora.Engine.World;

namespace Lumora.Tool.Table;

/// <summary>Adds animated arms to a sample table, as the game would place them.</summary>
static class SampleArms
{
    const float Width = .0897f,
        Height = .11908f,
        Thickness = .05564f,
        HandScale = 12.7577f;

    static Matrix4x4 Facing(Seat seat) =>
        Space.Turn(
            0,
            seat switch
            {
                Seat.Front => 180,
                Seat.Right => 90,
                Seat.Top => 0,
                _ => 270,
            },
            0
        );

    /// <summary>
    /// The mirroring comes first, in the arm's own space, then the turn to the seat, then the move;
    /// in another order the flip would also mirror the direction or the place.
    /// </summary>
    static Matrix4x4 Origin(Seat seat, Vector3 at, bool flip = false) =>
        Matrix4x4.CreateScale(flip ? -1 : 1, 1, 1) * Facing(seat) * Matrix4x4.CreateTranslation(at);

    /// <summary>
    /// The player's own arms go into a list of their own and are the ones not posed as beside the
    /// table.
    /// </summary>
    static void Act(SampleTable table, string clip, float time, Matrix4x4 arm, ArmKind kind, bool own = false) =>
        (own ? table.Frame.OwnArms : table.Frame.Arms).Add(
            ArmMotion.At(ClipSet.Table, ClipSet.Table[clip], time, arm, besideTable: !own, kind)
        );

    /// <summary>
    /// The matrices apply from left to right: the tile's place in the hand, the movement that the
    /// clip gives a held item at this time, then the arm.
    /// </summary>
    static void Hold(SampleTable table, string clip, float time, Matrix4x4 arm, Vector3 at, Vector3 turn, int card, bool own = false) =>
        (own ? table.Frame.OwnTiles : table.Frame.Tiles).Add(
            new TileInstance
            {
                Place = Space.Place(at, turn, 1.3f) * ArmMotion.Item(ClipSet.Table[clip], time) * arm,
                Tint = SampleTable.Normal,
                Cell = TileFace.Cell(card),
                Moving = 1,
            }
        );

    public static void Discard(SampleTable table, Seat seat, string clip, float time, ArmKind kind)
    {
        Matrix4x4 arm = Origin(seat, SampleTable.River(seat, seat is Seat.Front or Seat.Top ? 10 : 9) - new Vector3(0, .03297f, 0));
        Act(table, clip, time, arm, kind);
        Hold(table, clip, time, arm, default, new(270, seat == Seat.Top ? 180 : 0, 0), 27);
    }

    /// <summary>The player's own hand puts the drawn tile into the row.</summary>
    public static void Draw(SampleTable table, float time, ArmKind kind)
    {
        Vector3 at = SampleTable.OwnSlot(10, drawn: true, shift: 37) - new Vector3(0, .0444f * HandScale, 0);
        // The 1.3 divided out here is the one that Hold passes for the tile.
        Matrix4x4 arm = Space.Place(at, new(14, 180, 0), HandScale / 1.3f);
        Act(table, "ss007", time, arm, kind, own: true);
        Hold(table, "ss007", time, arm, default, default, 25, own: true);
    }

    /// <summary>Both hands lay a row open.</summary>
    public static void LayOpen(SampleTable table, Seat seat, float time, ArmKind kind)
    {
        // Eases in and out between 0 and 1 and holds the ends outside: .25 gives .0625 * 2.5 =
        // .156, and .5 gives .5.
        static float Soft(float x) => Math.Clamp(x, 0, 1) is var t ? t * t * (3 - 2 * t) : 0;
        // The row slides outwards from .3 to .6, then tips over from .6 to .8 while it returns. At
        // .7 slide is 1 and fall .5: each tile is .117 out, turned by 45 degrees and .016 lower.
        float slide = Soft((time - .3f) / .3f),
            fall = Soft((time - .6f) / .2f),
            yaw = seat switch
            {
                Seat.Right => 90,
                Seat.Top => 0,
                _ => 270,
            };
        // The standing tiles are recognised by their position alone. This must precede the loop
        // below, whose new tiles lie at the same places until .3 and would be removed too.
        table.Frame.Tiles.RemoveAll(tile =>
            Enumerable.Range(0, 10).Any(slot => (tile.Place.Translation - SampleTable.HandSlot(seat, slot)).Length() < .001f)
        );
        int[] cards = [2, 3, 4, 5, 5, 12, 13, 14, 23, 24];
        Vector3 outwards = Vector3.TransformNormal(Vector3.UnitZ, Facing(seat));
        for (int slot = 0; slot < 10; slot++)
        {
            Vector3 at =
                SampleTable.HandSlot(seat, slot)
                + outwards * .2337f * slide * (1 - fall)
                - new Vector3(0, (Height - Thickness) / 2 * fall, 0);
            table.Frame.Tiles.Add(
                new TileInstance
                {
                    Place = Space.Place(at, new(-90 * fall, yaw, 0), 1.3f),
                    Tint = SampleTable.Normal,
                    Cell = TileFace.Cell(cards[slot]),
                }
            );
        }
        // One clip serves both hands: mirrored at the first slot, as it is at the last.
        Act(table, "ss006", time, Origin(seat, SampleTable.HandSlot(seat, 0) with { Y = 0 }, flip: true), kind);
        Act(table, "ss006", time, Origin(seat, SampleTable.HandSlot(seat, 9) with { Y = 0 }), kind);
    }

    /// <summary>A finger on the dashboard, then the dice.</summary>
    public static void Throw(SampleTable table, Seat seat, float time, ArmKind kind)
    {
        Act(table, "ss008", time, Origin(seat, Vector3.TransformNormal(new(0, 0, .19f), Facing(seat))), kind);
        // The dice stay at their time 0 until .85, when the finger has pressed; at 1.0 they are
        // .15 into their throw.
        table.Frame.Dice = new DiceLook(MathF.Max(0, time - .85f), 3, 4);
    }
}

using System.Numerics;
using Lumora.Engine.Effects;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>
/// Prepares the first table while the player is in the lobby, a little per frame: first the resources, then a tiny hidden frame,
/// because drivers finish compiling a shader only when it first draws.
/// </summary>
sealed class Rehearsal
{
    const int Width = 64,
        Height = 36;

    /// <summary>Each step adds only a few shaders, so that none stalls its frame for long.</summary>
    const int Acts = 7;

    int acts;

    public bool Done => acts == Acts;

    public void GoOn(TableRenderer renderer, Func<SolidPicture> picture)
    {
        if (Done || renderer.MakeOne())
            return;
        if (acts >= Acts - 2 && !renderer.ArmsReady)
            return;
        WorldFrame frame = Act(acts);
        SolidPicture to = picture();
        if (!to.PrepareCloth(frame))
            return;
        renderer.Draw(to, frame, Width, Height);
        acts++;
    }

    static WorldFrame Act(int number)
    {
        // Seen as from the player's place: only what is in the picture is really drawn.
        var frame = new WorldFrame { Camera = Space.Place(new(0, 2.22f, -2.29f), new(47.09f, 0, 0)) };
        var tile = new TileInstance
        {
            Place = Space.Place(new(.3f, .03f, -.3f), new(270, 0, 180), 1.3f),
            Tint = uint.MaxValue,
            Cell = TileFace.Blank,
        };
        if (number >= 1)
            frame.Tiles.Add(tile);
        if (number >= 2)
            frame.Tiles.Add(tile with { Moving = 1 });
        if (number >= 3)
            frame.Table = Matrix4x4.Identity;
        if (number == 4)
            frame.Dice = new DiceLook(1, 1, 1);
        if (number >= 4)
            frame.OwnTiles.Add(tile with { Place = Space.Place(new(0, 0, 13), new(14, 180, 0), 12) });
        frame.Markers.Add(Matrix4x4.Identity);
        if (number >= Acts - 2)
            frame.Arms.Add(ArmOf(ArmKind.Woman));
        if (number >= Acts - 1)
            frame.Arms.Add(ArmOf(ArmKind.Man));
        return frame;

        static ArmInstance ArmOf(ArmKind kind) =>
            ArmMotion.At(ClipSet.Table, ClipSet.Table["ss001"], .3f, Matrix4x4.Identity, besideTable: true, kind);
    }
}

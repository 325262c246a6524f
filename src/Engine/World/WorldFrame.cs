using System.Numerics;
using System.Runtime.InteropServices;

namespace Lumora.Engine.World;

/// <summary>
/// Everything the 3D renderer needs for one frame, as plain values. Two equal frames give the same picture,
/// so the renderer compares instead of asking every object whether it has moved.
/// </summary>
public sealed class WorldFrame
{
    /// <summary>The camera's place in the world.</summary>
    public Matrix4x4 Camera = Matrix4x4.Identity;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView = 30;

    /// <summary>Moves the whole picture, in parts of half its size: a short shake.</summary>
    public Vector2 Shake;

    /// <summary>Degrees the table is turned away, in the pose from which one waits for the others.</summary>
    public float TableTurn;

    /// <summary>The camera stands in the room and sees the furniture, not only the cloth.</summary>
    public bool FromTheRoom;

    public DashboardLook Dashboard = new("");

    /// <summary>A throw of the dice, which opens the dashboard.</summary>
    public DiceLook? Dice;

    /// <summary>Tiles on the table.</summary>
    public readonly List<TileInstance> Tiles = [];

    /// <summary>The player's own hand, in the camera's space.</summary>
    public readonly List<TileInstance> OwnTiles = [];

    /// <summary>Golden drops over the last discard.</summary>
    public readonly List<Matrix4x4> Markers = [];

    public readonly List<ArmInstance> Arms = [];

    /// <summary>The player's own arm at the own tiles, in the camera's space.</summary>
    public readonly List<ArmInstance> OwnArms = [];

    /// <summary>The camera's lens for a picture of that size.</summary>
    public Lens Lens(Vector2 size) => World.Lens.From(Camera, size, FieldOfView);

    public bool LooksLike(WorldFrame other) =>
        Camera == other.Camera && FieldOfView == other.FieldOfView && Shake == other.Shake && TableTurn == other.TableTurn
        && FromTheRoom == other.FromTheRoom && Dashboard == other.Dashboard && Dice == other.Dice
        && Same(Tiles, other.Tiles) && Same(OwnTiles, other.OwnTiles) && Same(Markers, other.Markers) && Same(Arms, other.Arms) && Same(OwnArms, other.OwnArms);

    public void CopyFrom(WorldFrame other)
    {
        (Camera, FieldOfView, Shake) = (other.Camera, other.FieldOfView, other.Shake);
        (TableTurn, FromTheRoom, Dashboard, Dice) = (other.TableTurn, other.FromTheRoom, other.Dashboard, other.Dice);
        Copy(other.Tiles, Tiles);
        Copy(other.OwnTiles, OwnTiles);
        Copy(other.Markers, Markers);
        Copy(other.Arms, Arms);
        Copy(other.OwnArms, OwnArms);
    }

    private static bool Same<T>(List<T> a, List<T> b) where T : unmanaged =>
        MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(a)).SequenceEqual(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(b)));

    private static void Copy<T>(List<T> from, List<T> to)
    {
        to.Clear();
        to.AddRange(from);
    }
}

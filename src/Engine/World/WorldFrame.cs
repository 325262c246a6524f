using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>
/// Everything the 3D renderer needs for one frame, as plain values. Two equal frames give the same picture,
/// so the renderer compares instead of asking every object whether it has moved.
/// </summary>
public sealed class WorldFrame
{
    public static readonly SKColor DefaultWordsColour = new(0x01, 0x5D, 0x65);

    /// <summary>The camera's place in the world.</summary>
    public Matrix4x4 Camera = Matrix4x4.Identity;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView = 30;

    /// <summary>The field of view of the camera that shows the player's own hand.</summary>
    public float OwnFieldOfView = 30;

    /// <summary>The screen shake offset, as a fraction of half the image's size.</summary>
    public Vector2 Shake;

    /// <summary>See <see cref="KeyLight.Tilt"/>.</summary>
    public float LightTilt = KeyLight.DefaultTilt;

    /// <summary>The table's world matrix; null when the scene has no table.</summary>
    public Matrix4x4? Table;

    /// <summary>Name of the cloth's picture.</summary>
    public string Cloth = "clouds";

    /// <summary>Text shown on the cloth; it may have several lines.</summary>
    public string ClothWords = "";

    /// <summary>The text's position: x to the right, y away from the player.</summary>
    public Vector2 ClothWordsAt;

    public SKColor ClothWordsColour = DefaultWordsColour;

    public DeskKind Desk;

    /// <summary>The room's style; null uses the table's, if there is a table.</summary>
    public DeskKind? Room;

    public Decorations Decorations;

    /// <summary>See <see cref="FloorShadeModel"/>; 0 to 1.</summary>
    public float FloorShade;

    public TileSkin Skin;

    public DashboardLook Dashboard = new("");

    /// <summary>A throw of the dice, which opens the dashboard.</summary>
    public DiceLook? Dice;

    /// <summary>Tiles on the table.</summary>
    public readonly List<TileInstance> Tiles = [];

    /// <summary>The player's own hand, in the camera's space.</summary>
    public readonly List<TileInstance> OwnTiles = [];

    /// <summary>The last-discard markers; see <see cref="MarkersAreSolid"/>.</summary>
    public readonly List<Matrix4x4> Markers = [];

    public readonly List<ArmInstance> Arms = [];

    /// <summary>The player's own arm at the own tiles, in the camera's space.</summary>
    public readonly List<ArmInstance> OwnArms = [];

    /// <summary>Whether markers are rendered in 3D. Otherwise they are drawn in 2D, so that a static scene need not be redrawn.</summary>
    public bool MarkersAreSolid => Arms.Count > 0;

    /// <summary>The camera's lens for a picture of that size.</summary>
    public Lens Lens(Vector2 size) => World.Lens.From(Camera, size, FieldOfView);

    public bool LooksLike(WorldFrame other) =>
        Camera == other.Camera
        && FieldOfView == other.FieldOfView
        && OwnFieldOfView == other.OwnFieldOfView
        && Shake == other.Shake
        && LightTilt == other.LightTilt
        && Table == other.Table
        && Cloth == other.Cloth
        && ClothWords == other.ClothWords
        && ClothWordsAt == other.ClothWordsAt
        && ClothWordsColour == other.ClothWordsColour
        && Desk == other.Desk
        && Room == other.Room
        && Decorations == other.Decorations
        && FloorShade == other.FloorShade
        && Skin == other.Skin
        && Dashboard == other.Dashboard
        && Dice == other.Dice
        && Same(Tiles, other.Tiles)
        && Same(OwnTiles, other.OwnTiles)
        && (!MarkersAreSolid || Same(Markers, other.Markers))
        && Same(Arms, other.Arms)
        && Same(OwnArms, other.OwnArms);

    public void CopyFrom(WorldFrame other)
    {
        Camera = other.Camera;
        FieldOfView = other.FieldOfView;
        OwnFieldOfView = other.OwnFieldOfView;
        Shake = other.Shake;
        Table = other.Table;
        Cloth = other.Cloth;
        ClothWords = other.ClothWords;
        ClothWordsAt = other.ClothWordsAt;
        Skin = other.Skin;
        Dashboard = other.Dashboard;
        Dice = other.Dice;
        LightTilt = other.LightTilt;
        Desk = other.Desk;
        ClothWordsColour = other.ClothWordsColour;
        Room = other.Room;
        Decorations = other.Decorations;
        FloorShade = other.FloorShade;
        Copy(other.Tiles, Tiles);
        Copy(other.OwnTiles, OwnTiles);
        Copy(other.Markers, Markers);
        Copy(other.Arms, Arms);
        Copy(other.OwnArms, OwnArms);
    }

    public void Clear()
    {
        Shake = default;
        Table = null;
        Dashboard = new DashboardLook("");
        Dice = null;
        Room = null;
        Decorations = Decorations.None;
        FloorShade = 0;
        LightTilt = KeyLight.DefaultTilt;
        Tiles.Clear();
        OwnTiles.Clear();
        Markers.Clear();
        Arms.Clear();
        OwnArms.Clear();
    }

    static bool Same<T>(List<T> a, List<T> b)
        where T : unmanaged =>
        MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(a)).SequenceEqual(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(b)));

    static void Copy<T>(List<T> from, List<T> to)
    {
        to.Clear();
        to.AddRange(from);
    }
}

using System.Numerics;
using System.Runtime.InteropServices;

namespace Lumora.Engine.World;

/// <summary>One tile as the graphics card reads it. The order of the fields is part of that.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct TileInstance
{
    public Matrix4x4 Place;

    /// <summary>Red, green, blue from the lowest byte on; white leaves the tile as it is.</summary>
    public uint Tint;

    public float Cell;

    /// <summary>0 to 1: a gold edge round the face.</summary>
    public float Edge;

    /// <summary>1 while the tile is in the air: it throws a moving shadow instead of a baked one.</summary>
    public float Moving;
}

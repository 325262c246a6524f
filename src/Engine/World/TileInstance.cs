using System.Numerics;
using System.Runtime.InteropServices;

namespace Lumora.Engine.World;

/// <summary>One tile's instance data for the GPU. The field order must match the shader's layout.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct TileInstance
{
    public Matrix4x4 Place;

    /// <summary>Red, green, blue from the lowest byte on; white leaves the tile as it is.</summary>
    public uint Tint;

    public float Cell;

    /// <summary>0 to 1: a gold edge round the face.</summary>
    public float Edge;

    /// <summary>
    /// 1 while the tile is in the air: it casts a dynamic shadow instead of a baked one. In the local hand, <see cref="TileModel.Away"/>.
    /// </summary>
    public float Moving;
}

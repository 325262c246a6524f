using System.Numerics;
using System.Runtime.InteropServices;

namespace Lumora.Desktop.Render;

/// <summary>One vertex of a mesh. Bones is used by hands only: up to four bone numbers, their weights are in the colour.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Vertex
{
    public Vector3 Position,
        Normal;
    public Vector2 Picture;
    public uint Colour;
    public Vector4 Bones;
}

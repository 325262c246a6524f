using System.Numerics;

namespace Lumora.Engine.World;

/// <summary>The measures of a tile on the table, in table units: width, height and thickness.</summary>
public static class TileShape
{
    public static readonly Vector3 Size = new(.069f, .0916f, .0428f),
        Half = Size / 2;
}

using System.Numerics;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// The ground on which the local hand seems to stand: a soft dark box behind its tiles, down to the picture's lower edge. In pixels, x
/// from the left and y downwards.
/// </summary>
/// <param name="Feather">The width of its soft edge.</param>
/// <param name="Strength">0 to 1, less while the first tiles only arrive.</param>
readonly record struct HandGround(float Left, float Top, float Right, float Feather, float Strength, bool IsEmpty)
{
    // Measured in a picture 720 pixels high, in which a unit of the tiles' size takes so many pixels.
    const float Unit = 2552,
        AboveTiles = 53,
        LeftOfTiles = 40,
        RightOfTiles = 44, // the light comes from the left
        SoftEdge = 46;

    /// <param name="view">From the tiles' space to clip space, with y up.</param>
    /// <param name="bottom">The y of the picture's lower edge; less than its height when only a strip is drawn.</param>
    public static HandGround Below(ReadOnlySpan<TileInstance> tiles, in Matrix4x4 view, SKSizeI size, float bottom)
    {
        float foot = float.MaxValue,
            scale = 1,
            strength = 0;
        foreach (ref readonly TileInstance tile in tiles)
        {
            strength = MathF.Max(strength, Nearness(tile));
            Vector3 at = OnPicture(tile, view, size);
            if (Nearness(tile) == 0 || at.Y >= foot)
                continue;
            foot = at.Y;
            scale = Vector3.TransformNormal(Vector3.UnitY, tile.Place).Length() * at.Z;
        }
        float first = float.MaxValue,
            last = float.MinValue;
        foreach (ref readonly TileInstance tile in tiles)
        {
            Vector3 at = OnPicture(tile, view, size);
            if (Nearness(tile) < strength || at.Y > foot + AboveTiles * scale)
                continue; // it flies in, or hangs at the finger; a raised one still stands there
            first = MathF.Min(first, at.X);
            last = MathF.Max(last, at.X);
        }
        // The ground grows towards a tile that arrives.
        float left = first,
            right = last;
        foreach (ref readonly TileInstance tile in tiles)
        {
            if (tile.Moving == 0)
                continue;
            float x = OnPicture(tile, view, size).X;
            left = MathF.Min(left, float.Lerp(first, x, Nearness(tile)));
            right = MathF.Max(right, float.Lerp(last, x, Nearness(tile)));
        }
        return new(
            left - LeftOfTiles * scale,
            bottom - foot - AboveTiles * scale,
            right + RightOfTiles * scale,
            SoftEdge * scale,
            strength,
            IsEmpty: left > right
        );
    }

    /// <summary>0 to 1 over the last eighth of a tile's way to its row in the local hand.</summary>
    static float Nearness(in TileInstance tile) => Math.Clamp(1 - 8 * tile.Moving, 0, 1);

    /// <summary>A tile's centre in pixels from the lower left corner, and the scale at that point.</summary>
    static Vector3 OnPicture(in TileInstance tile, in Matrix4x4 view, SKSizeI size)
    {
        Vector4 at = Vector4.Transform(new Vector4(tile.Place.Translation, 1), view);
        return new((at.X / at.W * .5f + .5f) * size.Width, (at.Y / at.W * .5f + .5f) * size.Height, view.M22 / at.W * size.Height / Unit);
    }
}

/*
 * Converts between a picture's rectangle and the one its edge distances describe; with the same
 * margins, Shrink undoes Grow.
 */
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>Distances from the four edges of a picture, in design units.</summary>
public readonly record struct Margins(float Left, float Top, float Right, float Bottom)
{
    public bool IsEmpty => Left == 0 && Top == 0 && Right == 0 && Bottom == 0;

    public SKRect Grow(SKRect r) => new(r.Left - Left, r.Top - Top, r.Right + Right, r.Bottom + Bottom);

    public SKRect Shrink(SKRect r) => new(r.Left + Left, r.Top + Top, r.Right - Right, r.Bottom - Bottom);

    /// <summary>
    /// Expects [left, top, right, bottom]; anything but an array of four gives zero margins.
    /// </summary>
    internal static Margins Read(JsonNode? n) =>
        n is JsonArray { Count: 4 } a ? new((float)a[0]!, (float)a[1]!, (float)a[2]!, (float)a[3]!) : default;
}

/*
 * Turns a palette name or a hex string into a colour. The opacity is clamped to 0 to 1 and cut
 * down to a byte, so .75 gives 191, and it replaces any alpha in the hex string.
 */
using SkiaSharp;

namespace Lumora.Engine.Effects;

/// <summary>Colours that clips name, the same as in the interface.</summary>
static class EffectPalette
{
    /// <summary>
    /// Names are case-sensitive. One that is missing here goes to SKColor.Parse, which throws
    /// unless it is a hex colour.
    /// </summary>
    static readonly Dictionary<string, SKColor> Named = new()
    {
        ["ivory-50"] = new(0xFF, 0xF9, 0xEC),
        ["ivory-300"] = new(0xE6, 0xD2, 0xA8),
        ["gold-200"] = new(0xFC, 0xE3, 0xA1),
        ["gold-400"] = new(0xF4, 0xC0, 0x5A),
        ["gold-600"] = new(0xD4, 0x8A, 0x1C),
        ["cinnabar-500"] = new(0xD2, 0x45, 0x2F),
        ["cinnabar-700"] = new(0x9E, 0x2A, 0x1C),
        ["jade-100"] = new(0xD3, 0xE8, 0xDB),
        ["jade-300"] = new(0x6F, 0xB7, 0xA3),
        ["jade-500"] = new(0x1F, 0x7A, 0x69),
        ["jade-700"] = new(0x14, 0x58, 0x4E),
        ["jade-900"] = new(0x0B, 0x3B, 0x36),
        ["sky-400"] = new(0x3F, 0x8F, 0xCB),
        ["sky-200"] = new(0xA9, 0xD3, 0xEE),
        ["shade"] = new(0x06, 0x1F, 0x1C),
    };

    /// <summary>A palette name or #RRGGBB as a colour, with the given opacity.</summary>
    public static SKColor Colour(string name, float opacity = 1) =>
        (Named.TryGetValue(name, out SKColor colour) ? colour : SKColor.Parse(name)).WithAlpha((byte)(Math.Clamp(opacity, 0, 1) * 255));
}

/*
 * Holds a colour as four unclamped floats and converts it to and from text and Skia's 8-bit
 * SKColor. TryParse reads hex digits itself and leaves words to Named. ToString and the conversion
 * to SKColor both go through Byte, so they round alike, and a component outside 0 to 1 survives
 * Lerp and Fade until it is clamped there.
 */
using System.Globalization;
using SkiaSharp;

namespace Lumora.Engine;

/// <summary>An RGBA colour with components from 0 to 1. Values outside that range are clamped when drawn.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1),
        Black = new(0, 0, 0),
        Clear = new(0, 0, 0, 0),
        Red = new(1, 0, 0);

    public Colour Fade(float alpha) => this with { A = alpha };

    public static Colour Lerp(Colour from, Colour to, float part) =>
        new(
            from.R + (to.R - from.R) * part,
            from.G + (to.G - from.G) * part,
            from.B + (to.B - from.B) * part,
            from.A + (to.A - from.A) * part
        );

    /// <summary>Reads "#RRGGBB", "#RRGGBBAA" or a common colour name. <see cref="Palette"/> knows the interface's own names too.</summary>
    public static bool TryParse(string? text, out Colour colour)
    {
        // A failed parse leaves white in the out parameter.
        colour = White;
        if (string.IsNullOrEmpty(text))
            return false;
        if (text[0] == '#' && text.Length is 7 or 9)
        {
            if (!uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits))
                return false;
            // Six digits get an opaque alpha appended, so both lengths unpack alike: "#FF8000"
            // becomes FF8000FF, which gives R 1, G 128/255, B 0 and A 1.
            if (text.Length == 7)
                bits = bits << 8 | 255;
            colour = new((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
            return true;
        }
        if (Named(text) is not { } known)
            return false;
        colour = known;
        return true;
    }

    static Colour? Named(string name) =>
        name.ToLowerInvariant() switch
        {
            "white" => White,
            "black" => Black,
            "clear" => Clear,
            "red" => Red,
            "green" => new(0, 0.5f, 0),
            "blue" => new(0, 0, 1),
            "yellow" => new(1, 1, 0),
            "orange" => new(1, 0.647f, 0),
            "grey" => new(0.5f, 0.5f, 0.5f),
            _ => null,
        };

    public override string ToString() => $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    public static implicit operator SKColor(Colour c) => new(Byte(c.R), Byte(c.G), Byte(c.B), Byte(c.A));

    public static implicit operator Colour(SKColor c) => new(c.Red / 255f, c.Green / 255f, c.Blue / 255f, c.Alpha / 255f);

    /// <summary>
    /// Adding a half before the cast rounds to the nearest step: 0.5 gives 127.5 + 0.5 = 128, and 1
    /// gives 255.5, cut to 255.
    /// </summary>
    static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}

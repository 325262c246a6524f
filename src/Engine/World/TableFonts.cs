using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>The two typefaces of the table: strong sans for numbers, black serif for winds and great words.</summary>
public static class TableFonts
{
    public static readonly SKTypeface Sans = Find("Noto Sans CJK SC", 700), Serif = Find("Noto Serif CJK SC", 900);

    private static SKTypeface Find(string family, int weight) =>
        SKFontManager.Default.MatchFamily(family, new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright)) ?? SKTypeface.Default;
}

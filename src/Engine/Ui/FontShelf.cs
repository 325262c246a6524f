/*
 * Creates a font on the first request for a typeface and size and returns the same object
 * afterwards; the shelf owns its fonts, so callers must not dispose them.
 */
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>The fonts in use by typeface and size.</summary>
sealed class FontShelf(Fonts fonts) : IDisposable
{
    readonly Dictionary<(SKTypeface, float), SKFont> known = [];

    public Fonts Fonts => fonts;

    public SKFont Get(SKTypeface face, float size)
    {
        if (known.TryGetValue((face, size), out var font))
            return font;
        // This also disposes fonts handed out earlier, so none may be kept across calls; the
        // emptied shelf then fills again.
        if (known.Count > 300)
            Dispose(); // a growing text passes through many sizes
        return known[(face, size)] = new SKFont(face, size)
        {
            Subpixel = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
        };
    }

    public void Dispose()
    {
        foreach (var font in known.Values)
            font.Dispose();
        known.Clear();
    }
}

using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A cache of fonts by typeface and size.</summary>
sealed class FontCache(Fonts fonts) : IDisposable
{
    readonly Dictionary<(SKTypeface, float), SKFont> known = [];
    SKTextBlobBuilder? builder;
    TextShape? trial;

    public Fonts Fonts => fonts;

    /// <summary>Shared by all texts; each leaves it empty.</summary>
    public SKTextBlobBuilder Builder => builder ??= new();

    /// <summary>A shared scratch layout for trying other font sizes; valid until the next text uses it.</summary>
    public TextShape Trial => trial ??= new(this);

    public SKFont Get(SKTypeface face, float size)
    {
        if (known.TryGetValue((face, size), out var font))
            return font;
        if (known.Count > 300)
            Forget(); // a growing text passes through many sizes
        return known[(face, size)] = new SKFont(face, size)
        {
            Subpixel = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
        };
    }

    public void Dispose()
    {
        Forget();
        builder?.Dispose();
        builder = null;
    }

    void Forget()
    {
        foreach (var font in known.Values)
            font.Dispose();
        known.Clear();
    }
}

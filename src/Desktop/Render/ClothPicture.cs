using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The tablecloth texture. A change is painted on a worker thread while the old cloth stays visible, then written over it.</summary>
sealed class ClothPicture(TableArt art) : IDisposable
{
    readonly ClothPainter painter = new(art);
    ClothLook wanted,
        shown;
    Task<Mipmaps>? drawing;

    /// <summary>The part of the cloth that <see cref="drawing"/> paints.</summary>
    SKRectI part;

    /// <summary>The first cloth, while it is uploaded in slices.</summary>
    Texture? first;

    public Texture? Texture { get; private set; }

    /// <summary>True while the picture on the table is not yet the wanted one.</summary>
    public bool Behind => drawing != null || first != null;

    /// <summary>
    /// Advances the switch to the wanted cloth by one step. The first cloth is waited for, so the table never shows bare. True when
    /// the cloth has changed.
    /// </summary>
    public bool Want(in ClothLook look)
    {
        ClothLook before = shown;
        while (!Prepare(look) && Texture == null)
            drawing?.Wait();
        return shown != before;
    }

    /// <summary>Like <see cref="Want"/>, but never waits. True when the cloth is ready.</summary>
    public bool Prepare(ClothLook look)
    {
        if (look != wanted)
        {
            wanted = look;
            Discard();
            if (look != shown)
                drawing = Draw(look, part = painter.Difference(shown, look));
        }
        if (drawing is { IsCompleted: true } drawn)
        {
            drawing = null;
            Upload(drawn.GetAwaiter().GetResult());
        }
        if (first?.MakeSome() == true)
        {
            Texture = first;
            first = null;
            shown = wanted;
        }
        return !Behind;
    }

    // A separate method, so that the worker's closure is not allocated every frame.
    Task<Mipmaps> Draw(ClothLook look, SKRectI part) => Task.Run(() => painter.Paint(look, part));

    void Upload(Mipmaps painted)
    {
        if (Texture == null)
        {
            first = new Texture();
            first.Take(painted);
            return;
        }
        Texture.Replace(painted, part.Location);
        painted.Dispose();
        shown = wanted;
    }

    /// <summary>A cloth that is no longer wanted takes up to 19 MB, which the garbage collector does not see.</summary>
    void Discard()
    {
        drawing?.ContinueWith(
            drawn => drawn.Result.Dispose(),
            default,
            TaskContinuationOptions.OnlyOnRanToCompletion,
            TaskScheduler.Default
        );
        first?.Dispose();
        drawing = null;
        first = null;
    }

    public void Dispose()
    {
        Discard();
        Texture?.Dispose();
    }
}

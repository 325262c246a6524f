using System.Numerics;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>What a cloth shows: its picture, and words with their place and colour.</summary>
readonly record struct ClothLook(string Name, string Words, Vector2 WordsAt, SKColor WordsColour)
{
    public static ClothLook Of(WorldFrame frame) => new(frame.Cloth, frame.ClothWords, frame.ClothWordsAt, frame.ClothWordsColour);
}

/// <summary>The tablecloth texture. A new one is drawn on a worker thread and uploaded in slices while the old one stays visible.</summary>
sealed class ClothPicture(TableArt art) : IDisposable
{
    ClothLook wanted;
    Task<Levels>? drawing;
    Texture? next;

    public Texture? Texture { get; private set; }

    /// <summary>True while the picture on the table is not yet the wanted one.</summary>
    public bool Behind => drawing != null || next != null;

    /// <summary>
    /// Advances the switch to the wanted cloth by one step. The first cloth is waited for, so the table never shows bare. True when
    /// the cloth has changed.
    /// </summary>
    public bool Want(in ClothLook look)
    {
        Texture? before = Texture;
        while (!Prepare(look) && Texture == null)
            drawing?.Wait();
        return Texture != before;
    }

    /// <summary>Like <see cref="Want"/>, but never waits. True when the cloth is ready.</summary>
    public bool Prepare(ClothLook look)
    {
        if (look != wanted)
        {
            wanted = look;
            next?.Dispose();
            next = null;
            Discard();
            drawing = Draw(look);
        }
        if (drawing is { IsCompleted: true } drawn)
        {
            drawing = null;
            next = new Texture();
            next.Take(drawn.GetAwaiter().GetResult());
        }
        if (next?.MakeSome() == true)
        {
            Texture?.Dispose();
            (Texture, next) = (next, null);
        }
        return !Behind;
    }

    // A separate method, so that the worker's closure is not allocated every frame.
    Task<Levels> Draw(ClothLook look) => Task.Run(() => Levels.Of(art.Cloth(look)));

    /// <summary>A cloth that is no longer wanted takes up to 19 MB, which the garbage collector does not see.</summary>
    void Discard() =>
        drawing?.ContinueWith(
            drawn => drawn.Result.Dispose(),
            default,
            TaskContinuationOptions.OnlyOnRanToCompletion,
            TaskScheduler.Default
        );

    public void Dispose()
    {
        Discard();
        Texture?.Dispose();
        next?.Dispose();
    }
}

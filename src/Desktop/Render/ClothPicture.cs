using System.Numerics;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>What a cloth shows: its picture, and words with their place and colour.</summary>
readonly record struct ClothLook(string Name, string Words, Vector2 WordsAt, SKColor WordsColour)
{
    public static ClothLook Of(WorldFrame frame) => new(frame.Cloth, frame.ClothWords, frame.ClothWordsAt, frame.ClothWordsColour);
}

/// <summary>
/// The cloth on the table. A new one is drawn on another thread and carried over in slices while the old one stays; the two
/// places on the graphics card take turns.
/// </summary>
sealed class ClothPicture(TablePictures pictures) : IDisposable
{
    ClothLook wanted;
    Task<Levels>? drawing;
    Texture? next;
    Texture spare = new();

    public Texture? Texture { get; private set; }

    /// <summary>True while the picture on the table is not yet the wanted one.</summary>
    public bool Behind => drawing != null || next != null;

    /// <summary>Brings the wanted cloth a step nearer. The first one is waited for: a table must not flash up bare. True when another one lies there now.</summary>
    public bool Want(in ClothLook look)
    {
        Texture? before = Texture;
        while (!Prepare(look) && Texture == null)
            drawing?.Wait();
        return Texture != before;
    }

    /// <summary>The same without ever waiting. True when the cloth is there.</summary>
    public bool Prepare(ClothLook look)
    {
        if (look != wanted)
        {
            wanted = look;
            if (next != null)
                (spare, next) = (next, null);
            Discard();
            drawing = Draw(look);
        }
        if (drawing is { IsCompleted: true } drawn)
        {
            drawing = null;
            next = spare;
            next.Take(drawn.GetAwaiter().GetResult());
        }
        if (next?.MakeSome() == true)
            (Texture, spare, next) = (next, Texture ?? new Texture(), null);
        return !Behind;
    }

    // A method of its own: what it hands to the worker would else be put together in each frame.
    Task<Levels> Draw(ClothLook look) => Task.Run(() => Levels.Of(TableArt.Cloth(pictures, look)));

    /// <summary>Takes the memory for the next cloth ahead. False when it is there already.</summary>
    public bool Reserve() => next == null && Texture is { } like && spare.Reserve(like.Width, like.Height);

    /// <summary>A cloth that is no longer wanted takes 19 MB, which the garbage collector does not see.</summary>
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
        spare.Dispose();
    }
}

using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>What a cloth shows: its picture, and words with their place.</summary>
readonly record struct ClothLook(string Name, string Words, Vector2 WordsAt)
{
    public static ClothLook Of(WorldFrame frame) => new(frame.Cloth, frame.ClothWords, frame.ClothWordsAt);
}

/// <summary>
/// The cloth on the table. A new one is drawn on another thread and carried over in slices while the old one stays; the two
/// places on the graphics card take turns.
/// </summary>
sealed class ClothPicture : IDisposable
{
    ClothLook _wanted;
    Task<Levels>? _drawing;
    Texture? _next;
    Texture _spare = new();

    public Texture? Texture { get; private set; }

    /// <summary>True while the picture on the table is not yet the wanted one.</summary>
    public bool Behind => _drawing != null || _next != null;

    /// <summary>Brings the wanted cloth a step nearer. The first one is waited for: a table must not flash up bare. True when another one lies there now.</summary>
    public bool Want(in ClothLook look)
    {
        Texture? before = Texture;
        while (!Prepare(look) && Texture == null)
            _drawing?.Wait();
        return Texture != before;
    }

    /// <summary>The same without ever waiting. True when the cloth is there.</summary>
    public bool Prepare(ClothLook look)
    {
        if (look != _wanted)
        {
            _wanted = look;
            if (_next != null)
                (_spare, _next) = (_next, null);
            _drawing = Draw(look);
        }
        if (_drawing is { IsCompleted: true } drawn)
        {
            _drawing = null;
            _next = _spare;
            _next.Take(drawn.GetAwaiter().GetResult());
        }
        if (_next?.MakeSome() == true)
            (Texture, _spare, _next) = (_next, Texture ?? new Texture(), null);
        return !Behind;
    }

    // A method of its own: what it hands to the worker would else be put together in each frame.
    static Task<Levels> Draw(ClothLook look) => Task.Run(() => Levels.Of(TableArt.Cloth(look)));

    /// <summary>Takes the memory for the next cloth ahead. False when it is there already.</summary>
    public bool Reserve() => _next == null && Texture is { } like && _spare.Reserve(like.Width, like.Height);

    public void Dispose()
    {
        Texture?.Dispose();
        _next?.Dispose();
        _spare.Dispose();
    }
}

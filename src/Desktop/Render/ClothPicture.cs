using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>What a cloth shows: its picture, and words with their place.</summary>
readonly record struct ClothLook(string Name, string Words, Vector2 WordsAt)
{
    public static ClothLook Of(WorldFrame frame) => new(frame.Cloth, frame.ClothWords, frame.ClothWordsAt);
}

/// <summary>The cloth on the table. A new one is drawn on another thread and carried over in slices while the old one stays.</summary>
sealed class ClothPicture : IDisposable
{
    ClothLook _wanted;
    Task<Levels>? _drawing;
    Texture? _next;

    public Texture? Texture { get; private set; }

    /// <summary>True while the picture on the table is not yet the wanted one.</summary>
    public bool Behind => _drawing != null || _next != null;

    /// <summary>Brings the wanted cloth a step nearer. The first one is waited for: a table must not flash up bare.</summary>
    public void Want(in ClothLook look)
    {
        while (!Prepare(look) && Texture == null) _drawing?.Wait();
    }

    /// <summary>The same without ever waiting. True when the cloth is there.</summary>
    public bool Prepare(ClothLook look)
    {
        if (look != _wanted)
        {
            _wanted = look;
            _next?.Dispose();
            _next = null;
            _drawing = Task.Run(() => Levels.Of(TableArt.Cloth(look)));
        }
        if (_drawing is { IsCompleted: true } drawn)
        {
            _drawing = null;
            _next = new Texture(() => drawn.GetAwaiter().GetResult());
        }
        if (_next?.MakeSome() == true)
        {
            Texture?.Dispose();
            (Texture, _next) = (_next, null);
        }
        return !Behind;
    }

    public void Dispose()
    {
        Texture?.Dispose();
        _next?.Dispose();
    }
}

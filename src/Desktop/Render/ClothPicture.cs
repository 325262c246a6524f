namespace Lumora.Desktop.Render;

/// <summary>The cloth on the table. A new one is drawn on another thread and carried over in slices while the old one stays.</summary>
sealed class ClothPicture : IDisposable
{
    (string Name, string Words) _wanted;
    Task<Levels>? _drawing;
    Texture? _next;

    public Texture? Texture { get; private set; }

    /// <summary>True while the picture on the table is not yet the wanted one.</summary>
    public bool Behind => _drawing != null || _next != null;

    /// <summary>Brings the wanted cloth a step nearer. The first one is waited for: a table must not flash up bare.</summary>
    public void Want(string name, string words)
    {
        while (!Prepare(name, words) && Texture == null) _drawing?.Wait();
    }

    /// <summary>The same without ever waiting. True when the cloth is there.</summary>
    public bool Prepare(string name, string words)
    {
        if ((name, words) != _wanted)
        {
            _wanted = (name, words);
            _next?.Dispose();
            _next = null;
            _drawing = Task.Run(() => Levels.Of(TableArt.Cloth(name, words)));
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

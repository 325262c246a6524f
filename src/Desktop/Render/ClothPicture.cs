using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The cloth on the table. A new one is drawn on another thread while the old one stays.</summary>
sealed class ClothPicture : IDisposable
{
    (string Name, string Words) _wanted;
    Task<SKBitmap>? _drawing;

    public Texture? Texture { get; private set; }

    /// <summary>True while the picture on the table is not yet the wanted one.</summary>
    public bool Behind => _drawing != null;

    public void Want(string name, string words)
    {
        if ((name, words) != _wanted)
        {
            _wanted = (name, words);
            _drawing = Task.Run(() => TableArt.Cloth(name, words));
        }
        // The first cloth is waited for; a table must not flash up bare.
        if (_drawing == null || Texture != null && !_drawing.IsCompleted) return;
        using SKBitmap picture = _drawing.GetAwaiter().GetResult();
        _drawing = null;
        if (Texture == null) Texture = new Texture(picture);
        else Texture.Update(picture);
    }

    public void Dispose() => Texture?.Dispose();
}

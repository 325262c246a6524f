using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Something on the graphics card that is made at its first use, or a little earlier when there is time.</summary>
interface IPart : IDisposable
{
    void Make();
}

/// <summary>A picture on the graphics card.</summary>
sealed unsafe class Texture : IPart
{
    readonly bool _mipmaps, _repeat;
    Func<SKBitmap>? _first;
    uint _id;

    /// <summary>An empty texture to draw into.</summary>
    public Texture(int width, int height)
    {
        (Width, Height) = (width, height);
        Fill(null);
    }

    /// <param name="first">Called once, at the first use; what it hands over is then disposed of.</param>
    public Texture(Func<SKBitmap> first, bool repeat = false) => (_first, _mipmaps, _repeat) = (first, true, repeat);

    public Texture(SKBitmap picture)
    {
        (Width, Height, _mipmaps) = (picture.Width, picture.Height, true);
        Update(picture);
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    public uint Id
    {
        get
        {
            Make();
            return _id;
        }
    }

    public void Make()
    {
        if (_first is not { } first) return;
        _first = null;
        using SKBitmap picture = first();
        (Width, Height) = (picture.Width, picture.Height);
        Update(picture);
    }

    /// <summary>Replaces the whole picture by another one of the same size.</summary>
    public void Update(SKBitmap picture)
    {
        Make();
        if (picture.Width != Width || picture.Height != Height || picture.ColorType != SKColorType.Rgba8888)
            throw new ArgumentException($"The texture takes {Width} x {Height} pixels in Rgba8888, not {picture.Width} x {picture.Height} in {picture.ColorType}.");
        Fill((void*)picture.GetPixels());
    }

    void Fill(void* pixels)
    {
        if (_id == 0) Generate();
        else Bind(0);
        Gl.PixelStorei(Gl.UnpackAlignment, 4);
        Gl.PixelStorei(Gl.UnpackRowLength, 0); // Skia may have left a row length of its own
        Gl.TexImage2D(Gl.Texture2D, 0, (int)Gl.Rgba8, Width, Height, 0, Gl.Rgba, Gl.UnsignedByte, pixels);
        if (_mipmaps) Gl.GenerateMipmap(Gl.Texture2D);
    }

    void Generate()
    {
        uint id;
        Gl.GenTextures(1, &id);
        _id = id;
        Bind(0);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMinFilter, (int)(_mipmaps ? Gl.LinearMipmapLinear : Gl.Linear));
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMagFilter, (int)Gl.Linear);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapS, (int)(_repeat ? Gl.Repeat : Gl.ClampToEdge));
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapT, (int)(_repeat ? Gl.Repeat : Gl.ClampToEdge));
    }

    public void Bind(int unit)
    {
        Make();
        Gl.ActiveTexture(Gl.Texture0 + (uint)unit);
        Gl.BindTexture(Gl.Texture2D, _id);
    }

    public void Dispose()
    {
        uint id = _id;
        if (id != 0) Gl.DeleteTextures(1, &id);
        _id = 0;
    }
}

using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Something on the graphics card that is made at its first use, or a little earlier when there is time.</summary>
interface IPart : IDisposable
{
    void Make();

    /// <summary>Makes as much as fits into a frame. True when all is there.</summary>
    bool MakeSome()
    {
        Make();
        return true;
    }
}

/// <summary>A picture on the graphics card.</summary>
sealed unsafe class Texture : IPart
{
    const int Slice = 4 << 20; // bytes for one frame

    readonly bool _mipmaps, _repeat;
    Func<Levels>? _first;
    Levels? _coming;
    int _level, _row;
    uint _id;

    /// <summary>An empty texture to draw into.</summary>
    public Texture(int width, int height)
    {
        (Width, Height) = (width, height);
        Fill(null);
    }

    /// <param name="first">Called once, at the first use; what it hands over is then disposed of.</param>
    public Texture(Func<Levels> first, bool repeat = false) => (_first, _mipmaps, _repeat) = (first, true, repeat);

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
        while (!MakeSome()) { }
    }

    public bool MakeSome()
    {
        if (_first is { } first)
        {
            _coming = first();
            _first = null;
            (Width, Height) = (_coming.Pictures[0].Width, _coming.Pictures[0].Height);
            Generate();
            for (int i = 0; i < _coming.Pictures.Length; i++) Fill(i, _coming.Pictures[i].Width, _coming.Pictures[i].Height, null);
        }
        if (_coming == null) return true;
        Attach(0);
        for (int bytes = 0; bytes < Slice && _level < _coming.Pictures.Length;)
        {
            SKBitmap picture = _coming.Pictures[_level];
            int rows = Math.Clamp((Slice - bytes) / picture.RowBytes, 1, picture.Height - _row);
            Gl.TexSubImage2D(Gl.Texture2D, _level, 0, _row, picture.Width, rows, Gl.Rgba, Gl.UnsignedByte, (byte*)picture.GetPixels() + _row * picture.RowBytes);
            bytes += rows * picture.RowBytes;
            _row += rows;
            if (_row == picture.Height) (_level, _row) = (_level + 1, 0);
        }
        if (_level < _coming.Pictures.Length) return false;
        _coming.Dispose();
        _coming = null;
        return true;
    }

    /// <summary>Replaces the whole picture by another one of the same size.</summary>
    public void Update(SKBitmap picture)
    {
        Make();
        if (picture.Width != Width || picture.Height != Height || picture.ColorType != SKColorType.Rgba8888)
            throw new ArgumentException($"The texture takes {Width} x {Height} pixels in Rgba8888, not {picture.Width} x {picture.Height} in {picture.ColorType}.");
        Fill((void*)picture.GetPixels());
    }

    /// <summary>New pixels into a texture that was made empty, red or blue first.</summary>
    public void Write(void* pixels, uint order)
    {
        Bind(0);
        Gl.TexSubImage2D(Gl.Texture2D, 0, 0, 0, Width, Height, order, Gl.UnsignedByte, pixels);
    }

    void Fill(void* pixels)
    {
        if (_id == 0) Generate();
        else Bind(0);
        Fill(0, Width, Height, pixels);
        if (_mipmaps) Gl.GenerateMipmap(Gl.Texture2D);
    }

    static void Fill(int level, int width, int height, void* pixels) =>
        Gl.TexImage2D(Gl.Texture2D, level, (int)Gl.Rgba8, width, height, 0, Gl.Rgba, Gl.UnsignedByte, pixels);

    void Generate()
    {
        uint id;
        Gl.GenTextures(1, &id);
        _id = id;
        Attach(0);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMinFilter, (int)(_mipmaps ? Gl.LinearMipmapLinear : Gl.Linear));
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMagFilter, (int)Gl.Linear);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapS, (int)(_repeat ? Gl.Repeat : Gl.ClampToEdge));
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapT, (int)(_repeat ? Gl.Repeat : Gl.ClampToEdge));
    }

    public void Bind(int unit)
    {
        Make();
        Attach(unit);
    }

    void Attach(int unit)
    {
        Gl.ActiveTexture(Gl.Texture0 + (uint)unit);
        Gl.BindTexture(Gl.Texture2D, _id);
        Gl.PixelStorei(Gl.UnpackAlignment, 4);
        Gl.PixelStorei(Gl.UnpackRowLength, 0); // Skia may have left a row length of its own
    }

    public void Dispose()
    {
        uint id = _id;
        if (id != 0) Gl.DeleteTextures(1, &id);
        _id = 0;
        _coming?.Dispose();
        _coming = null;
    }
}

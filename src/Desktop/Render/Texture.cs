using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>A picture on the graphics card.</summary>
internal sealed unsafe class Texture : IDisposable
{
    public uint Id { get; private set; }
    public int Width { get; }
    public int Height { get; }
    private readonly bool _mipmaps;

    /// <summary>An empty texture to draw into.</summary>
    public Texture(int width, int height) : this(width, height, false, false) => Fill(null);

    public Texture(SKBitmap picture, bool mipmaps = true, bool repeat = false) : this(picture.Width, picture.Height, mipmaps, repeat) => Update(picture);

    private Texture(int width, int height, bool mipmaps, bool repeat)
    {
        (Width, Height, _mipmaps) = (width, height, mipmaps);
        uint id;
        Gl.GenTextures(1, &id);
        Id = id;
        Bind(0);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMinFilter, (int)(mipmaps ? Gl.LinearMipmapLinear : Gl.Linear));
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMagFilter, (int)Gl.Linear);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapS, (int)(repeat ? Gl.Repeat : Gl.ClampToEdge));
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapT, (int)(repeat ? Gl.Repeat : Gl.ClampToEdge));
    }

    /// <summary>Replaces the whole picture by another one of the same size.</summary>
    public void Update(SKBitmap picture)
    {
        if (picture.Width != Width || picture.Height != Height || picture.ColorType != SKColorType.Rgba8888)
            throw new ArgumentException($"The texture takes {Width} x {Height} pixels in Rgba8888, not {picture.Width} x {picture.Height} in {picture.ColorType}.");
        Fill((void*)picture.GetPixels());
    }

    private void Fill(void* pixels)
    {
        Bind(0);
        Gl.PixelStorei(Gl.UnpackAlignment, 4);
        Gl.PixelStorei(Gl.UnpackRowLength, 0); // Skia may have left a row length of its own
        Gl.TexImage2D(Gl.Texture2D, 0, (int)Gl.Rgba8, Width, Height, 0, Gl.Rgba, Gl.UnsignedByte, pixels);
        if (_mipmaps) Gl.GenerateMipmap(Gl.Texture2D);
    }

    public void Bind(int unit)
    {
        Gl.ActiveTexture(Gl.Texture0 + (uint)unit);
        Gl.BindTexture(Gl.Texture2D, Id);
    }

    public void Dispose()
    {
        uint id = Id;
        if (id != 0) Gl.DeleteTextures(1, &id);
        Id = 0;
    }
}

using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>A picture on the graphics card.</summary>
sealed unsafe class Texture : IGpuResource
{
    const int Slice = 4 << 20; // bytes for one frame

    readonly bool mipmaps,
        repeat;
    uint order = Gl.Rgba;
    Func<Mipmaps>? first;
    Mipmaps? coming;
    int level,
        row;
    uint id;

    /// <summary>A texture with mipmaps, still to be allocated or filled.</summary>
    public Texture() => mipmaps = true;

    /// <summary>An empty texture to draw into.</summary>
    /// <param name="order">Of the colours in pixels that are written to it: red or blue first, or red alone for a grey picture.</param>
    public Texture(int width, int height, uint order = Gl.Rgba)
    {
        this.order = order;
        Reserve(width, height);
        if (order != Gl.Red)
            return;
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureSwizzleG, (int)Gl.Red);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureSwizzleB, (int)Gl.Red);
    }

    /// <param name="first">Called once, at the first use; what it hands over is then disposed of.</param>
    public Texture(Func<Mipmaps> first, bool repeat = false)
    {
        this.first = first;
        mipmaps = true;
        this.repeat = repeat;
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    public uint Id
    {
        get
        {
            Make();
            return id;
        }
    }

    public void Make()
    {
        while (!MakeSome()) { }
    }

    public bool MakeSome()
    {
        if (this.first is { } first)
        {
            this.first = null;
            Take(first());
        }
        if (this.coming is not { } coming)
            return true;
        if (Reserve(coming))
            return false; // fresh memory is a frame's work by itself
        Attach(0);
        for (int bytes = 0; bytes < Slice && level < coming.Pictures.Length; )
        {
            SKBitmap picture = coming.Pictures[level];
            int rows = Math.Clamp((Slice - bytes) / picture.RowBytes, 1, picture.Height - row);
            Write(picture, level, row, rows);
            bytes += rows * picture.RowBytes;
            row += rows;
            if (row == picture.Height)
            {
                level++;
                row = 0;
            }
        }
        if (level < coming.Pictures.Length)
            return false;
        coming.Dispose();
        this.coming = null;
        return true;
    }

    /// <summary>Takes ownership of a picture, which the next <see cref="MakeSome"/> steps upload and then dispose of.</summary>
    public void Take(Mipmaps picture)
    {
        coming?.Dispose();
        coming = picture;
        level = 0;
        row = 0;
    }

    /// <summary>Uploads a picture at once; the caller keeps ownership.</summary>
    public void Show(Mipmaps picture)
    {
        Reserve(picture);
        Replace(picture, default);
    }

    /// <summary>Overwrites a part of the texture at once; the caller keeps ownership.</summary>
    /// <param name="part">The new pixels.</param>
    /// <param name="at">Its upper left corner, which must lie on a whole pixel of the smallest level.</param>
    public void Replace(Mipmaps part, SKPointI at)
    {
        Attach(0);
        for (int level = 0; level < part.Pictures.Length; level++)
            Write(part.Pictures[level], level, 0, part.Pictures[level].Height, at);
    }

    /// <summary>Writes pixels into a texture that was created empty.</summary>
    public void Write(void* pixels)
    {
        Bind(0);
        Gl.TexSubImage2D(Gl.Texture2D, 0, 0, 0, Width, Height, order, Gl.UnsignedByte, pixels);
    }

    void Write(SKBitmap picture, int level, int row, int rows, SKPointI at = default) =>
        Gl.TexSubImage2D(
            Gl.Texture2D,
            level,
            at.X >> level,
            (at.Y >> level) + row,
            picture.Width,
            rows,
            order,
            Gl.UnsignedByte,
            (byte*)picture.GetPixels() + row * picture.RowBytes
        );

    bool Reserve(Mipmaps picture)
    {
        SKBitmap largest = picture.Pictures[0];
        order = largest.ColorType == SKColorType.Gray8 ? Gl.Red : Gl.Rgba;
        return Reserve(largest.Width, largest.Height, picture.Pictures.Length);
    }

    /// <summary>Allocates the memory for a picture of that size. False when it is already allocated.</summary>
    bool Reserve(int width, int height, int levels = 1)
    {
        if (id != 0 && (width, height) == (Width, Height))
            return false;
        (Width, Height) = (width, height);
        if (id == 0)
            Generate();
        else
            Attach(0);
        // Only an unsized format lets the driver keep BGRA order; otherwise it swizzles every pixel on each write.
        uint format = order switch
        {
            Gl.Rgba => Gl.Rgba8,
            Gl.Red => Gl.R8,
            _ => Gl.Rgba,
        };
        if (mipmaps)
            Gl.TexParameteri(Gl.Texture2D, Gl.TextureMaxLevel, levels - 1);
        for (int level = 0; level < levels; level++)
        {
            Gl.TexImage2D(Gl.Texture2D, level, (int)format, width, height, 0, order, Gl.UnsignedByte, null);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        }
        return true;
    }

    void Generate()
    {
        uint id;
        Gl.GenTextures(1, &id);
        this.id = id;
        Attach(0);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMinFilter, (int)(mipmaps ? Gl.LinearMipmapLinear : Gl.Linear));
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMagFilter, (int)Gl.Linear);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapS, (int)(repeat ? Gl.Repeat : Gl.ClampToEdge));
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapT, (int)(repeat ? Gl.Repeat : Gl.ClampToEdge));
    }

    public void Bind(int unit)
    {
        Make();
        Attach(unit);
    }

    void Attach(int unit)
    {
        Gl.ActiveTexture(Gl.Texture0 + (uint)unit);
        Gl.BindTexture(Gl.Texture2D, id);
        Gl.PixelStorei(Gl.UnpackAlignment, 1);
        Gl.PixelStorei(Gl.UnpackRowLength, 0); // Skia may have left a row length of its own
    }

    public void Dispose()
    {
        uint id = this.id;
        if (id != 0)
            Gl.DeleteTextures(1, &id);
        this.id = 0;
        coming?.Dispose();
        coming = null;
    }
}

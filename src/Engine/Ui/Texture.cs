using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A bitmap image: downloaded, read from a file or captured from the screen.</summary>
public sealed class Texture : IDisposable
{
    /// <summary>The PNG or JPEG data that it came from, if any.</summary>
    readonly SKData? file;
    SKImage? pixels;

    public Texture(SKImage image)
    {
        pixels = image;
        Width = image.Width;
        Height = image.Height;
    }

    Texture(SKImage image, SKData file)
        : this(image) => this.file = file;

    Texture(SKImageInfo bounds, SKData file)
    {
        this.file = file;
        Width = bounds.Width;
        Height = bounds.Height;
    }

    public SKImage Image => pixels ??= Decode(file!)!;
    public int Width { get; }
    public int Height { get; }

    /// <summary>So many pixels are in memory now.</summary>
    public long DecodedPixels => pixels == null ? 0 : (long)Width * Height;

    /// <summary>Decodes PNG or JPEG; null when the data is not an image.</summary>
    /// <param name="mostPixels">A larger image is not decoded either.</param>
    public static Texture? FromBytes(ReadOnlySpan<byte> data, long mostPixels = long.MaxValue)
    {
        if (data.IsEmpty)
            return null;
        var copy = SKData.CreateCopy(data);
        var bounds = SKBitmap.DecodeBounds(copy);
        if ((long)bounds.Width * bounds.Height <= mostPixels && Decode(copy) is { } image)
            return new(image, copy);
        copy.Dispose();
        return null;
    }

    /// <summary>A picture that is known to be sound, and is only decoded when it is first drawn.</summary>
    public static Texture Undecoded(ReadOnlySpan<byte> data)
    {
        var copy = SKData.CreateCopy(data);
        return new(SKBitmap.DecodeBounds(copy), copy);
    }

    /// <summary>Frees the pixels of a picture that came from a file. They are decoded again when it is next drawn.</summary>
    public void Unload()
    {
        if (file == null)
            return;
        pixels?.Dispose();
        pixels = null;
    }

    public byte[] ToPng()
    {
        using var data = Image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose()
    {
        pixels?.Dispose();
        file?.Dispose();
    }

    static SKImage? Decode(SKData data)
    {
        // Decode now: a lazy image would be decoded during the frame that first shows it.
        using var lazy = SKImage.FromEncodedData(data);
        return lazy?.ToRasterImage(true);
    }
}

using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A bitmap image: downloaded, read from a file or captured from the screen.</summary>
public sealed class Texture(SKImage image) : IDisposable
{
    SKImage? pixels = image;

    /// <summary>The PNG or JPEG data that it came from, if any.</summary>
    SKData? file;

    public SKImage Image => pixels ??= Decode(file!)!;
    public int Width { get; } = image.Width;
    public int Height { get; } = image.Height;

    /// <summary>Decodes PNG or JPEG; null when the data is not an image.</summary>
    public static Texture? FromBytes(ReadOnlySpan<byte> data)
    {
        if (data.IsEmpty)
            return null;
        var copy = SKData.CreateCopy(data);
        if (Decode(copy) is { } image)
            return new(image) { file = copy };
        copy.Dispose();
        return null;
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

using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A bitmap image: downloaded, read from a file or captured from the screen.</summary>
public sealed class Texture : IDisposable
{
    public Texture(SKImage image) => Image = image;

    public SKImage Image { get; }
    public int Width => Image.Width;
    public int Height => Image.Height;

    /// <summary>Decodes PNG or JPEG; null when the data is not an image.</summary>
    public static Texture? FromBytes(ReadOnlySpan<byte> data)
    {
        if (data.IsEmpty)
            return null;
        using var copy = SKData.CreateCopy(data);
        var image = SKImage.FromEncodedData(copy);
        if (image == null)
            return null;
        // Decode now: a lazy image would be decoded during the frame that first shows it.
        var pixels = image.ToRasterImage(true);
        if (pixels != image)
            image.Dispose();
        return new(pixels);
    }

    public byte[] ToPng()
    {
        using var data = Image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose() => Image.Dispose();
}

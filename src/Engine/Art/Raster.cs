using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>A drawing's cached bitmap for one on-screen size.</summary>
sealed class Raster(Drawing source, SKImage image, int width, int height)
{
    public readonly Drawing Source = source;
    public readonly SKImage Image = image;
    public readonly int Width = width,
        Height = height;
    public long Used;

    /// <summary>Rasterised ahead of its first use: a scene change keeps it, though a full cache may still evict it.</summary>
    public bool Preloaded;
    public long Bytes => 4L * Width * Height;

    public static Raster Of(Drawing drawing, int width, int height)
    {
        // In the native order of colours: others are drawn five times slower.
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        surface.Canvas.Scale(width / drawing.Whole.Width, height / drawing.Whole.Height);
        surface.Canvas.DrawPicture(drawing.Picture);
        return new(drawing, surface.Snapshot(), width, height);
    }
}

using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// A picture with all its smaller sizes, each half as large. Made on a worker: asking the graphics driver for them holds
/// up a frame, and where the driver has no card, for a long time.
/// </summary>
sealed class Levels : IDisposable
{
    public required SKBitmap[] Pictures { get; init; }

    /// <summary>Takes the picture over.</summary>
    public static Levels Of(SKBitmap picture)
    {
        List<SKBitmap> all = [picture];
        while (picture.Width > 1 || picture.Height > 1)
        {
            SKBitmap half = TableArt.NewBitmap(Math.Max(1, picture.Width / 2), Math.Max(1, picture.Height / 2));
            picture.ScalePixels(half, new SKSamplingOptions(SKFilterMode.Linear));
            all.Add(picture = half);
        }
        return new() { Pictures = [.. all] };
    }

    public void Dispose()
    {
        foreach (SKBitmap picture in Pictures) picture.Dispose();
    }
}

using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// A picture with all its smaller sizes, each half as large. Made by the processor, as a rule on a worker: asking the graphics
/// driver for them holds up a frame, and where the driver has no card, for a long time.
/// </summary>
sealed class Levels : IDisposable
{
    Levels(SKBitmap[] pictures) => Pictures = pictures;

    public SKBitmap[] Pictures { get; }

    /// <summary>Takes the picture over.</summary>
    public static Levels Of(SKBitmap picture)
    {
        List<SKBitmap> all = [picture];
        while (picture.Width > 1 || picture.Height > 1)
            all.Add(picture = TableArt.NewBitmap(Math.Max(1, picture.Width / 2), Math.Max(1, picture.Height / 2)));
        var levels = new Levels([.. all]);
        levels.Refresh();
        return levels;
    }

    /// <summary>Makes the smaller sizes anew, after the picture has changed.</summary>
    public void Refresh()
    {
        for (int i = 1; i < Pictures.Length; i++)
            Pictures[i - 1].ScalePixels(Pictures[i], new SKSamplingOptions(SKFilterMode.Linear));
    }

    public void Dispose()
    {
        foreach (SKBitmap picture in Pictures)
            picture.Dispose();
    }
}

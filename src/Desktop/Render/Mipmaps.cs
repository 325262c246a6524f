using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// A picture with its mipmaps. They are built on the CPU, usually on a worker thread: letting the driver generate them stalls a
/// frame, and for a long time under software rendering.
/// </summary>
sealed class Mipmaps : IDisposable
{
    Mipmaps(SKBitmap[] pictures) => Pictures = pictures;

    public SKBitmap[] Pictures { get; }

    /// <summary>Takes ownership of the picture.</summary>
    /// <param name="picture">The largest level.</param>
    /// <param name="most">The greatest number of levels.</param>
    public static Mipmaps Of(SKBitmap picture, int most = int.MaxValue)
    {
        List<SKBitmap> all = [picture];
        while (all.Count < most && (picture.Width > 1 || picture.Height > 1))
            all.Add(picture = new(picture.Info.WithSize(Math.Max(1, picture.Width / 2), Math.Max(1, picture.Height / 2))));
        var levels = new Mipmaps([.. all]);
        levels.Refresh();
        return levels;
    }

    /// <summary>Rebuilds the mipmaps after the picture has changed.</summary>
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

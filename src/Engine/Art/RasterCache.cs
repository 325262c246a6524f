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

    /// <summary>Rasterised ahead of its first use, which may be many scenes later.</summary>
    public bool Preloaded;
    public long Bytes => 4L * Width * Height;

    public static Raster Of(Drawing drawing, int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul)); // the native order: others are drawn five times slower
        surface.Canvas.Scale(width / drawing.Whole.Width, height / drawing.Whole.Height);
        surface.Canvas.DrawPicture(drawing.Picture);
        return new(drawing, surface.Snapshot(), width, height);
    }
}

/// <summary>
/// A least-recently-used cache of sprite bitmaps with a memory budget. A canvas that still references an evicted bitmap keeps it alive.
/// Callers must lock the cache.
/// </summary>
sealed class RasterCache
{
    readonly List<(Sprite Owner, Raster Raster)> all = [];
    long bytes,
        clock,
        lastSweep,
        sweepBefore;

    /// <summary>The memory budget, in bytes.</summary>
    public long Budget { get; set; }

    public long Bytes => bytes;

    public int Count => all.Count;

    public Raster Touch(Raster raster)
    {
        raster.Used = ++clock;
        return raster;
    }

    public Raster Add(Sprite owner, Raster raster)
    {
        if (bytes + raster.Bytes > Budget)
            Shrink(Budget * 3 / 4);
        all.Add((owner, raster));
        bytes += raster.Bytes;
        return Touch(raster);
    }

    public void Clear() => Shrink(0);

    /// <summary>Releases what was not drawn since the sweep before the last, so that two scenes that alternate keep their pictures.</summary>
    public void Sweep()
    {
        for (var i = all.Count - 1; i >= 0; i--)
            if (all[i].Raster is { Preloaded: false } raster && raster.Used <= sweepBefore)
                Release(i);
        (sweepBefore, lastSweep) = (lastSweep, clock);
    }

    public void Shrink(long to)
    {
        // What is worth keeping comes first: the newest, but any other picture before the frames of an effect.
        all.Sort((a, b) => (a.Raster.Source.IsEffectFrame, b.Raster.Used).CompareTo((b.Raster.Source.IsEffectFrame, a.Raster.Used)));
        while (bytes > to && all.Count > 0)
            Release(all.Count - 1);
    }

    void Release(int index)
    {
        var (owner, raster) = all[index];
        all.RemoveAt(index);
        bytes -= raster.Bytes;
        owner.Forget(raster);
        raster.Image.Dispose();
    }
}

namespace Lumora.Engine.Art;

/// <summary>
/// A least-recently-used cache of sprite bitmaps with a memory budget. A canvas that still references an evicted bitmap keeps it alive.
/// Any thread may use it.
/// </summary>
sealed class RasterCache
{
    /// <summary>The sprites on the screen may take this many budgets, because evicting them would rasterise them in every frame.</summary>
    const int MostBudgets = 2;

    readonly List<(List<Raster> Owner, Raster Raster)> all = [];
    long bytes,
        clock,
        lastSweep,
        sweepBefore,
        lastFrameEnd,
        offScreenUntil;

    /// <summary>The memory budget, in bytes.</summary>
    public long Budget { get; set; }

    public long Bytes => bytes;

    /// <summary>The drawing's bitmap of that size, from the owner's list or newly made. The cache removes what it evicts from that list.</summary>
    public Raster Get(List<Raster> owner, Drawing drawing, int width, int height)
    {
        lock (all)
        {
            foreach (var r in owner)
                if (r.Width == width && r.Height == height && r.Source == drawing)
                    return Touch(r);
            var size = 4L * width * height;
            Evict(Budget - size, offScreenUntil);
            Evict(Budget * MostBudgets - size, clock);
        }
        var made = Raster.Of(drawing, width, height); // outside the lock, so that a preloading worker cannot block a frame
        lock (all)
        {
            owner.Add(made);
            all.Add((owner, made));
            bytes += made.Bytes;
            return Touch(made);
        }
    }

    /// <summary>Marks the end of a drawn frame: what it did not use has left the screen.</summary>
    public void EndFrame()
    {
        lock (all)
        {
            offScreenUntil = lastFrameEnd;
            lastFrameEnd = clock;
            Evict(Budget, offScreenUntil);
        }
    }

    public void Clear()
    {
        lock (all)
            Evict(0, clock);
    }

    /// <summary>Releases what was not drawn since the sweep before the last, so that two scenes that alternate keep their pictures.</summary>
    public void Sweep()
    {
        lock (all)
        {
            for (var i = all.Count - 1; i >= 0; i--)
                if (all[i].Raster is { Preloaded: false } raster && raster.Used <= sweepBefore)
                    Release(i);
            sweepBefore = lastSweep;
            lastSweep = clock;
        }
    }

    Raster Touch(Raster raster)
    {
        raster.Used = ++clock;
        return raster;
    }

    /// <summary>Evicts the oldest bitmaps down to a size, but none that was used after the given tick.</summary>
    void Evict(long to, long usedUntil)
    {
        while (bytes > to && all.Count > 0)
        {
            var oldest = 0;
            for (var i = 1; i < all.Count; i++)
                if (all[i].Raster.Used < all[oldest].Raster.Used)
                    oldest = i;
            if (all[oldest].Raster.Used > usedUntil)
                return;
            Release(oldest);
        }
    }

    void Release(int index)
    {
        var (owner, raster) = all[index];
        all.RemoveAt(index);
        bytes -= raster.Bytes;
        owner.Remove(raster);
        raster.Image.Dispose();
    }
}

using SkiaSharp;

namespace Lumora.Desktop.Machine;

/// <summary>Limits the process-wide caches and gives back what a finished scene has left in them.</summary>
static class MemoryUse
{
    /// <summary>Skia keeps a font for every size that a text passes through while it is scaled, by default 2048 of them.</summary>
    const int FontSizes = 128;
    const long ShadowAndMipmapBytes = 4 << 20;

    public static void Limit()
    {
        NativeHeap.Tune();
        SKGraphics.SetFontCacheCountLimit(FontSizes);
        SKGraphics.SetResourceCacheTotalByteLimit(ShadowAndMipmapBytes);
    }

    /// <summary>Takes as long as a few frames, so call it while the scene changes.</summary>
    public static void Release()
    {
        SKGraphics.PurgeAllCaches();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Task.Run(() =>
        {
            GC.WaitForPendingFinalizers();
            NativeHeap.Trim();
        });
    }
}

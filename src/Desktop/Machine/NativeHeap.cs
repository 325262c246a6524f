using System.Runtime.InteropServices;

namespace Lumora.Desktop.Machine;

/// <summary>Tunes the C library's allocator, from which Skia and the graphics driver take their memory.</summary>
static class NativeHeap
{
    const int MapThreshold = -3; // M_MMAP_THRESHOLD
    const int LargeBlock = 128 << 10;

    /// <summary>
    /// Left alone, glibc soon puts even pictures of 32 MB into its heap, where the holes they leave are never given back:
    /// over 100 MB in an hour of play. With a fixed threshold each large block goes back to the system when it is freed.
    /// </summary>
    public static void ReturnLargeBlocks()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = mallopt(MapThreshold, LargeBlock);
        }
        catch (EntryPointNotFoundException) { } // another C library, without this habit
    }

    [DllImport("libc")]
    static extern int mallopt(int parameter, int value);
}

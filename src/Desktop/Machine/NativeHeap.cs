using System.Runtime.InteropServices;

namespace Lumora.Desktop.Machine;

/// <summary>Tunes the C library's allocator, from which Skia and the graphics driver take their memory.</summary>
static class NativeHeap
{
    const int MapThreshold = -3; // M_MMAP_THRESHOLD
    const int ArenaLimit = -8; // M_ARENA_MAX
    const int LargeBlock = 64 << 10;

    /// <summary>Other C libraries have neither these habits nor these functions.</summary>
    static readonly bool isGlibc =
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out _);

    /// <summary>
    /// Left alone, glibc soon puts even pictures of 32 MB into its heap, where the holes they leave are never given back, and
    /// keeps a heap for each thread. With a fixed threshold each large block goes back to the system when it is freed.
    /// </summary>
    public static void Tune()
    {
        if (!isGlibc)
            return;
        _ = mallopt(MapThreshold, LargeBlock);
        _ = mallopt(ArenaLimit, 2);
    }

    /// <summary>Returns the free pages between small blocks to the system.</summary>
    public static void Trim()
    {
        if (isGlibc)
            _ = malloc_trim(0);
    }

    [DllImport("libc")]
    static extern int mallopt(int parameter, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nuint keep);
}

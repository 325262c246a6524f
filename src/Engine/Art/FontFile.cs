using System.Collections.Concurrent;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>Opens font files, each once for the whole process: a typeface never changes, and keeps its file open.</summary>
static class FontFile
{
    static readonly ConcurrentDictionary<(string, int), SKTypeface?> opened = [];

    /// <summary>
    /// The typeface reads each glyph from the file when it is first drawn. <see cref="SKTypeface.FromFile"/> would map the file instead,
    /// and the few hundred Chinese characters in use are so scattered that nearly all of it would stay in memory.
    /// </summary>
    /// <param name="index">The typeface's number in a collection.</param>
    /// <returns>Null when the file is missing or damaged.</returns>
    public static SKTypeface? Open(string path, int index = 0) =>
        File.Exists(path)
            ? opened.GetOrAdd((Path.GetFullPath(path), index), face => SKTypeface.FromStream(new SKFileStream(face.Item1), face.Item2))
            : null;
}

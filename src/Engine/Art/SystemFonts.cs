/*
 * Looks up a fallback typeface for one code point through one of two routes. Where fontconfig
 * cannot be loaded, Skia's default font manager answers. Otherwise Match builds a search pattern,
 * has fontconfig complete and match it, and hands the winning file path and face index to
 * FontFile.Open. The native objects live for one call; just the outcome of the library probe is
 * kept.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// Finds a typeface of the system that has a character. On Linux it asks fontconfig, which the game's build of Skia leaves out: a
/// machine without it plays all the same.
/// </summary>
static class SystemFonts
{
    const string Library = "libfontconfig.so.1";

    /// <summary>
    /// Probed once, on first use. The imports below bind when first called, so a failed probe must
    /// keep Match away from them, or they would throw DllNotFoundException.
    /// </summary>
    static readonly Lazy<bool> hasFontconfig = new(() => OperatingSystem.IsLinux() && NativeLibrary.TryLoad(Library, out _));

    /// <summary>The best typeface that the system can offer, which may lack the character too.</summary>
    public static SKTypeface? Match(int codepoint)
    {
        if (!hasFontconfig.Value)
            return SKFontManager.Default.MatchCharacter(codepoint);
        nint wanted = FcPatternCreate(),
            signs = FcCharSetCreate(),
            match = 0;
        // Zero marks a match not yet made, so the cleanup can tell whether there is one to
        // destroy.
        try
        {
            FcCharSetAddChar(signs, (uint)codepoint);
            FcPatternAddCharSet(wanted, "charset", signs);
            FcPatternAddBool(wanted, "scalable", 1);
            // Both substitutions must come before FcFontMatch, which expects a pattern completed
            // with the configured rules and defaults. A config of 0 means the current
            // configuration.
            FcConfigSubstitute(0, wanted, 0);
            FcDefaultSubstitute(wanted);
            match = FcFontMatch(0, wanted, out _);
            // A result of 0 means that the value was found.
            if (match == 0 || FcPatternGetString(match, "file", 0, out var file) != 0)
                return null;
            _ = FcPatternGetInteger(match, "index", 0, out var index);
            // The path's memory belongs to the match, so it is copied to a managed string before
            // the cleanup destroys its owner, and is not freed separately.
            return FontFile.Open(Marshal.PtrToStringUTF8(file)!, index);
        }
        finally
        {
            // The pattern holds its own reference to the character set, so ours is released as
            // well.
            FcCharSetDestroy(signs);
            FcPatternDestroy(wanted);
            if (match != 0)
                FcPatternDestroy(match);
        }
    }

    [DllImport(Library)]
    static extern nint FcPatternCreate();

    [DllImport(Library)]
    static extern void FcPatternDestroy(nint pattern);

    [DllImport(Library)]
    static extern nint FcCharSetCreate();

    [DllImport(Library)]
    static extern void FcCharSetDestroy(nint signs);

    [DllImport(Library)]
    static extern int FcCharSetAddChar(nint signs, uint codepoint);

    [DllImport(Library)]
    static extern int FcPatternAddCharSet(nint pattern, [MarshalAs(UnmanagedType.LPUTF8Str)] string key, nint signs);

    [DllImport(Library)]
    static extern int FcPatternAddBool(nint pattern, [MarshalAs(UnmanagedType.LPUTF8Str)] string key, int value);

    [DllImport(Library)]
    static extern int FcConfigSubstitute(nint config, nint pattern, int kind);

    [DllImport(Library)]
    static extern void FcDefaultSubstitute(nint pattern);

    [DllImport(Library)]
    static extern nint FcFontMatch(nint config, nint pattern, out int result);

    [DllImport(Library)]
    static extern int FcPatternGetString(nint pattern, [MarshalAs(UnmanagedType.LPUTF8Str)] string key, int number, out nint value);

    [DllImport(Library)]
    static extern int FcPatternGetInteger(nint pattern, [MarshalAs(UnmanagedType.LPUTF8Str)] string key, int number, out int value);
}

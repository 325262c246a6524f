using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>The table's two typefaces: a bold sans for numbers, and a heavy serif for winds and large captions.</summary>
public static class TableFonts
{
    public static readonly SKTypeface Sans = Load("bold.otf"),
        Serif = Load("title.otf");

    static SKTypeface Load(string file) => FontFile.Open(WorldFiles.Path("fonts", file)) ?? SKTypeface.Default;
}

using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>The two typefaces of the table: strong sans for numbers, black serif for winds and great words.</summary>
public static class TableFonts
{
    public static readonly SKTypeface Sans = Load("bold.otf"),
        Serif = Load("title.otf");

    static SKTypeface Load(string file) => SKTypeface.FromFile(WorldFiles.Path("fonts", file));
}

using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>The two typefaces of the table: strong sans for numbers, black serif for winds and great words.</summary>
public static class TableFonts
{
    public static readonly SKTypeface Sans = Find("bold.otf"), Serif = Find("title.otf");

    static SKTypeface Find(string file)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string path = Path.Combine(folder.FullName, "assets", "fonts", file);
            if (File.Exists(path)) return SKTypeface.FromFile(path);
        }
        return SKTypeface.Default;
    }
}

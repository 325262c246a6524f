/*
 * Without a word or an output file, reports the asked sprite names that have no picture. Otherwise
 * it picks the names that match, draws them in a grid on one PNG and prints the faults that the
 * art library announced meanwhile. The sheet is written even when there are faults; they only turn
 * the result into 1.
 */
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>Lists sprite names without a picture, or draws the matching pictures on one sheet.</summary>
static class SpritesCommand
{
    const int Across = 8,
        Cell = 160,
        Words = 22,
        Gap = 12;

    public static int Run(Options options)
    {
        var (word, sheetFile) = (options.TakeWord(), options.Text("out"));
        options.End();
        var faults = new List<string>();
        // The library adds to this list through the callback, so it is complete only after
        // DrawSheet has run.
        using var art = new ArtLibrary(Game.Assets, faults.Add);
        if (word == null && sheetFile == null)
        {
            string[] asked = [.. AskedNames.Sprites.Distinct()];
            return AskedNames.Tell("pictures", asked, art.MissingAmong(asked));
        }
        // A word that the library accepts as a name gives just that picture, even if other names
        // contain it.
        var names =
            word is not null && art.Has(word)
                ? [word]
                : art
                    .Names.Distinct()
                    .Where(n => word == null || n.Contains(word, StringComparison.OrdinalIgnoreCase))
                    .Order(StringComparer.Ordinal)
                    .ToArray();
        if (names.Length == 0)
            throw new ArgumentException($"No picture's name holds \"{word}\". assets/art/README.md says which names take anything.");
        var file = sheetFile ?? "sprites.png";
        DrawSheet(art, names, file);
        foreach (var fault in faults)
            Console.Error.WriteLine(fault);
        Console.WriteLine($"{names.Length} pictures in {file}");
        return faults.Count == 0 ? 0 : 1;
    }

    /// <summary>
    /// Sizes the sheet to its content: 10 pictures take 8 columns and (10 + 7) / 8 = 2 rows, so 8 *
    /// 172 + 12 = 1388 by 2 * 194 + 12 = 400 pixels. There must be at least one name, which Run
    /// checks.
    /// </summary>
    static void DrawSheet(ArtLibrary art, string[] names, string file)
    {
        using var sheet = SKSurface.Create(
            new SKImageInfo(
                Math.Min(Across, names.Length) * (Cell + Gap) + Gap,
                (names.Length + Across - 1) / Across * (Cell + Words + Gap) + Gap
            )
        );
        sheet.Canvas.Clear(new SKColor(0x4F, 0x7A, 0x72));
        using var font = new SKFont(art.Fonts.Regular, 13);
        using var ink = new SKPaint { IsAntialias = true, Color = SKColors.White };
        for (var i = 0; i < names.Length; i++)
        {
            // Integer division gives the row and the remainder the column: picture 9 is in column
            // 1 of row 1, at x = 12 + 172 = 184 and y = 12 + 194 = 206.
            var place = SKRect.Create(Gap + i % Across * (Cell + Gap), Gap + i / Across * (Cell + Words + Gap), Cell, Cell);
            var sprite = art.Get(names[i]);
            // Shrinks to fit but never enlarges: 320 by 80 is drawn at half size, 160 by 40, in
            // the middle of its cell.
            var scale = MathF.Min(1, MathF.Min(Cell / sprite.Size.Width, Cell / sprite.Size.Height));
            sprite.Draw(
                sheet.Canvas,
                SKRect.Create(
                    place.MidX - sprite.Size.Width * scale / 2,
                    place.MidY - sprite.Size.Height * scale / 2,
                    sprite.Size.Width * scale,
                    sprite.Size.Height * scale
                )
            );
            // The baseline lies 15 pixels below the cell, inside the strip of 22 that Words
            // reserves.
            sheet.Canvas.DrawText(names[i], place.MidX, place.Bottom + 15, SKTextAlign.Center, font, ink);
        }
        using var image = sheet.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
    }
}

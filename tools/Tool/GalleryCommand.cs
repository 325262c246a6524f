/*
 * Renders the game's samples whose titles match an optional pattern. Without the option out, the
 * matches go to GalleryWindow.Show for browsing. With it, one camera and one art library serve the
 * whole loop: each sample is written as its own PNG and drawn into a cell of a contact sheet,
 * saved last as all.png. An exception in one sample does not stop the others; the collected errors
 * are printed at the end and decide the exit code.
 */
using System.Text.RegularExpressions;
using Lumora.Engine.Art;
using Lumora.Engine.Testing;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>Shows all window samples: in a window to browse, or as pictures and one contact sheet.</summary>
static class GalleryCommand
{
    const int Across = 5,
        Wide = 384,
        Gap = 16,
        Caption = 28;

    public static int Run(Options options)
    {
        var (folder, only) = (options.Text("out"), options.TakeWord());
        var (width, height) = options.Size();
        var at = options.Number("at", -1);
        options.End();
        // The word is a regular expression; without one, the empty pattern matches every title.
        var pattern = new Regex(only ?? "", RegexOptions.IgnoreCase);
        var samples = Game.Samples.Where(s => pattern.IsMatch(s.Title)).ToArray();
        if (samples.Length == 0)
            throw new ArgumentException($"No sample's name matches \"{only}\".");
        if (folder == null)
            return GalleryWindow.Show(samples);
        Directory.CreateDirectory(folder);
        var failed = 0;
        var errors = new List<string>();
        using var art = new ArtLibrary(Game.Assets, errors.Add);
        using var camera = new SampleCamera(width, height);
        // Whole-number division keeps the proportions of the picture: 1280 x 720 gives 384 * 720 /
        // 1280 = 216.
        var high = Wide * height / width;
        // Adding Across - 1 rounds the rows up: 11 samples need (11 + 4) / 5 = 3 rows.
        using var sheet = SKSurface.Create(
            new SKImageInfo(Across * (Wide + Gap) + Gap, (samples.Length + Across - 1) / Across * (high + Caption + Gap) + Gap)
        );
        sheet.Canvas.Clear(new SKColor(0x1c, 0x20, 0x24));
        using var font = new SKFont(art.Fonts.Regular, 16);
        for (var i = 0; i < samples.Length; i++)
        {
            var sample = samples[i];
            // Column and row follow from the index: sample 7 is in column 2 and row 1, so its left
            // edge is 16 + 2 * 400 = 816.
            var place = SKRect.Create(Gap + i % Across * (Wide + Gap), Gap + i / Across * (high + Caption + Gap), Wide, high);
            using var ink = new SKPaint { IsAntialias = true, Color = SKColors.White };
            try
            {
                using var showcase = new Showcase(sample, Game.Assets, width, height, art);
                var png = camera.Take(showcase.Wait(at < 0 ? sample.At : at));
                File.WriteAllBytes(Path.Combine(folder, sample.FileName + ".png"), png);
                using var picture = SKImage.FromEncodedData(png);
                sheet.Canvas.DrawImage(picture, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
                errors.AddRange(showcase.Errors.Select(e => $"{sample.Title}: {e}"));
            }
            catch (Exception e)
            {
                failed++;
                errors.Add($"{sample.Title}: {e.Message}");
                // The title is drawn after the catch, so a failed sample is still named on the
                // sheet, in red.
                ink.Color = SKColors.Tomato;
            }
            sheet.Canvas.DrawText(sample.Title, place.Left, place.Bottom + 20, SKTextAlign.Left, font, ink);
        }
        using var image = sheet.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(Path.Combine(folder, "all.png"), data.ToArray());
        foreach (var error in errors)
            Console.Error.WriteLine(error);
        Console.WriteLine($"{samples.Length - failed} pictures and all.png in {folder}");
        // Errors that a showcase reports without throwing count too, so the result can be 1
        // although every picture was written.
        return errors.Count == 0 ? 0 : 1;
    }
}

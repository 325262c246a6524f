/*
 * Builds each window sample whose title matches a pattern, measures the contrast of its texts and
 * prints those below a limit. The exit code is 1 as soon as one text is printed.
 */
using System.Text.RegularExpressions;
using Lumora.Engine.Art;
using Lumora.Engine.Testing;

namespace Lumora.Tool;

/// <summary>Lists the texts of all window samples that are hard to read on their ground.</summary>
static class ContrastCommand
{
    public static int Run(Options options)
    {
        // Without a word the pattern is empty and matches every title.
        var pattern = new Regex(options.TakeWord() ?? "", RegexOptions.IgnoreCase);
        // A text with exactly this contrast passes, since only smaller values are listed.
        var least = options.Number("least", Contrast.Readable);
        options.End();
        using var art = new ArtLibrary(Game.Assets, Console.Error.WriteLine);
        var found = 0;
        foreach (var sample in Game.Samples.Where(s => pattern.IsMatch(s.Title)))
        {
            using var showcase = new Showcase(sample, Game.Assets, art: art).Wait(sample.At);
            foreach (var (text, colour, contrast) in Contrast.Measure(showcase.Stage).Where(t => t.Contrast < least))
            {
                Console.WriteLine(
                    $"{contrast, 4:0.0}  {sample.Title}  {text.Transform.Path}  {colour}  {text.Plain.ReplaceLineEndings(" ")}"
                );
                found++;
            }
        }
        return found == 0 ? 0 : 1;
    }
}

/*
 * Renders one sample of a window to a PNG file and reports the errors logged on the way. Run takes
 * all options, lets Choose find the sample, and passes it to Draw, which uses a showcase without
 * opening a game window, or with --window to Photograph, which runs a stage in a real one. The
 * picture is written even when errors were logged; they go to the error output and make the exit
 * code 1.
 */
using Lumora.Desktop;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>Renders one window's sample to a picture. Only 3D content needs a display.</summary>
static class PictureCommand
{
    public static int Run(Options options)
    {
        var key = options.Word("which window: ./tool picture SettingWindow --out setting.png");
        // Must come before the other options are read, because the sample supplies the default
        // time and file name.
        var sample = Choose(key, options.Text("sample"));
        var (width, height) = options.Size();
        var (seconds, scene, file) = (
            options.Number("at", sample.At),
            options.Text("scene") ?? "lobby",
            options.Text("out") ?? $"{sample.FileName}.png"
        );
        var inWindow = options.Flag("window");
        options.End();
        var errors = inWindow ? Photograph(sample, width, height, seconds, scene, file) : Draw(sample, width, height, seconds, scene, file);
        foreach (var error in errors)
            Console.Error.WriteLine(error);
        Console.WriteLine(file);
        return errors.Count == 0 ? 0 : 1;
    }

    static IReadOnlyList<string> Draw(Sample sample, int width, int height, float seconds, string scene, string file)
    {
        using var camera = new SampleCamera(width, height);
        using var showcase = new Showcase(sample, Game.Assets, width, height, scene: scene);
        File.WriteAllBytes(file, camera.Take(showcase.Wait(seconds)));
        return [.. showcase.Errors];
    }

    static IReadOnlyList<string> Photograph(Sample sample, int width, int height, float seconds, string scene, string file)
    {
        var log = new LogList();
        using var window = new GameWindow("Lumora · picture", (width, height));
        using var machine = new DesktopMachine("picture");
        using var stage = new Stage(new BorrowedMachine(machine, log));
        Showcase.Open(sample, scene);
        // Time advances in fixed steps, however long a frame really takes: 0.05 seconds make two
        // steps, and 0 makes none, so the stage is photographed as opened.
        for (var passed = 0f; passed < seconds; passed += 1 / 30f)
            window.Step(stage, 1 / 30f);
        using var picture = window.Photograph(stage);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
        return [.. log.Errors];
    }

    /// <summary>
    /// The key ignores case; without a name the first sample wins. An exact name goes before a
    /// partial one, or "Long" could pick an earlier "LongList". A bare --sample arrives as "" and
    /// picks the sample without a name, or else the first, since each name contains "".
    /// </summary>
    static Sample Choose(string key, string? name)
    {
        var samples = Game.Samples.Where(s => s.Key.Equals(key, StringComparison.OrdinalIgnoreCase)).ToArray();
        if (samples.Length == 0)
            return new(key, "", null); // the template's own message says what there is
        if (name == null)
            return samples[0];
        return samples.FirstOrDefault(s => s.Name == name)
            ?? samples.FirstOrDefault(s => s.Name.Contains(name, StringComparison.OrdinalIgnoreCase))
            ?? throw new ArgumentException(
                $"{key} has the samples: {string.Join(", ", samples.Select(s => s.Name == "" ? "(plain)" : s.Name))}"
            );
    }
}

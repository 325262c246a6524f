using Lumora.Engine.Testing;

namespace Lumora.Tool;

/// <summary>One window with its sample as a picture; no display is needed.</summary>
static class PictureCommand
{
    public static int Run(Options options)
    {
        var key = options.Word("which window: ./tool picture SettingWindow --out setting.png");
        var sample = Choose(key, options.Text("sample"));
        var (width, height) = options.Size();
        var (seconds, scene, file) = (options.Number("at", 1), options.Text("scene") ?? "lobby", options.Text("out") ?? $"{sample.FileName}.png");
        options.End();
        using var showcase = new Showcase(sample, Game.Assets, width, height, scene: scene);
        File.WriteAllBytes(file, showcase.Wait(seconds).Picture());
        foreach (var error in showcase.Errors) Console.Error.WriteLine(error);
        Console.WriteLine(file);
        return showcase.Errors.Any() ? 1 : 0;
    }

    static Sample Choose(string key, string? name)
    {
        var samples = Game.Samples.Where(s => s.Key.Equals(key, StringComparison.OrdinalIgnoreCase)).ToArray();
        if (samples.Length == 0) return new(key, "", null);      // the template's own message says what there is
        if (name == null) return samples[0];
        return samples.FirstOrDefault(s => s.Name == name) ?? throw new ArgumentException($"{key} has the samples: {string.Join(", ", samples.Select(s => s.Name == "" ? "(plain)" : s.Name))}");
    }
}

using Lumora.Desktop.Machine;
using Lumora.Engine.Art;
using Lumora.Engine.Platform;

namespace Lumora.Tool;

/// <summary>The sounds by name, and how they sound.</summary>
static class SoundsCommand
{
    public static int Run(Options options)
    {
        var (word, plays) = (options.TakeWord(), options.Flag("play"));
        options.End();
        var sounds = new SoundFiles(Game.Assets);
        var files = Directory.EnumerateFiles(Path.Combine(Game.Assets, "audio"), "*.ogg", SearchOption.AllDirectories)
            .Where(f => word == null || Path.GetFileNameWithoutExtension(f).Contains(word, StringComparison.OrdinalIgnoreCase)).Order(StringComparer.Ordinal).ToArray();
        if (word != null && sounds.Find(word) is { } exact) files = [exact];
        foreach (var file in files) Console.WriteLine($"{Path.GetFileNameWithoutExtension(file),-36} {Path.GetRelativePath(Game.Assets, file)}");
        if (!plays) return files.Length > 0 ? 0 : 1;
        if (files.Length == 0) throw new ArgumentException($"No sound's name holds \"{word}\".");
        var log = new LogList();
        using var speaker = new SoundThread(log);
        speaker.PlaySound(files[0]);
        Console.WriteLine("Enter ends it.");
        Console.ReadLine();
        foreach (var line in log.Lines) Console.Error.WriteLine(line.Text);
        return 0;
    }
}

/*
 * Without a word or "play", reports the asked sound names that have no file. Otherwise it lists
 * the .ogg files whose names contain the word, and with "play" also plays the first of them until
 * Enter is pressed. A listing that finds nothing returns 1, while playing nothing is an error that
 * throws.
 */
using Lumora.Desktop.Machine;
using Lumora.Engine.Art;
using Lumora.Engine.Platform;

namespace Lumora.Tool;

/// <summary>Lists sound names without a file, or finds and plays sounds by name.</summary>
static class SoundsCommand
{
    public static int Run(Options options)
    {
        var (word, plays) = (options.TakeWord(), options.Flag("play"));
        options.End();
        var sounds = new SoundFiles(Game.Assets);
        if (word == null && !plays)
        {
            string[] asked = [.. AskedNames.Sounds.Distinct()];
            // Some names are prefixes of many sounds, such as a voice's.
            string[] all =
            [
                .. Directory
                    .EnumerateFileSystemEntries(Path.Combine(Game.Assets, "audio"), "*", SearchOption.AllDirectories)
                    .Select(Path.GetFileName)!,
            ];
            // A missing name is still dropped when a file or folder below "audio" begins with its
            // last part, ignoring case: a missing "voice/ab" is accepted if "ab_1.ogg" exists.
            return AskedNames.Tell(
                "sounds",
                asked,
                [
                    .. sounds
                        .MissingAmong(asked)
                        .Where(name => !all.Any(file => file.StartsWith(Path.GetFileName(name), StringComparison.OrdinalIgnoreCase))),
                ]
            );
        }
        // The ordinal order makes the first file, the one that is played, the same on each run.
        var files = Directory
            .EnumerateFiles(Path.Combine(Game.Assets, "audio"), "*.ogg", SearchOption.AllDirectories)
            .Where(f => word == null || Path.GetFileNameWithoutExtension(f).Contains(word, StringComparison.OrdinalIgnoreCase))
            .Order(StringComparer.Ordinal)
            .ToArray();
        // An exact find replaces the list, so a name that is also part of longer names can still
        // be picked alone.
        if (word != null && sounds.Find(word) is { } exact)
            files = [exact];
        foreach (var file in files)
            Console.WriteLine($"{Path.GetFileNameWithoutExtension(file), -36} {Path.GetRelativePath(Game.Assets, file)}");
        if (!plays)
            return files.Length > 0 ? 0 : 1;
        if (files.Length == 0)
            throw new ArgumentException($"No sound's name holds \"{word}\".");
        var log = new LogList();
        using var speaker = new SoundThread(log);
        speaker.PlaySound(files[0]);
        Console.WriteLine("Enter ends it.");
        // Waiting here keeps the speaker from being disposed while the sound plays; its log is
        // printed only afterwards.
        Console.ReadLine();
        foreach (var line in log.Lines)
            Console.Error.WriteLine(line.Text);
        return 0;
    }
}

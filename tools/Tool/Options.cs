using System.Globalization;

namespace Lumora.Tool;

/// <summary>The words and --options of a command line; each command takes what it knows, and the rest is an error.</summary>
sealed class Options
{
    readonly List<string> words = [];
    readonly Dictionary<string, string> named = [];

    public Options(IEnumerable<string> args)
    {
        var queue = new Queue<string>(args);
        while (queue.TryDequeue(out var arg))
        {
            if (!arg.StartsWith("--", StringComparison.Ordinal))
                words.Add(arg);
            else
                named[arg[2..]] = queue.TryPeek(out var value) && !value.StartsWith("--", StringComparison.Ordinal) ? queue.Dequeue() : "";
        }
    }

    /// <summary>Adds the options that the command line does not give itself.</summary>
    public void AddDefaults(Options defaults)
    {
        words.AddRange(defaults.words);
        foreach (var (name, value) in defaults.named)
            named.TryAdd(name, value);
    }

    /// <summary>The next word; fails with the name of what is missing.</summary>
    public string Word(string what) => TakeWord() ?? throw new ArgumentException($"Say {what}. ./tool without a word explains.");

    public string? TakeWord()
    {
        if (words.Count == 0)
            return null;
        var word = words[0];
        words.RemoveAt(0);
        return word;
    }

    public bool Flag(string name) => named.Remove(name);

    public string? Text(string name) => named.Remove(name, out var value) ? value : null;

    public float Number(string name, float otherwise) =>
        Text(name) is not { } text ? otherwise
        : float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number
        : throw new ArgumentException($"--{name} wants a number, not \"{text}\".");

    /// <summary>The delay and jitter of a slow line in milliseconds, written "150,50"; none without a text.</summary>
    public static (int Delay, int Jitter) LineOf(string? text)
    {
        var (delay, jitter) = (0, 0);
        return
            text == null || text.Split(',') is [var first, var second] && int.TryParse(first, out delay) && int.TryParse(second, out jitter)
            ? (delay, jitter)
            : throw new ArgumentException($"--line wants a delay and a jitter in milliseconds such as 150,50, not \"{text}\".");
    }

    public (int Width, int Height) Size()
    {
        if (Text("size") is not { } text)
            return (1280, 720);
        var sides = text.Split('x');
        return
            sides.Length == 2 && int.TryParse(sides[0], out var width) && int.TryParse(sides[1], out var height) && width > 0 && height > 0
            ? (width, height)
            : throw new ArgumentException($"--size wants two sides such as 1600x900, not \"{text}\".");
    }

    /// <summary>Rejects any argument that no command consumed.</summary>
    public void End()
    {
        if (words.Count > 0)
            throw new ArgumentException($"\"{words[0]}\" is one word too many.");
        if (named.Count > 0)
            throw new ArgumentException($"There is no --{named.Keys.First()} here.");
    }
}

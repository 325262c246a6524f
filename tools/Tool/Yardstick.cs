using System.Xml.Linq;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>
/// A fixed piece of work, timed beside the game's own, since a plain time belongs to the machine. It does what opening a window does,
/// without the game: reads a description of 3000 parts, makes an object for each and measures its text.
/// </summary>
sealed class Yardstick : IDisposable
{
    const int Parts = 3000,
        Finalists = 8,
        Tries = 5;

    static readonly string description = new XElement(
        "window",
        Enumerable
            .Range(0, Parts)
            .Select(i => new XElement(
                "part",
                new XAttribute("name", $"part{i}"),
                new XAttribute("at", $"{i % 20 * 64},{i / 20 * 48}"),
                new XAttribute("text", $"第{i}号")
            ))
    ).ToString();

    public const string Unit = "times the yardstick";

    readonly SKTypeface face = SKTypeface.FromFile(Path.Combine(Game.Assets, "fonts", "bold.otf"));
    readonly SKFont font;

    /// <summary>The least of its times, in seconds.</summary>
    public double Best { get; private set; } = double.MaxValue;

    public Yardstick()
    {
        font = new SKFont(face, 22);
        Time(); // loads the code
    }

    /// <summary>Those of the items that take longest, slowest first, in times of the yardstick.</summary>
    /// <param name="work">Returns the seconds that the main thread computed for what counts.</param>
    public (T Item, double Ratio)[] Slowest<T>(IEnumerable<T> items, Func<T, double> work) =>
        items
            .Select(item => (Item: item, Ratio: Ratio(() => work(item), 1)))
            .OrderByDescending(one => one.Ratio)
            .Take(Finalists)
            // Other programs disturb a single try.
            .Select(one => (one.Item, Ratio: Ratio(() => work(one.Item), Tries)))
            .OrderByDescending(one => one.Ratio)
            .ToArray();

    public void Tell() => BenchCommand.Tell("the yardstick", $"{Best * 1e3:0.00} ms");

    /// <summary>How often the yardstick fits into the work: the middle of several tries, each between two of its own measurements.</summary>
    double Ratio(Func<double> work, int tries)
    {
        var ratios = new double[tries];
        var before = Time();
        for (var i = 0; i < tries; i++)
        {
            var own = work();
            var after = Time();
            ratios[i] = own / ((before + after) / 2);
            before = after;
        }
        return ratios.Order().ElementAt(tries / 2);
    }

    /// <summary>Seconds that the main thread computes for the fixed work.</summary>
    public double Time()
    {
        GC.Collect(0); // the garbage of others is not its own
        var seconds = FrameMeter.OwnTimeOf(Work);
        GC.Collect(0);
        Best = Math.Min(Best, seconds);
        return seconds;
    }

    void Work()
    {
        var parts = new Dictionary<string, (string[] Place, float Width)>();
        foreach (var part in XElement.Parse(description).Elements())
            parts.Add(
                part.Attribute("name")!.Value,
                (part.Attribute("at")!.Value.Split(','), font.MeasureText(part.Attribute("text")!.Value))
            );
    }

    public void Dispose()
    {
        font.Dispose();
        face.Dispose();
    }
}

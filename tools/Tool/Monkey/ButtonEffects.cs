/*
 * Counts presses and effects per button to find those that never react. Press carries out a step
 * of the script and compares the screen before and after it. Save writes the counts as
 * tab-separated lines, and Add merges such files from other runs, so that Dead can judge by the
 * sum.
 */
using System.Globalization;
using Lumora.Engine.Ui;

namespace Lumora.Tool.Monkey;

/// <summary>Counts for each button how often a press did something within two seconds, at moments when nothing else moved.</summary>
sealed class ButtonEffects
{
    const int FewPresses = 3;

    readonly Dictionary<string, (int Presses, int Effects)> counts = [];

    public void Press(RecordedClient client, Pressable target, string step)
    {
        // Two looks 1.2 seconds apart must be equal; otherwise something was moving anyway, and a
        // change would prove nothing about the button.
        var before = client.See(Sight.Screen);
        client.Do("advance 1.2");
        var still = client.See(Sight.Screen);
        // Read before the press, which may change the toggle. One that is already on is left out,
        // as pressing it may rightly change nothing.
        var isButton = client.See(() => target.Object.GetComponent<Button>() is not (null or Toggle { IsOn: true }));
        var urls = client.OpenedUrls;
        // The step stands first in the condition, so it is carried out even when it will not be
        // counted.
        if (!client.Do(step) || still != before || !isButton)
            return;
        var effect = false;
        // Looking four times also catches a change that has vanished again by the end.
        for (var i = 0; i < 4; i++)
        {
            client.Do("advance 0.5");
            effect |= client.See(Sight.Screen) != still;
        }
        // An opened address or a quit counts as an effect even if the screen stayed the same. Only
        // the caption's first line goes into the key.
        Add($"{target.Path} {target.Caption.Split('\n')[0]}".TrimEnd(), 1, effect || client.OpenedUrls != urls || client.HasQuit ? 1 : 0);
    }

    /// <summary>The buttons that never did anything though they were pressed several times.</summary>
    public IEnumerable<string> Dead =>
        counts
            .Where(each => each.Value is { Presses: >= FewPresses, Effects: 0 })
            .Select(each => $"{each.Key} ({each.Value.Presses})")
            .Order(StringComparer.Ordinal);

    public void Save(string file) =>
        File.WriteAllLines(file, counts.Select(each => $"{each.Value.Presses}\t{each.Value.Effects}\t{each.Key}"));

    /// <summary>Adds what another run has saved.</summary>
    public void Add(string file)
    {
        foreach (var line in File.ReadLines(file))
            if (line.Split('\t') is [var presses, var effects, var name])
                Add(name, int.Parse(presses, CultureInfo.InvariantCulture), int.Parse(effects, CultureInfo.InvariantCulture));
    }

    void Add(string name, int presses, int effects)
    {
        // An unknown name starts at (0, 0); (3, 0) and (1, 1) add up to (4, 1).
        var (pressesBefore, effectsBefore) = counts.GetValueOrDefault(name);
        counts[name] = (pressesBefore + presses, effectsBefore + effects);
    }
}

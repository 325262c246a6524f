namespace Lumora.Tool;

/// <summary>Prints a measurement beside its limit, and recognises such lines again.</summary>
static class Target
{
    const string Met = "[met] ",
        Missed = "[MISSED] ";

    public static void AtMost(string name, double figure, double limit, string unit) =>
        Console.WriteLine(Line(figure <= limit, name, figure, unit, $"at most {limit}"));

    public static void Below(string name, double figure, double limit, string unit) =>
        Console.WriteLine(Line(figure < limit, name, figure, unit, $"below {limit}"));

    public static string Line(bool met, string name, double figure, string unit, string limit) =>
        $"{(met ? Met : Missed)}{name}: {figure:0.##} {unit} ({limit})";

    public static string NotMeasured(string name) => $"{Missed}{name}: not measured";

    public static bool IsLine(string line) => line.StartsWith(Met, StringComparison.Ordinal) || IsMissed(line);

    public static bool IsMissed(string line) => line.StartsWith(Missed, StringComparison.Ordinal);
}

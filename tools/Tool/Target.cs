/*
 * Formats measurements as lines that begin with a mark, and finds such lines again by that mark
 * alone, so writing and recognising must share the two constants.
 */
namespace Lumora.Tool;

/// <summary>Prints a measurement beside its limit, and recognises such lines again.</summary>
static class Target
{
    const string Met = "[met] ",
        Missed = "[MISSED] ";

    public static void AtMost(string name, double figure, double limit, string unit) => Console.WriteLine(Line(name, figure, limit, unit));

    public static string Line(string name, double figure, double limit, string unit)
    {
        // A figure equal to the limit is met. 12 against 10 gives "20 % too much"; a limit of 0
        // gets no percentage, as it would divide by zero.
        var (mark, over) =
            figure <= limit ? (Met, "") : (Missed, limit > 0 ? $", {100 * (figure / limit - 1):0.#} % too much" : ", too much");
        return $"{mark}{name}: {figure:0.##} {unit} (at most {limit}{over})";
    }

    public static string NotMeasured(string name) => $"{Missed}{name}: not measured";

    public static bool IsLine(string line) => line.StartsWith(Met, StringComparison.Ordinal) || IsMissed(line);

    public static bool IsMissed(string line) => line.StartsWith(Missed, StringComparison.Ordinal);
}

namespace Lumora.Engine;

/// <summary>Collects problems while a template is read, so that they are all reported together.</summary>
sealed class TemplateProblems
{
    const int MostListed = 40;

    readonly List<TemplateProblem> found = [];

    public IReadOnlyList<TemplateProblem> Found => found;

    public void Add(TemplateLine at, string fault, string remedy) => found.Add(new(at, fault, remedy));

    public void ThrowIfAny()
    {
        if (found.Count > 0)
            throw new TemplateException(found);
    }

    /// <summary>A hint for a wrong name: "did you mean …", or the valid names if they are few.</summary>
    public static string Nearest(string wanted, IEnumerable<string> known)
    {
        var all = known.Distinct().Order(StringComparer.Ordinal).ToArray();
        if (Similar(wanted, all) is { } near)
            return near;
        return all.Length switch
        {
            0 => "there is none to choose from",
            <= MostListed => $"choose one of: {string.Join(", ", all)}",
            _ => $"none of the {all.Length} known names is similar",
        };
    }

    /// <summary>"did you mean …", if one of the names is so similar that the wanted one may be a slip of it.</summary>
    public static string? Similar(string wanted, IEnumerable<string> known) =>
        known
            .Select(name => (Name: name, Distance: Distance(wanted, name)))
            .Where(n => n.Distance <= 1 + n.Name.Length / 4)
            .OrderBy(n => n.Distance)
            .Select(n => $"did you mean \"{n.Name}\"?")
            .FirstOrDefault();

    static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var corner = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var change = corner + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                corner = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}

namespace Protocol;

/// <summary>A scoring pattern: one row of patterns.txt, which explains the columns.</summary>
public sealed record Pattern(int Id, string Name)
{
    const int FirstValue = 2;

    public static IReadOnlyList<Pattern> All { get; } = Read();

    static readonly Dictionary<int, Pattern> byId = All.ToDictionary(pattern => pattern.Id);

    /// <summary>Its value by game type.</summary>
    public required IReadOnlyDictionary<int, int> Values { get; init; }

    /// <summary>The patterns that do not count beside it, even when it is replaced itself.</summary>
    public required IReadOnlyList<int> Replaces { get; init; }
    public required string Title { get; init; }
    public required string Picture { get; init; }
    public required string Condition { get; init; }
    public required IReadOnlyList<string> Hands { get; init; }

    public static Pattern? Find(int id) => byId.GetValueOrDefault(id);

    /// <summary>The values of a game type's patterns, by number.</summary>
    public static Dictionary<int, int> ValuesIn(int gameType) =>
        All.Where(pattern => pattern.Values.ContainsKey(gameType)).ToDictionary(pattern => pattern.Id, pattern => pattern.Values[gameType]);

    static Pattern[] Read()
    {
        using var reader = new StreamReader(typeof(Pattern).Assembly.GetManifestResourceStream("Protocol.patterns.txt")!);
        var rows = reader
            .ReadToEnd()
            .Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Where(line => line[0] != '#')
            .Select(line => line.Split('|', StringSplitOptions.TrimEntries))
            .ToList();
        var gameTypes = rows[0][FirstValue..^5].Select(Numbers).ToList();
        return [.. rows.Skip(1).Select(row => Read(row, gameTypes))];
    }

    static Pattern Read(string[] row, List<int[]> gameTypes)
    {
        var values = new Dictionary<int, int>();
        foreach (var (column, types) in gameTypes.Index())
        foreach (var type in types)
            if (row[FirstValue + column] is { Length: > 0 } value)
                values[type] = int.Parse(value);
        return new(int.Parse(row[0]), row[1])
        {
            Values = values,
            Replaces = Numbers(row[^5]),
            Title = row[^4],
            Picture = row[^3],
            Condition = row[^2],
            Hands = row[^1].Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries),
        };
    }

    static int[] Numbers(string cell) => [.. cell.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
}

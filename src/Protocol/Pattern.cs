namespace Protocol;

/// <summary>A scoring pattern: one row of patterns.txt, which explains the columns.</summary>
public sealed record Pattern(int Id, string Name)
{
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
            .Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Where(line => line[0] != '#')
            .Select(line => line.Split('|', StringSplitOptions.TrimEntries))
            .ToList();
        return [.. rows.Skip(1).Select(row => Read(rows[0], row))];
    }

    static Pattern Read(string[] head, string[] row)
    {
        if (row.Length != head.Length)
            throw new InvalidDataException($"patterns.txt: the row of {row[0]} has {row.Length} columns instead of {head.Length}.");
        string Cell(string column) => row[Array.IndexOf(head, column)];

        // The columns of values are headed by game types.
        var values = new Dictionary<int, int>();
        for (var column = 2; head[column] != "replaces"; column++)
            if (row[column] != "")
                foreach (var type in Numbers(head[column]))
                    values[type] = int.Parse(row[column]);
        return new(int.Parse(Cell("no.")), Cell("name"))
        {
            Values = values,
            Replaces = Numbers(Cell("replaces")),
            Title = Cell("title"),
            Picture = Cell("picture"),
            Condition = Cell("what it takes"),
            Hands = Cell("example hands").Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries),
        };
    }

    static int[] Numbers(string cell) => [.. cell.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
}

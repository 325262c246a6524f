namespace Protocol;

/// <summary>A scoring pattern: one row of patterns.txt, which explains the columns.</summary>
public sealed record Pattern(int Id, string Name)
{
    public static IReadOnlyList<Pattern> All { get; } = [.. TableRow.ReadAll("patterns.txt").Select(row => row.Read(Read))];

    static readonly Dictionary<int, Pattern> byId = All.ToDictionary(pattern => pattern.Id);

    /// <summary>Its value by game type.</summary>
    public required IReadOnlyDictionary<int, int> Values { get; init; }

    public required IReadOnlyList<int> Replaces { get; init; }

    /// <summary>The patterns that do not count beside it: those it replaces, and what these replace in turn.</summary>
    public IEnumerable<int> Contained => Replaces.Concat(Replaces.SelectMany(id => Find(id)!.Contained)).Distinct();

    /// <summary>The room options that switch it off, and the value of each that does: in one game type, or with type 0 in all.</summary>
    public required IReadOnlyList<(int GameType, string Option, int Value)> OffWhile { get; init; }
    public required string Title { get; init; }
    public required string Picture { get; init; }
    public required string Condition { get; init; }
    public required IReadOnlyList<string> Hands { get; init; }

    public static Pattern? Find(int id) => byId.GetValueOrDefault(id);

    /// <summary>The values of a game type's patterns, by number.</summary>
    public static Dictionary<int, int> ValuesIn(int gameType) =>
        All.Where(pattern => pattern.Values.ContainsKey(gameType)).ToDictionary(pattern => pattern.Id, pattern => pattern.Values[gameType]);

    /// <summary>It only combines others, and so does not exist where patterns add up.</summary>
    public bool IsCombination => OffWhile.Contains((0, "fanComb", 1));

    public IEnumerable<(string Option, int Value)> OffWhileIn(int gameType) =>
        OffWhile.Where(off => off.GameType == 0 || off.GameType == gameType).Select(off => (off.Option, off.Value));

    static Pattern Read(TableRow row)
    {
        // The columns of values are headed by game types.
        var values = new Dictionary<int, int>();
        for (var column = 2; row.Columns[column] != "replaces"; column++)
            foreach (var type in TableRow.NumbersIn(row.Columns[column]))
                if (TableRow.Choose(TableRow.Pairs(row[column]), type) is { } value)
                    values[type] = int.Parse(value);
        return new(int.Parse(row["no."]), row["name"])
        {
            Values = values,
            Replaces = row.Numbers("replaces"),
            OffWhile = [.. TableRow.Words(row["off while"]).Select(ReadOff)],
            Title = row["title"],
            Picture = row["picture"],
            Condition = row["what it takes"],
            Hands = row["example hands"].Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries),
        };
    }

    /// <summary>Reads "option=value", or "1:option=value" for game type 1 alone.</summary>
    static (int, string, int) ReadOff(string word) =>
        word.Split(':', '=') switch
        {
            [var type, var option, var value] => (int.Parse(type), option, int.Parse(value)),
            [var option, var value] => (0, option, int.Parse(value)),
            _ => throw new InvalidDataException($"\"{word}\" is no option with a value."),
        };
}

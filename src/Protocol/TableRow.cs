namespace Protocol;

/// <summary>
/// A row of a table in one of this project's text files. Lines that begin with # are comments; the first of the others names the columns.
/// </summary>
sealed record TableRow(string[] Columns, string[] Cells)
{
    public string this[string column] => Cells[Array.IndexOf(Columns, column)];

    public int[] Numbers(string column) => NumbersIn(this[column]);

    public static int[] NumbersIn(string cell) => [.. Words(cell).Select(int.Parse)];

    public static string[] Words(string cell) => cell.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The words of a cell: "name=text", or a text without a name.</summary>
    public static List<(string Name, string Text)> Pairs(string cell) =>
        [.. Words(cell).Select(word => word.Split('=')).Select(parts => (parts.Length > 1 ? parts[0] : "", parts[^1]))];

    /// <summary>The text that a number names, or else the one without a name.</summary>
    public static string? Choose(IReadOnlyList<(string Name, string Text)> pairs, int number) =>
        pairs.Where(pair => pair.Name == $"{number}" || pair.Name == "").OrderByDescending(pair => pair.Name.Length).FirstOrDefault().Text;

    public static List<TableRow> ReadAll(string file)
    {
        var rows = Lines(file).Select(line => line.Split('|', StringSplitOptions.TrimEntries)).ToList();
        if (rows.Find(row => row.Length != rows[0].Length) is { } wrong)
            throw new InvalidDataException($"{file}: the row of {wrong[0]} has {wrong.Length} columns instead of {rows[0].Length}.");
        return [.. rows.Skip(1).Select(row => new TableRow(rows[0], row))];
    }

    /// <summary>The lines of a file without comments.</summary>
    public static IEnumerable<string> Lines(string file)
    {
        using var reader = new StreamReader(typeof(TableRow).Assembly.GetManifestResourceStream($"Protocol.{file}")!);
        return reader
            .ReadToEnd()
            .Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Where(line => line[0] != '#');
    }
}

namespace Protocol;

/// <summary>
/// A row of a table in one of this project's text files. Lines that begin with # are comments; the first of the others names the columns.
/// </summary>
sealed class TableRow(string file, string[] columns, string[] cells)
{
    /// <summary>The column that was read last: when a value is wrong, it stands there.</summary>
    int last;

    public IReadOnlyList<string> Columns => columns;

    public string this[string column] => this[Array.IndexOf(columns, column)];

    public string this[int column] => cells[last = column];

    /// <summary>Makes something of the row. An error names the file, the row and the column.</summary>
    public T Read<T>(Func<TableRow, T> make)
    {
        try
        {
            return make(this);
        }
        catch (Exception wrong) when (wrong is FormatException or OverflowException or InvalidDataException)
        {
            throw new InvalidDataException($"{file}, row \"{cells[0]} {cells[1]}\", column \"{columns[last]}\": {wrong.Message}", wrong);
        }
    }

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
        return [.. rows.Skip(1).Select(row => new TableRow(file, rows[0], row))];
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

using System.Collections.Concurrent;

namespace Protocol;

/// <summary>An option of friend rooms as one game type has it: a row of room-options.txt, which explains the columns.</summary>
public sealed record RoomOption(string Key, string Title)
{
    public const string Radio = "radio",
        Horses = "horses";

    static readonly List<TableRow> rows = TableRow.ReadAll("room-options.txt");

    // A form asks for each of its options several times, and reading a row takes long.
    static readonly ConcurrentDictionary<string, RoomOption?> described = new();

    /// <summary>All that have a row, whether or not a form offers them.</summary>
    public static IReadOnlyList<string> Keys { get; } = [.. rows.Select(row => row["option"]).Distinct()];

    static readonly Dictionary<int, RoomOption[]> byForm = RoomFormLayout.All.ToDictionary(
        form => form.GameType,
        form =>
            Keys.Where(key => form.Words.Contains(key) || RoomFormLayout.Switches.Contains(key))
                .Select(key => Describe(key, form.GameType)!)
                .ToArray()
    );

    /// <summary>Texts by value; the one without a value is for all others.</summary>
    IReadOnlyList<(string Value, string Text)> words = [];

    /// <summary>How the form shows it: <see cref="Radio"/>, <see cref="Horses"/>, or "tick".</summary>
    public required string Control { get; init; }

    /// <summary>What can be chosen, in the order on the form.</summary>
    public required IReadOnlyList<int> Values { get; init; }

    /// <summary>Not all games offer the same values, while a served configuration has one list for all of them.</summary>
    public required bool VariesByGame { get; init; }
    public required int Default { get; init; }

    /// <summary>The options, and the value of each, that disable this one.</summary>
    public required IReadOnlyList<(string Option, int Value)> OffWhile { get; init; }

    /// <summary>What the rule pages say of it; empty if nothing.</summary>
    public required string Heading { get; init; }
    public required string Explanation { get; init; }

    /// <summary>The options that a game type's form offers, in the order of the table.</summary>
    public static IReadOnlyList<RoomOption> OfferedIn(int gameType) => byForm.GetValueOrDefault(gameType, []);

    /// <summary>An option that a game type's form offers; null if it does not.</summary>
    public static RoomOption? Find(string key, int gameType)
    {
        foreach (var option in OfferedIn(gameType))
            if (option.Key == key)
                return option;
        return null;
    }

    /// <summary>An option in a game type, whether or not a form offers it.</summary>
    public static RoomOption? Describe(string key, int gameType) => described.GetOrAdd($"{gameType} {key}", _ => Read(key, gameType));

    static RoomOption? Read(string key, int gameType)
    {
        var ofKey = rows.FindAll(row => row["option"] == key);
        var row = ofKey.Find(row => row.Numbers("games").Contains(gameType)) ?? ofKey.Find(row => row["games"] == "");
        return row?.Read(_ => new RoomOption(key, row["title"])
        {
            Control = row["control"],
            Values = row.Numbers("values"),
            VariesByGame = ofKey.Exists(other => other["values"] != row["values"]),
            Default = int.Parse(TableRow.Choose(TableRow.Pairs(row["default"]), gameType) ?? "0"),
            OffWhile = [.. TableRow.Pairs(row["off while"]).Select(pair => (pair.Name, int.Parse(pair.Text)))],
            Heading = row["heading"],
            Explanation = row["rule sheet"],
            words = TableRow.Pairs(row["words"]),
        });
    }

    /// <summary>Returns <paramref name="asked"/> if the form offers that value, otherwise the default.</summary>
    public int Accept(int asked) => Values.Contains(asked) ? asked : Default;

    /// <summary>What the form writes beside a value; null if it has no words for it.</summary>
    public string? TextOf(int value) => TableRow.Choose(words, value)?.Replace("*", $"{value}");
}

namespace Lumora.Client.Lobby;

/// <summary>What the form of each game type shows, in order: option keys, pattern ids, and negative <see cref="LayoutCode"/>s.</summary>
static class RoomLayouts
{
    /// <summary>In a layout: the game's patterns that it has not named yet, in the order of their table.</summary>
    const string OtherPatterns = "patterns";

    /// <summary>A new array of strings and ints; null for a game type without a form.</summary>
    public static object[]? Of(GameType type)
    {
        if (RoomFormLayout.Of((int)type) is not { } layout)
            return null;
        var entries = new List<object>();
        foreach (var word in layout.Words)
            if (word == OtherPatterns)
                entries.AddRange(Pattern.ValuesIn((int)type).Keys.Cast<object>().Except(entries).ToList());
            else
                entries.Add(Enum.TryParse<LayoutCode>(word, out var code) ? (int)code : word);
        return [.. entries];
    }

    /// <summary>The column suffixes of a game type in the rule and pattern configurations.</summary>
    public static (string Rule, string Fan) ColumnsOf(GameType type) =>
        RoomFormLayout.Of((int)type) is { } layout ? (layout.OptionColumn, layout.PatternColumn) : ("", "");
}

namespace Protocol;

/// <summary>What the form for a friend room shows in one game type: a part of room-forms.txt, which explains the words.</summary>
public sealed record RoomFormLayout(int GameType, string OptionColumn, string PatternColumn)
{
    readonly List<string> words = [];

    public static IReadOnlyList<RoomFormLayout> All { get; }

    /// <summary>The options of the window's bottom bar, which every form has.</summary>
    public static IReadOnlyList<string> Switches { get; }

    /// <summary>Options, patterns, lines and steps, from top to bottom.</summary>
    public IReadOnlyList<string> Words => words;

    static RoomFormLayout()
    {
        var forms = new List<RoomFormLayout>();
        foreach (var line in TableRow.Lines("room-forms.txt"))
            try
            {
                Read(TableRow.Words(line), forms);
            }
            catch (FormatException wrong)
            {
                throw new InvalidDataException($"room-forms.txt, \"{line}\": {wrong.Message}", wrong);
            }
        Switches = forms[0].words;
        All = forms[1..];
    }

    static void Read(string[] line, List<RoomFormLayout> forms)
    {
        if (line is ["every", "game"])
            forms.Add(new(0, "", ""));
        else if (line is ["game", var type, var optionColumn, var patternColumn])
            forms.Add(new(int.Parse(type), optionColumn, patternColumn));
        else if (line is ["addingUp", .. var patterns])
            forms[^1].FirstOfSum = [.. patterns.Select(int.Parse)];
        else
            forms[^1].words.AddRange(line);
    }

    /// <summary>The patterns that come first, in this order, where patterns add up.</summary>
    public IReadOnlyList<int> FirstOfSum { get; private set; } = [];

    /// <summary>A game type's form; null if players cannot create rooms of that type.</summary>
    public static RoomFormLayout? Of(int gameType) => All.FirstOrDefault(form => form.GameType == gameType);
}

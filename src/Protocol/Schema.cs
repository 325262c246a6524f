namespace Protocol;

/// <summary>The names and numbers of all fields, read from the embedded schema files: the generated classes lose the names' spelling.</summary>
static class Schema
{
    public sealed record Field(string Name, int Number);

    static readonly Dictionary<string, List<Field>> messages = Read();

    public static List<Field> FieldsOf(string message) => messages[message];

    /// <summary>The files have one declaration a line and no nested ones.</summary>
    static Dictionary<string, List<Field>> Read()
    {
        var read = new Dictionary<string, List<Field>>();
        var assembly = typeof(Schema).Assembly;
        foreach (var file in assembly.GetManifestResourceNames().Where(name => name.EndsWith(".proto", StringComparison.Ordinal)))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            List<Field>? fields = null;
            while (reader.ReadLine() is { } line)
                switch (line.Split([' ', ';'], StringSplitOptions.RemoveEmptyEntries))
                {
                    case ["message", var name, ..]:
                        read[name] = fields = [];
                        break;
                    case [_, .., var name, "=", var number]:
                        fields!.Add(new(name, int.Parse(number)));
                        break;
                }
        }
        return read;
    }
}

using Lumora.Engine;

namespace Lumora.Tool.Scripts;

/// <summary>One run of a script: its clients, the files it is reading and the errors it has announced.</summary>
sealed class ScriptRun
{
    /// <summary>The name of the client that plays the steps without "as".</summary>
    const string MainName = "me";

    readonly List<ScriptClient> clients = [];
    readonly Stack<string> openFiles = new();

    public ScriptRun(BoxedGame game) => clients.Add(new(this, MainName, game));

    /// <summary>Where the scripts of the repository are.</summary>
    public static string Folder => Path.GetFullPath(Path.Combine(Game.Assets, "..", "tools", "scripts"));

    /// <summary>Where scripts leave their pictures, one folder each; git ignores it.</summary>
    public static string OutFolder => Path.GetFullPath(Path.Combine(Game.Assets, "..", "out", "scripts"));

    public ScriptClient Main => clients[0];
    public IReadOnlyList<ScriptClient> Clients => clients;

    /// <summary>Texts that an error in the log must contain; see <see cref="Faults"/>.</summary>
    public List<string> ExpectedErrors { get; } = [];

    /// <summary>The lowest level of a log line that fails the script.</summary>
    public LogLevel FailsFrom { get; set; } = LogLevel.Error;

    /// <summary>Called before each step runs.</summary>
    public Action<string>? Tell { get; init; }

    /// <summary>The client of that name. The first use starts it, as a new player on the same server.</summary>
    public ScriptClient Client(string name)
    {
        if (clients.Find(client => client.Name == name) is not { } found)
            clients.Add(found = new(this, name, Main.Game.AddClient()));
        return found;
    }

    /// <summary>The path of a script: in the given folder, else in <see cref="Folder"/>; ".txt" may be left out.</summary>
    public static string Locate(string name, string folder) =>
        new[] { folder, Folder }
            .SelectMany(place => new[] { name, name + ".txt" }.Select(file => Path.GetFullPath(file, place)))
            .FirstOrDefault(File.Exists)
        ?? throw new ArgumentException($"There is no script \"{name}\".");

    /// <summary>Plays another script, looked for beside the one that is playing.</summary>
    public void Include(ScriptClient client, string name)
    {
        var file = Locate(name, openFiles.TryPeek(out var outer) ? Path.GetDirectoryName(outer)! : Folder);
        if (openFiles.Contains(file))
            throw new ArgumentException("it includes itself");
        Play(client, File.ReadAllText(file), file);
    }

    public void Play(ScriptClient client, string script, string file)
    {
        openFiles.Push(file);
        try
        {
            client.Driver.Run(script, Path.GetFileName(file), Tell);
        }
        finally
        {
            openFiles.Pop();
        }
    }

    /// <summary>The warnings and errors of all clients and of the server.</summary>
    public IEnumerable<(LogLevel Level, string Text)> Log() =>
        clients
            .SelectMany(client =>
                client.Game.Log.Lines.Select(line => client == Main ? line : (line.Level, Text: $"{client.Name}: {line.Text}"))
            )
            .Concat(Main.Game.ServerErrors.Select(text => (Level: LogLevel.Error, Text: $"server: {text}")))
            .Where(line => line.Level >= LogLevel.Warning);

    /// <summary>What fails the script though its steps passed: errors that it did not announce, announced ones that never came, and tables that
    /// showed something else than the server knew.</summary>
    public IEnumerable<string> Faults()
    {
        var errors = Log().Where(line => line.Level >= FailsFrom).Select(line => line.Text).ToList();
        return errors
            .Where(error => !ExpectedErrors.Exists(error.Contains))
            .Select(error => $"Error: {error}")
            .Concat(
                ExpectedErrors
                    .Where(text => !errors.Exists(error => error.Contains(text)))
                    .Select(text => $"expect-error {text}: no such error was logged")
            )
            .Concat(clients.SelectMany(client => client.Audit.Faults.Select(fault => $"{client.Name}'s table: {fault.Details}")));
    }
}

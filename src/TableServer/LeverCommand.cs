using System.Text.Json.Nodes;

namespace Lumora.TableServer;

/// <summary>The arguments of one test command (a "lever"). A missing required argument throws, with its name in the message.</summary>
sealed class LeverCommand(JsonObject command, long lastPlayer)
{
    // Parsed again from text, because a JsonNode number built in memory converts only to its own type.
    readonly JsonObject arguments = JsonNode.Parse(command.ToJsonString())!.AsObject();

    /// <summary>The player named by "uid", else the one who signed in last.</summary>
    public long Uid => (long?)this["uid"] ?? lastPlayer;

    /// <summary>A copy of an optional argument; null when it is missing.</summary>
    public JsonNode? this[string key] => arguments[key]?.DeepClone();

    public JsonNode Required(string key) => this[key] ?? throw new ArgumentException($"This lever needs \"{key}\".");

    public string Text(string key) => (string)Required(key)!;

    public int Number(string key) => (int)Required(key);

    public long Long(string key) => (long)Required(key);

    public bool Flag(string key, bool otherwise = true) => (bool?)this[key] ?? otherwise;

    public T Choice<T>(string key)
        where T : struct, Enum =>
        Enum.TryParse<T>(Text(key), true, out var chosen)
            ? chosen
            : throw new ArgumentException($"\"{key}\" is one of {string.Join(", ", Enum.GetNames<T>())}.");
}

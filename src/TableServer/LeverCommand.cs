using System.Text.Json.Nodes;

namespace Lumora.TableServer;

/// <summary>The arguments of one lever command. A required argument that is missing throws, with its name in the message.</summary>
sealed class LeverCommand(JsonObject command, long lastPlayer)
{
    // Numbers made in memory convert to their own type only; parsed from text they convert to any.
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

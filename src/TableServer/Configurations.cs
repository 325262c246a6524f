using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lumora.TableServer;

/// <summary>The named configurations that the client downloads: rooms, rules, shop, texts. Each is a list of rows.</summary>
public sealed class Configurations
{
    /// <summary>All names the client asks for; it waits until it has every one of them.</summary>
    public static readonly IReadOnlyList<string> Names =
    [
        "home_config",
        "shop_config",
        "app_shop_config",
        "app_function",
        "app_activity",
        "app_activity_center",
        "friend_rule_config",
        "fan_config",
        "tips_config",
        "gold_rule_config",
        "crazy_fan_config",
        "relief_item_config",
        "item_config",
        "cloth_config",
        "gameString",
        "festival_award_config",
        "game_rule_config",
        "card_helper",
        "noble_level_config",
        "noble_privilege_config",
        "app_recharge_items",
        "pray_emotion",
        "common_activity_config",
        "shop_anti_cheat_config",
    ];

    static readonly JsonSerializerOptions plainText = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Dictionary<string, JsonArray> rows = [];
    readonly Dictionary<string, byte[]> downloads = [];
    readonly string folder;

    Configurations(string folder)
    {
        this.folder = folder;
        Login = ReadFile<JsonObject>(folder, "login");
    }

    /// <summary>The server's own address; it replaces "{server}" in the picture URLs of the rows.</summary>
    internal string Server { get; set; } = "";

    /// <summary>
    /// Settings sent with every login answer: switches ("sw"), rollout shares ("fc"), the lobby's order and default cosmetics.
    /// </summary>
    public JsonObject Login { get; }

    /// <summary>Whether "open" in login.json offers players this feature.</summary>
    public bool IsOpen(string feature) => (bool?)Login["open"]?[feature] ?? false;

    public static Configurations Read(string folder)
    {
        var configurations = new Configurations(folder);
        foreach (var name in Names)
            configurations.Load(name);
        return configurations;
    }

    /// <summary>Reads NAME.json and offers it for download. A feature calls this for a configuration that is not in <see cref="Names"/>.</summary>
    public void Load(string name) => rows.Add(name, ReadFile<JsonArray>(folder, name));

    /// <summary>The rows of a configuration; null when the name is unknown.</summary>
    public JsonArray? Find(string name) => rows.GetValueOrDefault(name);

    public JsonArray this[string name] => rows[name];

    /// <summary>The rows as JSON text; an empty list for an unknown name.</summary>
    public string Text(string name) => Encoding.UTF8.GetString(Download(name).Span);

    /// <summary>As <see cref="Text"/>, in UTF-8. All downloads share these bytes.</summary>
    public ReadOnlyMemory<byte> Download(string name)
    {
        if (!rows.TryGetValue(name, out var content))
            return "[]"u8.ToArray();
        if (!downloads.TryGetValue(name, out var bytes))
        {
            bytes = Encoding.UTF8.GetBytes(Write(content).Replace("{server}", Server, StringComparison.Ordinal));
            // The address is known only once the ports are open.
            if (Server.Length > 0)
                downloads.Add(name, bytes);
        }
        return bytes;
    }

    /// <summary>Serializes without \u escapes for Chinese and quotes, because the client parses some JSON that is nested in strings.</summary>
    public static string Write(JsonNode node) => node.ToJsonString(plainText);

    internal void Replace(string name, JsonArray content)
    {
        rows[name] = JsonNode.Parse(content.ToJsonString())!.AsArray();
        downloads.Remove(name);
    }

    internal static T ReadFile<T>(string folder, string name)
        where T : JsonNode
    {
        var file = Path.Combine(folder, name + ".json");
        try
        {
            return JsonNode.Parse(File.ReadAllText(file)) as T ?? throw new InvalidDataException($"{file} must hold a {typeof(T).Name}.");
        }
        catch (Exception fault) when (fault is IOException or JsonException)
        {
            throw new InvalidDataException($"{file} cannot be read: {fault.Message}", fault);
        }
    }
}

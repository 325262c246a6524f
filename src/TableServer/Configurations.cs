using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lumora.TableServer;

/// <summary>The named configurations that the client downloads: rooms, rules, shop, texts. Each is a list of rows.</summary>
public sealed class Configurations
{
    /// <summary>All names the client asks for; it waits until it has every one of them.</summary>
    public static readonly IReadOnlyList<string> Names =
    [
        "home_config", "shop_config", "app_shop_config", "app_function", "app_activity", "app_activity_center",
        "friend_rule_config", "fan_config", "tips_config", "gold_rule_config", "crazy_fan_config", "relief_item_config",
        "item_config", "cloth_config", "gameString", "festival_award_config", "game_rule_config", "card_helper",
        "noble_level_config", "noble_privilege_config", "app_recharge_items", "pray_emotion", "common_activity_config",
        "shop_anti_cheat_config",
    ];

    readonly Dictionary<string, JsonArray> rows = [];

    public static Configurations Read(string folder)
    {
        var configurations = new Configurations();
        foreach (var name in Names)
        {
            var file = Path.Combine(folder, name + ".json");
            try
            {
                configurations.rows[name] = JsonNode.Parse(File.ReadAllText(file))!.AsArray();
            }
            catch (Exception fault) when (fault is IOException or JsonException or InvalidOperationException)
            {
                throw new InvalidDataException($"{file} must hold a list of rows: {fault.Message}", fault);
            }
        }
        return configurations;
    }

    /// <summary>The rows of a configuration; none when the name is unknown.</summary>
    public JsonArray? Find(string name) => rows.GetValueOrDefault(name);

    public JsonArray this[string name] => rows[name];

    internal void Replace(string name, JsonArray content) => rows[name] = content;
}

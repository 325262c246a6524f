namespace Lumora.Client.TableUi;

/// <summary>The entries of "common_activity_config" that steer the location check.</summary>
static class LocationConfig
{
    public const int TestPopUp = 21,
        MapDisplay = 88,
        Reporting = 94,
        GreenIcon = 98;

    /// <summary>Calls back with an entry (null if missing) once the configuration has loaded, unless the owner was destroyed.</summary>
    public static void Fetch(Component owner, int id, Action<JsonNode?> use) =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.CommonActivityConfig,
            _ =>
            {
                if (owner.IsAlive())
                    use(ConfigCenter.Instance.GetConfigByNameId(ConfigConst.CommonActivityConfig, id));
            }
        );

    /// <summary>An entry's "data" is a JSON text.</summary>
    public static JsonNode? DataOf(JsonNode? entry) => Json.Parse(entry.Text("data"));
}

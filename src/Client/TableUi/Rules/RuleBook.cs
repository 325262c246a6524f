namespace Lumora.Client.TableUi;

/// <summary>The entries of the rule pages: from the server's configuration, or from the built-in text for a type that it leaves out.</summary>
sealed class RuleBook
{
    public const int Title = 0,
        Paragraph = 1,
        Tiles = 2,
        FriendPage = 4;

    JsonNode? builtIn,
        indexed;
    ILookup<int, JsonNode>? byType;

    JsonNode? BuiltIn =>
        builtIn ??= Json.Parse(
            Json.Parse(File.ReadAllText(Path.Combine(Stage.Current.Host.AssetsFolder, "config", "ruleData.json"))).Text("friendconfig")
        );

    /// <summary>Loads the server's configuration, once per run.</summary>
    public static void Load(Action loaded)
    {
        if (PlayerInfoMgr.Instance.gameRuleConfig == null)
            ConfigCenter.Instance.GetConfigByName(
                ConfigConst.GameRuleConfig,
                text =>
                {
                    PlayerInfoMgr.Instance.gameRuleConfig = Json.Parse(text).Get("data") ?? new JsonArray();
                    loaded();
                }
            );
    }

    /// <summary>The entries of one page in order; a tile row's data lists tile kinds.</summary>
    public IEnumerable<(int Key, string Data)> Page(int type, int subTab)
    {
        var served = type > 0 ? Served(type) : [];
        return served.Count > 0 ? InitWithConfig(served, subTab) : InitWithRuleData(type, subTab);
    }

    public bool HasFriend(int type) => Page(type, FriendPage).Any();

    /// <summary>The server's entries of a type. Copies are read, because a JSON object that was once read takes eight times the memory.</summary>
    List<JsonNode> Served(int type)
    {
        var config = PlayerInfoMgr.Instance.gameRuleConfig;
        if (byType == null || config != indexed)
            (indexed, byType) = (config, config.Items().ToLookup(entry => entry.DeepClone().Int("tab")));
        return [.. byType[type].Select(entry => entry.DeepClone())];
    }

    static IEnumerable<(int Key, string Data)> InitWithConfig(List<JsonNode> served, int subTab) =>
        served.Where(entry => entry.Int("subTab") == subTab).Select(entry => (entry.Int("key"), entry.Text("data")));

    IEnumerable<(int Key, string Data)> InitWithRuleData(int type, int subTab) =>
        BuiltIn
            .Get($"{type}")
            .Items($"{subTab}")
            .Select(entry =>
                (entry.Int("key"), entry.Int("key") == Tiles ? ExampleHands.Of((RuleFanType)entry.Int("data")) : entry.Text("data"))
            );
}

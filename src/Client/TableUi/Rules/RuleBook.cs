namespace Lumora.Client.TableUi;

/// <summary>The entries of the rule pages: from the server's configuration, or from the built-in text for a type that it leaves out.</summary>
sealed class RuleBook
{
    public const int Title = 0,
        Paragraph = 1,
        Tiles = 2,
        FriendPage = 4;

    JsonNode? builtIn;

    JsonNode? BuiltIn =>
        builtIn ??= Json.Parse(
            Json.Parse(File.ReadAllText(Path.Combine(Stage.Current.Host.AssetsFolder, "config", "ruleData.json"))).Text("friendconfig")
        );

    /// <summary>The entries of one page in order; a tile row's data lists tile kinds.</summary>
    public IEnumerable<(int Key, string Data)> Page(int type, int subTab)
    {
        var served = PlayerInfoMgr.Instance.gameRuleConfig.Items().Where(entry => type > 0 && entry.Int("tab") == type).ToList();
        return served.Count > 0 ? InitWithConfig(served, subTab) : InitWithRuleData(type, subTab);
    }

    public bool HasFriend(int type) => Page(type, FriendPage).Any();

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

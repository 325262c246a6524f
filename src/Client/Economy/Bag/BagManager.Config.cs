namespace Lumora.Client.Economy;

/// <summary>The configuration that describes the item cards.</summary>
public sealed partial class BagManager
{
    JsonObject? itemCfg;

    public void ReqConfig(Action? action = null) =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ItemConfig,
            _ =>
            {
                KeepConfig(ConfigCenter.Instance.GetConfig(ConfigConst.ItemConfig));
                action?.Invoke();
            }
        );

    /// <param name="answer">The configuration as the server sends it.</param>
    public void KeepConfig(JsonNode? answer) => SetLocalItemCfg(new() { ["itemConfig"] = answer.Get("data")?.DeepClone() });

    /// <summary>Stores the item configuration and adds an entry for the round card.</summary>
    public void SetLocalItemCfg(JsonObject cfg)
    {
        itemCfg = cfg;
        if (cfg.Get("itemConfig") is JsonArray entries && GetItemCfgById(RoundCardId) == null)
            entries.Add(
                new JsonObject
                {
                    ["itemId"] = RoundCardId,
                    ["info"] = "好友房对局自动使用，一张卡可以提供一大局的超级防作弊保护\n可在好友房防作弊功能中购买",
                    ["desc"] = "防作弊卡",
                    ["icon"] = "item_gps",
                }
            );
    }

    public JsonNode? GetLocalItemCfg() => itemCfg;

    public bool HasGetData() => itemCfg != null;

    public JsonNode? GetItemCfgById(int id) => EntriesOf(id).FirstOrDefault();

    [CalledByPatches]
    public string GetItemIcon(int itemId) => EntriesOf(itemId).LastOrDefault(entry => entry.Has("icon")).Text("icon");

    /// <summary>Whether an item card is offered to this player; "open" is the share of players, in tenths.</summary>
    public bool CheckItemShow(JsonNode? entry) =>
        (RewardType)entry.Int("itemId") is >= RewardType.ItemMsk and <= RewardType.ItemCtk
        && entry.Has("open")
        && GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [entry.Int("open")], true);

    public bool CheckItemShowByID(int itemId) => CheckItemShow(GetItemCfgById(itemId));

    IEnumerable<JsonNode> EntriesOf(int itemId) =>
        itemCfg.Items("itemConfig").Where(entry => entry.Has("itemId") && entry.Int("itemId") == itemId);
}

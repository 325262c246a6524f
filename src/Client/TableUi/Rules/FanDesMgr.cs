using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The server's table of patterns for the crazy types: names, multipliers, and whose animation plays first.</summary>
public sealed class FanDesMgr : Singleton<FanDesMgr>
{
    /// <summary>The place of a capped win's effect while patterns have none.</summary>
    const int LOWEST_PRIORITY = 100;

    /// <summary>Behind all others.</summary>
    const int NoPriority = 9999;

    readonly Dictionary<int, JsonNode> entries = [];
    readonly Dictionary<int, string> fanMap = [];
    readonly Dictionary<int, int> fanPlayPriorityMap = [];
    bool loaded;

    /// <summary>Loads the table, once per run.</summary>
    public void InitFanDes()
    {
        if (!loaded)
            ConfigCenter.Instance.GetConfigByName(ConfigConst.CrazyFanConfig, text => Load(Json.Parse(text)));
    }

    public string GetFanDesById(int fanId) => fanMap.GetValueOrDefault(fanId, "");

    public JsonNode? GetFanCfgById(int fanId) => entries.GetValueOrDefault(fanId);

    /// <summary>What it is worth in the room's game; 0 outside the two types with wild flowers.</summary>
    public int GetFanMultiById(int fanId) =>
        (GameType?)Model?.homeInfo?.Category switch
        {
            GameType.TYPE_CRAZYMJ => GetFanCfgById(fanId).Int("pointInGoldCrazy"),
            GameType.TYPE_CRAZYMJ_BUXIPAI => GetFanCfgById(fanId).Int("pointInGoldCrazyV2"),
            _ => 0,
        };

    /// <summary>The lowest plays first.</summary>
    public int GetFanPlayPriorityById(int fanId) => fanPlayPriorityMap.GetValueOrDefault(fanId, NoPriority);

    /// <summary>The priority of the effect for a capped win.</summary>
    public int GetFengdingPriority() =>
        Room?.goldRule is not { } rule ? NoPriority
        : DisplayManager.ShowFanAnim() ? rule.maxWinPriority
        : LOWEST_PRIORITY;

    void Load(JsonNode? crazyFanConfig)
    {
        loaded = true;
        JsonNode[] fans = [.. crazyFanConfig.Items("data").Where(fan => fan.Int("id") > 0)];
        foreach (var fan in fans)
            entries.TryAdd(fan.Int("id"), fan);
        InitFanMap(fans);
        InitFanPlayPriorityMap(fans);
    }

    void InitFanMap(JsonNode[] fans)
    {
        foreach (var fan in fans)
            if (fan.Text("name") is { Length: > 0 } name)
                fanMap.TryAdd(fan.Int("id"), name);
    }

    void InitFanPlayPriorityMap(JsonNode[] fans)
    {
        fanPlayPriorityMap.Clear();
        foreach (var fan in fans)
            if (fan.Int("playPriority") is > 0 and var priority)
                fanPlayPriorityMap.TryAdd(fan.Int("id"), priority);
    }
}

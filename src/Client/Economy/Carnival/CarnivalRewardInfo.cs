namespace Lumora.Client.Economy;

/// <summary>One prize level of a period: which prize, and how many of it are drawn.</summary>
public sealed class CarnivalRewardInfo
{
    /// <summary>The prize's id.</summary>
    public int id;

    /// <summary>From 1, the best.</summary>
    public int lv;
    public int count;

    [CalledByPatches]
    public int target;

    /// <summary>The prize; null when the server has not described it.</summary>
    public CarnivalRewardConfig? config;

    /// <summary>Levels 1 to 3 are the big prizes, all others the luck prizes.</summary>
    public bool IsBig => lv < 4;

    public static CarnivalRewardInfo Read(JsonNode level, List<CarnivalRewardConfig> items) =>
        new()
        {
            id = level.Int("id"),
            lv = level.Int("lv"),
            count = level.Int("count"),
            target = level.Int("target"),
            config = items.Find(item => item.id == level.Int("id")),
        };
}

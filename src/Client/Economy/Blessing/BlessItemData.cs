namespace Lumora.Client.Economy;

/// <summary>A blessing, with the player's use count and free uses, which decide its price.</summary>
public sealed class BlessItemData(JsonNode? config)
{
    public readonly int id = config.Int("id");
    public int useNum,
        serverFreeNum;

    /// <summary>The configuration gives one free use a day.</summary>
    readonly bool firstFree = config.Int("firstFree") > 0;

    /// <summary>Today's free use is spent.</summary>
    public bool isUsed;

    /// <summary>Price tiers parsed from "unit:threshold,…"; malformed pairs are skipped.</summary>
    readonly List<(int Unit, int UpTo)> tiers =
    [
        .. config
            .Text("price")
            .Split(',')
            .Select(tier => tier.Split(':'))
            .Where(pair => pair.Length == 2 && pair.All(number => int.TryParse(number, out _)))
            .Select(pair => (int.Parse(pair[0]), int.Parse(pair[1]))),
    ];

    /// <summary>The server's last answer about the player's blessings.</summary>
    public static Res_Home_PlayerPrayInfo? curInfo => BlessMgr.Instance.LastInfo;

    public string imgName => $"pray_item_{id}";
    public string tagName => $"pray_flag_{id}";
    public bool HasPrice => tiers.Count > 0;

    public int GetFreeNum() => serverFreeNum + (firstFree && !isUsed ? 1 : 0);

    public bool CheckFree(int num) => GetFreeNum() >= num;

    /// <summary>Blessings beyond the free uses are all charged at the tier of the current use count.</summary>
    public int GetPrice(int num) =>
        CheckFree(num) ? 0 : (num - GetFreeNum()) * tiers.FirstOrDefault(tier => tier.UpTo > useNum, tiers[^1]).Unit;
}

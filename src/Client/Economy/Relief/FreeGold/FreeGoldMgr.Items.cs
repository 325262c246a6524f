namespace Lumora.Client.Economy;

// The records of the daily offers.
public sealed partial class FreeGoldMgr
{
    /// <summary>An offer as the server describes it.</summary>
    public sealed class FreeGoldConfigItem(JsonNode? entry)
    {
        public const int CoinPack = 3,
            FreeCoins = 7,
            FreeBeans = 8,
            BeanPack = 30;

        public readonly JsonNode? Entry = entry;
        public readonly int id = entry.Int("id"),
            type = entry.Int("type"),
            price = entry.Int("price"),
            appDailyLimit = entry.Int("appDailyLimit"),
            appProductid = entry.Int("appProductid");
        public readonly long awardNum = entry.Long("awardNum");

        /// <summary>The decimal digit of the day's recharge record that counts this pack; 1 is the units digit.</summary>
        public readonly int slotIndex = entry.Int("slotIndex");

        public bool IsFree => type is FreeCoins or FreeBeans;
        public bool IsBean => type is FreeBeans or BeanPack;
        public bool IsPack => type is CoinPack or BeanPack;
    }

    /// <summary>An offer and how often the player has taken it today.</summary>
    public sealed class FreeGoldItem(FreeGoldConfigItem cfg)
    {
        public readonly FreeGoldConfigItem cfg = cfg;
        public int buyNum;

        public int Left => Math.Max(0, cfg.appDailyLimit - buyNum);
    }
}

namespace Protocol;

/// <summary>Currencies and items, by the numbers that configurations and rewards name them with.</summary>
public enum RewardType
{
    None = 0,
    Coin = 10001,
    Diamond = 10002,
    Ticket = 10010,
    Bean = 10012,

    /// <summary>The no-lose card.</summary>
    ItemMsk = 130001,

    /// <summary>The double card.</summary>
    ItemFbk = 130002,

    /// <summary>The tile counter, by days and by rounds.</summary>
    ItemJpqt = 130003,
    ItemJpqj = 130004,

    /// <summary>The ready-hand check card.</summary>
    ItemCtk = 130005,
    ItemCloth = 200000,
}

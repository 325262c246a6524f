namespace Protocol;

/// <summary>How a row of the shop is paid, its "costType".</summary>
public enum ShopItemCostType
{
    Diamond = 1,

    /// <summary>Real money.</summary>
    RMB,
    Share,
    Video,
    Ticket,

    /// <summary>Coins.</summary>
    Gold,
}

namespace Lumora.Client.Economy;

/// <summary>What a row of the shop sells, and for which currency.</summary>
public enum ShopItemType
{
    /// <summary>Coins for diamonds.</summary>
    Coin = 1,
    Diamond = 3,
    Discount = 4,

    /// <summary>Premium currency for real money.</summary>
    Ticket = 5,
    ScmjDiamond = 6,
    GoldDiamond = 8,

    /// <summary>Coins for premium currency.</summary>
    GoldTicket = 11,

    /// <summary>Beans for premium currency.</summary>
    GoldenBeanFromClb = 14,

    /// <summary>Beans for coins.</summary>
    GoldenBeanFromGold = 15,
}

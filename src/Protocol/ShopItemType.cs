namespace Protocol;

/// <summary>The "type" of a row of shop_config.json. <see cref="ShopOffer"/> tells what each type sells.</summary>
public enum ShopItemType
{
    Coin = 1,
    Diamond = 3,
    Discount = 4,
    Ticket = 5,
    ScmjDiamond = 6,
    GoldDiamond = 8,
    GoldTicket = 11,
    GoldenBeanFromClb = 14,
    GoldenBeanFromGold = 15,
}

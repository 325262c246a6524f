namespace Protocol;

/// <summary>What the shop's rows of one type sell, for which currency, and in which tab. No tab: they are not listed.</summary>
public sealed record ShopOffer(ShopItemType Type, RewardType Goods, ShopItemCostType Payment, ShopTabIndex? Tab)
{
    static readonly Dictionary<int, ShopOffer> byType = new ShopOffer[]
    {
        new(ShopItemType.Ticket, RewardType.Ticket, ShopItemCostType.RMB, ShopTabIndex.Ticket),
        new(ShopItemType.GoldTicket, RewardType.Coin, ShopItemCostType.Ticket, ShopTabIndex.Gold),
        new(ShopItemType.GoldenBeanFromClb, RewardType.Bean, ShopItemCostType.Ticket, ShopTabIndex.Bean),
        new(ShopItemType.GoldenBeanFromGold, RewardType.Bean, ShopItemCostType.Gold, ShopTabIndex.Bean),
        new(ShopItemType.Coin, RewardType.Coin, ShopItemCostType.Diamond, ShopTabIndex.Exchange),
        new(ShopItemType.Diamond, RewardType.Diamond, ShopItemCostType.RMB, Tab: null),
    }.ToDictionary(offer => (int)offer.Type);

    /// <summary>Noble players get several times what they buy with premium currency.</summary>
    public bool IsMultipliedByNobles => Payment == ShopItemCostType.Ticket;

    /// <param name="type">The row's "type".</param>
    public static ShopOffer? Of(int type) => byType.GetValueOrDefault(type);
}

namespace Protocol;

/// <summary>The tabs of the shop, in their order.</summary>
public enum ShopTabIndex
{
    Ticket,
    Gold,
    Bean,
    Exchange,
}

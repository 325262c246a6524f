namespace Lumora.Client.Economy;

/// <summary>What an order bought, kept under its id until the payment is reported: windows close and clear their own records meanwhile.</summary>
/// <param name="Product">The configuration entry, for orders that were made from one.</param>
/// <param name="FreeGoldId">The free-coin offer, or 0.</param>
/// <param name="ShopId">The shop's premium-currency product, or empty.</param>
sealed record PendingOrder(AppShopVO? Item, RechargeItem? Recharge, JsonNode? Product, int FreeGoldId, string ShopId, int Tickets);

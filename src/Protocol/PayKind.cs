namespace Protocol;

/// <summary>The kinds of real-money products, as a product's "type" and the first part of an order's "pType" name them.</summary>
public static class PayKind
{
    public const int FreeCoinPack = 2,
        ShopItem = 4,
        NoLoseOrDouble = 5,
        Tickets = 10,
        NoLose = 21,
        Double = 22,
        GiftPack = 23,
        OneYuanPack = 24,
        FirePower = 25,
        CoinRevive = 26,
        CoinPack = 27,
        BeanPack = 28,
        BeanRevive = 29,
        FreeGoldPack = 30,
        RechargeAndExchange = 33;
}

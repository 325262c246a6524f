namespace Lumora.Client.Economy;

/// <summary>A product that is sold for real money.</summary>
public sealed class AppShopVO
{
    /// <summary>The game's id of the product; the store knows it as <see cref="AppProductId"/>.</summary>
    public int ProductId;
    public int AppProductId;

    /// <summary>One of <see cref="PayKind"/>.</summary>
    public int Type;

    /// <summary>The coins or beans that it gives.</summary>
    public long Num;

    /// <summary>Premium currency or diamonds on top.</summary>
    public int Extra;

    /// <summary>The bonus of a first purchase.</summary>
    public long FirstExtra;

    /// <summary>Prices in yuan.</summary>
    public int Cost,
        VipCost;
    public int CostType;

    /// <summary>The level at which a fire-power pack keeps the coins.</summary>
    public int CheckValue;

    /// <summary>The premium currency that a pack for a player short of coins is worth.</summary>
    public int AppTips;
    public int ShowInMarket;

    public static AppShopVO From(JsonNode? json)
    {
        var product = new AppShopVO();
        product.InitData(json);
        return product;
    }

    /// <summary>A missing key leaves its field unchanged.</summary>
    public void InitData(JsonNode? json)
    {
        ProductId = json.Int("productId", ProductId);
        Type = json.Int("type", Type);
        Num = json.Long("num", Num);
        Extra = json.Int("extra", Extra);
        CostType = json.Int("costType", CostType);
        Cost = json.Int("cost", Cost);
        VipCost = json.Int("vipCost", VipCost);
        FirstExtra = json.Long("firstExtra", FirstExtra);
        AppProductId = json.Int("appProductid", AppProductId);
        CheckValue = json.Int("checkValue", CheckValue);
        AppTips = json.Int("appTips", AppTips);
        ShowInMarket = json.Int("showInMarket", ShowInMarket);
    }
}

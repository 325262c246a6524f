namespace Lumora.Client.Economy;

/// <summary>The exchange of premium currency for coins or beans, as the relief windows offer it.</summary>
public static class TicketOffer
{
    const int FirstPack = 16001,
        LastPack = 16999;

    /// <summary>What one unit of premium currency buys, before any noble multiplier.</summary>
    public static long Unit(bool beans) => (long)(beans ? ExchangeRation.金豆 : ExchangeRation.金币) / (long)ExchangeRation.翠岭币;

    /// <summary>The first recharge pack of the configuration, which lists the cheapest first, that holds so much premium currency.</summary>
    public static JsonNode? PackFor(JsonNode? packs, long price) =>
        packs.Items("data").FirstOrDefault(pack => pack.Int("productId") is >= FirstPack and <= LastPack && pack.Long("ticket") >= price);

    public static string Name(bool beans) => beans ? "金豆" : "金币";

    /// <summary>The smallest price that buys at least this amount.</summary>
    public static long Price(long amount, bool beans, int multiple)
    {
        var each = Unit(beans) * multiple;
        return (amount + each - 1) / each;
    }

    /// <summary>Applies the balances from an exchange's answer and shows the result.</summary>
    public static bool Book(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) != 0 || answer.Get("data") is not JsonObject data)
            return false;
        GameUtils.ToastTips("兑换成功");
        Wallet.Current.SetFromExchange(data);
        return true;
    }

    /// <summary>The order of a recharge pack of which <paramref name="price"/> is exchanged at once.</summary>
    public static RechargeItem Recharge(JsonNode pack, RechargeScene scene, long price, long amount)
    {
        var item = new RechargeItem();
        item.InitData(pack);
        item.scene = scene;
        item.exVal = (int)price;
        item.Num = amount;
        return item;
    }
}

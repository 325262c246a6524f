namespace Lumora.Client.Economy;

/// <summary>Works out which of the game's products a store purchase stands for: the store sells one product for each price.</summary>
public sealed partial class PurchaseManager
{
    const int FirstAppShopId = 16001,
        LastAppShopId = 17000,
        FallbackProductId = 21001;

    /// <summary>Products that only other servers sell. They verify them as a kind of payment of their own.</summary>
    const int FirstForeignId = 15001,
        LastForeignId = 15008,
        ForeignKind = 3;

    /// <summary>Stands for the product when the currency that is bought is to be exchanged for coins at once.</summary>
    internal const int AutoExchangeBuyType = 6;

    /// <summary>What the server is told about a store purchase; -1 is left out.</summary>
    public sealed record Terms(int StoreId, int BuyType = -1, int PType = -1, int Scene = -1, int ExVal = -1, int ServerId = -1);

    /// <summary>
    /// Works out the terms, and uses up <see cref="GameUtils.AutoExchange"/>. False while a configuration is being fetched; the queue is
    /// checked again when it has arrived.
    /// </summary>
    public bool SetBuyTypeAndPType(string pack, string param, out Terms terms)
    {
        var sId = int.TryParse(pack[(pack.LastIndexOf('.') + 1)..], out var number) ? number : 0;
        terms = new(sId);
        if (QuickStartNewMgr.Instance is { shopId: >= 1, appShopId: >= 1 and var appShopId })
            terms = terms with { BuyType = appShopId };
        else if (GameUtils.AutoExchange)
        {
            GameUtils.AutoExchange = false;
            terms = terms with { BuyType = AutoExchangeBuyType };
        }
        else if (sId is >= FreeGoldMgr.FirstCoinPack and <= FreeGoldMgr.LastCoinPack)
            return SetFreeGoldTerms(PayKind.FreeCoinPack, ref terms);
        else if (sId is >= FirstForeignId and <= LastForeignId)
            terms = terms with { PType = ForeignKind };
        else if (sId is >= FirstAppShopId and <= LastAppShopId)
            return SetAppShopTerms(param, ref terms);
        return true;
    }

    /// <summary>The product in the text that goes with a purchase, "player_product_…"; 0 when it was another player's.</summary>
    internal static int ProductOf(string param) =>
        param.Split('_') is [var uid, var product, ..] && uid == $"{GameContext.Uid}" && int.TryParse(product, out var id) ? id : 0;

    bool SetAppShopTerms(string param, ref Terms terms)
    {
        var productId = GameUtils.GetPorductId($"{terms.StoreId}");
        if (productId == 0)
            productId = ProductOf(param);
        if (productId == 0)
            productId = FallbackProductId;
        var entries = ConfigCenter.Instance.GetConfig(ConfigConst.AppShopConfig).Items("data");
        if (entries.LastOrDefault(row => row.Int("productId") == productId) is { } entry)
            terms = terms with
            {
                BuyType = productId,
                PType = PayResults.IsNoLoseOrDouble(entry) ? PayKind.NoLoseOrDouble : entry.Int("type"),
            };
        if (PayUtils.CommonPayInfo2 is { } recharge)
            terms = new(terms.StoreId, recharge.ProductId, recharge.ptype, (int)recharge.scene, recharge.exVal, recharge.ServerID);
        return PayUtils.CommonPayInfo?.Type != PayKind.FreeGoldPack || SetFreeGoldTerms(PayKind.FreeGoldPack, ref terms);
    }

    bool SetFreeGoldTerms(int kind, ref Terms terms)
    {
        if (!App.FreeGoldMgr.HasConfig)
        {
            App.FreeGoldMgr.GetConfig(CheckVerifyPurcahse);
            return false;
        }
        terms = terms with { PType = kind, BuyType = App.FreeGoldMgr.GetPorductId(terms.StoreId) };
        return true;
    }
}

/*
 * Orders a daily pack for money and closes the purchase when its outcome is known.
 * BuyFreeGoldAward records the pack in productId and appProductId, then sends beans through
 * PayUtils.CommonPay and coins through OrderCoins, which picks the order by platform. BuySuccess
 * and BuyFail both end in EndPurchase, which reports from appProductId, so the field must keep its
 * value until then.
 */
namespace Lumora.Client.Economy;

// Buys the packs for money.
public sealed partial class FreeGoldMgr
{
    /// <summary>The store ids of the coin packs, from the cheapest.</summary>
    public const int FirstCoinPack = 14001,
        LastCoinPack = 14006;

    /// <summary>The store ids of the bean packs that analytics know, from the cheapest.</summary>
    static readonly int[] ReportedBeanPacks = [16001, 16003, 16006, 16012, 16025, 16098];

    /// <summary>The offer that is being paid and its store id; 0 when there is none.</summary>
    public int productId,
        appProductId;

    public void BuyFreeGoldAward(FreeGoldItem info)
    {
        // An offer without its server entry cannot be ordered; leaving here keeps the recorded ids
        // untouched.
        if (info.cfg is not { Entry: { } entry } pack)
            return;
        productId = pack.id;
        appProductId = pack.appProductid;
        if (pack.IsBean)
        {
            if (PayUtils.Table is { } table)
                table.ProductInfo = entry;
            var product = AppShopVO.From(entry);
            // These three values replace whatever From took from the entry.
            product.ProductId = pack.id;
            product.Num = pack.awardNum;
            product.Cost = pack.price;
            PayUtils.CommonPay(product);
        }
        else
            OrderCoins(pack, entry);
        var purchase = PurchaseManager.Instance;
        // Every scene other than the hall is reported as a table.
        purchase.firstBuyScene =
            App.SceneController.GetCurSceneKey() == SceneConst.Hall ? FirstBuyScene.FreeGoldInLobby : FirstBuyScene.FreeGoldAtTable;
        purchase.firstBuyPrice = pack.price;
        purchase.firstBuyId = pack.appProductid;
    }

    static void OrderCoins(FreeGoldConfigItem pack, JsonNode entry)
    {
        TAUtils.Recharge_click(pack.id, pack.price, PayKind.FreeCoinPack, -1);
        switch (App.DeviceManager.GetRunningPlatform())
        {
            case RunningPlatform.Android:
                GameUtils.product = entry;
                PayUtils.SendProductOrder(
                    entry,
                    pack.appProductid,
                    "金币",
                    pack.price,
                    PayUtils.PayType(PayKind.FreeCoinPack, $"{pack.id}")
                );
                GameUtils.ToastTips(PayUtils.Paying);
                break;
            case RunningPlatform.Ios:
                QuickStartNewMgr.Instance.shopId = 0;
                QuickStartNewMgr.Instance.appShopId = 0;
                GameUtils.AutoExchange = false;
                PayUtils.SendStoreOrder(
                    PayKind.FreeCoinPack,
                    pack.appProductid,
                    App.ViewManager.IsShow(ViewConst.GameUI) ? $"{TableNow.Room?.category}" : ""
                );
                break;
        }
    }

    public void BuySuccess() => EndPurchase(paid: true);

    public void BuyFail() => EndPurchase(paid: false);

    void EndPurchase(bool paid)
    {
        // The bean ids lie above the coin ids, so the first bean id separates them. Coin pack
        // 14003 gives position 2, and so does bean pack 16006, by its place in the list; a bean id
        // missing there gives -1.
        var beans = appProductId >= ReportedBeanPacks[0];
        var pack = beans ? Array.IndexOf(ReportedBeanPacks, appProductId) : appProductId - FirstCoinPack;
        Statistic.FreeCoinsBought(beans, pack, paid);
        productId = 0;
        appProductId = 0;
        // Asked after a failure too, so the counts come from the server and are not raised here.
        GetFreeGoldInfo();
    }
}

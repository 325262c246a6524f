namespace Lumora.Client.Economy;

/// <summary>Purchases through the iPhone's store: queues the receipts that it reports and has the server verify them one at a time.</summary>
public sealed partial class PurchaseManager : MonoSingleton<PurchaseManager>
{
    readonly List<JsonObject> purchaseArray = [];
    JsonObject? curPurchase;

    /// <summary>The purchase that analytics report if it is the player's first: where it began, its product and its price in yuan.</summary>
    [SetByCode]
    public int firstBuyScene,
        firstBuyId,
        firstBuyPrice;

    public override void Init()
    {
        App.MessageCenter.AddListener(HttpMsg.HttpIosPurchaseCallBack, OnIosPurchaseCallback);
    }

    public bool HasFirstPurchaseData() => firstBuyId != 0;

    public void ClearFirstPurchaseData() => (firstBuyScene, firstBuyId, firstBuyPrice) = (0, 0, 0);

    public void LogFirstPurchaseData() => Log.Debug($"first purchase: scene {firstBuyScene}, id {firstBuyId}, price {firstBuyPrice}");

    // ---- to the store ----

    public void StoreBuy(string productId, string param)
    {
        // The store may report the purchase only after a restart, when nothing else remembers the product.
        if (param != "")
            KeychainManager.Instance.SetData(KeychainKey.PURCHASE_ITEMINFO + productId, param);
        IosPurchase(GetStorePuchaseId(productId), param);
    }

    public string GetStorePuchaseId(string id)
    {
        var settings = Stage.Single<ClientSettings>();
        return $"{(GlobalConst.Env == EnvName.GameOuter ? settings.OuterTestBundleId : settings.BundleId)}.shop.{id}";
    }

    public void IosPurchase(string id, string param) => PlatformUtils.NativePurchase(id, param);

    /// <summary>For developers: finishes every queued transaction without verifying it.</summary>
    public void IosClearPurchaseArray()
    {
        foreach (var purchase in purchaseArray)
            PlatformUtils.NativePurchaseEnd(purchase.Text("id"));
        curPurchase = null;
        purchaseArray.Clear();
    }

    // ---- from the store ----

    /// <param name="json">{"id": transaction, "pack": store product, "receipt", "param"}</param>
    [CalledByPatches]
    public void IosPuchaseSuccess(string json)
    {
        App.MessageCenter.Dispatch(EventConst.IosPaySuccess);
        IosPurchaseCallback(json);
        var purchase = Json.Parse(json);
        Statistic.IosPaySuccessEvent(
            $"{GameContext.Uid}",
            "收到支付成功回调",
            purchase.Text("id"),
            purchase.Text("param"),
            purchase.Text("pack")
        );
    }

    public void IosPurchaseCallback(string json)
    {
        if (Json.Parse(json) is not JsonObject purchase)
            return;
        purchaseArray.Add(purchase);
        CheckVerifyPurcahse();
    }

    // ---- verification ----

    /// <summary>Sends the newest queued receipt to the server, unless one is on its way.</summary>
    public void CheckVerifyPurcahse()
    {
        if (curPurchase != null)
            return;
        PayResults.CloseOffers();
        if (purchaseArray is not [.., var purchase])
            return;
        ConfigCenter.Instance.GetConfigByName(ConfigConst.AppShopConfig, _ => Verify(purchase));
    }

    public void OnVerifyPuchaseError() => VerifyNext();

    void Verify(JsonObject purchase)
    {
        // Several checks may have waited for the same configuration.
        if (curPurchase != null || !purchaseArray.Contains(purchase))
            return;
        if (!SetBuyTypeAndPType(purchase.Text("pack"), purchase.Text("param"), out var terms))
            return;
        curPurchase = purchase;
        purchaseArray.Remove(purchase);
        MahjongHttpCmd.IosPurchaseCallback(
            purchase.Text("id"),
            purchase.Text("pack"),
            purchase.Text("receipt"),
            terms.PType,
            terms.BuyType,
            terms.Scene,
            terms.ExVal,
            terms.ServerId
        );
        Statistic.FirstTimeBuy();
    }

    void VerifyNext()
    {
        curPurchase = null;
        CheckVerifyPurcahse();
    }

    /// <summary>Every balance comes from the server's answer; nothing is added here.</summary>
    void OnIosPurchaseCallback(object? msg)
    {
        var answer = Json.Parse(msg);
        if (answer.Int("code", -1) == 0 && answer.Object("data") is { } data && data.Has("userInfo") && data.Has("payret"))
        {
            if (data.Items("payret").Any(entry => entry is JsonObject { Count: > 0 }))
                GameUtils.ToastTips("购买成功");
            var login = PlayerInfoMgr.Instance.loginData;
            login.userInfo.SetUserInfoFromServerData(data.Get("userInfo"));
            login.wallet.Set(RewardType.Bean, data.Long("bean", login.bean));
            if (data.Has("userBag"))
            {
                login.userBag.SetUserInfoFromServerData(data.Get("userBag"));
                PayResults.FinishTicketPurchase();
            }
            if (curPurchase is { } purchase)
            {
                PlatformUtils.NativePurchaseEnd(purchase.Text("id"));
                ConfigCenter.Instance.GetConfigByName(ConfigConst.AppShopConfig, _ => Announce(purchase));
            }
            QuickStartNewMgr.Instance.OnGetGoldCb(0, RewardType.Coin, null);
            App.MessageCenter.Dispatch(EventConst.RECHARGE_COMPLETE);
        }
        VerifyNext();
    }

    void Announce(JsonObject purchase)
    {
        SetBuyTypeAndPType(purchase.Text("pack"), "", out var terms);
        if (terms.PType is PayKind.FreeCoinPack or PayKind.FreeGoldPack)
            App.FreeGoldMgr.BuySuccess();
        if (terms.PType == PayKind.NoLoseOrDouble)
            Statistic.RoundPackPaid();
        if (terms.StoreId is < FirstAppShopId or > LastAppShopId)
            return;
        if (PayUtils.CommonPayInfo is { } item)
            PayResults.Announce(item, eventFirst: true);
        if (PayUtils.CommonPayInfo2 is { } recharge)
            PayResults.Announce(recharge, eventFirst: true);
    }
}

namespace Lumora.Client.Economy;

/// <summary>Starts real-money purchases: an order to the Android host, or a purchase in the iPhone's store.</summary>
public static class PayUtils
{
    public const string Paying = "正在支付中...";

    /// <summary>On somebody else's server nothing can be paid for, so nothing may be offered for money there.</summary>
    public static bool CanPay => !Stage.Current.Single<ClientSettings>().IsRemote;

    /// <summary>The product of the last <see cref="CommonPay"/>; at most one of the two is set.</summary>
    public static AppShopVO? CommonPayInfo
    {
        get => State.Item;
        set => State.Item = value;
    }

    /// <summary>The request of the last <see cref="CommonPay2"/>.</summary>
    public static RechargeItem? CommonPayInfo2
    {
        get => State.Recharge;
        set => State.Recharge = value;
    }

    internal static GameModel? Table => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);

    static Orders State => Stage.Current.Single<Orders>();

    /// <summary>The coin room being played, if any.</summary>
    static BeanHomeDetail? Room => App.ViewManager.IsShow(ViewConst.GameUI) ? PlayerInfoMgr.Instance.curServerConfigInfo : null;

    public static void CommonPay(AppShopVO config)
    {
        DropEarlierRecords(config.Type);
        CommonPayInfo = config;
        TAUtils.Recharge_click(config.ProductId, config.Cost, config.Type, -1);
        Start(config.AppProductId, config.ProductId, "通用礼包", config.Cost, PayType(config.Type, $"{config.ProductId}"));
    }

    public static void CommonPay2(RechargeItem item)
    {
        DropEarlierRecords(item.payType);
        CommonPayInfo2 = item;
        TAUtils.Recharge_click(item.ProductId, item.Cost, item.payType, (int)item.scene);
        var pType = PayType(item.payType, $"{item.ProductId}", $"{(int)item.scene}", $"{item.exVal}");
        Start(item.ProductId, item.ProductId, item.Name, item.Cost, pType);
    }

    /// <summary>
    /// Sends an Android order for a configuration entry, which becomes the table model's product. For offers that build their own
    /// order; a free-coin offer sets <see cref="FreeGoldMgr.productId"/> first. It shows no tip.
    /// </summary>
    /// <param name="pType">See <see cref="PayType"/>.</param>
    public static void SendProductOrder(JsonNode product, int productId, string productName, int price, string pType)
    {
        DropEarlierRecords(int.TryParse(pType.Split('_')[0], out var kind) ? kind : 0);
        var order = MakeOrder(productId, productName, price, pType);
        if (Table is { } table)
        {
            table.ProductInfo = product;
            table.productJson = order;
        }
        Send(order);
    }

    /// <summary>The iPhone's form of <see cref="SendProductOrder"/>.</summary>
    /// <param name="param">Comes back from the store with the purchase.</param>
    public static void SendStoreOrder(int kind, int storeId, string param)
    {
        DropEarlierRecords(kind);
        PurchaseManager.Instance.StoreBuy($"{storeId}", param);
    }

    /// <summary>An order's "pType": kind, product, scene, exchange value, and at a coin table its server and game type.</summary>
    public static string PayType(int kind, string product, string scene = "", string exVal = "") =>
        $"{kind}_{product}_{scene}_{exVal}_{Room?.serverId}_{Room?.category}";

    public static JsonObject MakeOrder(int productId, string productName, int price, string pType)
    {
        var order = new JsonObject
        {
            ["orderId"] = GameUtils.GetRandomString(16, useNum: true, useLow: true, useUpp: true, useSpe: false, custom: ""),
            ["productId"] = productId,
            ["productName"] = productName,
            ["price"] = price,
            ["count"] = "1",
            ["uid"] = GameContext.Uid,
            ["nickname"] = PlayerInfoMgr.Instance.loginData.userInfo.nickname,
            ["lv"] = "1",
            ["balance"] = "1",
            ["serverName"] = "一区",
        };
        var path = GlobalConst.Env switch
        {
            EnvName.Prod => "/game/vmr/doz/pay-result",
            EnvName.GameOuter => "/gameouter/vmr/doz/pay-result",
            _ => null,
        };
        if (path != null)
            order["notifyUrl"] = Stage.Current.Single<ClientSettings>().PaymentNoticeHost + path;
        order["pType"] = pType;
        return order;
    }

    /// <summary>Forgets all orders at logout.</summary>
    public static void Clear()
    {
        DropEarlierRecords(0);
        State.Pending.Clear();
    }

    /// <summary>Restores the purchase records saved with the order. For an unknown id the last order's records stay.</summary>
    internal static void Recall(string orderId)
    {
        if (!State.Pending.Remove(orderId, out var order))
            return;
        CommonPayInfo = order.Item;
        CommonPayInfo2 = order.Recharge;
        App.FreeGoldMgr.productId = order.FreeGoldId;
        ShopWindow.ShopId = order.ShopId;
        ShopWindow.TicketTotalNum = order.Tickets;
        if (Table is { } table)
            table.ProductInfo = order.Product;
    }

    /// <summary>
    /// The host does not report cancelled payments, so an earlier order's records would be credited with this one. The shop and the
    /// free-coin offers set their records just before ordering; those are kept.
    /// </summary>
    /// <param name="kind">The new order's <see cref="PayKind"/>; 0 when there is none, which drops all.</param>
    static void DropEarlierRecords(int kind)
    {
        CommonPayInfo = null;
        CommonPayInfo2 = null;
        Table?.IosProductInfo = null;
        var freeGold = kind is PayKind.FreeCoinPack or PayKind.FreeGoldPack;
        if (!freeGold)
            App.FreeGoldMgr.productId = 0;
        // These orders add the coins that an entry into a match still expects, such as those of a relief whose answer was lost.
        if (freeGold || kind is PayKind.Tickets or PayKind.NoLoseOrDouble)
            QuickStartNewMgr.Instance.GetGoldNum = 0;
        if (kind == PayKind.Tickets)
            return;
        ShopWindow.ShopId = "";
        ShopWindow.TicketTotalNum = 0;
        if (!freeGold && Table is { } table)
            table.ProductInfo = null;
    }

    static void Start(int storeId, int productId, string name, int price, string pType)
    {
        switch (App.DeviceManager.GetRunningPlatform())
        {
            case RunningPlatform.Android:
                Send(MakeOrder(storeId, name, price, pType));
                break;
            case RunningPlatform.Ios:
                PurchaseManager.Instance.StoreBuy($"{storeId}", $"{GameContext.Uid}_{productId}_{Room?.category}");
                break;
        }
        GameUtils.ToastTips(Paying);
    }

    static void Send(JsonObject order)
    {
        State.Pending[order.Text("orderId")] = new(
            CommonPayInfo,
            CommonPayInfo2,
            Table?.ProductInfo,
            App.FreeGoldMgr.productId,
            ShopWindow.ShopId,
            ShopWindow.TicketTotalNum
        );
        Android.SendToJava(AndroidType.Pay, order);
    }

    sealed class Orders
    {
        public readonly Dictionary<string, PendingOrder> Pending = [];
        public AppShopVO? Item;
        public RechargeItem? Recharge;
    }
}

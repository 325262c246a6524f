using static Lumora.Client.Helpers.GameUtils;

namespace Lumora.Client.Economy;

/// <summary>
/// Handles a click on a shop row: an exchange, a confirmation, a recharge offer or a payment. Also works while the shop is closed.
/// </summary>
public sealed partial class ShopWindow
{
    /// <summary>Where the shop was opened from: 1 from the emotes at a table, else -1.</summary>
    public static ref int scene => ref Pending.Scene;

    /// <summary>The product being bought, as decimal text; empty when none.</summary>
    public static ref string ShopId => ref Pending.ShopId;

    /// <summary>The premium currency that the payment in progress will credit.</summary>
    public static ref int TicketTotalNum => ref Pending.Tickets;

    /// <summary>How the statistics name <see cref="scene"/>.</summary>
    public static string Source => scene == 1 ? "2" : "1";

    static PendingPurchase Pending => Stage.Current.Single<PendingPurchase>();

    /// <summary>Starts the purchase of a row of the shop configuration.</summary>
    public static void OnShopBuyTip(object? row)
    {
        if (row is not JsonNode product)
            return;
        var id = product.Int("productId");
        var cost = product.Int("cost");
        switch ((ShopItemType)product.Int("type"), (ShopItemCostType)product.Int("costType"))
        {
            case (ShopItemType.GoldenBeanFromClb, _) when Wallet.Current.Tickets >= cost:
                BuyBeans(id);
                break;
            case (ShopItemType.GoldenBeanFromClb, _):
                OfferRecharge(product, beans: true);
                break;
            case (ShopItemType.GoldenBeanFromGold, _):
                App.WindowManager.Open(WindowConst.GoldToGoldenBeanWindow, product);
                break;
            case (_, ShopItemCostType.RMB):
                BuyWithMoney(product);
                break;
            case (_, ShopItemCostType.Diamond) when PlayerInfoMgr.Instance.loginData.userInfo.GetTotalDiamonds() < cost:
                DiamondSources.TellShortage();
                break;
            case (_, ShopItemCostType.Diamond):
                Confirm(product, forDiamonds: true);
                break;
            case (_, ShopItemCostType.Ticket) when Wallet.Current.Tickets < cost:
                OfferRecharge(product, beans: false);
                break;
            case (_, ShopItemCostType.Ticket):
                Confirm(product, forDiamonds: false);
                break;
        }
    }

    /// <summary>The noble rank's multiplier for coins or beans bought with premium currency.</summary>
    public static int Multiplier(bool beans) =>
        NobleModel.Current.GetPrivilegeMultibleByLevel(beans ? NoblePrivilegeID.商城兑换金豆 : NoblePrivilegeID.商城兑换金币);

    /// <summary>Pays for a row of premium currency with real money.</summary>
    public static void BuyWithMoney(JsonNode row)
    {
        var product = AppShopVO.From(row);
        TicketTotalNum = (int)(product.Num + (App.TicketMgr.IsTicketFirstBuy(product.ProductId) ? product.FirstExtra : product.Extra));
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android && PayUtils.Table is { } table)
        {
            table.ProductInfo = row;
            // Only patches read this one. The order that is sent follows below, with an id of its own.
            table.productJson = PayUtils.MakeOrder(
                product.AppProductId,
                GetTypeStr(row),
                product.Cost,
                $"{PayKind.Tickets}_{product.AppProductId}"
            );
        }
        App.TicketMgr.initTicketFirstBuy = false;
        ShopId = $"{product.ProductId}";
        product.Type = PayKind.Tickets;
        PayUtils.CommonPay(product);
        var purchases = PurchaseManager.Instance;
        // A purchase that began elsewhere and led to the shop keeps that origin.
        if (purchases.firstBuyScene is not (FirstBuyScene.CoinShortage or FirstBuyScene.NoLoseCard or FirstBuyScene.DoubleCard))
            purchases.firstBuyScene = FirstBuyScene.Shop;
        purchases.firstBuyPrice = product.Cost;
        purchases.firstBuyId = product.ProductId;
    }

    /// <summary>Asks whether to exchange diamonds, or else premium currency, for a row's goods.</summary>
    static void Confirm(JsonNode row, bool forDiamonds)
    {
        var unit = forDiamonds ? "钻石" : "翠岭币";
        var multiplier = forDiamonds ? 1 : Multiplier(beans: false);
        var id = row.Int("productId");
        var amount = App.StringUtils.ConvertToChineseUnit((row.Long("num") + row.Long("extra")) * multiplier);
        var goods = RewardInfo.GetName(ShopOffer.Of(row.Int("type"))?.Goods ?? RewardType.None);
        ShowSmallPop(
            PopUpType.NORMAL,
            $"确定用 {Highlighted($"{row.Int("cost")} {unit}")} 兑换 {Highlighted($"{amount} {goods}")} 吗？",
            sureCallBack: () =>
            {
                ShopId = $"{id}";
                if (forDiamonds)
                    MahjongHttpCmd.BuyShopItem(id);
                else
                    MahjongHttpCmd.BuyShopItemByTicket(id);
            },
            cancelCallBack: () => Statistic.ShopExchangeDeclined(forDiamonds, Source, $"{id}")
        );
    }

    /// <summary>Offers the smallest recharge that covers the row's price; the row is bought with it at once.</summary>
    static void OfferRecharge(JsonNode row, bool beans) =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppRechargeItems,
            text =>
            {
                var cost = row.Int("cost");
                if (TicketOffer.PackFor(Json.Parse(text), cost) is not { } entry)
                    return;
                var recharge = new RechargeItem
                {
                    scene = beans ? RechargeScene.PAY_FREE_TICKET_SCENE_SHOP_BEAN : RechargeScene.PAY_FREE_TICKET_SCENE_SHOP_COIN,
                    exVal = cost,
                    Num = row.Long("num") * Multiplier(beans),
                };
                recharge.InitData(entry);
                var amount = App.StringUtils.ConvertToChineseUnit(recharge.Num);
                var offer = beans
                    ? $"是否充值{Highlighted(recharge.Ticket)}翠岭币,充值成功后将为您兑换{Highlighted($"{amount}金豆")}"
                    : $"是否充值{Highlighted($"{recharge.Ticket}翠岭币")},充值成功后将为您兑换{Highlighted($"{amount}金币")}";
                if (recharge.Ticket > cost)
                    offer += $"\n<size=22>注：剩余{recharge.Ticket - cost}翠岭币将发至账户中</size>";
                ShowSmallPop(PopUpType.NORMAL, offer, sureCallBack: () => PayUtils.CommonPay2(recharge), cancelCallBack: () => { });
            }
        );

    static void BuyBeans(int productId)
    {
        MoneyRequests.Handle(HttpMsg.TICKET_TO_BEAN, OnTicketToBean);
        MahjongHttpCmd.TicketToBean(productId);
    }

    static void OnTicketToBean(object? msg)
    {
        var answer = Json.Parse(msg);
        if (answer.Int("code", -1) != 0 || answer.Object("data") is not { } data)
            return;
        Wallet.Current.SetFromExchange(data);
        HandleNobleRewards(new(RewardType.Bean, data.Long("upBean")), answer);
    }

    sealed class PendingPurchase
    {
        public int Scene = -1,
            Tickets;
        public string ShopId = "";
    }
}

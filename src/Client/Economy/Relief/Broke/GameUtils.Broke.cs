namespace Lumora.Client.Helpers;

/// <summary>What is offered to a player whose coins or beans no longer suffice for the room.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// For a player without free reliefs whose time to pay runs out. The revive window makes the real offers, so that a pack which is found
    /// here only gives a tip: it means that the call was a mistake.
    /// </summary>
    public static void Broke(int time)
    {
        // The shop's items that sell coins, and those that sell the currency to pay them with.
        const int firstCoins = 12010,
            lastCoins = 12016,
            firstCurrency = 10000,
            lastCurrency = 10005;
        ForgetOffers();
        if (PlayerInfoMgr.Instance.curServerConfigInfo is not { } room)
            return;
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ShopConfig,
            text =>
            {
                var answer = Json.Parse(text);
                KeepShop(answer);
                if (!answer.Has("data") || PlayerInfoMgr.Instance.loginData is not { } data)
                    return;
                if (ShopItems(firstCoins, lastCoins).FirstOrDefault(pack => pack.Long("num") >= room.minEnterCoin) is not { } fitting)
                    return;
                var cost = fitting.Int("cost");
                if (data.userInfo.Zuanshis + data.chargeInfo.creditsBalance >= cost)
                {
                    App.AlmsMgr.brokeTime = time;
                    ShowSysTipsNew(PopUpType.NORMAL, "此处调用非法2！");
                }
                else if (ShopItems(firstCurrency, lastCurrency).Any(item => item.Int("num") >= cost))
                    ShowSysTipsNew(PopUpType.NORMAL, "此处调用非法1！");
            }
        );
    }

    static IEnumerable<JsonNode> ShopItems(int first, int last) =>
        Enumerable.Range(first, last - first + 1).Select(GetShopItemById).OfType<JsonNode>();

    /// <summary>Offers coins or beans for the premium currency; when nothing fits, for money.</summary>
    /// <param name="cancel">The caption of the button that leads to a lower room; empty for none.</param>
    public static void BrokeGoldExchange(string cancel)
    {
        Log.Debug($"uuuu :: 金币场破产-换取BrokeGoldExchange  , cancel : {cancel}");
        LoadOffers(
            ConfigConst.ShopConfig,
            KeepShop,
            (room, needCoin) =>
            {
                var type = (GameType)room.category;
                var tickets = PlayerInfoMgr.Instance.loginData?.userBag.ticket ?? 0;
                // An offer that would take the last of the currency is passed over.
                var offer = GetShopItemsByType((int)(IsBeanType(type) ? ShopItemType.GoldenBeanFromClb : ShopItemType.GoldTicket))
                    .FirstOrDefault(item => item.Long("num") >= needCoin && item.Int("cost") < tickets);
                var shopId = offer.Int("productId");
                Log.Debug($"uuuu :: 金币场破产-换取BrokeGoldExchange shopId > 0 : {shopId}");
                if (shopId > 0)
                    QuickStartNewMgr.Instance.shopId = shopId;
                if (FirePowerMgr.CheckShowSupplyCoinWindow(true))
                    return;
                if (shopId > 0)
                    App.WindowManager.Open(
                        WindowConst.GoldBrokenWindow,
                        new GoldBrokeCardParam
                        {
                            IsBuy = false,
                            shopId = shopId,
                            serverId = room.serverId,
                            gameType = room.category,
                            cancel = cancel,
                        }
                    );
                else
                    BrokeQuickGoldPay(cancel);
            }
        );
    }

    /// <summary>Offers coins or beans for money.</summary>
    /// <param name="cancel">The caption of the button that leads to a lower room; empty for none.</param>
    public static void BrokeQuickGoldPay(string cancel)
    {
        Log.Debug($"uuuu :: 金币场破产-充值 BrokeQuickGoldPay  , cancel : {cancel}");
        LoadOffers(
            ConfigConst.AppShopConfig,
            KeepAppShop,
            (room, needCoin) =>
            {
                var type = (GameType)room.category;
                var offer = GetAppShopItemsByType(IsBeanType(type) ? PayKind.BeanPack : PayKind.CoinPack)
                    .FirstOrDefault(item => item.Long("num") >= needCoin);
                var appShopId = offer.Int("productId");
                if (FirePowerMgr.CheckShowSupplyCoinWindow(true))
                    return;
                if (appShopId > 0)
                    App.WindowManager.Open(
                        WindowConst.GoldBrokenWindow,
                        new GoldBrokeCardParam
                        {
                            IsBuy = true,
                            appShopId = appShopId,
                            serverId = room.serverId,
                            gameType = room.category,
                            cancel = cancel,
                        }
                    );
                else
                    ToastTips(IsBeanType(type) ? "您的金豆不足，请前往商城！" : "您的金币不足，请前往商城！");
            }
        );
    }

    /// <summary>Loads a shop's list and, if the player still cannot afford the wanted room, passes on that room and the missing sum.</summary>
    static void LoadOffers(string config, Action<JsonNode?> keep, Action<BeanHomeDetail, long> offer)
    {
        ForgetOffers();
        if (WantedRoom() is not { } room)
            return;
        var type = (GameType)room.category;
        var needCoin = room.minEnterCoin - GetCurrencyNumByGameType(type);
        ConfigCenter.Instance.GetConfigByName(
            config,
            text =>
            {
                var answer = Json.Parse(text);
                keep(answer);
                if (answer.Has("data") && GetCurrencyNumByGameType(type) < room.minEnterCoin)
                    offer(room, needCoin);
            }
        );
    }

    static FirePowerMgr FirePowerMgr => App.FirePowerMgr;

    static void ForgetOffers()
    {
        QuickStartNewMgr.Instance.shopId = 0;
        QuickStartNewMgr.Instance.appShopId = 0;
    }

    /// <summary>The room being played, or else the one that the quick start has chosen.</summary>
    static BeanHomeDetail? WantedRoom()
    {
        var session = PlayerInfoMgr.Instance;
        var playing = App.ViewManager.IsShow(ViewConst.GameUI) ? session.curServerConfigInfo : null;
        return playing ?? session.GetServerConfig(QuickStartNewMgr.Instance.serverId);
    }
}

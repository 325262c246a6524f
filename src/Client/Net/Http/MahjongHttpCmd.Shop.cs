/*
 * Turns shop, payment, exchange and dress-up actions into HTTP requests made of an event name, a
 * path and key-value pairs. No command returns a result; the answer arrives later as the event of
 * that name. The helper chosen decides what happens on a refusal: Ask passes no refusal handler,
 * while AskAloud goes through a Request that shows the reason as a toast. Most currency exchanges
 * run through Exchange, which adds the uid and sends nothing while nobody is signed in.
 */
namespace Lumora.Client.Net;

/// <summary>Commands for the shop, payments, exchanges and dress-up items.</summary>
public static partial class MahjongHttpCmd
{
    /// <summary>
    /// Builds its own Claim because the Claim helper takes no Refusal, and the shop has its own
    /// words for refusal codes.
    /// </summary>
    public static void BuyShopItem(int id) =>
        new Claim<JsonNode>(UrlData.HttpShopBuy, HttpMsg.HttpShopBuy) { Refusal = ShopRefusals.TextOf }.Ask(("productId", id));

    /// <summary>
    /// Shares the event name of BuyShopItem and differs in path, so a listener for HttpShopBuy
    /// hears the answers to both.
    /// </summary>
    public static void BuyShopItemByTicket(int id) => Claim(HttpMsg.HttpShopBuy, UrlData.HttpShopBuyTicket, ("productId", id));

    [CalledByPatches]
    public static void Prepay(int productId) => Ask(HttpMsg.PREPAY, UrlData.HTTP_PREPAY, ("uid", Uid), ("productId", productId));

    public static void CheckPayResult(string orderid)
    {
        // Counts attempts, not answers: the number rises before the request goes out. Without a
        // game model the check is still sent, only uncounted.
        if (App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game) is { } model)
            model.CheckPayResultNum++;
        Ask(HttpMsg.CHECK_PAYRESULT, UrlData.CHECK_PAYRESULT, ("uid", Uid), ("orderid", orderid));
    }

    /// <summary>Arguments of -1 are omitted; <paramref name="exVal"/> is sent only with <paramref name="pType"/>.</summary>
    public static void IosPurchaseCallback(
        string id,
        string pack,
        string receipt,
        int pType,
        int buyType,
        int scene,
        int exVal,
        int serverId
    )
    {
        List<(string, object?)> values = [("uid", Uid), ("id", id), ("pack", pack), ("receipt", receipt), ("istest", 1)];
        if (buyType != -1)
            values.Add(("buyType", buyType));
        if (pType != -1)
            values.Add(("ptype", pType));
        if (scene != -1)
            values.Add(("scene", scene));
        // Depends on pType, not on exVal's own value: pType 2 with exVal 0 sends both, pType -1
        // with exVal 5 sends neither.
        if (pType != -1)
            values.Add(("exVal", exVal));
        if (serverId != -1)
            values.Add(("serverId", serverId));
        // The room's category is added only while the game view is showing and a room config is
        // set; otherwise the key is absent.
        if (App.ViewManager.IsShow(ViewConst.GameUI) && PlayerInfoMgr.Instance.curServerConfigInfo is { } room)
            values.Add(("gameType", room.category.ToString()));
        Ask(HttpMsg.HttpIosPurchaseCallBack, UrlData.HttpIosPurchaseCallBack, [.. values]);
    }

    public static void GetLumoraCoinFirstConfig() => Ask(HttpMsg.TICKET_FRIST_BUY, UrlData.TICKET_FRIST_BUY);

    // ---- exchanges ----

    static void Exchange(string msg, string path, params (string, object?)[] values)
    {
        // A uid of 0 means nobody is signed in; the exchange is then dropped silently, with no
        // request and no toast.
        if (SignedIn)
            new Claim<JsonNode>(path, msg) { Failure = "兑换失败" }.Ask([("uid", Uid), .. values]);
    }

    [CalledByPatches]
    public static void TicketExchangeGold(int productId) =>
        Exchange(HttpMsg.TicketExchangeAvoid, UrlData.TicketExchangeGold, ("productId", productId));

    public static void TicketExchangeBean(int productId) =>
        Exchange(HttpMsg.TicketExchangeBean, UrlData.TicketExchangeBean, ("productId", productId));

    /// <summary>
    /// The scene travels as its number, so EXCHANGE_FREE_TICKET_SCENE_RECEIVE_BEAN goes out as 7,
    /// with the amount under exVal.
    /// </summary>
    public static void TicketExchange(long num, TicketExchangeScene scene) =>
        Exchange(HttpMsg.TicketFreeExchange, UrlData.TICKET_FREE_EXCHANGE, ("scene", (int)scene), ("exVal", num));

    public static void TicketToBean(int productId) => Exchange(HttpMsg.TICKET_TO_BEAN, UrlData.TICKET_TO_BEAN, ("productId", productId));

    public static void GoldToBean(int productId, long count)
    {
        // Bypasses Exchange to use the request that the window holds, so the sign-in check and the
        // uid are repeated here.
        if (SignedIn)
            GoldToGoldenBeanWindow.Beans.Ask(("uid", Uid), ("productId", productId), ("count", count));
    }

    public static void TickFreeExchangeCoin(float count) =>
        Exchange(HttpMsg.TICKET_FREE_EXCHANGE_COIN, UrlData.TICKET_FREE_EXCHANGE_COIN, ("count", count));

    public static void TickFreeExchangeBean(float count) =>
        Exchange(HttpMsg.TICKET_FREE_EXCHANGE_BEAN, UrlData.TICKET_FREE_EXCHANGE_BEAN, ("count", count));

    [CalledByPatches]
    public static void CoinFreeExchangeBean(long count) =>
        Exchange(HttpMsg.COIN_FREE_EXCHANGE_BEAN, UrlData.COIN_FREE_EXCHANGE_BEAN, ("count", count));

    public static void ExchangeConfig() => Ask(HttpMsg.HTTP_EXCHANGE_CONFIG, UrlData.HTTP_EXCHANGE_CONFIG);

    public static void ExchangeInfo() => Ask(HttpMsg.HTTP_EXCHANGE_INFO, UrlData.HTTP_EXCHANGE_INFO);

    // ---- location-check card ----

    [CalledByPatches]
    public static void ReqCardInfo() => Ask(HttpMsg.GETCARDINFO, UrlData.HTTP_GET_CARD_INFO);

    [CalledByPatches]
    public static void BuyGpsUseTicket(int productId) =>
        Claim(HttpMsg.BUY_GPS_USE_TICKET, UrlData.BUY_GPS_USE_TICKET, ("productId", productId));

    public static void BuyRoundGps(int productId, int shopType) => GPSBuyWindow.Cards.Ask(("productId", productId), ("shopType", shopType));

    // ---- dress ----

    public static void GetClothInfo() => Ask(HttpPriority.Click, HttpMsg.GetClothInfo, UrlData.GetClothInfo, ("free", 1));

    public static void SetCloth(int id) => Ask(HttpMsg.SET_CLOTH, UrlData.SET_CLOTH, ("id", id));

    public static void BuyCloth(int id, int pid) => UserClothMgr.Purchase.Ask(("id", id), ("pid", pid));

    /// <summary>
    /// Unlike SetCloth, this goes through AskAloud, so a refusal is told to the player.
    /// </summary>
    public static void SetDefaultSkin() => AskAloud(HttpMsg.SetDefaultSkin, UrlData.SetDefaultSkin);
}

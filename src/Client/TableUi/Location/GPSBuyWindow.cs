/*
 * Runs the purchase of round cards from two offers in ProtectMgr's product configuration. Buy
 * compares the player's tickets with the price and either sends the order, whose reply reaches
 * OnBuyRoundGps, or looks for a currency pack to suggest. Both the reply and the shop
 * configuration arrive through callbacks, so those steps check whether the window is still alive.
 */
using System.Globalization;

namespace Lumora.Client.TableUi;

/// <summary>Sells round cards for premium currency, and offers a top-up to a player who has too little.</summary>
public sealed class GPSBuyWindow : BaseWindow
{
    /// <summary>The "type" of a pack of premium currency in the shop's configuration.</summary>
    const int TicketPack = 5;

    /// <summary>The server's number for this shop.</summary>
    const int CardShop = 1;

    internal static readonly Claim<JsonNode> Cards = new(UrlData.BUY_ROUND_GPS, HttpMsg.BUY_ROUND_GPS);

    public Text productName2 = null!,
        price2 = null!,
        productName3 = null!,
        price3 = null!,
        RoundCardNum = null!,
        TicketNum = null!;

    /// <summary>
    /// Gives null when the configuration has fewer offers than the index asks for; Buy then does
    /// nothing.
    /// </summary>
    static JsonNode? Offer(int index) => ProtectMgr.Instance.ProductCfg.Items().ElementAtOrDefault(index);

    public override void Open(object?[] data)
    {
        base.Open(data);
        Listen(EventConst.CommonPaySuccess, OnCommonPaySuccess);
        // A payment and a change of currency both only require the holdings to be redrawn, so they
        // share one handler.
        Listen(EventConst.UpdateCurrency, OnCommonPaySuccess);
        productName2.Value = Offer(0).Text("product_name");
        price2.Value = Offer(0).Text("price");
        productName3.Value = Offer(1).Text("product_name");
        price3.Value = Offer(1).Text("price");
        DrawHoldings();
    }

    void DrawHoldings()
    {
        RoundCardNum.Value = $"{ProtectMgr.Instance.RoundCardNum} 张";
        TicketNum.Value = App.StringUtils.ConvertToChineseUnit(Wallet.Current.Tickets);
    }

    void OnCommonPaySuccess(object? ignored) => DrawHoldings();

    void OnHelp() => App.WindowManager.Open(WindowConst.GPSBuyTipWindow);

    void OnOpenShop() => GameUtils.OpenShop(ShopTabIndex.Ticket);

    // ---- buying cards ----

    void OnBuy2() => Buy(Offer(0));

    void OnBuy3() => Buy(Offer(1));

    void Buy(JsonNode? offer)
    {
        if (offer == null)
            return;
        // Tickets equal to the price are enough: at a price of 30, a player with 30 buys and one
        // with 29 is offered a top-up.
        if (Wallet.Current.Tickets < offer.Int("price"))
        {
            OnAddTicket(offer.Int("price"));
            return;
        }
        // The handler is registered before the request goes out, so that it is in place when the
        // reply comes.
        Cards.Handle(OnBuyRoundGps);
        MahjongHttpCmd.BuyRoundGps(offer.Int("productId"), CardShop);
    }

    void OnBuyRoundGps(JsonNode data)
    {
        GameUtils.ToastTips("兑换成功");
        // The new card count and bag are stored before Claim runs. A reply without a card count
        // sets it to 0.
        ProtectMgr.Instance.RoundCardNum = ProtectMgr.CountIn(data.Items("userItems")) ?? 0;
        PlayerInfoMgr.Instance.loginData.userBag.SetUserInfoFromServerData(data.Get("userBag"));
        // The player may have closed the window before the reply came; closeBuy is then false.
        ProtectMgr.Instance.Claim(closeBuy: this.IsAlive());
    }

    // ---- topping up ----

    /// <summary>Offers the first pack of premium currency that holds more than the price.</summary>
    void OnAddTicket(int price) => App.TicketMgr.GetLastFirstConfig(_ => OfferPack(price));

    void OfferPack(int price) =>
        ConfigCenter.Instance.GetConfigByNameList(
            [ConfigConst.ShopConfig],
            texts =>
            {
                // Takes the first match in the configuration's order, not the smallest. The pack
                // must exceed the whole price, whatever the player already holds: at a price of
                // 30, a pack of 30 is passed over and one of 60 is taken.
                var pack = Json.Parse(texts.GetValueOrDefault(ConfigConst.ShopConfig))
                    .Items("data")
                    .FirstOrDefault(row =>
                        row.Int("type") == TicketPack && row.Int("hide") <= 0 && GameUtils.GetTotalNumByShopItem(row) > price
                    );
                if (pack == null || !this.IsAlive())
                    return;
                var amount = GameUtils.GetTotalNumByShopItem(pack).ToString(CultureInfo.InvariantCulture);
                GameUtils.ShowSmallPop(
                    PopUpType.NORMAL,
                    $"是否充值{Highlighted(amount)}翠岭币用来购买防作弊卡？",
                    sureCallBack: () =>
                    {
                        // Nothing is bought until the player confirms; the chosen pack is recorded
                        // in GameUtils before the payment starts.
                        GameUtils.product = pack;
                        ShopWindow.BuyWithMoney(pack);
                    },
                    cancelCallBack: () => { }
                );
            },
            isLocal: false,
            HttpPriority.Game
        );
}

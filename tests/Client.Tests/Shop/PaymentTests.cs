/*
 * Orders goods through the game's payment calls, pays or cancels them through a Shopper, and
 * compares what the player sees (Shown) with what the server has booked (shopper.Booked) and with
 * the number of payments. An order has to be placed before Pay or Cancel, which act on the open
 * cashier. Where payment and delivery must come apart, a test sends sandbox/pay/settle to the
 * server itself, with the order number read from the cashier. The helpers at the end build orders
 * from configuration rows.
 */
using Lumora.TableServer;
using static Lumora.Client.Tests.Shop.Shopper;

namespace Lumora.Client.Tests.Shop;

public sealed class PaymentTests
{
    [Theory]
    [InlineData(AndroidChannel.OFFICIAL)]
    [InlineData(AndroidChannel.VIVO)]
    public void Every_kind_of_order_leaves_screen_ledger_and_next_login_equal(string channel)
    {
        using var shopper = new Shopper(channel);
        Statistic.SetVO(StatisticEnum.NoLoseOrDouble, new()); // as the offer's window does
        (string Name, Action Order, Balances Gain)[] orders =
        [
            // Only for a first recharge.
            ("first-recharge pack", () => OrderPack(23001), new(600_000, 1_200_000_000, 0, 0)),
            ("free coin pack", () => OrderEntry(2, ConfigConst.FreeGoldConfig, 11, "id", "price"), new(150_000, 0, 0, 0)),
            ("free bean pack", OrderFreeBeans, new(0, 150_000_000, 0, 0)),
            ("no-lose offer", () => OrderEntry(5, ConfigConst.AppShopConfig, 21001, "productId", "cost"), new(100_000, 0, 0, 0)),
            ("first tickets", () => OrderTickets(), new(0, 0, 0, 120)),
            ("second tickets", () => OrderTickets(), new(0, 0, 0, 63)),
            ("one-yuan pack", () => OrderPack(23004), new(100_000, 400_000_000, 0, 0)),
            ("recharge for coins", () => OrderRecharge(0, 70_000), new(70_000, 0, 0, 23)),
            ("recharge for beans", () => OrderRecharge(1, 70_000_000), new(0, 70_000_000, 0, 23)),
            ("fire power", () => OrderPack(25001), new(600_000, 0, 0, 0)),
            ("coin revive", () => OrderPack(26002), new(3_000_000, 0, 0, 10)),
            ("coin pack", () => OrderPack(27003), new(1_200_000, 0, 0, 5)),
            ("bean pack", () => OrderPack(28003), new(0, 1_200_000_000, 0, 5)),
            ("bean revive", () => OrderPack(29002), new(0, 3_000_000_000, 0, 10)),
        ];
        // What the game has credited by itself, before the server's totals could correct it.
        Balances credited = default;
        // Takes the balances at the moment the event is raised, so a gain that arrives only with a
        // later update from the server does not pass for the game's own credit.
        App.MessageCenter.AddListener(EventConst.RECHARGE_COMPLETE, _ => credited = Shown);
        // The orders share one account and their sequence matters: pack 23001 has to come before
        // any other payment, and the same ticket product brings 120 the first time but 63 the
        // second.
        foreach (var (name, order, gain) in orders)
        {
            var before = Shown;
            order();
            shopper.Pay();
            // Ledger and screen must both have moved by the gain. The name is in the tuples only
            // so that a failure tells which order it was.
            Assert.Equal((name, gain, gain), (name, shopper.Booked - before, Shown - before));
            // The no-lose offer is held to the final balances alone; the others must show their
            // full gain already when the event comes.
            if (name != "no-lose offer")
                Assert.Equal((name, gain), (name, credited - before));
        }
        // One payment for each order, the free packs included.
        Assert.Equal(orders.Length, shopper.Payments);
        var last = Shown;
        // The balances after a new login come from the server, so a difference here means that the
        // screen had drifted from the ledger.
        shopper.Restart();
        Assert.Equal(last, Shown);
        Assert.Equal(600_000, App.FirePowerMgr.fireRecharge?.FireSupplyCoin);
    }

    [Theory]
    [InlineData(AndroidChannel.OFFICIAL)]
    [InlineData(AndroidChannel.VIVO)]
    public void A_daily_pack_raises_the_rank_and_the_next_one_is_credited_with_its_multiplier(string channel)
    {
        using var shopper = new Shopper(channel);
        // One point short of level 2, so that the first pack is what lifts the player over the
        // threshold.
        shopper.Game.TestControls.SetNote(GameContext.Uid, "nobleExperience", NobleModel.Current.GetPrivilegeLevelData(2)!.exp - 1);
        Balances credited = default;
        App.MessageCenter.AddListener(EventConst.RECHARGE_COMPLETE, _ => credited = Shown);
        // The multiplier in force before the payment counts: the pack that reaches level 2 still
        // brings 750,000, and the next one brings double, 1,500,000.
        foreach (var coins in (long[])[750_000, 1_500_000])
        {
            var before = Shown;
            // The offer is looked up anew for both purchases. Single makes the test fail if offer
            // 12 is missing or listed twice.
            App.FreeGoldMgr.BuyFreeGoldAward(App.FreeGoldMgr.freeGoldItemList!.Single(offer => offer.cfg.id == 12));
            shopper.Pay();
            Assert.Equal((2, coins, coins), (NobleModel.GetCurLevel(), (shopper.Booked - before).Coins, (credited - before).Coins));
        }
    }

    [Fact]
    public void A_cancelled_order_is_never_credited_with_a_later_one()
    {
        using var shopper = new Shopper();
        var before = Shown;
        OrderTickets();
        shopper.Cancel();
        // After the cancellation nothing is paid, and neither screen nor ledger has moved.
        Assert.Equal((0, before, before), (shopper.Payments, Shown, shopper.Booked));
        OrderPack(23001);
        shopper.Pay();
        // Just the goods of the pack; tickets in this difference would come from the cancelled
        // order.
        Assert.Equal(new(600_000, 1_200_000_000, 0, 0), Shown - before);
    }

    [Fact]
    public void A_relief_whose_answer_was_lost_is_not_credited_with_the_next_purchase()
    {
        using var shopper = new Shopper();
        var before = Shown;
        Balances credited = default;
        App.MessageCenter.AddListener(EventConst.RECHARGE_COMPLETE, _ => credited = Shown);
        // An amount still waiting to be shown as a reward. If the purchase picked it up, the coins
        // would rise by 20,000 along with the 120 tickets.
        QuickStartNewMgr.Instance.GetGoldNum = 20_000; // as the relief card leaves it

        OrderTickets();
        shopper.Pay();

        Assert.Equal((new Balances(0, 0, 0, 120), shopper.Booked), (credited - before, Shown));
        Assert.False(App.WindowManager.IsShow(WindowConst.ClaimReward));
    }

    [Fact]
    public void The_result_belongs_to_its_order_whatever_was_ordered_or_closed_meanwhile()
    {
        using var shopper = new Shopper();
        var before = Shown;
        GameUtils.OpenShop(1, -1);
        OrderTickets();
        // Ordered while the first order is still unpaid. The one payment below must deliver the
        // 120 tickets of the first order, and closing the shop must not lose them.
        OrderTickets(10006);
        App.WindowManager.Close(WindowConst.ShopWindow);
        shopper.Pay();
        Assert.Null(shopper.Game.Find("CashierPanel"));
        Assert.Equal((1, new Balances(0, 0, 0, 120), shopper.Booked), (shopper.Payments, Shown - before, Shown));
    }

    [Fact]
    public void A_late_answer_leaves_the_result_unknown_until_the_ledger_tells_it()
    {
        using var shopper = new Shopper();
        // Breaks one settle request only, so the cashier's later question to the ledger gets
        // through.
        shopper.Game.TestControls.Fail("sandbox/pay/settle", PathFault.Broken, times: 1);
        OrderTickets();
        shopper.Pay();
        Assert.Contains("结果未知", shopper.Game.Text("statusText"));
        // Long enough for the cashier to ask the ledger, which knows of no payment; the player may
        // then try again.
        shopper.Game.Advance(2.2f);
        Assert.Equal(("尚未支付，请重试", 0), (shopper.Game.Text("statusText"), shopper.Payments));

        // Paid, but the answer is garbled; the player leaves and the game gets the new balance another way.
        var order = shopper.Game.Text("orderText");
        // Pays behind the cashier's back, so the ledger holds the payment while the cashier still
        // takes the order for unpaid.
        shopper.Game.Server.Ask(
            $"sandbox/pay/settle?token={shopper.Game.Server.PaymentToken}",
            $$"""{"orderId":"{{order}}","act":"pay"}""",
            _ => { }
        );
        shopper.Game.Advance(0.1f);
        shopper.Game.TestControls.Fail("sandbox/pay/settle", PathFault.Broken, times: 1);
        shopper.Pay();
        shopper.Game.Click("CashierPanel/cancelBtn");
        // Stands for a balance that reached the game by another route. Crediting the order on top
        // of it would show 240 tickets, so the final check wants 120 after five more seconds.
        Wallet.Current.Set(RewardType.Ticket, 120);
        shopper.Game.Advance(5);
        Assert.Equal((1, 120, 120), (shopper.Payments, Shown.Tickets, shopper.Booked.Tickets));
    }

    [Fact]
    public void A_game_that_ends_between_payment_and_delivery_has_the_goods_once_at_its_next_start()
    {
        using var shopper = new Shopper();
        // Holds up the cashier's own request only; the delay is back at 0 before the direct one,
        // which therefore pays at once.
        shopper.Game.TestControls.Delay("sandbox/pay/settle", 3000);
        OrderTickets();
        shopper.Pay();
        var order = shopper.Game.Text("orderText");
        shopper.Game.TestControls.Delay("sandbox/pay/settle", 0);
        shopper.Game.Server.Ask(
            $"sandbox/pay/settle?token={shopper.Game.Server.PaymentToken}",
            $$"""{"orderId":"{{order}}","act":"pay"}""",
            _ => { }
        );
        shopper.Game.Advance(0.1f);
        // The state under test: booked by the server, not yet shown to the player. The restart has
        // to close this gap without adding the goods twice.
        Assert.Equal((0, 120), (Shown.Tickets, shopper.Booked.Tickets));
        shopper.Restart();
        Assert.Equal((120, 120), (Shown.Tickets, shopper.Booked.Tickets));
    }

    [Fact]
    public void An_order_that_cannot_be_paid_is_refused_with_the_reason()
    {
        using var shopper = new Shopper();
        var cheap = AppShopVO.From(Row(ConfigConst.AppShopConfig, 27003));
        // The price no longer agrees with row 27003, which makes the order invalid.
        cheap.Cost = 1;
        Refused(() => PayUtils.CommonPay(cheap), "订单无效，无法支付");
        OrderPack(23001);
        shopper.Pay();
        // Pack 23001 has just been bought, and a second purchase exceeds its limit.
        Refused(() => OrderPack(23001), "该商品已达购买上限");
        shopper.Start.Host.Cashier = null;
        Refused(() => OrderPack(27003), "联机到他人的服务器时无法充值");

        // A refusal shows its reason as a toast and opens no cashier; the short wait lets the
        // answer arrive.
        void Refused(Action order, string reason)
        {
            order();
            shopper.Game.Advance(0.3f);
            Assert.Equal((reason, null), (shopper.Toast, shopper.Game.Find("CashierPanel")));
        }
    }

    /// <summary>
    /// The number is how many queries are still answered as unpaid. After 4 the fifth finds the
    /// payment and 120 tickets arrive; with 5 all the attempts are used up and the order fails.
    /// </summary>
    [Theory]
    [InlineData(4, "充值成功", 120)]
    [InlineData(5, "支付失败", 0)]
    public void Another_channel_asks_the_server_five_times_at_most(int unpaid, string toast, int tickets)
    {
        using var shopper = new Shopper(AndroidChannel.VIVO);
        OrderTickets();
        shopper.Game.Advance(0.3f);
        var settle = $$"""{"orderId":"{{shopper.Game.Text("orderText")}}","act":"pay","unpaidQueries":{{unpaid}}}""";
        shopper.Game.Server.Ask($"sandbox/pay/settle?token={shopper.Game.Server.PaymentToken}", settle, _ => { });
        shopper.Pay();
        shopper.Game.Until(() => shopper.Toast == toast, toast);
        // Leaves time after the toast in which a sixth query would show up in the count.
        shopper.Game.Advance(3);
        Assert.Equal((5, tickets), (shopper.Start.Paths.Count(path => path == "vmr/doz/query"), Shown.Tickets));
    }

    [Fact]
    public void The_order_names_the_store_product_and_in_its_type_the_games_own()
    {
        using var shopper = new Shopper();
        List<JsonNode> orders = [];
        // The host hears other messages too, and only payment orders are kept.
        shopper.Start.Host.Heard += (type, order) => orders.AddRange(type == AndroidType.Pay ? [order!] : []);
        OrderPack(28003);
        OrderRecharge(2, 70_000);
        // The type string carries the game's own ids. In the second, 16003 is the recharge row, 2
        // the scene and 7 the exVal that OrderRecharge sets.
        Assert.Equal(["28_28003____", "33_16003_2_7__"], orders.Select(order => order.Text("pType")));
        Assert.Equal(("16012", "12", "\"1\""), (Of("productId"), Of("price"), Of("count")));

        // Keeps the JSON form, so the check also tells the number 16012 from the text "1", which
        // keeps its quotes.
        string Of(string key) => orders[0].Get(key)!.ToJsonString();
    }

    /// <summary>
    /// The scene decides what the amount is paid in: 0 gives coins and 1 gives beans, with 23
    /// tickets in addition in both cases above.
    /// </summary>
    static void OrderRecharge(int scene, long amount)
    {
        var recharge = new RechargeItem
        {
            scene = (RechargeScene)scene,
            exVal = 7,
            Num = amount,
        };
        recharge.InitData(Row(ConfigConst.AppRechargeItems, 16003));
        PayUtils.CommonPay2(recharge);
    }

    /// <summary>
    /// The tables name their columns differently, hence the two keys: the free packs use id and
    /// price, the shop rows productId and cost. The manager is told the product before the order is
    /// sent.
    /// </summary>
    static void OrderEntry(int kind, string configuration, int id, string idKey, string priceKey)
    {
        var entry = Row(configuration, id, idKey);
        App.FreeGoldMgr.productId = id;
        PayUtils.SendProductOrder(entry, id, "金币", entry.Int(priceKey), PayUtils.PayType(kind, $"{id}"));
    }

    /// <summary>
    /// The order itself carries only type, id, amount and cost, so the row and the product id are
    /// put into the game's shared state before CommonPay runs.
    /// </summary>
    static void OrderFreeBeans()
    {
        var entry = Row(ConfigConst.FreeGoldConfig, 21, "id");
        App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!.ProductInfo = entry;
        App.FreeGoldMgr.productId = 21;
        PayUtils.CommonPay(
            new()
            {
                Type = 30,
                ProductId = 21,
                Num = entry.Long("awardNum"),
                Cost = entry.Int("price"),
            }
        );
    }
}

/*
 * Tests purchases through a phone's store by acting as the store plugin itself: the game's request
 * is only noted in asked, and the test later reports a receipt whenever it likes. Paid opens and
 * settles an order on the server and returns its id as the receipt, and Report hands that receipt
 * to PurchaseManager along with the product and parameter last asked for. An order therefore has
 * to come before a report. After some game time the tests check which transactions were finished,
 * what the wallet gained and whether the server booked the same.
 */
using static Lumora.Client.Tests.Shop.Shopper;

namespace Lumora.Client.Tests.Shop;

/// <summary>The iPhone's way to pay, with a stand-in store whose receipts are orders of the sandbox ledger.</summary>
public sealed class StorePurchaseTests : IDisposable, IStorePlugin
{
    readonly Shopper shopper = new();
    /// <summary>
    /// Keeps the order of the calls to Finish, which is how the tests see the order of
    /// verification.
    /// </summary>
    readonly List<string> finished = [];
    (string Pack, string Param) asked;

    /// <summary>
    /// Field initializers run before this body, so the game already has its StoreConnection when
    /// the plugin is replaced.
    /// </summary>
    public StorePurchaseTests() => shopper.Game.Stage.Single<StoreConnection>().Plugin = this;

    static PurchaseManager Purchases => PurchaseManager.Instance;

    /// <summary>
    /// Nothing is paid here; a further request overwrites the earlier one.
    /// </summary>
    void IStorePlugin.Purchase(string productId, string param) => asked = (productId, param);

    void IStorePlugin.Finish(string transactionId) => finished.Add(transactionId);

    public void Dispose() => shopper.Dispose();

    /// <summary>
    /// A is taken up at once, while B, the forged receipt and C wait. The newest waiting one goes
    /// next, so the forged receipt comes between C and B and must not block B. Three packs of
    /// 1,200,000 coins and 5 tickets make the expected 3,600,000 and 15.
    /// </summary>
    [Fact]
    public void Receipts_are_verified_one_at_a_time_newest_first_and_a_forged_one_stays_unfinished()
    {
        var before = Shown;
        Purchases.StoreBuy("16012", $"{GameContext.Uid}_27003_");
        Assert.Equal("com.lumora.cuiling.shop.16012", asked.Pack);
        Report("A", Paid("receipt-A"));
        Report("B", Paid("receipt-B"));
        // No order was opened under this id, so the server has nothing to confirm it with.
        Report("forged", "receipt-X");
        Report("C", Paid("receipt-C"));
        shopper.Game.Advance(1);
        Assert.Equal(["A", "C", "B"], finished);
        Assert.Equal((3, new Balances(3_600_000, 0, 0, 15), shopper.Booked), (shopper.Payments, Shown - before, Shown));
        Assert.Equal("购买成功", shopper.Toast);
    }

    [Fact]
    public void On_an_iPhone_a_pack_is_ordered_in_the_store_and_announced_after_its_receipt()
    {
        var before = Shown;
        List<int> announced = [];
        App.MessageCenter.AddListener(EventConst.CommonPaySuccess, pack => announced.Add(((AppShopVO)pack!).ProductId));
        App.DeviceManager.Platform = RunningPlatform.Ios;

        OrderPack(27003);
        shopper.Game.Advance(0.3f);
        Assert.Equal(("com.lumora.cuiling.shop.16012", $"{GameContext.Uid}_27003_"), asked);
        // On this platform the order goes to the store plugin, so the game's own cashier must stay
        // closed.
        Assert.Null(shopper.Game.Find("CashierPanel"));

        Report("A", Paid("receipt-A"));
        shopper.Game.Advance(1);
        Assert.Equal([27003], announced);
        Assert.Equal((new Balances(1_200_000, 0, 0, 5), shopper.Booked), (Shown - before, Shown));
    }

    /// <summary>
    /// The listener samples the window at the moment of the announcement. A single false proves
    /// both that the event came once and that the reward was not yet up; the last assertion proves
    /// that it came afterwards.
    /// </summary>
    [Fact]
    public void A_store_purchase_is_announced_before_its_reward_pops_up()
    {
        List<bool> rewardShown = [];
        App.MessageCenter.AddListener(EventConst.CommonPaySuccess, _ => rewardShown.Add(App.WindowManager.IsShow(WindowConst.ClaimReward)));
        App.DeviceManager.Platform = RunningPlatform.Ios;
        OrderPack(27003);
        shopper.Game.Advance(0.3f);
        // CommonPayInfo describes the order just placed, so it can only be changed after OrderPack
        // and before the receipt is reported.
        PayUtils.CommonPayInfo!.Type = PayKind.BeanPack;
        // The pop-up plays a sound, and there are no iOS bundles to load it from.
        App.DeviceManager.Platform = RunningPlatform.Android;

        Report("A", Paid("receipt-A"));
        shopper.Game.Advance(1);
        Assert.Equal([false], rewardShown);
        Assert.True(App.WindowManager.IsShow(WindowConst.ClaimReward));
    }

    /// <summary>The abandoned order before it is a bean pack with the same store product.</summary>
    [Theory]
    [InlineData(WindowConst.DoubleWindow, 22002)]
    [InlineData(WindowConst.NoLoseWindow, 21002)]
    public void On_an_iPhone_the_pack_after_a_round_is_ordered_and_paid_once(string window, int product)
    {
        var before = Shown;
        var announced = 0;
        App.MessageCenter.AddListener(EventConst.CommonPaySuccess, _ => announced++);
        App.DeviceManager.Platform = RunningPlatform.Ios;
        // Pack 22 also maps to store product 16006, so the product alone cannot tell this order
        // from the next one. Only the parameter with the later product's id can.
        OrderFreeGoldPack(22);
        shopper.Game.Advance(3);

        App.WindowManager.Open(window, 500_000f);
        shopper.Game.Advance(1);
        shopper.Game.Click(window + "/BuyBtnTxt");
        Assert.Equal(("com.lumora.cuiling.shop.16006", $"{GameContext.Uid}_{product}_"), asked);
        Purchases.SetBuyTypeAndPType(asked.Pack, asked.Param, out var terms);
        Assert.Equal((product, PayKind.NoLoseOrDouble), (terms.BuyType, terms.PType));

        // The order's pType starts with the kind and the pack, here 5 and the product, matching
        // the terms traced above.
        Report("A", Paid("receipt-A", 6, $"5_{product}____"));
        // The same transaction is reported a second time, yet the coins may rise by 600,000 only
        // once.
        Report("A", "receipt-A");
        shopper.Game.Advance(1);
        // The zero means that this kind of pack raises no CommonPaySuccess, unlike the shop pack
        // in the tests above.
        Assert.Equal((600_000, shopper.Booked, 0), ((Shown - before).Coins, Shown, announced));
        Assert.Contains("A", finished);
    }

    /// <summary>
    /// Each row gives the pack, its store product, its kind and the gain. Pack 12 pays coins and
    /// pack 22 pays beans, and the zero in the other column checks that nothing else is credited.
    /// </summary>
    [Theory]
    [InlineData(12, 14002, PayKind.FreeCoinPack, 750_000, 0)]
    [InlineData(22, 16006, PayKind.FreeGoldPack, 0, 750_000_000)]
    public void On_an_iPhone_a_pack_of_the_free_coin_offers_is_ordered_and_paid(int pack, int storeId, int kind, long coins, long beans)
    {
        var before = Shown;
        App.DeviceManager.Platform = RunningPlatform.Ios;
        OrderFreeGoldPack(pack);
        shopper.Game.Advance(0.3f);
        Assert.Equal($"com.lumora.cuiling.shop.{storeId}", asked.Pack);
        Purchases.SetBuyTypeAndPType(asked.Pack, asked.Param, out var terms);
        Assert.Equal((pack, kind), (terms.BuyType, terms.PType));

        Report("A", Paid("receipt-A", 6, $"{kind}_{pack}____"));
        shopper.Game.Advance(1);
        Assert.Equal((coins, beans, shopper.Booked), ((Shown - before).Coins, (Shown - before).Beans, Shown));
    }

    /// <summary>
    /// These rows are found by their id column, not by productId.
    /// </summary>
    static void OrderFreeGoldPack(int id) => App.FreeGoldMgr.BuyFreeGoldAward(new(new(Row(ConfigConst.FreeGoldConfig, id, "id"))));

    /// <summary>
    /// An inParam of 0 stands for an empty parameter. Product 16012 with 25001 gives kind 25, but
    /// with the unknown 99 both results are -1. Without a parameter the product decides: 14003
    /// gives pack 13 of kind 2, while 15002 gives a kind but no pack. The method returns true even
    /// where nothing was found.
    /// </summary>
    [Theory]
    [InlineData(16001, 0, 21001, 5)]
    [InlineData(16006, 22002, 22002, 5)]
    [InlineData(16012, 25001, 25001, 25)]
    [InlineData(16012, 99, -1, -1)]
    [InlineData(14003, 0, 13, 2)]
    [InlineData(15002, 0, -1, 3)]
    [InlineData(17001, 0, -1, -1)]
    public void A_store_product_is_traced_back_to_the_games_own(int storeId, int inParam, int buyType, int pType)
    {
        Assert.True(
            Purchases.SetBuyTypeAndPType($"a.b.shop.{storeId}", inParam == 0 ? "" : $"{GameContext.Uid}_{inParam}_", out var terms)
        );
        Assert.Equal(new(storeId, buyType, pType), terms);
    }

    /// <summary>
    /// Opens an order on the server and settles it as paid, so that its id can serve as a valid
    /// receipt. The defaults fit shop pack 27003; other packs need their own price and pType.
    /// </summary>
    string Paid(string id, int price = 12, string pType = "27_27003____")
    {
        var server = shopper.Game.Server;
        // With three dollar signs only triple braces are filled in, so the single and double
        // braces of the JSON stay literal.
        var order = $$$"""{"order":{"orderId":"{{{id}}}","uid":{{{GameContext.Uid}}},"price":{{{price}}},"pType":"{{{pType}}}"}}""";
        server.Ask($"sandbox/pay/open?token={server.PaymentToken}", order, _ => { });
        server.Ask($"sandbox/pay/settle?token={server.PaymentToken}", $$"""{"orderId":"{{id}}","act":"pay"}""", _ => { });
        return id;
    }

    /// <summary>
    /// Takes pack and parameter from the last request, so several reports after one order all
    /// describe the same product.
    /// </summary>
    void Report(string transaction, string receipt) =>
        Purchases.IosPuchaseSuccess(
            new JsonObject
            {
                ["id"] = transaction,
                ["pack"] = asked.Pack,
                ["receipt"] = receipt,
                ["param"] = asked.Param,
            }.ToJsonString()
        );
}

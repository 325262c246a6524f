/*
 * Opens the shop, payment, bag, reward and noble windows for a made-up player. Prepare does the
 * groundwork: it sends the configurations, fills the wallet and sets the noble rank, so it has to
 * run before a window opens. The samples reach it through Shop, Pack or Open, which then show the
 * window, except for HighestRank and Cashier, which call it themselves.
 */
namespace Lumora.Client.Samples;

/// <summary>The shop, the bag, the gift packs and the noble ranks, with the goods of the local server.</summary>
static class ShopSamples
{
    [WindowSample("ShopWindow")]
    static void Tickets() => Shop(ShopTabIndex.Ticket);

    [WindowSample("ShopWindow", "coins at a high rank")]
    static void Coins() => Shop(ShopTabIndex.Gold, rank: 15);

    [WindowSample("ShopWindow", "beans")]
    static void Beans() => Shop(ShopTabIndex.Bean);

    /// <summary>
    /// Relies on the shop being there as soon as OpenShop returns, as the window is looked up at
    /// once; NobleRules, by contrast, has to wait for its window.
    /// </summary>
    [WindowSample("ShopWindow", "exchange, with the item guide")]
    static void Exchange()
    {
        Shop(ShopTabIndex.Exchange);
        App.WindowManager.GetWindow<ShopWindow>(WindowConst.ShopWindow)!.ShowItemGuide();
    }

    [WindowSample("ShopBuyWindow")]
    static void Item() => Open(WindowConst.ShopBuyWindow, 130003, 1, ShopBuyWindow.FromShop);

    [WindowSample("ShopBuyWindow", "at a table, too dear")]
    static void ManyItems() => Open(WindowConst.ShopBuyWindow, 130005, 999, ShopBuyWindow.FromReadyHandPanel);

    /// <summary>
    /// Takes the last row of that type straight from the local server's file, before Prepare has
    /// sent anything. Last throws if the file has no such row.
    /// </summary>
    [WindowSample("GoldToGoldenBeanWindow")]
    static void BeansForCoins() =>
        Open(
            WindowConst.GoldToGoldenBeanWindow,
            SampleConfigs.Rows(ConfigConst.ShopConfig).Items().Last(row => row.Int("type") == (int)ShopItemType.GoldenBeanFromGold)
        );

    [WindowSample("PayLegalWindow")]
    static void Agreement() => Open(WindowConst.PayLegalWindow);

    [WindowSample("BagWindow")]
    static void Bag()
    {
        // The counts go in before Open, so Prepare runs after them; anything added there must
        // leave the bag's numbers alone.
        foreach (
            var (id, count) in (ReadOnlySpan<(int, int)>)
                [(BagManager.RoundCardId, 3), (130001, 2), (130002, 12), (130004, 9999), (130005, 5)]
        )
            App.BagManager.SetItemNum(id, count);
        Open(WindowConst.BagWindow);
    }

    [WindowSample("BagWindow", "empty")]
    static void EmptyBag() => Open(WindowConst.BagWindow);

    /// <summary>
    /// The bonus is a second Coin entry of the same sum, told apart by its title.
    /// </summary>
    [WindowSample("RewardWindow", "items and a noble bonus")]
    static void Rewards() =>
        Open(
            WindowConst.ClaimReward,
            new List<RewardInfo>
            {
                new(RewardType.Coin, 1_280_000),
                new(RewardType.Coin, 1_280_000, title: "贵族加成"),
                new(RewardType.ItemJpqt, 7),
            },
            "RewardList"
        );

    [WindowSample("FirstRechargeWindow")]
    static void FirstPack() => Pack(WindowConst.FirstRechargeWindow, ReChargeType.FIRST);

    [WindowSample("AdvancedRechargeWindow")]
    static void AdvancedPack() => Pack(WindowConst.AdvancedRechargeWindow, ReChargeType.ADVANCED);

    [WindowSample("GratiaRechargeWindow")]
    static void GratiaPack() => Pack(WindowConst.GratiaRechargeWindow, ReChargeType.GRATIA);

    [WindowSample("CrazyRechargeWindow")]
    static void OneYuanPack() => Pack(WindowConst.CrazyRechargeWindow, ReChargeType.GRAZY);

    [WindowSample("FirePowerWindow")]
    static void FirePower() => Open(WindowConst.FirePowerWindow, SampleConfigs.Rows(ConfigConst.AppShopConfig));

    /// <summary>
    /// Data is boxed with the type written here, and unboxing works only to that exact type. The L,
    /// like the cast to long in Pack, is therefore part of what the window receives.
    /// </summary>
    [WindowSample("FirePowerHzslWindow")]
    static void TopUp() => Open(WindowConst.FirePowerHzslWindow, 214_000L, 1_500_000);

    [WindowSample("GameNobleMainWindow")]
    static void Noble() => Open(WindowConst.GameNobleMainWindow, NobleFromType.Shop);

    [WindowSample("GameNobleMainWindow", "highest rank")]
    static void HighestRank()
    {
        // Goes round Open, whose own Prepare would put the rank back to 4.
        Prepare(15);
        App.WindowManager.Open(WindowConst.GameNobleMainWindow, NobleFromType.None, true);
    }

    /// <summary>
    /// The help button belongs to the main noble window, so that window must have arrived within
    /// the 0.2 seconds; otherwise the lookup yields null and the call fails.
    /// </summary>
    [WindowSample("GameNobleRuleWindow")]
    static void NobleRules()
    {
        Noble();
        // The window comes from a bundle, some frames later.
        App.MainController.InvokeLater(
            () => App.WindowManager.GetWindow<GameNobleMainWindow>(WindowConst.GameNobleMainWindow)!.OnHelpBtnClick(),
            0.2f
        );
    }

    [WindowSample("CashierPanel")]
    static void Cashier()
    {
        // The cashier is shown by its own class and not through Open, so Prepare has to be called
        // here.
        Prepare();
        var panel = CashierPanel.Show(6, "x3Fq81LmZ0aTb7Ke");
        panel.ShowGrants([(10001, 600_000), (10012, 600_000_000), (130003, 7), (130005, 5)]);
        panel.ShowStatus("结果未知，正在查询…", canPay: false, "关闭");
    }

    static void Shop(ShopTabIndex tab, int rank = 4)
    {
        Prepare(rank);
        GameUtils.OpenShop(tab);
    }

    /// <summary>
    /// The first value lies 30 hours, or 108,000 seconds, past the server's present time.
    /// </summary>
    static void Pack(string window, ReChargeType pack) => Open(window, PlayerInfoMgr.ServerSeconds + 30 * 3600, (long)pack);

    static void Open(string window, params object?[] data)
    {
        Prepare();
        App.WindowManager.Open(window, data);
    }

    /// <summary>Makes the game believe that a server has sent its configurations and a player of this rank.</summary>
    public static void Prepare(int rank = 4)
    {
        // Configurations go out first because later steps build on them: the noble row looked up
        // below, for one, has to come from here.
        SampleConfigs.Send(
            ConfigConst.ShopConfig,
            ConfigConst.AppShopConfig,
            ConfigConst.ItemConfig,
            ConfigConst.AppFunction,
            ConfigConst.AppRechargeItems,
            ConfigConst.ClothConfig,
            ConfigConst.NobleLevelConfig,
            ConfigConst.NoblePrivilegeConfig
        );
        App.BagManager.ReqConfig();
        App.TicketMgr.initTicketFirstBuy = true;
        App.TicketMgr.MarkBought("10001");
        Wallet.Current.SetFromExchange(
            new JsonObject
            {
                ["coin"] = 1_286_000,
                ["bean"] = 320_000_000,
                ["ticket"] = 66,
            }
        );
        Wallet.Current.Set(RewardType.Diamond, 1280);
        RedPointManager.Instance.Init();
        ItemModel.Current.UpdateBaseItemInfoDict();
        var noble = NobleModel.Current;
        noble.RequestNobleLevelConfig();
        noble.RequestNoblePrivilegeConfig();
        // The rank needs a row in the noble configuration, else this fails on null. The player
        // stands 1200 past that row's exp, so a row with 5000 would give 6200.
        var exp = noble.GetPrivilegeLevelData(rank)!.exp + 1200;
        noble.OnNobleInfoReceive($$"""{"data":[{"level":{{rank}},"cur_exp":{{exp}},"gotapp":5}]}""", true);
    }
}

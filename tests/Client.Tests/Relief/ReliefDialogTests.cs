/*
 * Opens relief, exchange and purchase dialogs directly by their window key and checks what they do
 * to the player's balances. Want prepares the game, the room and a short purse, and Open shows a
 * window and gives it time to appear. The money tests note Shown before acting, then compare the
 * change with the expected amounts and the new total with what the Shopper has booked. Others
 * check labels, pictures and the pause between two videos.
 */
using Lumora.Client.Tests.Shop;
using Lumora.TableServer;
using static Lumora.Client.Tests.Shop.Shopper;

namespace Lumora.Client.Tests.Relief;

/// <summary>The dialogs that no screen opens by itself, opened by key against the real server.</summary>
public sealed class ReliefDialogTests : IDisposable
{
    /// <summary>
    /// Seconds to wait after starting a video until it has ended and its coins have arrived.
    /// </summary>
    const float Video = 5.5f;

    readonly Shopper shopper = new();

    OnlineGame Game => shopper.Game;

    public void Dispose() => shopper.Dispose();

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, 10202, 12011, 60_000, 0, 6)]
    [InlineData(GameType.TYPE_CRAZYMJ_BUXIPAI, 13201, 14101, 0, 10_000_000, 1)]
    public void The_exchange_buys_what_the_room_lacks_once(GameType game, int room, int product, long coins, long beans, long price)
    {
        Want(game, room);
        shopper.Own(Currency.Ticket, RewardType.Ticket, 10);
        var before = Shown;
        Open(WindowConst.BrokeExchangeWindow, product, 0, "");
        Game.Get<BrokeExchangeWindow>("BrokeExchangeWindow").OnOk();
        // The second press comes before any time has passed and must not buy again. The row with a
        // price of 1 shows this best: ten tickets would pay for two exchanges, so a repeat would
        // appear as -2.
        Game.Get<BrokeExchangeWindow>("BrokeExchangeWindow").OnOk();
        Game.Advance(1);
        Assert.Equal((new(coins, beans, 0, -price), shopper.Booked), (Shown - before, Shown));
        Assert.Null(Game.Find("BrokeExchangeWindow"));
    }

    [Theory]
    [InlineData(27003, 1_200_000, 0)]
    [InlineData(28003, 0, 1_200_000_000)]
    public void The_pack_brings_its_amount_and_the_tickets_left_over(int product, long coins, long beans)
    {
        Want(GameType.TypeTuiDaoHu, 10202);
        var packs = ConfigCenter.Instance.GetConfig(ConfigConst.AppShopConfig).Get("data")!;
        // The clone is needed because a JSON node can have just one parent, and this one already
        // belongs to the loaded configuration.
        GameUtils.SetLocalAppShopCfg(new JsonObject { ["appShopConfig"] = packs.DeepClone() });
        var before = Shown;
        Open(WindowConst.BrokeBuyWindow, product, 0, "");
        Game.Click("RightBtn");
        shopper.Pay();
        Game.Advance(2);
        Assert.Equal((new(coins, beans, 0, 5), shopper.Booked), (Shown - before, Shown));
    }

    [Theory]
    [InlineData(WindowConst.GetCoinWindow)]
    [InlineData(WindowConst.AlmsWindow)]
    public void A_video_brings_its_coins(string window)
    {
        var before = Shown;
        Open(window);
        Game.Click("videoBtn");
        Game.Advance(Video);
        Assert.Equal((new(5000, 0, 0, 0), shopper.Booked), (Shown - before, Shown));
    }

    [Fact]
    public void A_product_that_is_no_coin_or_bean_pack_is_not_sold()
    {
        var packs = ConfigCenter.Instance.GetConfig(ConfigConst.AppShopConfig).Get("data")!;
        GameUtils.SetLocalAppShopCfg(new JsonObject { ["appShopConfig"] = packs.DeepClone() });
        Open(WindowConst.BrokeBuyWindow, (int)ReChargeType.FIRST, 0, "");
        Game.Click("RightBtn");
        Game.Advance(1);
        // No payment data means that the press did not start a purchase.
        Assert.Null(PayUtils.CommonPayInfo);
    }

    [Fact]
    public void The_buy_dialog_counts_down_the_own_seats_time_to_pay()
    {
        Open(WindowConst.BrokeBuyWindow, 27003);
        var dialog = Game.Get<BrokeBuyWindow>("BrokeBuyWindow");
        // Just the first of these three counts: the second has the normal status and the third
        // belongs to another player. Had either been taken, the label would show 9.
        Push(GameContext.Uid, 2, status: 2);
        Push(GameContext.Uid, 9, (int)BrokenStatus.NORMAL);
        Push(GameContext.Uid + 1, 9, status: 2);
        Assert.Equal("认输(2)", dialog.LeftBtnLab.Value);
        // The test runs the timer itself. After 1.1 seconds it has ticked once, from 2 to 1; the
        // next tick reaches 0, and the label drops its number.
        TimerManager.Instance.doLoop(1000, dialog.UpdateLeftText);
        Game.Advance(1.1f);
        Assert.Equal("认输(1)", dialog.LeftBtnLab.Value);
        Game.Advance(1);
        Assert.Equal("认输", dialog.LeftBtnLab.Value);

        // The timer has ended, so a new time stands still.
        Push(GameContext.Uid, 5, status: 2);
        Game.Advance(2);
        Assert.Equal("认输(5)", dialog.LeftBtnLab.Value);

        void Push(long uid, int seconds, int status) =>
            dialog.UpdateBrokeTime(
                new PbMessage
                {
                    PushDeskPlayerInfo = new()
                    {
                        PartnerInfo = new()
                        {
                            Uid = uid,
                            InvestTime = seconds,
                            BrokenStatus = status,
                        },
                    },
                }
            );
    }

    [Fact]
    public void Store_products_are_traced_to_free_coin_offers_once_their_configuration_is_loaded()
    {
        var offers = new FreeGoldMgr();
        // Asked before the configuration is loaded, the lookup gives 0 instead of failing.
        var ids = new List<int> { offers.GetPorductId(14003) };
        offers.GetConfig(() => ids.Add(offers.GetPorductId(14003)));
        Game.Advance(1);
        // An unknown product gives 0 too. No time passes before the assertion, so with the
        // configuration loaded the callback must run at once.
        offers.GetConfig(() => ids.Add(offers.GetPorductId(99)));
        Assert.Equal([0, 13, 0], ids);
    }

    /// <summary>
    /// The first two rows lie on both sides of a step: 979,999 still has picture 2, and 980,000 has
    /// picture 3. Both use the same coin heap, while type 30 is shown in beans.
    /// </summary>
    [Theory]
    [InlineData(3, 979_999, "/shop/app_jinbi2.png", "heap-8/coin-bag")]
    [InlineData(7, 980_000, "/shop/app_jinbi3.png", "heap-8/coin-bag")]
    [InlineData(30, 30_000_000_000, "/shop/app_goldenbean_6.png", "heap-3/bean-treasure")]
    public void A_free_coin_cards_picture_grows_with_its_amount(int type, long amount, string file, string heap)
    {
        App.FreeGoldMgr.freeGoldItemList =
        [
            new(
                new(
                    new JsonObject
                    {
                        ["id"] = 1,
                        ["type"] = type,
                        ["awardNum"] = amount,
                    }
                )
            ),
        ];
        Assert.Equal(1, App.FreeGoldMgr.GetOpenScene());
        Open(WindowConst.FreeGoldWindow, type == 30);
        var card = Game.Get<FreeGoldCardItem>("offer1");
        Assert.EndsWith(file, card.GetIconUrl());
        Assert.Equal(heap, card.icon.Sprite);
    }

    [Fact]
    public void No_second_unlock_video_starts_right_after_the_first()
    {
        Assert.True(StartsVideo());
        Game.Until(() => Game.Find("SandboxVideo") == null, "the video's end");
        // Opening takes half a second, so the second press comes about 0.6 seconds after the
        // video's end and is refused. The third comes about 3.4 seconds after it and must work.
        Game.Advance(0.1f);
        Assert.False(StartsVideo());
        Game.Advance(2);
        Assert.True(StartsVideo());

        bool StartsVideo()
        {
            Open(WindowConst.UnlockTotalScore, "0");
            Game.Click("videoBtn");
            Game.Advance(0.3f);
            return Game.Find("SandboxVideo") != null;
        }
    }

    /// <summary>
    /// Sets the balances after loading the rooms: 9,999 coins and no beans, so that the room asks
    /// for more than the player has. Tests note their starting balance after this call, which keeps
    /// the setup out of the difference.
    /// </summary>
    void Want(GameType game, int room)
    {
        ConfigCenter.Instance.GetHomeConfigByCategory(
            ConfigConst.HomeConfig,
            new CategoryInfo((int)game, (int)game),
            PlayerInfoMgr.Instance.SetHomeConfig
        );
        shopper.Own(Currency.Coin, RewardType.Coin, 9_999);
        shopper.Own(Currency.Bean, RewardType.Bean, 0);
        QuickStartNewMgr.Instance.serverId = room;
    }

    void Open(string window, params object?[] arguments)
    {
        App.WindowManager.Open(window, arguments);
        Game.Advance(0.5f);
    }
}

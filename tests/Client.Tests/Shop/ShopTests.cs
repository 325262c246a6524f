/*
 * Plays the shop and the windows around it: exchanges, item purchases, the bag, rewards, noble
 * gifts, fire power, gift packs and vouchers. A test prepares what the player owns through its
 * Shopper, opens windows or clicks their buttons, lets game time pass for answers to arrive, and
 * then compares the texts and balances shown with shopper.Booked, the server's side. xUnit creates
 * the class anew for each test, so no account is shared between them.
 */
using Lumora.TableServer;
using static Lumora.Client.Tests.Shop.Shopper;

namespace Lumora.Client.Tests.Shop;

public sealed class ShopTests : IDisposable
{
    readonly Shopper shopper = new();

    OnlineGame Game => shopper.Game;

    public void Dispose() => shopper.Dispose();

    [Fact]
    public void Every_exchange_is_booked_once_even_on_a_double_click()
    {
        // The 60 tickets cover exactly the two exchanges at 30 below, so a double click that was
        // booked twice would leave nothing for the second.
        shopper.Own(Currency.Ticket, RewardType.Ticket, 60);
        shopper.Own(Currency.Diamond, RewardType.Diamond, 100);
        shopper.Own(Currency.Coin, RewardType.Coin, 25_000);
        // Holds the answers back so that the second click, a tenth of a second later, falls while
        // the first exchange is still under way.
        foreach (var path in (string[])["ticket-exchange-bean", "coin-exchange-bean"])
            Game.TestControls.Delay("vmr/shop/" + path, 300);
        Exchange(
            2,
            new(-20_000, 20_000_000, 0, 0),
            () =>
            {
                ShopWindow.OnShopBuyTip(GameUtils.GetShopItemById(15101));
                Game.Advance(0.1f);
                Click("BtnAdd", "BtnAdd");
                // Two steps up cost more than the 25,000 coins owned, so committing and adding are
                // locked and only the step down works. That step brings the cost to 20,000, which
                // is the change expected.
                Assert.Equal(
                    [false, false, false, true],
                    ((string[])["CommitBtn", "BtnAdd", "BtnAddFive", "BtnCut"]).Select(name => Game.Get<Button>(name).Interactable)
                );
                Click("BtnCut", "CommitBtn", "CommitBtn");
            }
        );
        Exchange(2, new(0, 300_000_000, 0, -30), () => Click("3亿金豆", "3亿金豆"));
        Exchange(0, new(300_000, 0, 0, -30), () => Click("30万金币", "sureBtn"));
        Exchange(3, new(20_000, 0, -20, 0), () => Click("2万金币", "sureBtn"));
        Exchange(3, new(0, 0, -40, 0), () => Click("记牌器（天）", "btnAdd", "buyBtn"));
        // One press of btnAdd made it two cards, which is why 40 diamonds were spent.
        Assert.Equal(2, App.BagManager.GetItemNum(130003));
        var last = Shown;
        shopper.Restart();
        Assert.Equal(last, Shown);

        // Opens the shop at a tab, makes the exchange and closes the reward that must follow. The
        // change has to match exactly, and the screen must agree with the ledger after each
        // exchange.
        void Exchange(int tab, Balances change, Action press)
        {
            var before = Shown;
            GameUtils.OpenShop(tab, -1);
            Game.Advance(0.3f);
            press();
            Game.Advance(1);
            Click("claimBtn");
            Assert.Equal((change, shopper.Booked), (Shown - before, Shown));
        }
    }

    [Fact]
    public void Open_shop_and_reward_follow_the_shape_of_the_window()
    {
        GameUtils.OpenShop(0, -1);
        Game.Advance(0.3f);
        GameUtils.ShowReward(RewardType.Coin, 1);
        var shop = App.WindowManager.GetWindow<ShopWindow>(WindowConst.ShopWindow)!;
        var ribbon = App.WindowManager.GetWindow<RewardWindow>(WindowConst.ClaimReward)!.hengfuyouRectTransform;
        // The reference is measured once, before any resizing, so a widening that piled up from
        // one size to the next would be caught.
        var usual = ribbon.Width;
        // Both wide screens get the same layout, and the return to 1920 at the end shows that it
        // is undone.
        foreach (var (width, tabsX, factor) in ((int, float, float)[])[(2400, 228, 1.1f), (2560, 228, 1.1f), (1920, 108, 1)])
        {
            Game.Resize(width, 1080);
            Game.Frame();
            Assert.Equal(tabsX, shop.TabGroup.AnchoredPosition.X, 0.01f);
            Assert.Equal(usual * factor, ribbon.Width, 0.01f);
        }
    }

    [Fact]
    public void A_picture_only_card_does_not_keep_the_price_of_the_product_before_it()
    {
        GameUtils.OpenShop(0, -1);
        Game.Advance(0.3f);
        var card = (ShopItemRender)App.WindowManager.GetWindow<ShopWindow>(WindowConst.ShopWindow)!.list.GetItems()[0];
        // Makes sure that the card did show a price before, as the blank one below would otherwise
        // prove nothing.
        Assert.NotEqual("", card.lCost.Value);
        // A row without an amount or a price: both texts must be emptied and the cost icon hidden,
        // although the card is reused.
        card.SetData(Json.Parse("""{"type":11,"exchange_cost":5,"icon":"app_jinbi3"}"""));
        Assert.Equal(("", "", false), (card.lCount.Value, card.lCost.Value, card.costIcon.Object.ActiveSelf));
    }

    [Fact]
    public void An_item_bought_in_a_window_that_closes_before_the_answer_is_still_paid_and_owned()
    {
        Game.Advance(3);
        GameUtils.OpenShopBuy(130004, 2, ShopBuyWindow.FromShop);
        Game.Advance(0.3f);
        // Both presses come in the same frame and the window closes before any answer. Two cards
        // in the bag mean that the order for 2 went through once; twice would make 4.
        Game.Get<Button>("buyBtn").OnClick.Invoke();
        Game.Get<Button>("buyBtn").OnClick.Invoke();
        App.WindowManager.Close(WindowConst.ShopBuyWindow);
        Game.Advance(0.3f);
        Assert.Equal((2, shopper.Booked), (App.BagManager.GetItemNum(130004), Shown));
    }

    [Fact]
    public void Too_many_items_show_in_red_and_lead_to_the_shop()
    {
        GameUtils.OpenShopBuy(130004, 997, ShopBuyWindow.FromShop);
        Game.Advance(0.3f);
        Click("bntAddFive");
        // Adding five to 997 stops at 999. The price turns to the warning colour because the
        // player cannot pay it, and the purchase then leads to the shop.
        Assert.Equal(("999", Meaning.Warning.OnIvory()), (Game.Text("BuyText"), Game.Get<Text>("CostText").Colour));
        Click("buyBtn", "sureBtn");
        Assert.NotNull(Game.Find("tabCoin"));
        Assert.False(App.WindowManager.IsShow("ShopBuyWindow"));
    }

    [Fact]
    public void Too_few_tickets_bring_the_smallest_recharge_that_covers_the_row()
    {
        // One ticket short, as the row costs 68. The recharge of 120 pays for it and leaves 52, so
        // the player ends with 67 + 120 - 68 = 119, a gain of 52.
        shopper.Own(Currency.Ticket, RewardType.Ticket, 67);
        var before = Shown;
        GameUtils.OpenShop(2, -1);
        Game.Advance(0.3f);
        Click("6.8亿金豆");
        Assert.Equal(
            "是否充值120翠岭币,充值成功后将为您兑换6.8亿金豆\n注：剩余52翠岭币将发至账户中",
            Game.Get<Text>("SmallPopWindow/tipsText").Plain
        );
        Click("sureBtn");
        shopper.Pay();
        Assert.Equal((new Balances(0, 680_000_000, 0, 52), shopper.Booked), (Shown - before, Shown));
    }

    /// <summary>
    /// At noble level 15 coins sold for costType 5 are doubled, 100,000 to 20万, unless the row
    /// brings its own extra: then 100,000 + 20,000 gives 12万. Beans keep their amount and name the
    /// extra in the badge. Tickets add firstExtra on a first purchase, 60 + 60 = 120, and otherwise
    /// extra, 60 + 6 = 66. The last row has no bonus and so no badge.
    /// </summary>
    [Theory]
    [InlineData("""{"type":11,"costType":5,"num":100000}""", "20万金币", "贵族2倍")]
    [InlineData("""{"type":11,"costType":5,"num":100000,"extra":20000}""", "12万金币", "贵族2倍")]
    [InlineData("""{"type":14,"costType":1,"num":100000,"extra":20000}""", "10万金豆", "送2万")]
    [InlineData("""{"type":5,"costType":2,"productId":1,"num":60,"extra":6,"firstExtra":60,"tips":"首充"}""", "120翠岭币", "首充")]
    [InlineData("""{"type":5,"costType":2,"productId":2,"num":60,"extra":6,"firstExtra":60,"tips":"首充"}""", "66翠岭币", "含赠送6")]
    [InlineData("""{"type":1,"costType":1,"num":66000}""", "6.6万金币", null)]
    public void A_card_shows_amount_and_bonus(string row, string amount, string? badge)
    {
        NobleModel.Current.OnNobleInfoReceive("""{"data":[{"level":15}]}""", true);
        // Uses up the first-purchase bonus of product 2 only; product 1 still has it.
        App.TicketMgr.MarkBought("2");
        var card = Templates.Instantiate<ShopItemRender>("shop/shop-card");
        card.SetData(Json.Parse(row));
        // A hidden badge counts as none, whatever text its label still holds.
        Assert.Equal((amount, badge), (card.lCount.Value, card.extraTipImg.Object.ActiveSelf ? card.lextraTip.Value : null));
    }

    [Fact]
    public void The_bag_counts_days_hides_what_is_used_up_and_is_empty_for_the_next_player()
    {
        // Server time is in milliseconds, while the bag keeps the end of an item in seconds.
        var now = PlayerInfoMgr.Instance.GetServerTime(true) / 1000;
        var bag = App.BagManager;
        bag.SetBagItems(new());
        // Days are rounded up: one second left still counts as a day, 86,400 seconds are one day
        // and 86,401 are two. With nothing left the item is no longer found.
        foreach (var (left, days) in (ReadOnlySpan<(int, int)>)[(0, 0), (1, 1), (86_400, 1), (86_401, 2)])
        {
            bag.SetItem(
                new()
                {
                    Type = 1,
                    Id = 130003,
                    Data = now + left,
                }
            );
            Assert.Equal((days, days > 0), (bag.GetItemNum(130003), bag.GetItemById(130003) != null));
        }
        bag.SetItemNum(130001, 0);
        // The item set to a count of 0 is not listed; 130003 remains from the last pass of the
        // loop, with two days.
        Assert.Equal([130003], bag.GetBagItems().Select(item => item.Id));
        // An offer that could not run out by itself, so only the logout can have ended it.
        App.FirePowerMgr.fireRecharge = new() { ExpireTime = long.MaxValue };
        GameUtils.Logout(false);
        Assert.Equal((0, false), (bag.GetBagItems().Count, App.FirePowerMgr.CheckRemainTime()));
    }

    [Fact]
    public void Rewards_stand_side_by_side_with_one_bubble_at_a_time()
    {
        GameUtils.ShowRewardList([
            new(RewardType.Coin, 5),
            new(RewardType.ItemMsk, 1),
            new(RewardType.ItemCloth, 47, "头像框", itemID: 100000),
        ]);
        Game.Advance(0.3f);
        var cells = Game.Get("RewardWindow").GetComponentsInChildren<RewardItem>().ToList();
        // Cells are 180 apart and centred, so three of them stand at -180, 0 and 180.
        Assert.Equal([-180f, 0, 180], cells.Select(cell => cell.Transform.AnchoredPosition.X));
        // The 47 given for the frame reads as 1天, so the amount of such a reward is not a count of
        // days.
        Assert.Equal(("1天", "朴素大方的头像框"), (cells[2].itemTime.Value, cells[2].bubbleDescText.Value));
        Click("RewardWindow/金币", "RewardWindow/免输卡", "20,700");
        // Opening the second bubble has closed the first, and the last click leaves it open.
        Assert.Equal([false, true, false], cells.Select(cell => cell.bubbleObj.ActiveSelf));
        Game.Advance(5);
        // The bubble goes away by itself, but the reward window stays until it is claimed.
        Assert.Equal((false, true), (cells[1].bubbleObj.ActiveSelf, App.WindowManager.IsShow(WindowConst.ClaimReward)));
    }

    [Fact]
    public void The_noble_window_opens_on_the_first_unclaimed_gift_and_the_red_point_goes_with_the_last()
    {
        // Exactly the experience of level 4, which makes level 5 the first one out of reach.
        Game.TestControls.SetNote(GameContext.Uid, "nobleExperience", NobleModel.Current.GetPrivilegeLevelData(4)!.exp);
        Game.TestControls.SetNote(GameContext.Uid, "nobleGifts", 5);
        Game.Advance(0.1f);
        NobleModel.Current.RequestNobleInfo(true);
        Game.Advance(0.3f);
        Click("nobleImg");
        Game.Advance(0.3f);
        var window = App.WindowManager.GetWindow<GameNobleMainWindow>(WindowConst.GameNobleMainWindow)!;
        // The window skips to level 2, the first whose gift is still open, and not to the player's
        // own level.
        Assert.Equal((2, 3 * 19 + 24), (window.CurDisplayLevel, window.view.ExpYuanImgRectTransform.AnchoredPosition.X));
        // Two steps on from level 2 stands the other open gift, at level 4. The red point still
        // counts 1 until that one is claimed as well.
        Click("ClaimRewardButton", "claimBtn", "NextBtn", "NextBtn");
        Assert.Equal(1, RedPointManager.Instance.GetRedPointNum(RedPointConst.NobleReward));
        Click("ClaimRewardButton", "claimBtn", "NextBtn");
        // One more step shows level 5, which the player has not reached.
        Assert.NotNull(Game.Find("NotReachLevelTxt"));
        Assert.Equal((0, shopper.Booked), (RedPointManager.Instance.GetRedPointNum(RedPointConst.NobleReward), Shown));
    }

    [Fact]
    public void A_dress_up_gift_fits_its_row_and_is_announced_with_the_days_that_it_lasts()
    {
        Game.TestControls.SetNote(GameContext.Uid, "nobleExperience", NobleModel.Current.GetPrivilegeLevelData(3)!.exp);
        Game.Advance(0.1f);
        NobleModel.Current.RequestNobleInfo(true);
        Game.Advance(0.3f);
        App.WindowManager.Open(WindowConst.GameNobleMainWindow, NobleFromType.Shop);
        Game.Until(() => Game.Find("ClaimRewardButton") != null, "the noble window");
        var window = App.WindowManager.GetWindow<GameNobleMainWindow>(WindowConst.GameNobleMainWindow)!;
        var rows = window.view.nobleRewardItemList;
        // The size is compared only once the picture is there, because an image without its
        // texture would say nothing about the fit.
        Game.Until(() => rows[2].RewardIconImg is { Enabled: true, Texture: not null }, "the picture");
        Assert.Equal((rows[0].RewardIconImg.Transform.Size, "30天"), (rows[2].RewardIconImg.Transform.Size, rows[2].RewardDetailTxt.Value));

        Game.Advance(0.3f);
        Click("ClaimRewardButton");

        var cells = App.WindowManager.GetWindow<RewardWindow>(WindowConst.ClaimReward)!.ItemContent;
        // The announcement must name the same 30 days as the row in the noble window.
        Assert.Equal("30天", cells.Child(2).Object.GetComponent<RewardItem>()!.itemTime.Value);
    }

    [Fact]
    public void Fire_power_tops_the_coins_up_and_a_refusal_shows_no_reward()
    {
        OrderPack(25001);
        shopper.Pay();
        // Ten thousand below the 600,000 of the pack, which is the 1万 that the window must name as
        // the gift.
        shopper.Own(Currency.Coin, RewardType.Coin, 590_000);
        Assert.True(App.FirePowerMgr.CheckShowSupplyCoinWindow(false));
        Game.Advance(2);
        Assert.Equal("您已拥有红中送礼，本次赠送您1万金币，金币总额补足至60万!", Game.Get<Text>("descText").Plain);
        Click("receiveBtn", "claimBtn");
        Assert.Equal((600_000, shopper.Booked), (Shown.Coins, Shown));
        // The top-up has been used, so the window is not due again.
        Assert.False(App.FirePowerMgr.CheckShowSupplyCoinWindow(false));

        // Lowers the coins in the game only and opens the window by hand. The server refuses this
        // second top-up: the balance returns to 600,000 but no reward may be announced.
        Wallet.Current.Set(RewardType.Coin, 1);
        App.WindowManager.Open(WindowConst.FirePowerHzslWindow, 5L, 600_000);
        Game.Advance(0.3f);
        Click("receiveBtn");
        Assert.Equal((600_000, false), (Shown.Coins, App.WindowManager.IsShow(WindowConst.ClaimReward)));
    }

    [Fact]
    public void A_gift_pack_shows_its_days_and_is_offered_again_when_its_countdown_ends()
    {
        var icon = Game.Stage.FindComponents<RechargeIcon>().Single();
        var now = PlayerInfoMgr.Instance.GetServerTime(true) / 1000;
        // Thirty hours are more than one day, so the two-day mark shows.
        Offer($"{now + 30 * 3600}");
        Assert.Equal((false, true), (icon.oneDayObject.ActiveSelf, icon.twoDayObject.ActiveSelf));
        // Short enough to run out during the test. The icon must hide at zero and then come back
        // with the offer that the server sends next.
        Offer($"{now + 3}");
        Game.Advance(1);
        Click("Recharge/button");
        Assert.StartsWith("活动结束：0小时0分", Game.Text("countDownText"));
        Game.Until(() => !icon.Object.ActiveSelf, "the end", 3);
        Assert.Equal("活动结束：0小时0分0秒", Game.Text("countDownText"));
        Game.Until(() => icon.Object.ActiveSelf, "the server's next offer", 2);
        Assert.StartsWith("活动结束：51小时59分", Game.Text("countDownText"));

        // The end of the offer travels as text, in seconds of server time.
        void Offer(string end) =>
            icon.SetData(
                new JsonObject
                {
                    ["giftType"] = 23,
                    ["giftId"] = 23001,
                    ["giftData"] = end,
                }
            );
    }

    [Fact]
    public void The_voucher_catalogue_is_pulled_filtered_by_the_counts_and_dropped_after_a_refusal()
    {
        var (vouchers, updates) = (ExchangeMgr.Instance, 0);
        App.MessageCenter.AddListener(EventConst.UPDATE_EXCHANGE_INFO, _ => updates++);
        vouchers.CheckShowExchange(true);
        Game.Advance(0.3f);
        // The pull answers with a single update and three entries, the starting point for the
        // messages dispatched below.
        Assert.Equal((1, 3), (updates, vouchers.GetExchangeConfig(true)!.Count));
        App.MessageCenter.Dispatch(
            HttpMsg.HTTP_EXCHANGE_CONFIG,
            """{"code":0,"data":{"exchangeInfo":[{"productId":1,"user_exchange_limit":3},{"productId":2,"user_exchange_limit":-1},{"productId":3,"open":0}]}}"""
        );
        // Product 1 has reached its limit of 3 and drops out, and product 3 is not open. Product 2
        // stays despite nine exchanges, since its limit is -1, and takes its count of 40 from
        // exchangeInfo and not the player's own 9.
        App.MessageCenter.Dispatch(
            HttpMsg.HTTP_VOUCHER_EXCHANGE,
            """
            {"code":0,"data":{"flag":true,"productId":1,"voucherInfo":{"balance":7},"exchangeInfo":[[2,40]],
             "userExchangeInfo":[{"productId":1,"exchangeCount":3},{"productId":2,"exchangeCount":9}]}}
            """
        );
        Assert.Equal([(2, 40)], vouchers.GetExchangeConfig(false)!.Select(entry => (entry.Int("productId"), entry.Int("exchangeCount"))));
        Assert.Equal(7, PlayerInfoMgr.Instance.loginData.voucherInfo.balance);
        App.MessageCenter.Dispatch(HttpMsg.HTTP_VOUCHER_EXCHANGE, """{"code":1422}""");
        // A refusal throws the catalogue away, so null is expected here and not an empty list.
        Assert.Equal(("礼券不足,请稍后重试", null), (shopper.Toast, vouchers.GetExchangeConfig(true)));
    }

    /// <summary>
    /// Lets a moment pass after each click, so that a button which the last click brought up is
    /// there for the next one.
    /// </summary>
    void Click(params string[] targets)
    {
        foreach (var target in targets)
        {
            Game.Click(target);
            Game.Advance(0.1f);
        }
    }
}

namespace Lumora.Client.Platform;

/// <summary>What players do in the shop and with rewards, under the codes that the analytics server knows.</summary>
public static partial class Statistic
{
    /// <summary>What a rewarded video was for.</summary>
    public enum VideoOffer
    {
        Lobby = 1,
        Relief = 2,
        RoundWon = 3,
        RoundLost = 4,
        GodOfWealth = 7,
        GodOfWealthRefund = 8,
    }

    public enum WelfareActivity
    {
        SignIn = 2,
        Video = 3,
        Relief = 4,
        OnlineReward = 5,
    }

    /// <summary>What a player does with an item of the skin shop.</summary>
    public enum SkinAction
    {
        Previewed = 1,
        PreviewedInFull = 2,
        Offered = 3,
        Renewed = 4,
        Worn = 5,
    }

    /// <summary>How far a player went with an offer that is paid in money.</summary>
    public enum OfferStep
    {
        Shown = 1,
        Ordered = 2,
        Paid = 3,
    }

    // ---- rewards ----

    public static void VideoWatched(VideoOffer offer) => VideoClick(Clicked, Code(offer), Outcome(true));

    public static void VideoBrokenOff(VideoOffer offer) => VideoClick(Clicked, Code(offer), Outcome(false));

    // The server knows these two under one number when watched and under another when broken off.

    public static void TotalScoreVideo(bool watched) => VideoClick(Clicked, watched ? "4" : "1", Outcome(watched));

    public static void SignInVideo(int day, bool watched)
    {
        VideoClick(Clicked, watched ? "6" : "2", Outcome(watched));
        if (!watched)
            Sign(Clicked, $"{day}", "2", Outcome(false), "");
    }

    public static void ReliefShown(bool video) => ReliefPop(Shown, Relief(video), "", "");

    public static void ReliefClaimed(bool video, bool granted) => ReliefPop(Clicked, Relief(video), "", Outcome(granted));

    /// <param name="shownOffer">What the window of the broke player recorded when he chose.</param>
    public static void ReliefPaidFor(string shownOffer) => ReliefPop(Clicked, "4", shownOffer, Outcome(true));

    public static void ReliefWindowShown() => AlmsVideo(Shown);

    public static void ReliefWindowVideo() => AlmsVideo(Clicked);

    public static void WelfareShown() => WelfareCenter(1, None, None);

    public static void WelfareInLobby() => WelfareCenter(2, 1, None);

    public static void WelfareChosen(WelfareActivity activity) => WelfareCenter(2, (int)activity, None);

    public static void WelfareClaimed(WelfareActivity activity, bool granted) => WelfareCenter(2, (int)activity, granted ? 1 : 2);

    public static void OnlineRewardShown() => TimedOnlineReward(1, 2, None);

    public static void OnlineRewardInLobby() => TimedOnlineReward(2, 1, None);

    public static void OnlineRewardClaim(bool first) => TimedOnlineReward(2, first ? 3 : 4, None);

    public static void OnlineRewardReminder(bool allowed) => TimedOnlineReward(2, 5, allowed ? 1 : 2);

    public static void SignInShown(int day) => Sign(Shown, $"{day}", "", "", "");

    /// <summary>Nothing was due, so the button starts a game.</summary>
    public static void SignInPlays(int day) => Sign(Clicked, $"{day}", "4", "", "");

    public static void SignInClaimed(int day, bool twice) => Sign(Clicked, $"{day}", twice ? "2" : "1", Outcome(true), "");

    public static void SignInShared() => ShareClick("2");

    public static void BeginnersWelfareShown(int daysReached) => NoviceWelfare(Shown, $"{daysReached}");

    public static void BeginnersWelfareClaim(int day) => NoviceWelfare(Clicked, $"{day}");

    public static void FreeCoinsShown(bool beans) => FreeGold(2, 1, 0, 0, beans ? 2 : 1);

    public static void FreeCoinsClaimed(bool beans, bool granted) => FreeGold(2, 2, 1, granted ? 1 : 2, beans ? 2 : 1);

    /// <param name="beans">The pack holds beans, not coins.</param>
    /// <param name="pack">Its place by price, from 0; -1 for one that analytics do not know. They count from 2.</param>
    /// <param name="paid">False when the payment failed.</param>
    public static void FreeCoinsBought(bool beans, int pack, bool paid) => FreeGold(2, 2, pack + 2, paid ? 1 : 2, beans ? 2 : 1);

    // ---- the awards for players of the mini-program ----

    public static void MiniProgramInLobby(string awardDue)
    {
        AppGuideClick("1");
        AppGuideHallClick(awardDue);
    }

    public static void MiniProgramRegistrationShown()
    {
        AppGuideShow("2");
        AppGuideViewShow("1");
    }

    public static void MiniProgramRegister()
    {
        AppGuideClick("2");
        AppGuideViewClick("1");
    }

    public static void MiniProgramAwardsShown()
    {
        AppGuideShow("2");
        AppGuideViewShow("2");
    }

    public static void MiniProgramAward(bool weekly)
    {
        AppGuideClick(weekly ? "2" : "3");
        AppGuideViewClick(weekly ? "2" : "3");
    }

    public static void MiniProgramClosed() => AppGuideViewClick("4");

    public static void MiniProgramWeeklyAward() => AppGuideAward("1");

    public static void MiniProgramCoins(bool confirmed) => AppGuideMiniAwardClick(confirmed ? "1" : "2");

    // ---- the shop ----

    public static void ShopTicketTab(string source)
    {
        ShopClickLeftTab("3");
        ShopTicketClick("1", source, "", "");
    }

    public static void ShopCoinTab(string source)
    {
        ShopClickLeftTab("1");
        ShopGoldClick("1", source, "", "");
    }

    public static void ShopExchangeTab(string source)
    {
        ShopClickLeftTab("3");
        ShopDemoClick("1", source, "", "");
    }

    public static void ShopTicketsOrdered(string source, string product, bool paid) => ShopTicketClick("2", source, product, Outcome(paid));

    public static void ShopPaidInTickets(string source, string product) => ShopGoldClick("2", source, product, Outcome(true));

    public static void ShopPaidInDiamonds(string source, string product) => ShopDemoClick("2", source, product, Outcome(true));

    /// <summary>A product's card was pressed.</summary>
    public static void ShopProductPressed(ShopItemType type, string source, string product)
    {
        const string pressed = "3";
        switch (type)
        {
            case ShopItemType.Coin:
                ShopGoldClick("2", source, product, pressed);
                break;
            case ShopItemType.Diamond:
                ShopDemoClick("2", source, product, pressed);
                break;
            case ShopItemType.Ticket:
                ShopTicketClick("2", source, product, pressed);
                break;
        }
    }

    /// <summary>The player was asked whether to exchange diamonds or premium currency, and has declined.</summary>
    public static void ShopExchangeDeclined(bool forDiamonds, string source, string product)
    {
        if (forDiamonds)
            ShopDemoClick("2", source, product, Outcome(false));
        else
            ShopGoldClick("2", source, product, Outcome(false));
    }

    public static void PaymentConfirmed() => PurcahseState(2);

    /// <summary>Reports the pack that is offered after a round.</summary>
    /// <param name="won">The round was won.</param>
    /// <param name="cost">The pack's price.</param>
    /// <param name="serverId">The coin room; 0 outside one.</param>
    public static void RoundPackOffered(bool won, int cost, int serverId)
    {
        const int fewCoins = 20_000;
        SetVO(
            StatisticEnum.NoLoseOrDouble,
            new()
            {
                value1 = 1,
                value2 = int.TryParse($"{(won ? 2 : 1)}{cost}", out var code) ? code : 0, // the price after a digit for the outcome
                value4 = Wallet.Current.Coins <= fewCoins ? 1 : 2,
                value5 = serverId,
            }
        );
        NoLoseOrDouble();
    }

    /// <summary>Reports the pack that was offered after a round once more, now as paid.</summary>
    public static void RoundPackPaid()
    {
        var offer = GetVO(StatisticEnum.NoLoseOrDouble);
        offer.value1 = 2;
        offer.value3 = 1;
        SetVO(StatisticEnum.NoLoseOrDouble, offer);
        NoLoseOrDouble();
    }

    public static void ItemOrdered(int item, int count) => ShopItemState(1, item, count);

    public static void ItemBought(int item, int count) => ShopItemState(2, item, count);

    public static void ItemUsed(int item, int count) => ShopItemState(3, item, count);

    public static void ItemShown(int item) => ShopItemState(4, item, 1);

    public static void FirePower(OfferStep step, int product) => FirePowerBuy((int)step, product);

    public static void GiftPack(OfferStep step, int product, bool beans) => NewPlayerBuy((int)step, product, beans ? 1 : 2);

    // ---- out of coins ----

    public static void BrokeExchangeShown() => GoldBrokenBuy("1", "2");

    public static void BrokeExchange() => GoldBrokenBuy("2", "");

    public static void BrokePurchase() => GoldBrokenBuy("3", "");

    public static void BrokeToLowerRoom() => GoldBrokenBuy("4", "");

    public static void BrokeClosed() => GoldBrokenBuy("5", "");

    public static void ReviveOffered(int pack) => GameResurrection(2, 1, pack, 1);

    public static void ReviveChosen(int pack) => GameResurrection(2, 2, pack, 1);

    public static void RevivePaid(int product) => GameResurrection(2, 2, product, 3);

    public static void ReviveExchanged(int tickets) => GameResurrection(2, 2, tickets, 4);

    // ---- skins ----

    public static void SkinTriedOn(ClothType kind, int item) => UserCloth(kind, item, 1);

    public static void SkinWorn(ClothType kind, int item) => UserCloth(kind, item, 2);

    public static void Skin(SkinAction action, int kind, int item) => NewSkinAction(Code(action), $"{kind}", $"{item}");

    public static void SkinPurchaseShown(UserClothItemData item) => SkinPurchase("1", item, NoText, NoText);

    public static void SkinPurchaseClosed(UserClothItemData? item) => SkinPurchase("2", item, NoText, NoText);

    /// <param name="price">Which of the item's prices was chosen, from 1.</param>
    public static void SkinPurchased(UserClothItemData item, int price, bool affordable) =>
        SkinPurchase("3", item, $"{price}", affordable ? "1" : "2");

    static void SkinPurchase(string step, UserClothItemData? item, string price, string result) =>
        NewSkinBuyAction(step, item?.canUse == true ? "2" : "1", price, result, $"{item?.id}");

    public static void SkinShopFromNotice() => NewSkinBuyAction("3", "4", NoText, NoText, NoText);

    public static void SkinExpiryShown() => NewSkinExpireAction("1", NoText, NoText);

    public static void SkinExpiryAnswered(bool renews) => NewSkinExpireAction(renews ? "3" : "2", NoText, NoText);

    public static void SkinNewsShown() => HallActivityAction("1", NoText, NoText);

    public static void SkinNewsClosed() => HallActivityAction("2", NoText, NoText);

    public static void SkinNewsFollowed() => HallActivityAction("3", NoText, NoText);

    static string Relief(bool video) => video ? "2" : "1";
}

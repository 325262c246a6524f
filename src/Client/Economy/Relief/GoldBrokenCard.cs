/*
 * Fills one card with a way to money for a room and carries it out on a click. UpdateCard keeps
 * the room and calls the subclass's Offers, which decides whether the card is visible, fills it
 * through Show and stores what the click handler uses later. The relief card claims at once or
 * after a video, while the two ticket cards share one exchange and differ in target amount and
 * picture.
 */
namespace Lumora.Client.Economy;

/// <summary>A way to coins or beans for a player who has too few of them.</summary>
public abstract class GoldBrokenCard : Component
{
    public Image Icon = null!;
    public Text RewardNum = null!,
        Tip = null!,
        BuyText = null!;

    protected BeanHomeDetail room = null!;
    protected bool Beans => GameUtils.IsBeanType(room.category);
    protected long Balance => GameUtils.GetCurrencyNumByGameType((GameType)room.category);

    /// <summary>Shows what it offers for this room, or nothing.</summary>
    public void UpdateCard(BeanHomeDetail? room)
    {
        // A null room hides the card but leaves the earlier one in place, because Beans and
        // Balance read the field unchecked.
        if (room != null)
            this.room = room;
        Object.SetActive(room != null && Offers());
    }

    protected abstract bool Offers();

    /// <param name="size">Of the heap in the picture, 1 to 6.</param>
    protected void Show(int size, long amount, string tip, string button)
    {
        Icon.Sprite = $"goods-{(Beans ? "bean" : "coin")}-{size}";
        RewardNum.Value = App.StringUtils.ConvertToChineseUnit(amount) + (Beans ? "金豆" : "金币");
        Tip.Value = tip;
        BuyText.Value = button;
    }
}

/// <summary>Today's relief, for a player who cannot even enter the lowest room.</summary>
public sealed class GoldBrokenCard1 : GoldBrokenCard
{
    bool video;
    long amount;

    protected override bool Offers()
    {
        if (
            App.AlmsMgr.reliefData is not { } relief
            || Balance >= room.minEnterCoin
            || !PlayerInfoMgr.Instance.IsChuji(room.serverId, room.category)
        )
            return false;
        var (free, videos) = relief.Left(Beans);
        // Claims without a video go first: with 1 free and 3 videos left the card offers 1 free
        // claim, with 0 free it offers the 3 videos.
        video = free <= 0;
        var left = video ? videos : free;
        if (left <= 0)
            return false;
        amount = relief.Amount(Beans, video);
        Show(2, amount, $"今日剩余<color=#D95B25>{left}</color>次", video ? "看视频领" : "免费领取");
        return true;
    }

    void OnBtnClick()
    {
        if (!video)
            Claim();
        else if (App.AdManager.GetHasVideo())
            App.AdManager.ShowRewardVideo(Claim, () => Statistic.VideoClick("2", "2", "1"));
        else
            App.AdManager.ShowNoVideoToast();
    }

    void Claim()
    {
        QuickStartNewMgr.Instance.GetGoldNum = amount;
        if (Beans)
            App.AlmsMgr.GetBeanReliefAward(video);
        else
            App.AlmsMgr.GetReliefAwardGold(video);
    }
}

/// <summary>Just enough to enter the room.</summary>
public class GoldBrokenCard2 : GoldBrokenCard
{
    const int CoinsForOne = 10_000,
        BeansForOne = 10_000_000;

    long needTicket;
    bool affordable;

    protected virtual long Target => room.minEnterCoin;
    protected virtual int Size => 3;

    protected override bool Offers()
    {
        var unit = Beans ? BeansForOne : CoinsForOne;
        var gap = Target - Balance;
        if (gap <= 0)
            return false;
        // Rounds up to whole tickets, so the exchange covers the gap: 25,000 missing coins give
        // (25,000 + 9,999) / 10,000 = 3 tickets, and the card shows 30,000 coins.
        needTicket = (gap + unit - 1) / unit;
        affordable = PlayerInfoMgr.Instance.loginData.userBag.ticket >= needTicket;
        Show(Size, needTicket * unit, affordable ? "" : "翠岭币不足", $"{needTicket} 翠岭币");
        return true;
    }

    void OnBtnClick()
    {
        // Uses the answer from when the card was filled; a balance that changes later counts only
        // after the next UpdateCard.
        if (affordable)
            MahjongHttpCmd.TicketExchange(
                needTicket,
                Beans
                    ? TicketExchangeScene.EXCHANGE_FREE_TICKET_SCENE_ENTER_GAME_BEAN
                    : TicketExchangeScene.EXCHANGE_FREE_TICKET_SCENE_ENTER_GAME_COIN
            );
        else
            GameUtils.OpenShop(1, -1);
    }
}

/// <summary>Enough to stay there for a while.</summary>
public sealed class GoldBrokenCard3 : GoldBrokenCard2
{
    /// <summary>
    /// With a minimum of 2,000, a maximum of 30,000 and a reserve of 5, the larger of 10,000 and
    /// 15,000 wins.
    /// </summary>
    protected override long Target => Math.Max(room.minEnterCoin * Reserve, room.maxEnterCoin / 2);
    protected override int Size => 5;

    /// <summary>
    /// The floor of 1 keeps a missing or zero setting from pulling the target below the entry
    /// minimum.
    /// </summary>
    static int Reserve => Math.Max(1, ConfigCenter.Instance.GetConfig(ConfigConst.AppFunction).FirstItem("data").Int("moneyMulti"));
}

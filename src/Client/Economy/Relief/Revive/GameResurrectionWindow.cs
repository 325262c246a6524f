namespace Lumora.Client.Economy;

/// <summary>The packs that bring a player who went broke in a Sichuan round back in, while a countdown runs. Argument: its seconds.</summary>
public sealed class GameResurrectionWindow : BaseWindow
{
    /// <summary>The level of rooms in which a revive can be free.</summary>
    const int BeginnersLevel = 1;

    /// <summary>The least that a paid pack gives, and how many times as much the largest one may.</summary>
    const long LeastCoins = 100_000,
        LeastBeans = 100_000_000,
        LargestPack = 8;

    public Text CountTime = null!;
    public SceneObject Tips = null!,
        noOffer = null!;
    public Transform itemRoot = null!;
    public Template itemTemplate = null!;

    readonly List<GameResurrectionItemData> itemDatas = [];
    int BrokeTime,
        privilegeMulti = 1;
    GameType curGameType;
    bool isGoldBean,
        GameResurrectionConfirmWindowOpened;

    /// <summary>The price of the pending exchange, for analytics.</summary>
    int exchangePrice;

    /// <summary>The next push about the player's seat carries the payment time limit.</summary>
    bool awaitsTime;

    public override void InitUI()
    {
        base.InitUI();
        Listen(SocketMsg.SocketDeskMyInfo, UpdateBrokeTime);
        // A new day brings another free pack.
        Listen(HttpMsg.GetReliefInfo, _ => HandleItemDatas());
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        privilegeMulti = NobleModel.GetPrivilegeMulti(NoblePrivilegeID.复活礼包折扣);
        exchangePrice = 0;
        GameResurrectionConfirmWindowOpened = false;
        awaitsTime = true;
        Tips.SetActive(false);
        curGameType = GameUtils.IsCrazyMj() ? (GameType)(TableNow.Model?.homeInfo?.Category ?? 0) : 0;
        isGoldBean = GameUtils.IsBeanType(curGameType);
        ShowTime(Args(datas).Optional(0, 0));
        TimerManager.Instance.RestartLoop(1000, UpdateText);
        HandleItemDatas();
    }

    // ---- the packs ----

    void HandleItemDatas()
    {
        itemDatas.Clear();
        var room = TableNow.Room;
        if (
            GameUtils.IsCrazyMjType(curGameType)
            && room?.level == BeginnersLevel
            && App.AlmsMgr.reliefData is { } relief
            && relief.freeLifeTotalCount > relief.freeLifeCount
        )
            itemDatas.Add(
                new(GameResurrectionItemType.复活礼包, isGoldBean)
                {
                    goldNum = privilegeMulti * (isGoldBean ? relief.freeLifeBean : relief.freeLifeCoin),
                    leftNum = relief.freeLifeTotalCount - relief.freeLifeCount,
                }
            );
        foreach (var level in InitLevel(room?.minEnterCoin ?? 0, room?.maxEnterCoin ?? 0, isGoldBean))
        {
            var pack = GetCoinData(level, isGoldBean, privilegeMulti);
            if (pack.price > Wallet.Current.Tickets && !PayUtils.CanPay)
                continue;
            itemDatas.Add(
                new(GameResurrectionItemType.付费购买, isGoldBean)
                {
                    goldNum = pack.gold,
                    price = pack.price,
                    jinzhongzhaoNum = pack.jinzhongzhaoNum,
                }
            );
        }
        SetItems();
    }

    /// <summary>The amounts of the three paid packs, from the room's limits.</summary>
    public static long[] InitLevel(long minEnterCoin, long maxEnterCoin, bool beans)
    {
        var least = Math.Max(minEnterCoin, beans ? LeastBeans : LeastCoins);
        // A limit no higher than the smallest pack would make the others smaller still.
        var most = maxEnterCoin > least ? Math.Min(LargestPack * least, maxEnterCoin) : LargestPack * least;
        return [least, (least + most) / 2, most];
    }

    public static GameRescurrectionCoinData GetCoinData(long gold, bool beans, int multiple)
    {
        var price = (int)TicketOffer.Price(gold, beans, multiple);
        return new(TicketOffer.Unit(beans) * price * multiple, price, beans, GetJinzhongzhaoNum(price));
    }

    /// <summary>How many golden-bell shields come with a pack of this price.</summary>
    public static int GetJinzhongzhaoNum(int price) =>
        price switch
        {
            <= 0 => 0,
            < 10 => 1,
            < 200 => 2,
            < 1000 => 3,
            _ => 4,
        };

    void SetItems()
    {
        noOffer.SetActive(itemDatas.Count == 0);
        App.DisplayUtils.RemoveAllChild(itemRoot);
        foreach (var (index, pack) in itemDatas.Index())
        {
            pack.index = index;
            var row = itemTemplate.Instantiate<GameResurrectionItem>(itemRoot);
            row.Object.Name = $"pack{index}";
            row.SetAttachment(this);
            row.SetInfo(pack);
        }
    }

    public void OnQuestion() => Tips.SetActive(!Tips.ActiveSelf);

    /// <summary>The window stays until the server reports the seat back in the game, which may be before the answer.</summary>
    internal void Exchange(int price)
    {
        var scene = isGoldBean
            ? TicketExchangeScene.EXCHANGE_FREE_TICKET_SCENE_RECEIVE_BEAN
            : TicketExchangeScene.EXCHANGE_FREE_TICKET_SCENE_RECEIVE_COIN;
        exchangePrice = price;
        MoneyRequests.Handle(HttpMsg.TicketFreeExchange, OnTicketExchangeAvoid);
        MahjongHttpCmd.TicketExchange(price, scene);
    }

    void OnTicketExchangeAvoid(object? body)
    {
        if (TicketOffer.Book(body))
            Statistic.ReviveExchanged(exchangePrice);
    }

    // ---- the countdown ----

    /// <summary>Asks the server for time to pay.</summary>
    internal void Prolong()
    {
        awaitsTime = true;
        MahjongSocketCmd.ScmjDelayPayTime();
    }

    void UpdateBrokeTime(object? body)
    {
        var seat = (body as PbMessage)?.PushDeskPlayerInfo?.PartnerInfo;
        // The push is sent for every seat; ignore other players' time limits.
        if (!awaitsTime || seat != null && seat.Uid != GameContext.Uid)
            return;
        awaitsTime = false;
        if (seat is { InvestTime: > 0, BrokenStatus: not (int)BrokenStatus.NORMAL })
            ShowTime(seat.InvestTime);
    }

    void ShowTime(int seconds)
    {
        BrokeTime = seconds;
        CountTime.Value = $"{seconds}";
    }

    void UpdateText()
    {
        if (BrokeTime > 0)
            ShowTime(BrokeTime - 1);
        else
            GiveUp();
    }

    /// <summary>The first call asks for confirmation; the second gives up the round.</summary>
    public void GiveUp()
    {
        if (GameResurrectionConfirmWindowOpened)
        {
            Concede();
            OnClickClose();
            return;
        }
        GameResurrectionConfirmWindowOpened = true;
        App.WindowManager.Open(WindowConst.GameResurrectionConfirmWindow);
    }

    internal static void Concede()
    {
        if (TableNow.Model?.deskInfo is { } desk)
            MahjongSocketCmd.Concede(desk.HomeId);
    }

    public override void Close(object?[] datas)
    {
        TimerManager.Instance.clearTimer(UpdateText);
        // The question whether to top up for a pack: there is nothing left to revive.
        App.WindowManager.Close(WindowConst.SmallPopWindow2);
        base.Close(datas);
    }

    protected override void OnDestroy()
    {
        TimerManager.Instance.clearTimer(UpdateText);
        base.OnDestroy();
    }
}

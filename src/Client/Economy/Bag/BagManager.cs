namespace Lumora.Client.Economy;

/// <summary>The items that the player owns.</summary>
public sealed partial class BagManager : Singleton<BagManager>
{
    /// <summary>The bag's own id for round cards; the server counts them apart from the bag.</summary>
    public const int RoundCardId = 90001;

    const int ServerRoundCardId = 100021,
        InitDelay = 3000;

    IDictionary<int, Item>? items;

    /// <summary>The player has opened the bag, and the window waits for the items.</summary>
    Press? press;

    /// <summary>False while <see cref="items"/> holds only single updates, so that these cannot hide the rest of the bag.</summary>
    bool complete;

    static long Now => PlayerInfoMgr.ServerSeconds;

    /// <summary>Maps a server goods id to the id used by the bag and its configuration.</summary>
    public static int BagIdOf(int goodsId) => goodsId == ServerRoundCardId ? RoundCardId : goodsId;

    public void Init() => App.MessageCenter.AddListener(SocketMsg.ResMoreItems, OnReqBagItemsBack);

    /// <summary>Forgets the owned items at logout.</summary>
    public void Clear()
    {
        items = null;
        complete = false;
        TimerManager.Instance.clearTimer(InitData);
    }

    // ---- loading ----

    /// <summary>Any delay above 0 means three seconds.</summary>
    public void ReqInitData(float delay)
    {
        if (delay > 0)
            TimerManager.Instance.doOnce(InitDelay, InitData);
        else
            InitData();
    }

    public void InitData()
    {
        if (itemCfg == null)
            ReqConfig(InitData);
        else if (!complete)
            MahjongSocketCmd.ReqMoreItems();
    }

    /// <summary>Shows the items that are known and asks for the latest. If they are not known yet, the answer opens the window.</summary>
    public void OpenBag()
    {
        if (complete && HasGetData())
        {
            App.WindowManager.Open(WindowConst.BagWindow);
            MahjongSocketCmd.ReqMoreItems();
            return;
        }
        Press.Ask(ref press, Ask, withMask: true);

        void Ask()
        {
            if (itemCfg == null)
                ReqConfig(MahjongSocketCmd.ReqMoreItems);
            else
                MahjongSocketCmd.ReqMoreItems();
        }
    }

    void OnReqBagItemsBack(object? message)
    {
        items = null;
        complete = false;
        if (message is PbMessage { ResMoreItems.Items: { } owned })
            SetBagItems(owned);
        if (press?.Take() == true)
            App.WindowManager.Open(WindowConst.BagWindow);
    }

    // ---- owned items ----

    public void SetBagItems(UserItems userItems)
    {
        items = userItems.Items;
        complete = true;
        if (ProtectMgr.Instance.RoundCardNum > 0)
            SetItemNum(RoundCardId, ProtectMgr.Instance.RoundCardNum);
        OnUpdateBagItem();
    }

    public void SetItemNum(int itemId, long count)
    {
        items ??= new Dictionary<int, Item>();
        if (items.TryGetValue(itemId, out var item))
            item.Data = count;
        else
            items[itemId] = new() { Id = itemId, Data = count };
        OnUpdateBagItem();
    }

    /// <summary>Before the bag has been loaded the item is dropped and the whole bag is asked for.</summary>
    public void SetItem(Item? item)
    {
        if (items != null && item != null)
            items[item.Id] = item;
        OnUpdateBagItem();
    }

    public void OnUpdateBagItem()
    {
        if (items == null)
            InitData();
        else
            App.MessageCenter.Dispatch(EventConst.UpdateBagItem);
    }

    /// <summary>The items that are neither used up nor expired, by id.</summary>
    public List<Item> GetBagItems() => items == null ? [] : [.. items.Values.Where(IsVisible).OrderBy(item => item.Id)];

    public Item? GetItemById(int itemId) => items != null && items.TryGetValue(itemId, out var item) && IsVisible(item) ? item : null;

    /// <summary>The count, or for a timed item the days left, rounded up.</summary>
    public long GetItemNum(int itemId) =>
        items == null || !items.TryGetValue(itemId, out var item) ? 0
        : item.Type != (int)BagItemType.Timer ? item.Data
        : (long)MathF.Ceiling(Math.Max(0, item.Data - Now) / 3600f / 24f);

    static bool IsVisible(Item item) =>
        (BagItemType)item.Type switch
        {
            BagItemType.Counter => item.Data > 0,
            BagItemType.Timer => Now < item.Data,
            _ => false,
        };
}

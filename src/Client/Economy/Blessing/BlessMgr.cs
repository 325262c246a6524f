/*
 * Keeps the blessing records and carries an attempt from click to presentation. Init loads the
 * records, and each answer to RequestBlessInfo updates them and raises BLESS_INFO_UPDATE for the
 * icons. TryBless compares the price with the ticket balance, then either sends through
 * RequestBless or lets OfferRecharge propose a purchase. An accepted offer parks the attempt in
 * buyBlessAction, from where OnBuySuccess tries it again. A new attempt, a sent blessing or a
 * presentation drops whatever is parked.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>Blessings in friend rooms: their records, sending and presenting one, and the recharge when the balance is short.</summary>
public sealed partial class BlessMgr : Singleton<BlessMgr>
{
    public const int ActivityBlessId = 17;

    /// <summary>From this multiple on, a blessing is shown more splendidly.</summary>
    internal const int Splendid = 5;

    /// <summary>In the order of the blessing window.</summary>
    public static readonly IReadOnlyList<int> blessIds =
    [
        (int)BLESS_ID.香炉,
        (int)BLESS_ID.关公,
        (int)BLESS_ID.年桔,
        (int)BLESS_ID.财神,
        (int)BLESS_ID.洗手,
    ];

    /// <summary>The attempt that waits for a recharge.</summary>
    public BlessAction? buyBlessAction;

    /// <summary>Its "content" holds the captions of the icons.</summary>
    public JsonNode? activityConfig;

    /// <summary>The multiple chosen in the blessing window, kept for the run.</summary>
    public int curBlessNum = 1;

    readonly Dictionary<int, BlessItemData> blessItemDatas = [];

    internal Res_Home_PlayerPrayInfo? LastInfo { get; private set; }

    /// <summary>
    /// The "or" belongs to the type pattern, so Overlay is required with both views.
    /// </summary>
    static bool HasTable => App.ViewManager.GetView<BaseView>(ViewConst.Game) is GameView3D or FlatGameView && Overlay != null;

    public void Init()
    {
        var centre = ConfigCenter.Instance;
        blessItemDatas.Clear();
        centre.GetConfigByName(
            ConfigConst.PrayEmotionConfig,
            _ =>
            {
                // Rows without a valid price tier must stay out, because GetPrice reads the last
                // tier and would throw on an empty list.
                foreach (var data in centre.GetConfig(ConfigConst.PrayEmotionConfig).Items("data").Select(row => new BlessItemData(row)))
                    if (Enum.IsDefined((BLESS_ID)data.id) && data.HasPrice)
                        blessItemDatas[data.id] = data;
            }
        );
        centre.GetConfigByName(
            ConfigConst.CommonActivityConfig,
            _ => activityConfig = centre.GetConfigByNameId(ConfigConst.CommonActivityConfig, ActivityBlessId)
        );
        Clear();
        RequestBlessInfo();
        App.MessageCenter.AddListener(EventConst.RECHARGE_COMPLETE, OnBuySuccess);
    }

    public void Clear() => buyBlessAction = null;

    public BlessItemData? GetBlessData(int id) => blessItemDatas.GetValueOrDefault(id);

    public bool CheckShowBless() => GameUtils.GetHomeType() == HomeType.FriendGame;

    public int GetHomeId() => Model?.homeInfo?.HomeId ?? -1;

    /// <summary>
    /// With one free use and a unit price of 2, three blessings cost (3 - 1) * 2 = 4, so a balance
    /// of 4 is enough. A negative balance counts as 0, which still allows a free blessing.
    /// </summary>
    public bool CheckCanBless(BlessItemData data, int num) => data.GetPrice(num) <= Math.Max(0, App.TicketMgr.Count);

    public void RequestBlessInfo()
    {
        // Registered before the request goes out, so that the answer finds its listener.
        App.MessageCenter.AddOnce(SocketMsg.PushPrayInfo, OnBlessInfo);
        MahjongSocketCmd.ReqPrayInfo();
    }

    /// <summary>True when the blessing was sent. With too little money it offers a recharge, after which it is tried again.</summary>
    public bool TryBless(BlessAction action)
    {
        // Only the latest attempt may wait for a recharge. The action itself lives on in the
        // parameter, so OnBuySuccess can pass in the parked one.
        Clear();
        if (!HasTable)
            return false;
        var canBless = CheckCanBless(action.data, action.num);
        StatisticBless(action, canBless);
        if (canBless)
        {
            // Runs before PlayBless opens its window, so that a caller can first hide its own. It
            // does not run when a recharge is offered instead.
            action.prepare?.Invoke(action.data, action.num);
            RequestBless(action.data, action.num, action.play, action.complete);
        }
        else
            ConfigCenter.Instance.GetConfigByName(ConfigConst.ShopConfig, _ => OfferRecharge(action));
        // False also covers an attempt that a recharge may still complete later.
        return canBless;
    }

    /// <summary>
    /// Does not check the balance; TryBless does that beforehand. The complete callback is used
    /// only with play, otherwise it is dropped.
    /// </summary>
    public void RequestBless(BlessItemData data, int num, bool play, BlessAction.Callback? complete)
    {
        Clear();
        if (!HasTable)
            return;
        MahjongSocketCmd.ReqQuickTxt(GetHomeId(), ChatType.ChatTypePrayEmotion, data.id, GameContext.Uid, num);
        // The free use is spent and the tier may have changed.
        RequestBlessInfo();
        if (play)
            PlayBless(data, num, complete);
    }

    /// <param name="seat">Over whose portrait it plays.</param>
    public void PlayBless(BlessItemData? data, int num, BlessAction.Callback? complete = null, Direction seat = Direction.Front)
    {
        Clear();
        // If any of these conditions fails, no window opens and complete is not called.
        if (HasTable && num > 0 && data != null)
            App.WindowManager.Open(
                WindowConst.BlessPlayWindow,
                new BlessPlayWindow.Show(data.id, num, seat, () => complete?.Invoke(data, num))
            );
    }

    /// <summary>The bundle of the chooser's and the icons' pictures.</summary>
    [CalledByPatches]
    public string GetAbName() => AssetBundleName.BlessTemplate;

    public string GetAbNameById(int id) => SceneOf(id).Bundle;

    public string GetAbPathById(int id) => SceneOf(id).Path;

    public string GetAudioNameById(int id) => SceneOf(id).Sound;

    /// <summary>Where a blessing's animation is, and its sound; empty for an unknown id.</summary>
    static (string Bundle, string Path, string Sound) SceneOf(int id) =>
        (BLESS_ID)id switch
        {
            BLESS_ID.洗手 => ("bless/xishou", "Spines/Bless/Xishou", "Audio/Bless/prayXiShou"),
            BLESS_ID.香炉 => ("bless/shaoxiang", "Spines/Bless/Shaoxiang", "Audio/Bless/prayShaoXiang"),
            BLESS_ID.关公 => ("bless/guangong", "Spines/Bless/Guangong", "Audio/Bless/prayGuangong"),
            BLESS_ID.年桔 => ("bless/facaishu", "Spines/Bless/Facaishu", "Audio/Bless/prayCaiShen"),
            BLESS_ID.财神 or BLESS_ID.结算财神 => ("bless/caishen", "Spines/Bless/Caishen", "Audio/Bless/prayCaiShen"),
            _ => ("", "", ""),
        };

    void OnBlessInfo(object? message)
    {
        // A message without blessing info sets this to null and leaves the records as they were,
        // yet the event below is still raised for those who wait for it.
        LastInfo = (message as PbMessage)?.ResHomePlayerPrayInfo;
        if (LastInfo is { } info)
            foreach (var (id, data) in blessItemDatas)
            {
                // An id missing from the answer keeps its old counts but loses its used mark:
                // useNum 3 stays 3, while isUsed becomes false.
                data.useNum = info.PrayItems.GetValueOrDefault(id, data.useNum);
                data.serverFreeNum = info.FreeItems.GetValueOrDefault(id, data.serverFreeNum);
                data.isUsed = info.UsedItems.Contains(id);
            }
        App.MessageCenter.Dispatch(EventConst.BLESS_INFO_UPDATE);
    }

    void OfferRecharge(BlessAction action)
    {
        var price = action.data.GetPrice(action.num);
        var offers = ConfigCenter.Instance.GetConfig(ConfigConst.ShopConfig).Items("data");
        // Takes the first ticket offer, in configuration order, whose own total covers the price:
        // for a price of 20, offers of 10, 30 and 25 give 30. Without a match no popup appears.
        if (
            offers.FirstOrDefault(row => row.Int("type") == (int)ShopItemType.Ticket && GameUtils.GetTotalNumByShopItem(row) >= price)
            is not { } offer
        )
            return;
        // The offer's tip is added only while this product counts as a first purchase.
        var note =
            offer.Text("tips") is { Length: > 0 } tips && App.TicketMgr.IsTicketFirstBuy(offer.Int("productId")) ? $"（{tips}）" : "";
        GameUtils.ShowSmallPop3(
            PopUpType.NORMAL,
            $"是否充值{Highlighted($"{GameUtils.GetTotalNumByShopItem(offer)}翠岭币")}{note}，充值后将花费{Highlighted($"{price}翠岭币")}祈福",
            "",
            sureCallBack: () =>
            {
                ShopWindow.OnShopBuyTip(offer);
                // Parked only once the player agrees, so a cancelled offer leaves nothing for a
                // later recharge to trigger.
                buyBlessAction = action;
            },
            cancelCallBack: () => { },
            sureLabel: $"{offer.Int("cost")}元",
            cancelLabel: "取消"
        );
    }

    void OnBuySuccess(object? payload)
    {
        // A recharge made without a parked attempt ends here.
        if (buyBlessAction is not { } action)
            return;
        Log.Debug($"祈福充值返回: blessId={action.data.id}&buyNum={action.num}");
        // Checks price and balance afresh, so a balance that is still short leads to another
        // offer.
        TryBless(action);
    }
}

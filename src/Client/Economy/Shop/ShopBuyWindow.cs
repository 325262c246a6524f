/*
 * Lets the player choose a quantity of one item, checks the balance and sends the order to the
 * server. Open reads the item's configuration and price, and each quantity button goes through
 * SetCount to UpdateBuyNum, which redraws price, colour and buttons. The answer is handled twice,
 * independently: the static Book changes wallet and bag, while OnExchange, which needs the open
 * window, only shows the result. Neither may take over the other's work, or a purchase would be
 * booked twice or not at all.
 */
namespace Lumora.Client.Economy;

/// <summary>Sells an item card in a chosen quantity, for coins or diamonds.</summary>
public sealed class ShopBuyWindow : BaseWindow
{
    /// <summary>Where it was opened from.</summary>
    public const int FromShop = 1,
        FromReadyHandPanel = 8;

    const int MaxCount = 999;

    /// <summary>Half the gap between the currency's icon and the price.</summary>
    const float HalfGap = 4;

    public Image Title = null!,
        CostIcon = null!;
    public AsyncImage icon = null!;
    public Text Name = null!,
        Desc = null!,
        OwnText = null!,
        BuyText = null!,
        CostText = null!;

    /// <summary>The diamond balance, which is not otherwise visible at a table.</summary>
    public Text diamondText = null!;
    public SceneObject btnCut = null!,
        btnAdd = null!,
        bntAddFive = null!;

    JsonNode? data;
    int paramScene,
        buyCount,
        price;
    RewardType costType;

    /// <summary>
    /// The cast comes before the multiplication, so a high price times 999 cannot overflow an int.
    /// </summary>
    long Total => (long)price * buyCount;

    static long Diamonds => PlayerInfoMgr.Instance.loginData.userInfo.GetTotalDiamonds();

    /// <param name="datas">The item id, the quantity, and optionally where it was opened from.</param>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        Listen(SocketMsg.ResExchangeMoreItem, OnExchange);
        ShopWindow.ShopId = "";
        var paramId = Args(datas).Optional(0, 0);
        buyCount = Args(datas).Optional(1, 0);
        paramScene = Args(datas).Optional(2, -1);
        Title.Sprite = paramScene == FromShop ? "sc_djxq_bt" : "sc_gmdj_bt";
        // Without a valid id data stays null, and OnBuyBtn then does nothing.
        data = paramId > 0 ? App.BagManager.GetItemCfgById(paramId) : null;
        costType = (RewardType)data.Int("costType");
        price = data.Int("costNum");
        Name.Value = data.Text("desc");
        Desc.Value = data.Text("info");
        OwnText.Value = $"现有：{App.BagManager.GetItemNum(data.Int("itemId"))}";
        // Of a picture "item_…" in the bag, the shop has its own one, "icon_…".
        var picture = data.Text("icon");
        // A picture given by a web address is left alone, since replacing "item" could break the
        // address.
        ItemPicture.Show(icon, picture.Contains("http") ? picture : picture.Replace("item", "icon"));
        CostIcon.Object.SetActive(costType > 0);
        CostText.Object.SetActive(costType > 0);
        CostIcon.Sprite = costType == RewardType.Coin ? "sc_icon_xjb" : "sc_icon_xzs";
        // The icon needs its final width before UpdateBuyNum, which places the price by it.
        CostIcon.SetNativeSize();
        UpdateBuyNum();
        this.SortAsPurchaseDialog();
        diamondText.Object.SetActive(paramScene == FromReadyHandPanel);
        diamondText.Value = "拥有钻石：" + App.StringUtils.ConvertToChineseUnit(Diamonds);
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        ShopWindow.ShopId = "";
    }

    /// <summary>The server has taken the price whether or not the window is still open, so this runs for every answer.</summary>
    public static void Book(object? message)
    {
        // Refused orders have a Ret other than 0 and change neither wallet nor bag.
        if (message is not PbMessage { ResExchangeMoreItem: { Ret: 0 } bought })
            return;
        var entry = App.BagManager.GetItemCfgById(bought.ItemId);
        // The price is worked out from the configuration and the count in the answer, not from the
        // window's fields: a costNum of 50 and a count of 3 take 150 off. Other currencies leave
        // the wallet as it is.
        if ((RewardType)entry.Int("costType") is (RewardType.Coin or RewardType.Diamond) and var currency)
            Wallet.Current.Add(currency, -entry.Long("costNum") * bought.Count);
        App.BagManager.SetItem(bought.Item);
    }

    /// <summary>
    /// Only coins and diamonds are checked here; an item with another cost type counts as
    /// affordable and its order is sent.
    /// </summary>
    public bool CanBuy() =>
        costType switch
        {
            RewardType.Coin => Wallet.Current.Coins >= Total,
            RewardType.Diamond => Diamonds >= Total,
            _ => true,
        };

    void UpdateBuyNum()
    {
        var display = App.DisplayUtils;
        BuyText.Value = $"{buyCount}";
        CostText.Value = App.StringUtils.ConvertToChineseUnit(Total, 4);
        // The text gets its new width before either part is placed, because the icon's position
        // depends on it. With an icon 40 wide and a text 60 wide, the icon is centred at -34 and
        // the text at 24, so together they reach from -54 to 54 with a gap of 8.
        CostText.Transform.Width = CostText.PreferredWidth;
        display.SetLocalPosX(CostIcon.Transform, -CostText.Transform.Width / 2 - HalfGap);
        display.SetLocalPosX(CostText.Transform, CostIcon.Transform.Width / 2 + HalfGap);
        CostText.Colour = OfPrice(CanBuy());
        Grey(btnCut, buyCount == 1);
        Grey(btnAdd, buyCount == MaxCount);
        Grey(bntAddFive, buyCount == MaxCount);

        // They only look stopped: a press still tells why.
        static void Grey(SceneObject button, bool grey) => button.GetComponent<Button>()!.Style = grey ? "secondary-disabled" : "secondary";
    }

    void OnBtnCut() => SetCount(Math.Max(buyCount - 1, 1));

    void OnBtnAdd() => SetCount(Math.Min(buyCount + 1, MaxCount));

    /// <summary>
    /// The step is cut at the limit: 997 goes to 999, not 1002.
    /// </summary>
    void OnBtnAddFive() => SetCount(Math.Min(buyCount + 5, MaxCount));

    void SetCount(int count)
    {
        buyCount = count;
        UpdateBuyNum();
    }

    void OnBuyBtn()
    {
        if (data == null)
            return;
        var id = data.Int("id");
        var itemId = data.Int("itemId");
        // Reported before the balance is checked, so presses that end in a shortage are counted
        // too.
        Statistic.ItemOrdered(itemId, buyCount);
        if (!CanBuy())
            TellShortage();
        else if (id >= 1 && itemId >= 1 && buyCount >= 1)
            MahjongSocketCmd.ReqExchangeMoreItems(id, itemId, buyCount);
    }

    /// <summary>
    /// The branch for other currencies can assume coins, since CanBuy fails only for coins and
    /// diamonds. Agreeing opens the shop and closes this window; cancelling leaves it open with the
    /// chosen quantity.
    /// </summary>
    void TellShortage()
    {
        if (costType == RewardType.Diamond)
            DiamondSources.TellShortage();
        else
            GameUtils.ShowSmallPop(
                PopUpType.NORMAL,
                "金币不足，前往商城获取吧!",
                sureCallBack: () =>
                {
                    GameUtils.OpenShop(ShopTabIndex.Gold);
                    App.WindowManager.CloseWindow(this);
                },
                cancelCallBack: () => { }
            );
    }

    void OnExchange(object? message)
    {
        if (message is not PbMessage { ResExchangeMoreItem: { } bought })
            return;
        // The window stays open after a refusal, so the player can try again.
        if (bought.Ret != 0)
        {
            GameUtils.ToastTips(bought.Ret == ShopRefusals.AtStake ? ShopRefusals.NotDuringRound : "购买失败，请稍后再试");
            return;
        }
        App.WindowManager.Open(WindowConst.ClaimReward, new RewardInfo((RewardType)bought.ItemId, bought.Count));
        App.WindowManager.CloseWindow(this);
        // Reports the id of the bag's entry, or the item id if the answer carries no entry.
        Statistic.ItemBought(bought.Item?.Id ?? bought.ItemId, bought.Count);
    }
}

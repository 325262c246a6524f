namespace Lumora.Client.Economy;

/// <summary>Exchanges coins for beans, in a chosen number of units.</summary>
public sealed class GoldToGoldenBeanWindow : BaseWindow
{
    const long MostUnits = 100_000;

    internal static readonly Claim<JsonNode> Beans = new(UrlData.GOLD_TO_BEAN, HttpMsg.GOLD_TO_BEAN) { Failure = "兑换失败，请稍后重试" };

    public Image coinHeap = null!,
        beanHeap = null!;
    public Text Desc = null!,
        NumTxt = null!,
        CommitTxt = null!;
    public Button CommitBtn = null!,
        BtnCut = null!,
        BtnAdd = null!,
        BtnAddFive = null!;

    JsonNode? data;
    long units = 1;

    /// <param name="datas">The shop's row: "cost" in coins and "num" in beans for one unit.</param>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        Args(datas).Require(0, out data);
        this.SortAsPurchaseDialog();
        OnExchange(0);
    }

    /// <summary>Changes the number of units by a step; 0 goes back to one unit.</summary>
    public void OnExchange(int step)
    {
        units = step == 0 ? 1 : Math.Clamp(units + step, 1, MostUnits);
        NumTxt.Value = $"{units}";
        var coins = units * data.Long("cost");
        var beans = units * data.Long("num");
        coinHeap.Sprite = MoneyPicture.OfCoins(coins);
        beanHeap.Sprite = MoneyPicture.OfBeans(beans);
        var paid = App.StringUtils.ConvertToChineseUnit(coins);
        var got = App.StringUtils.ConvertToChineseUnit(beans);
        Desc.Value = $"是否消耗{Highlighted($"{paid}金币")}，\n兑换{Highlighted($"{got}金豆")}";
        SetBtnDisabled();
    }

    void SetBtnDisabled()
    {
        var enough = Wallet.Current.Coins >= data.Long("cost") * units;
        CommitTxt.Value = enough ? "确定" : "金币不足";
        CommitBtn.Interactable = BtnAdd.Interactable = BtnAddFive.Interactable = enough;
        BtnCut.Interactable = units > 1;
    }

    void OnCommit()
    {
        Beans.Handle(OnGoldToBean);
        MahjongHttpCmd.GoldToBean(data.Int("productId"), units);
    }

    /// <summary>Static, since the coins are spent even if the window was closed before the answer.</summary>
    static void OnGoldToBean(JsonNode result)
    {
        Wallet.Current.Set(RewardType.Bean, result.Long("bean", Wallet.Current.Beans));
        Wallet.Current.Set(RewardType.Coin, result.Get("userInfo").Long("coin", Wallet.Current.Coins));
        App.WindowManager.Open(WindowConst.ClaimReward, new RewardInfo(RewardType.Bean, result.Long("upBean")));
        App.WindowManager.GetWindow<GoldToGoldenBeanWindow>(WindowConst.GoldToGoldenBeanWindow)?.OnClickClose();
    }
}

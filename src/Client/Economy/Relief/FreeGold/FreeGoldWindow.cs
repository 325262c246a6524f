namespace Lumora.Client.Economy;

/// <summary>The daily offers as cards, coins on one tab and beans on the other. Its argument, when true, opens the beans.</summary>
public sealed class FreeGoldWindow : BaseWindow
{
    /// <summary>A card with the gap to the next one.</summary>
    const float CardWidth = 215,
        Edge = 75;
    const int FewestVisible = 3,
        MostVisible = 5;

    const string CoinTitle = "wen_bi",
        BeanTitle = "wen_dou",
        ToBeansButton = "btn_qh01",
        ToCoinsButton = "btn_qh02";

    public Transform window = null!;
    public Image title4 = null!,
        tabBtn = null!;

    /// <summary>Marks the other tab while it has something free, which the lobby's red point promises.</summary>
    public SceneObject tabPoint = null!;
    public Template Prefab = null!;
    public Transform Content = null!;

    /// <summary>The beans are shown, not the coins.</summary>
    bool beans;

    public override void InitUI()
    {
        base.InitUI();
        Listen(EventConst.GetFreeGoldData, _ => DrawContents());
        Listen(EventConst.NOBLE_DATA_UPDATE, _ => DrawContents());
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        beans = Args(datas).Optional(0, false);
        Statistic.FreeCoinsShown(beans);
        DrawContents();
        // The lobby's request may have failed.
        if (App.FreeGoldMgr.freeGoldItemList == null)
            App.FreeGoldMgr.GetFreeGoldInfo();
    }

    public void OnTabBtn()
    {
        beans = !beans;
        Statistic.FreeCoinsShown(beans);
        DrawContents();
    }

    void DrawContents()
    {
        title4.Sprite = beans ? BeanTitle : CoinTitle;
        tabBtn.Sprite = beans ? ToCoinsButton : ToBeansButton;
        tabPoint.SetActive(App.FreeGoldMgr.CanGetFreeGold(!beans));
        DrawCards(SortItems());
    }

    void DrawCards(IEnumerable<FreeGoldMgr.FreeGoldItem> offers)
    {
        RemoveAllItem();
        foreach (var offer in offers)
        {
            var card = Prefab.Instantiate<FreeGoldCardItem>(Content);
            card.Object.Name = $"offer{offer.cfg.id}";
            card.UpdateData(offer);
        }
        window.Width = Edge + CardWidth * Math.Clamp(Content.ChildCount, FewestVisible, MostVisible);
    }

    void RemoveAllItem() => App.DisplayUtils.RemoveAllChild(Content);

    /// <summary>
    /// What is free comes first, and stays there when it is claimed, or a price would take its place under the pointer. Then most purchases
    /// left, then by price. One-yuan packs are for those who never paid.
    /// </summary>
    IEnumerable<FreeGoldMgr.FreeGoldItem> SortItems() =>
        (App.FreeGoldMgr.freeGoldItemList ?? [])
            .Where(offer => offer.cfg.IsBean == beans && (offer.cfg.price != 1 || PlayerInfoMgr.Instance.loginData.tr == 0))
            .OrderByDescending(offer => offer.cfg.IsFree)
            .ThenByDescending(offer => offer.Left)
            .ThenBy(offer => offer.cfg.price);

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
    }
}

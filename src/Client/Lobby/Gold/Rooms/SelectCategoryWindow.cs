/*
 * Shows the coin games open to the player as cards in two rows and starts the one picked. Opening
 * first switches cards on or off, then lays out those still active, then fills in player counts
 * from the shared HallModel. It also has HallController ask for fresh counts, which come back
 * later through UpdateOnlineNums. Resizing repeats only the layout.
 */
namespace Lumora.Client.Lobby;

/// <summary>All coin games that the player may choose from, in two rows.</summary>
public sealed class SelectCategoryWindow : BaseWindow, IShowsOnlineNums
{
    const float Widest = 320,
        Narrowest = 224,
        Gap = 20,
        Margin = 40,
        RowPlace = 116,
        AtEnd = 0.95f;

    public List<SelectCategoryItem> selectCategoryItemList = null!;
    public Text QuickStartLabel = null!;
    public SceneObject QuickStartBtn = null!;

    public ScrollView scroll = null!;

    /// <summary>Says that more games follow to the right.</summary>
    public SceneObject hint = null!;

    /// <summary>The scroll content, sized to fit its games.</summary>
    public Transform scrollRectTransform = null!;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        QuickStartLabel.Value = GameUtils.GetCategroyDes(QuickStartNewMgr.Instance.GetQuickTypeByDefault());
        SortCategoryItems();
        // Shows the counts already held in the model, so the cards need not wait for the next
        // answer.
        UpdateOnlineNums();
        HallController.Current?.FollowOnlineNums();
    }

    /// <summary>
    /// Left empty on purpose of the override: the base version does not run for this window.
    /// </summary>
    public override void OnCloseBkg() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        this.WhenResized(PlaceList);
        scroll.OnMoved.AddListener(_ => UpdateHint());
    }

    void SortCategoryItems()
    {
        foreach (var item in selectCategoryItemList)
            item.Object.SetActive(
                GameUtils.IsAvailableGameType(item.gameType) && !GameUtils.IsGameTypeNotBelongToGrayScaleTest(item.gameType)
            );
        if (!selectCategoryItemList.Any(item => item.Object.ActiveSelf))
            Log.Debug("SelectCategoryWindow.SortCategoryItems List count is null.");
        PlaceList();
    }

    /// <summary>Narrows the cards until all of them fit the screen; only a list too long for that scrolls.</summary>
    void PlaceList()
    {
        // Reads the active flags, so SortCategoryItems must have set them before. Cards of equal
        // priority keep their order in the list.
        var shown = selectCategoryItemList.Where(item => item.Object.ActiveSelf).OrderBy(item => item.sortPriority).ToArray();
        // Rounds up, so an odd last card gets a column of its own; at least 1 keeps the divisor
        // above zero when no card is shown.
        var columns = Math.Max(1, (shown.Length + 1) / 2);
        var room = scroll.Transform.Width - 2 * Margin + Gap;
        // A step is one card plus one gap. At a scroll width of 1200, 7 cards make 4 columns with
        // a step of 1140 / 4 = 285, and the content is exactly 1200 wide. With 9 cards, 5 columns
        // would need 228, which is raised to 244; the content becomes 1280 and scrolls.
        var step = Math.Clamp(room / columns, Narrowest + Gap, Widest + Gap);
        scrollRectTransform.SizeDelta = scrollRectTransform.SizeDelta with { X = columns * step - Gap + 2 * Margin };
        foreach (var (i, item) in shown.Index())
        {
            item.Transform.SizeDelta = item.Transform.SizeDelta with { X = step - Gap };
            // Fills the upper row first: of 9 cards, the sixth starts the lower row in the first
            // column.
            item.Transform.AnchoredPosition = new(Margin + (step - Gap) / 2 + i % columns * step, i < columns ? RowPlace : -RowPlace);
        }
        scroll.Horizontal = scrollRectTransform.Width > scroll.Transform.Width;
        scroll.StopMovement();
        // Centres content narrower than the view; wider content starts at its left edge.
        scrollRectTransform.AnchoredPosition = new(MathF.Max(0, (scroll.Transform.Width - scrollRectTransform.Width) / 2), 0);
        UpdateHint();
    }

    void UpdateHint() => hint.SetActive(scroll.Horizontal && scroll.Part.X < AtEnd);

    public void UpdateOnlineNums()
    {
        // Until the first totals arrive, the labels keep their text.
        if (HallModel.Current is not { onlineAllData: not null } hall)
            return;
        foreach (var item in selectCategoryItemList)
            item.online.Value = hall.OnlineOf(item.gameType) is > 0 and var count ? $"{count} 在线" : "";
    }

    /// <param name="index">The number that the template gives to the game's card.</param>
    void OnSelect(int index)
    {
        // These numbers must match those set in the template; an unlisted one does nothing.
        var game = index switch
        {
            0 => GameType.Type100,
            1 => GameType.TypeXueLiuChengHe,
            2 => GameType.TypeTwo,
            3 => GameType.TypeTuiDaoHu,
            4 => GameType.TypeXueZhanDaoDi,
            5 => GameType.TypeHongZhong,
            6 => GameType.TYPE_CRAZYMJ,
            14 => GameType.TypeZhuoPaiTuiDaoHu,
            15 => GameType.TYPE_HONGZHONGXUELIU,
            _ => GameType.TypeNone,
        };
        if (game == GameType.TypeNone)
            return;
        QuickStartNewMgr.Instance.OpenNewHallMain(game);
        Statistic.MoreGamesChoice(game);
    }

    void OnQuickStart() => QuickStartNewMgr.Instance.StartFrom(GoldEnterType.Hall, new CategoryInfo());

    void OnBack()
    {
        App.WindowManager.CloseWindow(this);
        App.ViewManager.Open(ViewConst.Hall);
        Statistic.BackFromMoreGames();
    }

    void OnSetting() => App.WindowManager.Open(WindowConst.SettingWindow);

    /// <param name="index">The currency, numbered as for <see cref="GameUtils.OpenShop(int, int)"/>.</param>
    void OnClickCurrency(int index)
    {
        if (index is < 0 or > 2)
            return;
        GameUtils.OpenShop(index);
        if (index == 0)
            Statistic.CoinsButton();
    }
}

/*
 * Lists the coin rooms of the session's homeConfig, one per card, and offers a quick start among
 * them. Open takes the data, fills the cards and calls Arrange, which runs again on each resize
 * and reads the same data. Online counts arrive through UpdateOnlineNums and are matched to cards
 * by serverId. The hall view is closed when this window covers it, and OnBack opens it again.
 */
namespace Lumora.Client.Lobby;

/// <summary>The older lobby's list of a game's coin rooms by level. It shows the session's current room list.</summary>
public sealed class HallMainWindow : BaseWindow, IShowsOnlineNums
{
    public Image cateImg = null!;
    public HallMainItem[] hallMainItems = [];
    public ScrollView scroll = null!;
    public Transform scrollContentRect = null!;
    public Text QuickStartLabel = null!;

    /// <summary>
    /// Never null, so Arrange can also run before the first Open; a missing homeList counts as a
    /// short list there.
    /// </summary>
    BeanHomeInfo data = new();

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        data = PlayerInfoMgr.Instance.homeConfig ?? new();
        var rooms = data.homeList ?? [];
        // Cards beyond the room count are hidden, and rooms beyond the card count are not shown.
        for (var i = 0; i < hallMainItems.Length; i++)
        {
            hallMainItems[i].Object.SetActive(i < rooms.Count);
            if (i < rooms.Count)
                hallMainItems[i].UpdateData(rooms[i]);
        }
        Arrange();
        cateImg.Sprite = (GameType)data.category
            is GameType.Type100
                or GameType.TypeTuiDaoHu
                or GameType.TypeTwo
                or GameType.TypeXueLiuChengHe
                or GameType.TypeXueZhanDaoDi
                or GameType.TypeHZTuiDaoHu
            ? NewHallMainWindow.GetCategoryName(data.category)
            : "wen_hzw";
        cateImg.SetNativeSize();
        QuickStartLabel.Value = GameUtils.GetCategroyDes((GameType)data.subType);
        HallController.Current?.FollowOnlineNums();
    }

    public override void OnCloseBkg() { }

    protected override void OnCovering() => App.ViewManager.Close(ViewConst.Hall);

    protected override void OnCreate()
    {
        base.OnCreate();
        this.WhenResized(Arrange);
    }

    /// <summary>
    /// Cards without a room, and rooms missing from the map, are skipped and keep what they show.
    /// </summary>
    public void UpdateOnlineNums()
    {
        foreach (var item in hallMainItems)
            if (
                item.newData is { } room
                && HallModel.Current?.onlineDetailData?.DeskTypePlayerNumMap.TryGetValue(room.serverId, out var count) == true
            )
                item.UpdateOnlineTxt(count);
    }

    /// <summary>Lays out two rows: three columns in the middle of the screen, or four that scroll.</summary>
    void Arrange()
    {
        const float ThreeColumns = 1160,
            FourColumns = 1604,
            LeftMargin = 100,
            FirstColumn = 163,
            UpperRow = -131,
            LowerRow = -353,
            Step = 420,
            NarrowStep = 373,
            NarrowScreen = 1423,
            ViewHeight = 517.2f,
            ListHeight = 522.3f;

        // Three columns in two rows hold six rooms; a seventh brings the fourth column and
        // scrolling.
        var scrolls = data.homeList is { Count: > 6 };
        var width = App.DeviceManager.GetScreenWidth() - (scrolls ? LeftMargin : 0);
        var columns = scrolls ? 4 : 3;
        // On a 1500 wide screen the scrolling list gets 1400, below the limit, so the fourth
        // column lies at 163 + 3 * 373 = 1282 instead of 1423.
        var step = scrolls && width < NarrowScreen ? NarrowStep : Step;
        scroll.Transform.SizeDelta = new(width, ViewHeight);
        App.DisplayUtils.SetLocalPosX(scroll.Transform, scrolls ? LeftMargin / 2 : 0);
        scroll.Horizontal = scrolls;
        scrollContentRect.SizeDelta = new(scrolls ? FourColumns : ThreeColumns, ListHeight);
        scrollContentRect.AnchoredPosition = new(scrolls ? 0 : (width - ThreeColumns) / 2, 0);
        // With three columns, card 4 lies in column 1 of the lower row, at x 583. Only two heights
        // exist, so a visible card past the second row would cover another.
        for (var i = 0; i < hallMainItems.Length; i++)
            hallMainItems[i].Transform.AnchoredPosition = new(step * (i % columns) + FirstColumn, i < columns ? UpperRow : LowerRow);
    }

    void OnQuickStart()
    {
        QuickStartNewMgr.Instance.StartFrom(GoldEnterType.Hall, new CategoryInfo(data));
        Statistic.QuickStartInRooms(data.subType);
    }

    void OnBack()
    {
        App.WindowManager.CloseWindow(this);
        App.ViewManager.Open(ViewConst.Hall);
        Statistic.BackFromRooms();
    }

    void OnHelp() => App.WindowManager.Open(WindowConst.GameRuleWindow, data.category);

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

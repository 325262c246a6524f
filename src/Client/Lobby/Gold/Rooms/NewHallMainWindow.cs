/*
 * Lists a game's unlocked rooms as cards, marks the one suggested to the player and leads on to a
 * room, a quick start, the rules, the settings or the shop. Everything on show derives from data,
 * so a change of game means replacing data and calling ShowGame, as both Open and a tab tap do.
 * UpdateList builds the cards and PlaceList fits them to the screen, again on each resize. Online
 * counts arrive separately through UpdateOnlineNums and only touch existing cards. The lobby view
 * is closed when this window covers it, and OnBack opens it again.
 */
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>
/// The coin rooms of a game by level, to pick one or to start quickly. It takes the place of the lobby until the player goes back.
/// Games in two modes have a tab for each.
/// </summary>
public sealed partial class NewHallMainWindow : BaseWindow, IShowsOnlineNums
{
    /// <summary>
    /// Offsets count from the top left corner of the content, so rows further down have more
    /// negative values.
    /// </summary>
    const float ColumnStep = 360,
        RowStep = 252,
        FirstColumn = 215,
        FirstRow = -138,
        TallRow = -260,
        ListHeight = 522.3f;

    /// <summary>Up to this many rooms are shown in one row, as tall cards.</summary>
    const int MostTall = 3;

    public Image cateImg = null!;
    public SceneObject Bean = null!,
        Coin = null!;
    public ScrollView scroll = null!;
    public Transform Content = null!;
    public Text QuickStartLabel = null!;
    public Template smallItem = null!,
        bigItem = null!;

    /// <summary>
    /// Null until Open has received rooms; the readers below then fall back to game 0 and an empty
    /// list.
    /// </summary>
    [SetByCode]
    public BeanHomeInfo? data;

    /// <summary>
    /// The cards on show, in the order of the unlocked rooms. Recommend relies on that order.
    /// </summary>
    readonly List<NewHallMainItem> hallMainItems = [];

    static LoginData Login => PlayerInfoMgr.Instance.loginData;

    /// <summary>
    /// Follows category, while the quick start label and FirstGameType follow subType.
    /// </summary>
    GameType Shown => (GameType)(data?.category ?? 0);

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (Args(datas).Require(0, out BeanHomeInfo? rooms))
            (data, FirstGameType) = (rooms, (GameType)rooms.subType);
        // Has to be settled before ShowGame, since the order of the tabs depends on it. Both modes
        // of a pair give the same share, so it does not matter which one the window was opened
        // with.
        isTabTest = GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [ShareOfSecondMode(Shown)], true);
        // The configuration has come before this window opened, so these rooms are here at once.
        if (Other(FirstGameType) is { } other && Login.lastGame == (int)other)
            LoadRooms(other, list => data = list);
        ShowTabBar();
        RememberMode();
        ShowGame();
        // The selection window may still be open beneath; its quick start button is hidden until
        // OnBack shows it again.
        if (GetSelection() is { } below)
            below.QuickStartBtn.SetActive(false);
        if (Shown == GameType.TYPE_CRAZYMJ)
            GameUtils.SetLocalStorage(LocalStorageKey.ShowCrazyMjGuide, "1");
        OfferRules();
    }

    /// <summary>
    /// Deliberately does nothing, so the window is left through OnBack.
    /// </summary>
    public override void OnCloseBkg() { }

    protected override void OnCovering() => App.ViewManager.Close(ViewConst.Hall);

    protected override void OnCreate()
    {
        base.OnCreate();
        // A new size only needs the list scaled and placed again; the cards are kept.
        this.WhenResized(PlaceList);
    }

    void ShowGame()
    {
        UpdateCateImg(Shown);
        UpdateList();
        // Compares with the second tab, whichever mode stands there. With isTabTest on,
        // TYPE_GUOHU100 is the first tab, so showing it gives index 0.
        SetTabState(TabTypes.Second == Shown ? 1 : 0);
        QuickStartLabel.Value = GameUtils.GetCategroyDes((GameType)(data?.subType ?? 0));
        var beans = GameUtils.IsBeanType(Shown);
        Bean.SetActive(beans);
        Coin.SetActive(!beans);
    }

    /// <summary>
    /// The switch binds before the plus, so the prefix goes before each result: TypeTwo gives
    /// "wen_ermj", and a game without a case "wen_hzw".
    /// </summary>
    public static string GetCategoryName(int category) =>
        "wen_"
        + (GameType)category switch
        {
            GameType.Type100 => "ybz",
            GameType.TypeTuiDaoHu => "tdh",
            GameType.TypeTwo => "ermj",
            GameType.TypeZhuoPaiTuiDaoHu => "zptdh",
            GameType.TypeXueLiuChengHe => "xlmj",
            GameType.TypeXueZhanDaoDi => "xzdd",
            GameType.TYPE_CRAZYMJ or GameType.TYPE_CRAZYMJ_BUXIPAI => "zpwxh",
            GameType.TYPE_GUOHU100 => "gh100z",
            GameType.TypeHZTuiDaoHu => "hztdh",
            GameType.TYPE_HONGZHONGXUELIU or GameType.TYPE_HONGZHONGXUELIU_BXP => "hzxl",
            _ => "hzw",
        };

    /// <summary>
    /// Takes the type as a parameter because Choose calls it before data, and with it Shown, has
    /// changed.
    /// </summary>
    void UpdateCateImg(GameType type)
    {
        cateImg.Sprite = GetCategoryName((int)type);
        cateImg.SetNativeSize();
    }

    /// <summary>
    /// The callback gets the list already cut to the permitted levels, and decides itself whether
    /// to put it into data.
    /// </summary>
    static void LoadRooms(GameType type, Action<BeanHomeInfo> loaded) =>
        ConfigCenter.Instance.GetHomeConfigByCategory(
            ConfigConst.HomeConfig,
            CategoryInfo.CreateWithSubType((int)type),
            rooms => loaded(QuickStartNewMgr.CutHomeConfig(rooms))
        );

    /// <summary>Opens the rule introduction at the first visit of a game that has one.</summary>
    void OfferRules()
    {
        if (RuleHelpWindow.IsDue(Shown))
            App.WindowManager.Open(WindowConst.RuleHelpWindow, IntroductionWindow.WithGame, data);
    }

    static SelectCategoryWindow? GetSelection() => App.WindowManager.GetWindow<SelectCategoryWindow>(WindowConst.SelectCategoryWindow);

    // ---- the rooms ----

    void UpdateList()
    {
        // The old cards go together with their entries in hallMainItems; otherwise later updates
        // would reach removed cards.
        App.DisplayUtils.RemoveAllChild(Content);
        hallMainItems.Clear();
        var all = data?.homeList ?? [];
        var rooms = all.FindAll(room => !room.locked);
        // Locked rooms count towards the columns though they get no card. Ten rooms give five
        // columns and a width of 1800. Half the rooms, rounded up, fit in a row, so there are
        // never more than two rows.
        var columns = Math.Max(MostTall, (all.Count + 1) / 2);
        Content.SizeDelta = new(columns * ColumnStep, ListHeight);
        // Reads the content's width, so the size must be set first.
        PlaceList();
        var tall = rooms.Count <= MostTall;
        for (var i = 0; i < rooms.Count; i++)
        {
            var item = (tall ? bigItem : smallItem).Instantiate<NewHallMainItem>(Content);
            item.Transform.AnchorMin = item.Transform.AnchorMax = new(0, 1);
            // The division is a whole-number one and gives the row. With five columns, small card
            // 6 is in column 1 of row 1, at x = 360 + 215 = 575 and y = -138 - 252 = -390.
            item.Transform.AnchoredPosition = new Vector2(
                i % columns * ColumnStep + FirstColumn,
                (tall ? TallRow : FirstRow) - i / columns * RowStep
            );
            item.Object.Name = $"Room{rooms[i].serverId}";
            // Also stores the room in newData, which Recommend and UpdateOnlineNums read.
            item.UpdateData(rooms[i]);
            hallMainItems.Add(item);
        }
        Recommend();
        HallController.Current?.FollowOnlineNums();
    }

    /// <summary>Centres a list that fits the screen, if need be a little smaller; a wider one scrolls from its start.</summary>
    void PlaceList()
    {
        const float smallest = 0.8f;
        // A content of 1800 in a view of 1600 gives 0.89 and is shrunk to fit; in a view of 1300
        // it gives 0.72, so it keeps full size and scrolls.
        var share = MathF.Min(1, scroll.Transform.Width / Content.Width);
        var fits = share >= smallest;
        scroll.Horizontal = !fits;
        // Left-over momentum would carry the list away from the position set below.
        scroll.StopMovement();
        Content.LocalScale = new(fits ? share : 1);
        // The margin is above zero only for a list narrower than the view: 1080 in 1500 starts at
        // 210. A shrunk list fills the width exactly.
        Content.AnchoredPosition = new(fits ? (scroll.Transform.Width - share * Content.Width) / 2 : 0, 0);
    }

    void Recommend()
    {
        // Takes the last card that may be entered, which is the highest level as long as the list
        // comes in rising order. If there is none, best is null and every light goes out.
        var best = hallMainItems.FindLast(item => PlayerInfoMgr.Instance.IsCanEnter(item.newData) == HallEnterResult.Success);
        foreach (var item in hallMainItems)
            item.Recommend(item == best);
    }

    public void UpdateOnlineNums()
    {
        // Counts for another game are ignored, as they may still be those of the tab just left.
        if (HallModel.Current is not { onlineDetailData: { } counts } || counts.Category != (int)Shown)
            return;
        // A room that is not listed is empty.
        foreach (var item in hallMainItems)
            item.UpdateOnlineTxt(counts.DeskTypePlayerNumMap.GetValueOrDefault(item.newData.serverId));
        // Called for its side effect: the relief flow reads the current room that it sets.
        PlayerInfoMgr.Instance.GetNearlyServerConfig();
        Recommend();
    }

    // ---- the buttons ----

    void OnQuickStart()
    {
        if (data == null)
            return;
        // StartFrom clears any pending entry first, then tries the room played last if it belongs
        // to this game.
        QuickStartNewMgr.Instance.StartFrom(GoldEnterType.Hall, new CategoryInfo(data));
        Statistic.QuickStartInRooms(data.category);
    }

    /// <summary>
    /// Undoes what opening did: the lobby closed by OnCovering returns, and so does the button
    /// hidden in Open.
    /// </summary>
    void OnBack()
    {
        App.WindowManager.CloseWindow(this);
        App.ViewManager.Open(ViewConst.Hall);
        Statistic.BackFromRooms();
        if (GetSelection() is { } below)
            below.QuickStartBtn.SetActive(true);
    }

    void OnHelp() => App.WindowManager.Open(WindowConst.GameRuleWindow, (int)Shown);

    void OnRule()
    {
        // Games with their own rule help open that and are not counted in the statistic below.
        if (GameUtils.HasRuleHelp(Shown))
        {
            App.WindowManager.Open(WindowConst.RuleHelpWindow, IntroductionWindow.WithGame, data);
            return;
        }
        OnHelp();
        Statistic.RulesShown(Statistic.RulesButton.Rooms, Shown);
    }

    void OnSetting() => App.WindowManager.Open(WindowConst.SettingWindow);

    /// <param name="index">The currency, numbered as for <see cref="GameUtils.OpenShop(int, int)"/>.</param>
    void OnClickCurrency(int index)
    {
        if (index is < 0 or > 3)
            return;
        GameUtils.OpenShop(index);
        if (index == 0)
            Statistic.CoinsButton();
    }
}

namespace Lumora.Client.Economy;

/// <summary>The lobby's window for activities and notices: two sides, each with a column of tabs. This file: the tabs.</summary>
public sealed partial class NoticeWindow : BaseWindow
{
    const int ActivitySide = 0,
        NoticeSide = 1;

    // Where these tabs stand among the configured notices, which have orders of their own.
    const int BoardOrder = 0,
        VersionOrder = 4,
        YoungOrder = 10;

    /// <summary>The sorting order above a reward window.</summary>
    const int OverReward = 83;
    const float TabHeight = 100;
    const string YoungTitle = "防沉迷公告";

    // One of each for either side.
    public SceneObject[] GroupList = null!,
        TabSelectImg = null!,
        TabRed = null!;
    public Image[] TabTxtImg = null!;

    public Transform ActivityTabContent = null!,
        NoticeTabContent = null!;
    public Template tabTemplate = null!;

    readonly List<NoticeTab> activityTabList = [],
        noticeTabList = [];
    readonly int[] selectedTab = [0, 0];
    int shownSide;

    static NoticeManager Notices => App.NoticeManager;

    /// <summary>Takes the title of the tab to show first.</summary>
    public override void Open(object?[] data)
    {
        base.Open(data);
        var title = Args(data).Optional(0, NoticeManager.VersionTitle);
        ConfigCenter.Instance.GetConfigByName(ConfigConst.ActivityCenter, config => Build(config, title));
    }

    public override void Close(object?[] data)
    {
        App.PopWindowManager.CloseActivity(PopWindowType.NoticeWindow);
        base.Close(data);
    }

    void Build(string config, string firstTitle)
    {
        if (!this.IsAlive())
            return;
        // A reward window may be above all ordinary windows. Otherwise windows stack in opening order.
        this.Sort(App.WindowManager.IsShow(WindowConst.ClaimReward), OverReward, WindowSorting.TopLayer);
        List<NoticeTabData> notices = [];
        if (Notices.versionInfo != null)
            notices.Add(new(NoticeManager.VersionTitle, VersionOrder));
        if (Notices.HasFangchenmi)
            notices.Add(new(YoungTitle, YoungOrder));
        notices.AddRange((Notices.boardDataList ?? []).Select(board => new NoticeTabData(board.title, BoardOrder)));
        notices.AddRange(TabsOf(ActivityVO.Notice));

        // The notice side comes last, so it wins a title that both sides have.
        BuildSide(ActivitySide, activityTabList, ActivityTabContent, TabsOf(ActivityVO.Activity), firstTitle);
        BuildSide(NoticeSide, noticeTabList, NoticeTabContent, notices.OrderBy(tab => tab.order), firstTitle);
        UpdateContent();
        OnTab(shownSide);

        IEnumerable<NoticeTabData> TabsOf(int type) =>
            Notices.Entries(config, type).Select(vo => new NoticeTabData(vo.title, vo.order, vo));
    }

    void BuildSide(int side, List<NoticeTab> tabs, Transform column, IEnumerable<NoticeTabData> wanted, string firstTitle)
    {
        App.DisplayUtils.RemoveAllChild(column);
        tabs.Clear();
        selectedTab[side] = 0;
        foreach (var each in wanted)
        {
            if (each.title == firstTitle)
            {
                shownSide = side;
                selectedTab[side] = tabs.Count;
            }
            var tab = tabTemplate.Instantiate<NoticeTab>(column);
            tab.Transform.AnchoredPosition -= new System.Numerics.Vector2(0, TabHeight * tabs.Count);
            tab.UpdateData(tabs.Count, each.title, false, each.entry);
            tabs.Add(tab);
        }
        column.Height = TabHeight * tabs.Count;
        // Brings the selected tab into view.
        var below = TabHeight * (selectedTab[side] + 1) - column.Parent!.Height;
        column.AnchoredPosition = column.AnchoredPosition with { Y = Math.Max(0, below) };
    }

    public void OnTab(int index)
    {
        shownSide = index;
        for (var side = 0; side < GroupList.Length; side++)
        {
            GroupList[side].SetActive(side == index);
            TabSelectImg[side].SetActive(side == index);
        }
        // Each word has a second picture for the chosen side.
        TabTxtImg[ActivitySide].Sprite = index == ActivitySide ? "pic_hd02" : "pic_hd01";
        TabTxtImg[NoticeSide].Sprite = index == NoticeSide ? "pic_gg02" : "pic_gg01";
        MarkSelection();
    }

    public void OnLeftTab(int index)
    {
        if (selectedTab[shownSide] != index)
        {
            selectedTab[shownSide] = index;
            UpdateContent();
        }
        MarkSelection();
    }

    /// <summary>Marks the selected tabs. Only what is on the screen counts as seen.</summary>
    void MarkSelection()
    {
        activityTabList.ForEach(tab => tab.SetSelect(tab.index == selectedTab[ActivitySide]));
        noticeTabList.ForEach(tab => tab.SetSelect(tab.index == selectedTab[NoticeSide]));
        var tabs = shownSide == ActivitySide ? activityTabList : noticeTabList;
        if (tabs.ElementAtOrDefault(selectedTab[shownSide]) is { } shown)
        {
            shown.data?.MarkSeen();
            if (shown.data == null)
                Boards(shown.GetTabTxt()).ForEach(board => board.MarkSeen());
        }
        Notices.UpdateRed();
    }

    public void UpdateRed()
    {
        noticeTabList.ForEach(tab => tab.SetRed(IsRed(tab)));
        TabRed[NoticeSide].SetActive(noticeTabList.Exists(IsRed));
        activityTabList.ForEach(tab => tab.SetRed(tab.data is { IsUnseen: true }));
        TabRed[ActivitySide].SetActive(activityTabList.Exists(tab => tab.data is { IsUnseen: true }));
    }

    static bool IsRed(NoticeTab tab) =>
        tab.GetTabTxt() switch
        {
            NoticeManager.VersionTitle => Notices.IsShowRed(),
            YoungTitle => false,
            var title => tab.data is { IsUnseen: true } || Boards(title).Exists(board => board.IsUnseen),
        };

    static List<CommonBoardData> Boards(string title) => Notices.boardDataList?.FindAll(board => board.title == title) ?? [];
}

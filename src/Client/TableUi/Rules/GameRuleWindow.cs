/*
 * Shows the rule page that belongs to a game type, curTab, and a topic, subTab. Open, the game
 * column and the top tabs change these two and call UpdateView, which corrects the topic, marks
 * the tabs and leaves the page to UpdateScroller. Pages are built when first needed and then kept
 * in innerGroups, with only showGroup visible. No page is built before the server's configuration
 * is there, so Open has UpdateView run again once it has loaded.
 */
namespace Lumora.Client.TableUi;

/// <summary>The rules of every play type: types on the left, topics on top, and the page below.</summary>
public sealed class GameRuleWindow : BaseWindow
{
    const int PatternPage = 1;

    public BaseTabItem[] topItems = [];
    public GameRuleLeftGroup leftGroup = null!;
    public ScrollView scrollRect = null!;
    public Transform scrollerGroup = null!;
    public Template pageTemplate = null!;

    readonly Dictionary<(int Type, int SubTab), GameRuleGroup> innerGroups = [];
    GameRuleGroup? showGroup;
    int curTab,
        subTab;
    /// <summary>
    /// The scroll offset that Open was given. The next change of page uses it up, so later pages
    /// start at the top.
    /// </summary>
    float autoYScrollLength;

    public override void InitUI()
    {
        base.InitUI();
        leftGroup.Changed += ChangeIndex;
    }

    /// <param name="data">The game type (else the session's), the sub tab, and how far the page is scrolled; all optional.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        var type = data is [GameType given, ..] ? given : (GameType)Args(data).Optional(0, 0);
        if (type == 0)
            type = PlayerInfoMgr.Instance.GetGameType();
        // Type 0 means that neither the caller nor the session named a game, and Type100 stands in
        // before the check.
        type = GameUtils.CheckGameTypeOpen(type == 0 ? GameType.Type100 : type);
        curTab = (int)type;
        // Without this argument the topic of the last visit stays chosen.
        subTab = Args(data).Optional(1, subTab);
        autoYScrollLength = Args(data).Optional(2, 0f);
        if (leftGroup.Init(type))
            Statistic.RulesOfGame(curTab);
        UpdateView();
        RuleBook.Load(() =>
        {
            if (this.IsAlive())
                UpdateView();
        });
    }

    void ChangeIndex()
    {
        curTab = (int)leftGroup.GameType;
        Statistic.RulesOfGame(curTab);
        UpdateView();
    }

    void OnSubTab(int index)
    {
        subTab = index;
        UpdateView();
    }

    void UpdateView()
    {
        var hasFriend = Stage.Single<RuleBook>().HasFriend(curTab);
        // The topic is kept when the game changes, so the friend page can be chosen for a game
        // that has none. The pattern page is shown then, before the tabs are marked.
        if (!hasFriend && subTab == RuleBook.FriendPage)
            subTab = PatternPage;
        topItems[RuleBook.FriendPage].Object.SetActive(hasFriend && GameUtils.isFriendRoomOpen());
        foreach (var (i, tab) in topItems.Index())
            tab.UpdateContent(i == subTab);
        // The page waits for the server's configuration, which may differ from the built-in text.
        if (PlayerInfoMgr.Instance.gameRuleConfig != null)
            UpdateScroller();
    }

    void UpdateScroller()
    {
        if (!innerGroups.TryGetValue((curTab, subTab), out var page))
        {
            page = innerGroups[(curTab, subTab)] = pageTemplate.Instantiate<GameRuleGroup>(scrollerGroup);
            page.InitWithSaveData(curTab, subTab);
        }
        // The same page again keeps its scroll position.
        if (page == showGroup)
            return;
        showGroup?.Object.SetActive(false);
        showGroup = page;
        page.Object.SetActive(true);
        scrollRect.StopMovement();
        scrollerGroup.Height = page.Transform.Height;
        scrollerGroup.AnchoredPosition = new(0, autoYScrollLength);
        autoYScrollLength = 0;
    }
}

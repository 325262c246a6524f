/*
 * Opens on a friend room only and draws from the room info that Open reads and the current table
 * model. Open decides which tabs the room can offer and picks one of them. ShowTab is the common
 * path after that: it records the tab in localIndex, switches the groups, fills the chosen one and
 * marks the tab buttons. Setting Index does the same but also stores the choice, so a tab that
 * must not be remembered goes to ShowTab directly.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>A friend room at a glance, on three tabs: this round's points, each player's total, and the room's rules.</summary>
public sealed class GameLiuShuiWindow : BaseWindow
{
    /// <summary>Opening argument that scrolls the rules to the patterns.</summary>
    public const int AtPatterns = 1;

    /// <summary>Opening argument for a past match, which has rules but no running round or seats.</summary>
    public const int RulesOnly = 2;

    /// <summary>
    /// These numbers are positions in tabItems and also the value kept in local storage, so
    /// changing their order would misread stored choices.
    /// </summary>
    const int FlowTab = 0,
        TotalsTab = 1,
        RulesTab = 2;

    /// <summary>How far down the rules the patterns begin.</summary>
    const float PatternsDepth = 1200;

    public BaseTabItem[] tabItems = [];
    public SceneObject liushuiGroup = null!,
        ruleGroup = null!;
    public MatchTotals duijuGroup = null!;
    public ArtNumber score = null!;
    public Template createRoomScrollPartTemplate = null!;
    public Transform scrollerRect = null!,
        viewportRect = null!;

    Bean_Home_HomeInfo? homeInfo;
    /// <summary>
    /// Built the first time the rules are shown and refilled by ShowRule after that.
    /// </summary>
    CreateRoomScrollPart? scrollPart;
    int localIndex;

    /// <param name="data"><see cref="AtPatterns"/>, <see cref="RulesOnly"/> or nothing.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        homeInfo = GameLiuShuiOldWindow.GetHomeInfo();
        if (homeInfo?.HomeType != (int)HomeType.FriendGame)
            return;
        var mode = Args(data).Optional(0, 0);
        var hasFlow = GameUtils.GetPlayType((GameType)homeInfo.Category) != PlayType.AreaGz;
        if (mode == RulesOnly)
        {
            // ShowTab is called instead of setting Index, so looking at a past match leaves the
            // remembered tab as it was.
            ShowIndex(RulesTab);
            ShowTab(RulesTab);
            return;
        }
        ShowIndex(hasFlow ? [FlowTab, TotalsTab, RulesTab] : [TotalsTab, RulesTab]);
        var stored = App.LocalStorage.GetInt(LocalStorageKey.GameLiuShuiIndex, -1);
        // The stored tab is used only if this room offers it. A stored 0 in an AreaGz room, or -1
        // when nothing is stored, gives the rules tab, and the setter then stores that 2.
        Index = stored == TotalsTab || stored == FlowTab && hasFlow ? stored : RulesTab;
        // The scroll stops where the content ends: rules 2000 high in a viewport of 900 move by
        // 1100, and rules 3000 high by the full 1200.
        if (mode == AtPatterns)
            scrollerRect.AnchoredPosition = new(0, Math.Clamp(scrollerRect.Height - viewportRect.Height, 0, PatternsDepth));
    }

    /// <summary>Shows a tab and remembers it for the next opening.</summary>
    [SetByCode]
    public int Index
    {
        set
        {
            App.LocalStorage.SetInt(LocalStorageKey.GameLiuShuiIndex, value);
            ShowTab(value);
        }
    }

    void OnTabBar(int index) => Index = index;

    /// <summary>Offers only these tabs.</summary>
    void ShowIndex(params int[] tabs)
    {
        foreach (var (i, tab) in tabItems.Index())
            tab.Object.SetActive(tabs.Contains(i));
    }

    void RefreshTxt()
    {
        liushuiGroup.SetActive(localIndex == FlowTab);
        duijuGroup.Object.SetActive(localIndex == TotalsTab);
        ruleGroup.SetActive(localIndex == RulesTab);
    }

    void ShowTab(int index)
    {
        // Must be set first, because RefreshTxt and OnUpdateTab both read it.
        localIndex = index;
        RefreshTxt();
        if (index == FlowTab)
            ShowLiuShui();
        else if (index == TotalsTab)
            duijuGroup.ShowDuiJu();
        else
            ShowRule();
        OnUpdateTab();
    }

    void OnUpdateTab()
    {
        foreach (var (i, tab) in tabItems.Index())
            tab.UpdateContent(i == localIndex);
    }

    void ShowLiuShui()
    {
        // Read when the tab is shown; without a table model it is 0, which takes the winning font.
        var points = Model?.liushuiTotalMoney ?? 0;
        score.SetFont(points < 0 ? "lose_score" : "win_score");
        score.SetText(App.StringUtils.Signed(points));
    }

    void ShowRule()
    {
        if (homeInfo == null)
            return;
        if (scrollPart == null)
        {
            scrollPart = createRoomScrollPartTemplate.Instantiate<CreateRoomScrollPart>(scrollerRect);
            scrollPart.Init((GameType)homeInfo.Category, extraX: 0, isRulePart: true);
            Log.Debug($"Height 2 is {viewportRect.Height}");
        }
        // A configuration that is not a JSON object counts as empty. The group restriction is a
        // field of the room itself, so it is added under the key that the form is given.
        var rules = Json.Parse(homeInfo.HomeConfig) as JsonObject ?? [];
        rules["onlyGroup"] = homeInfo.OnlyForGroup;
        scrollPart.ResetByConfig(rules, Json.Parse(homeInfo.HomeFanConfig));
        scrollPart.SetTouchable(false);
        // The height is taken after the form has been refilled, and is never less than the
        // viewport's.
        scrollerRect.Height = Math.Max(scrollPart.GetHeight(), viewportRect.Height);
    }
}

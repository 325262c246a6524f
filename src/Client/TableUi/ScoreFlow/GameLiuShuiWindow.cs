using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>A friend room at a glance, on three tabs: this round's points, each player's total, and the room's rules.</summary>
public sealed class GameLiuShuiWindow : BaseWindow
{
    /// <summary>Opening argument for a past match, which has rules but no running round or seats.</summary>
    public const int RulesOnly = 2;
    const int FlowTab = 0,
        TotalsTab = 1,
        RulesTab = 2,
        NameWidth = 10;
    const float PatternsDepth = 1200;

    public Button[] tabItems = [];
    public SceneObject liushuiGroup = null!,
        duijuGroup = null!,
        ruleGroup = null!;
    public ArtNumber score = null!;

    /// <summary>By relative seat, 1 to 4.</summary>
    public Text[] nickname = [],
        total = [];
    public Template createRoomScrollPartTemplate = null!;
    public Transform scrollerRect = null!,
        viewportRect = null!;

    Bean_Home_HomeInfo? homeInfo;
    Bean_Desk_PartnerInfo[] partnerList = [];
    CreateRoomScrollPart? scrollPart;
    int localIndex;

    /// <param name="data">1 scrolls the rules to the patterns; or <see cref="RulesOnly"/>.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        homeInfo = GameLiuShuiOldWindow.GetHomeInfo();
        partnerList = Model?.partnerList ?? GameUtils.GetTempData("partentList") as Bean_Desk_PartnerInfo[] ?? [];
        if (homeInfo?.HomeType != (int)HomeType.FriendGame)
            return;
        var mode = Args(data).Optional(0, 0);
        var hasFlow = mode != RulesOnly && homeInfo.Category is not (11 or 12 or 13);
        tabItems[FlowTab].Object.SetActive(hasFlow);
        tabItems[TotalsTab].Object.SetActive(mode != RulesOnly);
        if (mode == RulesOnly)
        {
            ShowTab(RulesTab);
            return;
        }
        var stored = App.LocalStorage.GetInt(LocalStorageKey.GameLiuShuiIndex, -1);
        OnTabBar(stored == TotalsTab || stored == FlowTab && hasFlow ? stored : RulesTab);
        if (mode == 1)
            scrollerRect.AnchoredPosition = new(0, Math.Clamp(scrollerRect.Height - viewportRect.Height, 0, PatternsDepth));
    }

    void OnTabBar(int index)
    {
        App.LocalStorage.SetInt(LocalStorageKey.GameLiuShuiIndex, index);
        ShowTab(index);
    }

    void ShowTab(int index)
    {
        localIndex = index;
        liushuiGroup.SetActive(index == FlowTab);
        duijuGroup.SetActive(index == TotalsTab);
        ruleGroup.SetActive(index == RulesTab);
        if (index == FlowTab)
            ShowLiuShui();
        else if (index == TotalsTab)
            ShowDuiJu();
        else
            ShowRule();
        OnUpdateTab();
    }

    void OnUpdateTab()
    {
        var shown = tabItems.Where(tab => tab.Object.ActiveSelf).ToList();
        foreach (var tab in shown)
        {
            var selected = tab == tabItems[localIndex];
            var outer = tab == shown[0] || tab == shown[^1];
            tab.Interactable = !selected;
            tab.Transform.Child(0).Object.GetComponent<Image>()!.Sprite = selected
                ? (outer ? "djxx_04" : "djxx_05")
                : (outer ? "djxx_01" : "djxx_02");
            tab.Transform.Child(1).Object.GetComponent<Text>()!.Colour = Colour.Parse(selected ? "#14574B" : "#D5EDE3");
        }
    }

    void ShowLiuShui()
    {
        var points = Model?.liushuiTotalMoney ?? 0;
        score.SetFont(points < 0 ? "lose_score" : "win_score");
        score.SetText((points < 0 ? "" : "+") + App.StringUtils.Num4chn(points));
    }

    void ShowDuiJu()
    {
        for (var seat = Direction.Front; seat <= Direction.Left; seat++)
        {
            var player = partnerList.FirstOrDefault(player => GetPlayerRelativeDirection(player.Uid) == seat);
            nickname[(int)seat].Transform.Parent!.Object.SetActive(player != null);
            if (player == null)
                continue;
            var points = Model?.duijuInfo?.Sum(round => (long)round.UserPointMap.GetValueOrDefault(player.Uid)) ?? 0;
            nickname[(int)seat].Value = App.StringUtils.NameReplace(player.Nickname, NameWidth);
            total[(int)seat].Value = points.ToString("+0;-0");
            total[(int)seat].Colour = points < 0 ? FlowAmount.Lose : FlowAmount.Win;
        }
    }

    void ShowRule()
    {
        if (homeInfo == null)
            return;
        if (scrollPart == null)
        {
            scrollPart = createRoomScrollPartTemplate.Instantiate<CreateRoomScrollPart>(scrollerRect);
            scrollPart.Init((GameType)homeInfo.Category, 0, true);
        }
        var rules = Json.Parse(homeInfo.HomeConfig) as JsonObject ?? [];
        rules["onlyGroup"] = homeInfo.OnlyForGroup;
        scrollPart.ResetByConfig(rules, Json.Parse(homeInfo.HomeFanConfig));
        scrollPart.SetTouchable(false);
        scrollerRect.Height = Math.Max(scrollPart.GetHeight(), viewportRect.Height);
    }

    int GetPlayerWind(long uid) => partnerList.FirstOrDefault(player => player.Uid == uid)?.DoorWind ?? 0;

    // The seat only orders the columns, so every table counts as one of four.
    Direction GetPlayerRelativeDirection(long uid) => StoredRoundFlow.RelativeSeat(GetPlayerWind(GameContext.Uid), GetPlayerWind(uid), 4);
}

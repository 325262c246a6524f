namespace Lumora.Client.Lobby;

/// <summary>The column of game-type tabs in the create window. It opens on the tab of the last room created.</summary>
public sealed class CreateRoomLeftGroup : BaseBehaviour
{
    static readonly GameType[] defaultTypes =
    [
        GameType.TypeTuiDaoHu,
        GameType.TypeZhuoPaiTuiDaoHu,
        GameType.TypeChaoShan,
        GameType.Type100,
        GameType.TypeHongZhong,
        GameType.TypeHuiZhouZhuangBuHua,
        GameType.TypeHuiZhouZhuangGuiPai,
        GameType.TypeBaiDaJiHu,
    ];

    public Template leftItemTemplate = null!;
    public Transform scroller = null!,
        scrollerGroup = null!;
    public float gap = 100;

    readonly List<CreateRoomLeftItem> tapItems = [];
    int showIndex;

    public int Index => showIndex;
    public GameType GameType => defaultTypes[showIndex];

    [CalledByPatches]
    public CreateRoomLeftItem CurTapItem => tapItems[showIndex];

    /// <summary>Selects the remembered tab and slides it into view.</summary>
    public void Init()
    {
        if (App.LocalStorage.GetInt(LocalStorageKey.CreateRoomIndex, -1) is >= 0 and var stored && stored < defaultTypes.Length)
            showIndex = stored;
        var target = Math.Min(gap * showIndex, Math.Max(0, scrollerGroup.Height - scroller.Height));
        scrollerGroup.AnchoredPosition = new(0, Math.Max(0, target - gap));
        if (target > 0)
            AddSequence(Stage.Tweens.Play(Tween.MoveAnchored(scrollerGroup, new(0, target), 0.5f)));
        UpdateUI();
    }

    public void SelectType(GameType type)
    {
        if (Array.IndexOf(defaultTypes, type) is >= 0 and var index)
            Select(index);
    }

    public void ClickTaps(int index)
    {
        if (index == showIndex)
            return;
        Select(index);
        Statistic.CreateRoomLeftTab(((int)GameType).ToString());
    }

    public void UpdateUI()
    {
        for (var i = 0; i < tapItems.Count; i++)
            tapItems[i].SetSelect(defaultTypes[i], i == showIndex);
    }

    protected override void OnCreate()
    {
        for (var i = 0; i < defaultTypes.Length; i++)
        {
            var index = i;
            var tab = leftItemTemplate.Instantiate<CreateRoomLeftItem>(scrollerGroup);
            tab.Transform.AnchoredPosition = new(0, -(i + 0.5f) * gap);
            tab.Object.GetComponent<BaseButton>()!.OnClick.AddListener(() => ClickTaps(index));
            tapItems.Add(tab);
        }
        scrollerGroup.Height = Math.Max(scrollerGroup.Height, gap * tapItems.Count);
    }

    void Select(int index)
    {
        showIndex = index;
        UpdateUI();
        Object.GetComponentInParents<CreateFriendRoomWindow>()!.ChangeIndex();
    }
}

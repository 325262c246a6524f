namespace Lumora.Client.Lobby;

/// <summary>A scrolling column of games, one of them selected.</summary>
public abstract class GameColumn<TTab> : BaseBehaviour
    where TTab : Component
{
    /// <summary>The height of a tab with the gap below it.</summary>
    public float gap;
    public Template leftItemTemplate = null!;
    public Transform scroller = null!,
        scrollerGroup = null!;

    protected readonly List<TTab> tapItems = [];
    protected int showIndex;

    GameType[] games = [];

    /// <summary>Another game was selected.</summary>
    public event Action? Changed;

    public int Index => showIndex;
    public GameType GameType => games[showIndex];

    /// <summary>How far the column is scrolled when the selected tab is at the top, or as near to it as it can be.</summary>
    protected float SelectedDepth => Math.Clamp(gap * showIndex, 0, Math.Max(0, scrollerGroup.Height - scroller.Height));

    /// <summary>The games of the column, in order.</summary>
    protected abstract GameType[] ListGames();

    /// <summary>Shows a tab's game, and whether it is the one at <see cref="showIndex"/>.</summary>
    protected abstract void Draw(TTab tab, GameType type, int index);

    public void ClickTaps(int index)
    {
        if (index == showIndex)
            return;
        Select(index);
        Statistic.CreateRoomLeftTab(((int)GameType).ToString());
    }

    public void UpdateUI()
    {
        foreach (var (i, tab) in tapItems.Index())
            Draw(tab, games[i], i);
    }

    protected override void OnCreate()
    {
        games = ListGames();
        foreach (var i in Enumerable.Range(0, games.Length))
        {
            var tab = leftItemTemplate.Instantiate<TTab>(scrollerGroup);
            tab.Transform.AnchoredPosition = new(0, -(i + 0.5f) * gap);
            tab.Object.GetComponent<BaseButton>()!.OnClick.AddListener(() => ClickTaps(i));
            tapItems.Add(tab);
        }
        scrollerGroup.Height = gap * games.Length;
    }

    protected int IndexOf(GameType type) => Array.IndexOf(games, type);

    protected void Select(int index)
    {
        showIndex = index;
        UpdateUI();
        Changed?.Invoke();
    }
}

namespace Lumora.Client.TableUi;

/// <summary>Base of the picture introductions of a play type: pages with arrows, a way to the full rules, and a start button.</summary>
public abstract class IntroductionWindow : BaseWindow
{
    /// <summary>The first argument, which says what the second is: a coin room, a lobby entry, or the game of a quick start that waits.</summary>
    public const int WithRoom = 0,
        WithGame = 1,
        BeforeQuickStart = 2;

    public Image img = null!;
    public SceneObject Left = null!,
        Right = null!,
        StartGame = null!;

    protected GameType gameType;
    protected int index;
    BeanHomeDetail? newData;
    BeanHomeInfo? homeInfo;

    protected abstract int maxIndex { get; }

    protected abstract string GetSpriteName(int page);

    /// <summary>Takes the coin room or the lobby entry that the start button leads to.</summary>
    protected void SetTarget(object? target)
    {
        (newData, homeInfo) = (target as BeanHomeDetail, target as BeanHomeInfo);
        gameType = (GameType?)(newData?.category ?? homeInfo?.category) ?? gameType;
    }

    protected virtual void ShowPage(int page)
    {
        index = Math.Clamp(page, 1, maxIndex);
        Left.SetActive(index > 1);
        Right.SetActive(index < maxIndex);
        img.Sprite = GetSpriteName(index);
    }

    protected void OnLeft() => ShowPage(index - 1);

    protected void OnRight() => ShowPage(index + 1);

    protected void OnRule() => App.WindowManager.Open(WindowConst.GameRuleWindow, gameType);

    protected virtual void OnStartGame()
    {
        var quick = QuickStartNewMgr.Instance;
        if (newData != null)
            quick.StartFrom(GoldEnterType.HallMainCard, newData, orAnother: false);
        else if (homeInfo != null)
        {
            quick.StartFrom(GoldEnterType.Hall, new CategoryInfo(homeInfo));
            Statistic.QuickStartInRooms(homeInfo.subType);
        }
    }
}

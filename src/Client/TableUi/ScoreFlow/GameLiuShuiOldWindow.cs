using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Base of the two score-flow windows of a coin match; they follow the table's model while they are open.</summary>
public abstract class GameLiuShuiOldWindow : BaseWindow
{
    public LiuShuiPanel panel = null!;
    public MatchTotals duijuGroup = null!;

    bool changed;

    /// <summary>0 shows the score flow, 1 the players' totals; other values change nothing.</summary>
    [SetByCode]
    public int Index
    {
        set
        {
            if (value is not (0 or 1))
                return;
            panel.Object.SetActive(value == 0);
            duijuGroup.Object.SetActive(value == 1);
            if (value == 1)
                duijuGroup.ShowDuiJu();
            else if (Model is { } model)
                ShowLiuShui(model);
        }
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        Listen(EventConst.OnLiuShuiInfoInsertedToModelList, OnLiuShuiInfoInsertedToModelList);
        // A Guangdong kong adds a line without the event above.
        Listen(SocketMsg.LiuShuiInfo, OnLiuShuiInfoInsertedToModelList);
        var room = GetHomeInfo();
        panel.ShowCurrency(GameUtils.IsBeanType(room?.Category ?? 0));
        if (room?.HomeType == (int)HomeType.GoldGame)
            Index = 0;
    }

    public static Bean_Home_HomeInfo? GetHomeInfo() => Model?.homeInfo ?? GameUtils.GetTempData(GameUtils.LastRoom) as Bean_Home_HomeInfo;

    protected abstract void ShowLiuShui(GameModel model);

    // One push raises the event for each of its lines; drawing once is enough.
    void OnLiuShuiInfoInsertedToModelList(object? body) => changed = true;

    protected override void OnFrame()
    {
        if (changed && Model is { } model)
            ShowLiuShui(model);
        changed = false;
    }
}

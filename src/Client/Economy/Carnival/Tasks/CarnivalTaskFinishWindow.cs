namespace Lumora.Client.Economy;

/// <summary>Shown when every task is done: leads to the mini-program, where the days are collected.</summary>
public sealed class CarnivalTaskFinishWindow : BaseWindow
{
    const Statistic.CarnivalPage Page = Statistic.CarnivalPage.TasksDone;

    public Text awardName = null!,
        playerName = null!,
        playerUid = null!;
    public CarnivalTaskBg bg = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        var info = CarnivalTaskMgr.Instance.taskInfo ?? new();
        awardName.Value = $"{info.totalday}天会员";
        playerName.Value = "昵称:" + info.miniName;
        playerUid.Value = $"ID:{info.miniUid}";
        bg.InitWithInfo("title_01", true);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Shown);
    }

    void OnClickMiniGame()
    {
        CarnivalTaskMgr.Instance.GotoMiniGame();
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.WentToMiniProgram);
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Closed);
    }
}

namespace Lumora.Client.Economy;

/// <summary>Shown when every task is done: the days of membership have been added, and last until the date that it names.</summary>
public sealed class CarnivalTaskFinishWindow : BaseWindow
{
    const Statistic.CarnivalPage Page = Statistic.CarnivalPage.TasksDone;

    public Text awardName = null!,
        endDate = null!;
    public CarnivalTaskBg bg = null!;

    public override void InitUI()
    {
        base.InitUI();
        Listen(HttpMsg.HttpGetMyInfo, _ => ShowEnd());
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        awardName.Value = $"{CarnivalTaskMgr.Instance.taskInfo?.totalday}天会员";
        ShowEnd();
        // The last day came with the round that has just ended.
        MahjongHttpCmd.GetMyInfo();
        bg.InitWithInfo("title_01", true);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Shown);
    }

    void ShowEnd() => endDate.Value = $"会员有效期至{App.HyManager.EndDate}";

    public override void OnClickClose()
    {
        base.OnClickClose();
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Closed);
    }
}

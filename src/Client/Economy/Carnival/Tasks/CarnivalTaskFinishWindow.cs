namespace Lumora.Client.Economy;

/// <summary>Shown when every task is done: leads to the mini-program, where the days are collected.</summary>
public sealed class CarnivalTaskFinishWindow : BaseWindow
{
    const string Area = "5";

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
        CarnivalUtils.LogTask(Area, "1");
    }

    void OnClickMiniGame()
    {
        CarnivalTaskMgr.Instance.GotoMiniGame();
        CarnivalUtils.LogTask(Area, "4");
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        CarnivalUtils.LogTask(Area, "3");
    }
}

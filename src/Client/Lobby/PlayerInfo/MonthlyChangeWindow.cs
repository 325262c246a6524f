namespace Lumora.Client.Lobby;

/// <summary>Base of the windows for profile changes allowed once a month. Argument 0: non-zero while the change is still allowed.</summary>
public abstract class MonthlyChangeWindow : BaseWindow
{
    public Button CommitBtn = null!;
    public Text CommitBtnTxt = null!;

    protected bool allowed,
        success;

    protected abstract void ReportChange(bool changed);

    public override void Open(object?[] data)
    {
        base.Open(data);
        allowed = Args(data).Optional(0, 0) != 0;
        CommitBtnTxt.Value = allowed ? "确  定" : "本月已修改";
        // It only looks used up: a press still tells why.
        CommitBtn.Style = allowed ? "primary" : "quiet-disabled";
    }

    public override void Close(object?[] data)
    {
        ReportChange(success);
        base.Close(data);
    }

    /// <summary>Tells the player when this month's change is used up.</summary>
    protected bool CheckAllowed()
    {
        if (!allowed)
            GameUtils.ToastTips("本月修改次数已用完哦~");
        return allowed;
    }

    protected void Succeed(string changeEvent)
    {
        success = true;
        App.MessageCenter.Dispatch(changeEvent);
        App.WindowManager.CloseWindow(this);
    }
}

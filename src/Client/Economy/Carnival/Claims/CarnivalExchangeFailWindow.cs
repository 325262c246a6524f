namespace Lumora.Client.Economy;

/// <summary>
/// Warns after a wrong prize code. Its arguments are the wrong codes so far and their limit. The game itself shows the warning beside the
/// code's field; only patches open this window.
/// </summary>
public sealed class CarnivalExchangeFailWindow : BaseWindow
{
    public Text tipsLabel = null!,
        warningLabel = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        tipsLabel.Value = "您输入的兑奖码有误!请检查后重新输入。";
        if (data is [var wrong, var limit])
            warningLabel.Value = CarnivalMgr.BlockWarning(Highlighted(wrong), Highlighted(limit));
    }

    void OnSure() => App.WindowManager.CloseWindow(this);
}

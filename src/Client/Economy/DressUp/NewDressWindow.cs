namespace Lumora.Client.Economy;

/// <summary>The one-time lobby pop-up that announces the skin shop.</summary>
public sealed class NewDressWindow : BaseWindow
{
    public void OnBgClick()
    {
        // Opening the shop closes this window too.
        NewSkinMgr.Instance.OpenWindow();
        Statistic.HallActivityAction("2", "-1", "-1");
        Statistic.HallActivityAction("3", "-1", "-1");
    }

    public override void OnClickClose()
    {
        Statistic.HallActivityAction("2", "-1", "-1");
        base.OnClickClose();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.PopWindowManager.CloseActivity(PopWindowType.NewDressWindow);
    }
}

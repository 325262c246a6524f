namespace Lumora.Client.Economy;

/// <summary>The one-time lobby pop-up that announces the skin shop.</summary>
public sealed class NewDressWindow : BaseWindow
{
    public void OnBgClick()
    {
        // Opening the shop closes this window too.
        NewSkinMgr.Instance.OpenWindow();
        Statistic.SkinNewsClosed();
        Statistic.SkinNewsFollowed();
    }

    public override void OnClickClose()
    {
        Statistic.SkinNewsClosed();
        base.OnClickClose();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.PopWindowManager.CloseActivity(PopWindowType.NewDressWindow);
    }
}

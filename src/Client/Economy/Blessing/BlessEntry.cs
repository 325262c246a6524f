namespace Lumora.Client.Economy;

/// <summary>What the blessing icons share: the icon itself, an optional caption, and the way to the blessing window.</summary>
public abstract class BlessEntry : BaseBehaviour
{
    public SceneObject content = null!;
    public SceneObject? wordObj;
    public Text? word;

    public virtual void ShowIcon(bool show) => content.SetActive(show);

    /// <summary>An empty text hides the caption.</summary>
    public void ShowWord(string text)
    {
        wordObj?.SetActive(text != "");
        word?.Value = text;
    }

    public void HideWord() => ShowWord("");

    /// <summary>The window opens when the server has told the present prices.</summary>
    protected void OpenChooser(string entryCode)
    {
        var blessings = BlessMgr.Instance;
        App.MessageCenter.AddOnce(EventConst.BLESS_INFO_UPDATE, OnInfoUpdate);
        blessings.RequestBlessInfo();
        BlessMgr.Report(StatisticEnum.BlessIconClick, blessings.GetStatisticRoomType(), entryCode);
        blessings.ClickIcon();
    }

    void OnInfoUpdate(object? payload)
    {
        if (this.IsAlive())
            App.WindowManager.Open(WindowConst.BlessWindow);
    }
}

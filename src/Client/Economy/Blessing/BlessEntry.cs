namespace Lumora.Client.Economy;

/// <summary>Base of the blessing icons: the icon, an optional caption, and the click that opens the blessing window.</summary>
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

    /// <summary>Requests the current prices, then opens the blessing window.</summary>
    protected void OpenChooser(string entryCode)
    {
        var blessings = BlessMgr.Instance;
        GameUtils.ShowRequstMask();
        App.MessageCenter.AddOnce(EventConst.BLESS_INFO_UPDATE, OnInfoUpdate);
        blessings.RequestBlessInfo();
        Statistic.BlessIconClick(entryCode);
        blessings.ClickIcon();
    }

    void OnInfoUpdate(object? payload)
    {
        GameUtils.HideRequstMask();
        if (this.IsAlive())
            App.WindowManager.Open(WindowConst.BlessWindow);
    }
}

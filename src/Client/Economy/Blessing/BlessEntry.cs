namespace Lumora.Client.Economy;

/// <summary>Base of the blessing icons: the icon, an optional caption, and the click that opens the blessing window.</summary>
public abstract class BlessEntry : BaseBehaviour
{
    public SceneObject content = null!;
    public SceneObject? wordObj;
    public Text? word;

    Press? press;

    public virtual void ShowIcon(bool show) => content.SetActive(show);

    /// <summary>An empty text hides the caption.</summary>
    public void ShowWord(string text)
    {
        wordObj?.SetActive(text != "");
        word?.Value = text;
    }

    /// <summary>Requests the current prices, then opens the blessing window.</summary>
    /// <param name="inPlay">The match has begun.</param>
    protected void OpenChooser(bool inPlay)
    {
        var blessings = BlessMgr.Instance;
        ListenOnce(EventConst.BLESS_INFO_UPDATE, OnInfoUpdate);
        Press.Ask(ref press, blessings.RequestBlessInfo, withMask: true);
        Statistic.BlessIconClick(inPlay ? "1" : "0");
        blessings.ClickIcon();
    }

    void OnInfoUpdate(object? payload)
    {
        if (press?.Take() == true)
            App.WindowManager.Open(WindowConst.BlessWindow);
    }
}

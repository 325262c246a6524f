namespace Lumora.Client.Login;

/// <summary>Shows a legal text. The texts are long, so lines are added a page at a time while the player scrolls.</summary>
public sealed class GameLegalWindow : BaseWindow
{
    /// <summary>Lines that are added at a time.</summary>
    const int createNum = 20;

    /// <summary>The part of the scrolling way, from 0 to 1, that is left when the next page is added.</summary>
    const float NearTheEnd = 0.15f;

    public SceneObject window = null!;
    public Text titleText = null!;
    public Transform scrollContent = null!;
    public Template itemPrefab = null!;

    string[] showData = [];
    string closeType = "";
    int index;

    /// <param name="data">A <see cref="GameLegelType"/>, and optionally the window to open again afterwards.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        var kind = Args(data).Optional(0, GameLegelType.UserLegal);
        closeType = Args(data).Optional(1, "");
        titleText.Value = kind switch
        {
            GameLegelType.PrivateLegal => "隐私政策",
            GameLegelType.PayLegal => "充值协议",
            GameLegelType.AgeTips => "适龄提示",
            _ => "用户协议",
        };
        LegalTexts.Sort(window.GetComponent<Canvas>()!);
        ShowContent(kind);
    }

    void ShowContent(GameLegelType kind)
    {
        App.DisplayUtils.RemoveAllChild(scrollContent);
        index = 0;
        showData = LegalTexts.Lines(kind);
        UpdateContent();
        UpdateContent(); // one page alone might not fill the window, which then could not be scrolled
    }

    /// <summary>Appends the next page of lines.</summary>
    public void UpdateContent()
    {
        for (var end = Math.Min(index + createNum, showData.Length); index < end; index++)
            AddWords(showData[index]);
    }

    /// <summary>Appends one line.</summary>
    public void AddWords(string words) => itemPrefab.Instantiate<LegalLine>(scrollContent).Show(words, words == showData.FirstOrDefault());

    void OnScrolled(System.Numerics.Vector2 part)
    {
        if (part.Y < NearTheEnd)
            UpdateContent();
    }

    public override void OnClickClose()
    {
        // The window that opened this one has hidden itself, or closed.
        base.OnClickClose();
        if (closeType == WindowConst.SettingWindow)
            App.WindowManager.Open(WindowConst.SettingWindow);
    }
}

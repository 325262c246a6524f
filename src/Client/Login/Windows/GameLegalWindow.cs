namespace Lumora.Client.Login;

public enum GameLegelType
{
    UserLegal,
    PrivateLegal,
    Logout,
    PayLegal,
    AgeTips,
}

/// <summary>Shows a legal text. The texts are long, so lines are added a page at a time while the player scrolls.</summary>
public sealed class GameLegalWindow : BaseWindow
{
    const int createNum = 20;
    const float NearTheEnd = 0.15f;

    public SceneObject window = null!;
    public Text titleText = null!;
    public Transform scrollContent = null!;
    public Template itemPrefab = null!;

    string[] showData = [];
    string closeType = "";
    int index;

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
        Sort();
        ShowContent(kind);
    }

    void ShowContent(GameLegelType kind)
    {
        App.DisplayUtils.RemoveAllChild(scrollContent);
        index = 0;
        showData = LegalTexts.Lines(kind);
        UpdateContent();
        UpdateContent();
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

    /// <summary>Sorts this window above the shop or the result window.</summary>
    void Sort()
    {
        if (window.GetComponent<Canvas>() is not { } canvas)
            return;
        var windows = App.WindowManager;
        canvas.OverrideSorting = windows.IsShow(WindowConst.ShopWindow);
        if (canvas.OverrideSorting)
            canvas.SortingOrder = 9;
        if (windows.IsShow(WindowConst.NewResult))
            (canvas.OverrideSorting, canvas.SortingOrder, canvas.SortingLayer) = (true, 12, "UI");
    }

    public override void OnClickClose()
    {
        // The window that opened this one has hidden itself, or closed.
        base.OnClickClose();
        if (closeType == WindowConst.SettingWindow)
            App.WindowManager.Open(WindowConst.SettingWindow);
    }
}

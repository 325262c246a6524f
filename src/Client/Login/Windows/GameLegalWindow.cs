namespace Lumora.Client.Login;

public enum GameLegelType
{
    UserLegal,
    PrivateLegal,
    Logout,
    PayLegal,
    AgeTips,
}

/// <summary>Reads the legal texts. They are long: lines are set a page at a time, as the reader goes on.</summary>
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
        ShowContent(FileOf(kind));
    }

    static string FileOf(GameLegelType kind)
    {
        var platform = App.DeviceManager.GetRunningPlatform();
        return kind switch
        {
            GameLegelType.PrivateLegal => platform == RunningPlatform.Android ? "File/ystk_" + Android.GetChannel() : "File/ystk",
            GameLegelType.PayLegal => platform == RunningPlatform.Android ? "File/payLegal_android" : "File/payLegal_ios",
            GameLegelType.AgeTips => "File/age_tips",
            _ => platform == RunningPlatform.Android ? "File/yhxy_android" : "File/yhxy",
        };
    }

    void ShowContent(string file)
    {
        App.DisplayUtils.RemoveAllChild(scrollContent);
        index = 0;
        // Where a store or platform has no text of its own, the common one holds.
        var text = Resources.Load<string>(file) ?? (file.IndexOf('_') is > 0 and var end ? Resources.Load<string>(file[..end]) : null);
        showData = text?.ReplaceLineEndings("\n").Split('\n') ?? [];
        if (showData.Length == 0)
            Log.Error($"The legal text {file} is missing.");
        UpdateContent();
        UpdateContent();
    }

    /// <summary>One more page.</summary>
    public void UpdateContent()
    {
        for (var end = Math.Min(index + createNum, showData.Length); index < end; index++)
        {
            var line = itemPrefab.Instantiate<Text>(scrollContent);
            line.Value = showData[index].Length == 0 ? " " : showData[index].Replace(' ', '\u00A0');
            if (showData[index].Length == 0)
                line.FontSize /= 2;
        }
    }

    void OnScrolled(System.Numerics.Vector2 part)
    {
        if (part.Y < NearTheEnd)
            UpdateContent();
    }

    /// <summary>Lies above the window that asked for it.</summary>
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

    public override void OnCloseBkg()
    {
        base.OnCloseBkg();
        if (IsClosing)
            App.WindowManager.CheckShowHide();
    }

    void OnClose()
    {
        App.WindowManager.CloseWindow(this);
        // Whoever opened it may have stepped aside.
        App.WindowManager.CheckShowHide();
        if (closeType == WindowConst.SettingWindow)
            App.WindowManager.Open(WindowConst.SettingWindow);
    }
}

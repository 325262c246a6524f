namespace Lumora.Client.Framework;

/// <summary>The usual question or notice.</summary>
public sealed class SmallPopWindow : QuestionWindow
{
    /// <summary>Sorting orders of its canvas, each just above what it may open over: a window, the shop at a result, rewards, the age check.</summary>
    const int OverWindows = 9,
        OverShop = 15,
        OverRewards = 90,
        OverAgeCheck = 101;

    public Text? subText;

    /// <summary>For dialogs with a box for long text: the box, and the label used instead when the box would be empty.</summary>
    public SceneObject? subBox;
    public Text? aloneText;

    protected override string SureCaption => "确  定";
    protected override string CancelCaption => "取  消";

    public override void Open(object?[] data)
    {
        base.Open(data);
        SortCanvas();
    }

    /// <summary>Shows a notice that only its button closes. An empty label keeps the button's default caption.</summary>
    public static void ShowNotice(string text, string sureLabel, TipsFunc onSure) =>
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = text,
                sureLabel = sureLabel,
                ClickBgClose = false,
                sureFunc = onSure,
            }
        );

    /// <summary>Whether the dialog currently shows this question.</summary>
    public bool Asks(PopData? question) => question != null && data == question;

    protected override void Show(PopData record)
    {
        base.Show(record);
        if (subText != null)
            subText.Value = record.subLabel;
        if (subBox == null || aloneText == null)
            return;
        var hasBox = record.subLabel != "";
        subBox.SetActive(hasBox);
        tipsText.Object.SetActive(hasBox);
        aloneText.Value = hasBox ? "" : record.tipsLabel;
    }

    /// <summary>Raises the dialog above windows that have their own sorting order.</summary>
    void SortCanvas()
    {
        var windows = App.WindowManager;
        var canvas = this.Sort(windows.AnyShown(WindowConst.NewHallMainWindow, WindowConst.ShopWindow, WindowConst.Record), OverWindows);
        if (windows.IsShow(WindowConst.NewResult) && windows.AnyShown(WindowConst.ShopBuyWindow, WindowConst.ShopWindow))
            Lift(OverShop);
        // These lie above all others, and the question may come by itself, such as after a lost connection.
        if (windows.AnyShown(WindowConst.ClaimReward, WindowConst.GameNobleMainWindow))
            Lift(OverRewards);
        if (windows.IsShow(WindowConst.RealNameWindow))
            Lift(OverAgeCheck);
        GameUtils.HandeGameoverrideSorting(canvas);
        // The controls of a replay lie above the table's other windows.
        canvas.OverrideSorting |= windows.IsShow(WindowConst.Record);
    }

    void Lift(int order) => this.Sort(true, order, WindowSorting.TopLayer);
}

namespace Lumora.Client.Framework;

/// <summary>A small question or notice dialog. Opening it again replaces its content.</summary>
public sealed class SmallPopWindow : BaseWindow
{
    public Button sureBtn = null!,
        cancelBtn = null!;
    public Text sureText = null!,
        cancelText = null!,
        tipsText = null!;
    public Text? subText;

    /// <summary>For dialogs with a box for long text: the box, and the label used instead when the box would be empty.</summary>
    public SceneObject? subBox;
    public Text? aloneText;

    /// <summary>Sorting orders of its canvas, each just above what it may open over: a window, the shop at a result, rewards, the age check.</summary>
    const int OverWindows = 9,
        OverShop = 15,
        OverRewards = 90,
        OverAgeCheck = 101;

    PopData? data;

    public override void Open(object?[] data)
    {
        base.Open(data);
        this.data = null;
        Reset();
        if (Args(data).Require(0, out PopData? record))
            Show(record);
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

    protected internal override bool PressClose() => DialogButtons.PressOnly(sureBtn, cancelBtn, data) || base.PressClose();

    protected override bool IsSettled => data?.isSettled?.Invoke() == true;

    public void OnSure()
    {
        if (data is not { } asked)
            return;
        asked.sureFunc?.Invoke();
        // The answer may have opened the next question in this very window.
        if (data == asked && asked.needClose)
            App.WindowManager.CloseWindow(this);
    }

    public void OnCancel()
    {
        var asked = data;
        asked?.cancelFunc?.Invoke();
        if (data == asked)
            App.WindowManager.CloseWindow(this);
    }

    public override void OnCloseBkg()
    {
        if (isAnimating || data is not { } asked || !ClickBgClose)
            return;
        asked.closeFunc?.Invoke();
        if (data == asked)
            base.OnCloseBkg();
    }

    void Reset()
    {
        DialogButtons.Label(sureBtn, sureText, null);
        DialogButtons.Label(cancelBtn, cancelText, null);
        tipsText.Value = "";
    }

    void Show(PopData record)
    {
        data = record;
        ClickBgClose = record.ClickBgClose;
        tipsText.Value = record.tipsLabel;
        if (subText != null)
            subText.Value = record.subLabel;
        if (subBox != null && aloneText != null)
        {
            subBox.SetActive(record.subLabel != "");
            tipsText.Object.SetActive(subBox.ActiveSelf);
            aloneText.Value = subBox.ActiveSelf ? "" : record.tipsLabel;
        }
        DialogButtons.Label(sureBtn, sureText, DialogButtons.Caption(record.sureFunc, record.sureLabel, record.showSure, "确  定"));
        DialogButtons.Label(
            cancelBtn,
            cancelText,
            DialogButtons.Caption(record.cancelFunc, record.cancelLabel, record.showCancel, "取  消")
        );
        DialogButtons.Place(cancelBtn.Object, sureBtn.Object, 140);
    }

    /// <summary>Raises the dialog above windows that have their own sorting order.</summary>
    void SortCanvas()
    {
        var windows = App.WindowManager;
        var canvas = this.Sort(
            WindowSorting.AnyShown(WindowConst.NewHallMainWindow, WindowConst.ShopWindow, WindowConst.Record),
            OverWindows
        );
        if (windows.IsShow(WindowConst.NewResult) && WindowSorting.AnyShown(WindowConst.ShopBuyWindow, WindowConst.ShopWindow))
            Lift(OverShop);
        // These lie above all others, and the question may come by itself, such as after a lost connection.
        if (WindowSorting.AnyShown(WindowConst.ClaimReward, WindowConst.GameNobleMainWindow))
            Lift(OverRewards);
        if (windows.IsShow(WindowConst.RealNameWindow))
            Lift(OverAgeCheck);
        GameUtils.HandeGameoverrideSorting(canvas);
        // The controls of a replay lie above the table's other windows.
        canvas.OverrideSorting |= windows.IsShow(WindowConst.Record);
    }

    void Lift(int order) => this.Sort(true, order, WindowSorting.TopLayer);
}

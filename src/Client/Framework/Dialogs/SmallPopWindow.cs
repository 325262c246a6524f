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
        Caption(sureBtn, sureText, null);
        Caption(cancelBtn, cancelText, null);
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
        Caption(sureBtn, sureText, DialogButtons.Caption(record.sureFunc, record.sureLabel, record.showSure, "确  定"));
        Caption(cancelBtn, cancelText, DialogButtons.Caption(record.cancelFunc, record.cancelLabel, record.showCancel, "取  消"));
        DialogButtons.Place(cancelBtn.Object, sureBtn.Object, 140);
    }

    static void Caption(Button button, Text text, string? caption)
    {
        button.Object.SetActive(caption != null);
        text.Object.SetActive(caption != null);
        if (caption != null)
            text.Value = caption;
    }

    /// <summary>Raises the dialog above windows that have their own sorting order.</summary>
    void SortCanvas()
    {
        var windows = App.WindowManager;
        var canvas = this.Sort(WindowSorting.AnyShown(WindowConst.NewHallMainWindow, WindowConst.ShopWindow, WindowConst.Record), 9);
        if (windows.IsShow(WindowConst.NewResult) && WindowSorting.AnyShown(WindowConst.ShopBuyWindow, WindowConst.ShopWindow))
            Lift(15);
        // These lie above all others, and the question may come by itself, such as after a lost connection.
        if (WindowSorting.AnyShown(WindowConst.ClaimReward, WindowConst.GameNobleMainWindow))
            Lift(90);
        if (windows.IsShow(WindowConst.RealNameWindow))
            Lift(101);
        GameUtils.HandeGameoverrideSorting(canvas);
        // The controls of a replay lie above the table's other windows.
        canvas.OverrideSorting |= windows.IsShow(WindowConst.Record);
    }

    void Lift(int order) => this.Sort(true, order, WindowSorting.TopLayer);
}

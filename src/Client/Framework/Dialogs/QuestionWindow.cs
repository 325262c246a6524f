namespace Lumora.Client.Framework;

/// <summary>A text with a button to confirm and one to cancel. Opening it again replaces the question.</summary>
public abstract class QuestionWindow : BaseWindow
{
    /// <summary>Of each button from the middle, if there are two.</summary>
    const float ButtonDistance = 140;

    public Button sureBtn = null!,
        cancelBtn = null!;
    public Text sureText = null!,
        cancelText = null!,
        tipsText = null!;

    /// <summary>The present question. An answer may already have opened the next one in this very window.</summary>
    protected PopData? data;

    protected abstract string SureCaption { get; }
    protected abstract string CancelCaption { get; }

    public override void Open(object?[] data)
    {
        base.Open(data);
        this.data = null;
        Label(sureBtn, sureText, null);
        Label(cancelBtn, cancelText, null);
        tipsText.Value = "";
        if (Args(data).Require(0, out PopData? record))
            Show(record);
    }

    public void OnSure()
    {
        if (data is not { } asked)
            return;
        Answer(asked.sureFunc);
        if (data == asked && asked.needClose)
            App.WindowManager.CloseWindow(this);
    }

    public void OnCancel()
    {
        var asked = data;
        Answer(asked?.cancelFunc);
        if (data == asked)
            App.WindowManager.CloseWindow(this);
    }

    public override void OnCloseBkg()
    {
        if (isAnimating || data is not { } asked || !ClickBgClose)
            return;
        Dismiss(asked);
        if (data == asked)
            base.OnCloseBkg();
    }

    protected internal override bool PressClose()
    {
        if (data is { ClickBgClose: false } notice && DialogButtons.IsNotice(sureBtn, cancelBtn))
            return DialogButtons.PressOnly(sureBtn, notice.sureFunc);
        if (data is not { cancelLoses: true })
            return base.PressClose();
        OnCloseBkg();
        return true;
    }

    protected override bool IsSettled => data?.isSettled?.Invoke() == true;

    /// <summary>One of the buttons was pressed.</summary>
    protected virtual void Answer(TipsFunc? func) => func?.Invoke();

    /// <summary>The player has tapped beside the dialog.</summary>
    protected virtual void Dismiss(PopData asked) => asked.closeFunc?.Invoke();

    protected virtual void Label(Button button, Text text, string? caption) => DialogButtons.Label(button, text, caption);

    protected virtual void Show(PopData record)
    {
        data = record;
        ClickBgClose = record.ClickBgClose;
        tipsText.Value = record.tipsLabel;
        Label(sureBtn, sureText, DialogButtons.Caption(record.sureFunc, record.sureLabel, record.showSure, SureCaption));
        Label(cancelBtn, cancelText, DialogButtons.Caption(record.cancelFunc, record.cancelLabel, record.showCancel, CancelCaption));
        // What leaves or gives up stands on the right in every question.
        var (left, right) = record.cancelLoses ? (sureBtn, cancelBtn) : (cancelBtn, sureBtn);
        DialogButtons.Place(left.Object, right.Object, ButtonDistance);
    }
}

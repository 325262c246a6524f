namespace Lumora.Client.Framework;

/// <summary>
/// A question dialog that always reports an outcome: <see cref="PopData.unexpectedFunc"/> runs when no button's callback did.
/// </summary>
public sealed class SmallPopTipsWindow : BaseWindow
{
    public Button sureBtn = null!,
        cancelBtn = null!;
    public Text sureText = null!,
        cancelText = null!,
        tipsText = null!;
    public ArtNumber sureArtText = null!,
        cancelArtText = null!;

    PopData? data;
    bool needCheckUnexpectedFuc;

    public override void Open(object?[] data)
    {
        needCheckUnexpectedFuc = true;
        base.Open(data);
        this.data = null;
        Reset();
        if (Args(data).Require(0, out PopData? record))
            Show(record);
    }

    protected internal override bool PressClose() => DialogButtons.PressOnly(sureBtn, cancelBtn, data) || base.PressClose();

    protected override bool IsSettled => data?.isSettled?.Invoke() == true;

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
        needCheckUnexpectedFuc = false;
        asked.closeFunc?.Invoke();
        if (data == asked)
            base.OnCloseBkg();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        if (!needCheckUnexpectedFuc || this.data?.unexpectedFunc is not { } unexpected)
            return;
        needCheckUnexpectedFuc = false;
        Log.Debug("SmallPopTipsWindow::unexpectedFunc.Invoke");
        unexpected();
    }

    void Answer(TipsFunc? func)
    {
        if (func == null)
            return;
        // Set before the call: the callback may open a new question in this window, which needs its own answer.
        needCheckUnexpectedFuc = false;
        func();
    }

    void Reset()
    {
        Caption(sureBtn, sureText, sureArtText, null);
        Caption(cancelBtn, cancelText, cancelArtText, null);
        tipsText.Value = "";
    }

    void Show(PopData record)
    {
        data = record;
        ClickBgClose = record.ClickBgClose;
        tipsText.Value = record.tipsLabel;
        Caption(sureBtn, sureText, sureArtText, DialogButtons.Caption(record.sureFunc, record.sureLabel, record.showSure, "确 定"));
        Caption(
            cancelBtn,
            cancelText,
            cancelArtText,
            DialogButtons.Caption(record.cancelFunc, record.cancelLabel, record.showCancel, "取 消")
        );
        DialogButtons.Place(cancelBtn.Object, sureBtn.Object, 140);
    }

    /// <summary>Uses sprite letters if there is one for every character; their blank is "k".</summary>
    static void Caption(Button button, Text text, ArtNumber art, string? caption)
    {
        button.Object.SetActive(caption != null);
        var drawn = caption?.Replace(' ', 'k');
        var hasArt = !string.IsNullOrEmpty(drawn) && art.CheckText(drawn);
        art.Object.SetActive(hasArt);
        text.Object.SetActive(caption != null && !hasArt);
        if (hasArt)
            art.SetText(drawn!, -1);
        else if (caption != null)
            text.Value = caption;
    }
}

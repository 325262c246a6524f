/*
 * Fills a titled dialog from a TipsData record and answers its buttons with the callbacks in that
 * record. Open passes the record to Show, which stores it, sets the texts and decides which
 * buttons appear. The handlers then read the stored record, and after a callback they close the
 * window only if that record is still the current one.
 */
namespace Lumora.Client.Framework;

/// <summary>A titled question that only its buttons close.</summary>
public class TipsWindow : BaseWindow
{
    /// <summary>Of each button from the middle, if there are two.</summary>
    const float ButtonDistance = 120;

    public Button sureBtn = null!,
        cancelBtn = null!,
        closeBtn = null!;
    public Text sureText = null!,
        cancelText = null!,
        tipsText = null!,
        titleText = null!;
    public SceneObject titleBg = null!;

    protected TipsData? data;

    protected virtual string SureCaption => "确定";
    protected virtual string CancelCaption => "取消";

    public override void Open(object?[] data)
    {
        base.Open(data);
        // If the arguments hold no record, the buttons then find no callbacks left from an earlier
        // question.
        this.data = null;
        if (Args(data).Require(0, out TipsData? record))
            Show(record);
    }

    public void OnSure()
    {
        if (data is not { } asked)
            return;
        asked.sureFunc?.Invoke();
        // The callback may itself open this window with a new question, which must stay. A record
        // with needClose false also keeps the window open.
        if (data == asked && asked.needClose)
            App.WindowManager.CloseWindow(this);
    }

    public void OnCancel() => AnswerAndClose(data?.cancelFunc);

    public void OnClose() => AnswerAndClose(data?.closeFunc);

    public override void OnCloseBkg() { }

    /// <summary>
    /// While the close button is hidden and the dialog counts as a notice, a request to close goes
    /// to the sure button with its callback.
    /// </summary>
    protected internal override bool PressClose() =>
        !closeBtn.Object.Active && DialogButtons.IsNotice(sureBtn, cancelBtn)
            ? DialogButtons.PressOnly(sureBtn, data?.sureFunc)
            : base.PressClose();

    protected virtual void Show(TipsData record)
    {
        data = record;
        tipsText.Value = record.tipsLabel;
        titleText.Value = record.titleLabel;
        titleText.Object.SetActive(record.titleLabel.Length > 0);
        titleBg.SetActive(record.titleLabel.Length > 0);
        DialogButtons.Label(sureBtn, sureText, DialogButtons.Caption(record.sureFunc, record.sureLabel, record.showSure, SureCaption));
        DialogButtons.Label(
            cancelBtn,
            cancelText,
            DialogButtons.Caption(record.cancelFunc, record.cancelLabel, record.showCancel, CancelCaption)
        );
        closeBtn.Object.SetActive(record.closeFunc != null || record.showClose);
        DialogButtons.Place(cancelBtn.Object, sureBtn.Object, ButtonDistance);
    }

    void AnswerAndClose(TipsFunc? func)
    {
        // Without a record both sides of the later comparison are null, so the window still
        // closes.
        var asked = data;
        func?.Invoke();
        if (data == asked)
            App.WindowManager.CloseWindow(this);
    }
}

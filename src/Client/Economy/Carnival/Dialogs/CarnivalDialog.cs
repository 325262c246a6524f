namespace Lumora.Client.Economy;

/// <summary>Base of the carnival's dialogs: a text and one button, as the <see cref="PopData"/> says that is the first argument.</summary>
public abstract class CarnivalDialog : BaseWindow
{
    public Text tipsText = null!,
        sureText = null!;
    public SceneObject sureBtn = null!;

    PopData shown = new();

    /// <summary>A message that a tap on the background does not close.</summary>
    public static PopData Message(string tips) =>
        new()
        {
            tipsLabel = tips,
            sureLabel = "确定",
            ClickBgClose = false,
        };

    public override void Open(object?[] data)
    {
        base.Open(data);
        shown = Args(data).Optional(0, new PopData());
        ClickBgClose = shown.ClickBgClose;
        tipsText.Value = shown.tipsLabel;
        var caption = DialogButtons.Caption(shown.sureFunc, shown.sureLabel, shown.showSure, "确  定");
        sureBtn.SetActive(caption != null);
        sureText.Value = caption ?? "";
    }

    public virtual void OnSure()
    {
        if (IsClosing)
            return;
        shown.sureFunc?.Invoke();
        if (shown.needClose)
            App.WindowManager.CloseWindow(this);
    }

    public override void OnCloseBkg()
    {
        if (isAnimating || !ClickBgClose)
            return;
        shown.closeFunc?.Invoke();
        base.OnCloseBkg();
    }
}

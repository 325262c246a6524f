namespace Lumora.Client.Economy;

/// <summary>Base of the carnival's dialogs: a text and one button, both taken from a <see cref="PopData"/>.</summary>
public abstract class CarnivalDialog : BaseWindow
{
    public Text tipsText = null!,
        sureText = null!;
    public SceneObject sureBtn = null!;

    PopData? data;

    /// <summary>With any other number of arguments the dialog stays empty.</summary>
    protected virtual int ArgumentCount => 1;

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
        var shown = this.data = data.Length == ArgumentCount ? Args(data).Optional<PopData>(0) : null;
        ClickBgClose = shown?.ClickBgClose ?? false;
        tipsText.Value = shown?.tipsLabel ?? "";
        var caption = shown == null ? null : DialogButtons.Caption(shown.sureFunc, shown.sureLabel, shown.showSure, "确  定");
        sureBtn.SetActive(caption != null);
        sureText.Value = caption ?? "";
    }

    public virtual void OnSure()
    {
        if (data is not { } shown || IsClosing)
            return;
        shown.sureFunc?.Invoke();
        if (shown.needClose)
            App.WindowManager.CloseWindow(this);
    }

    public override void OnCloseBkg()
    {
        if (isAnimating || !ClickBgClose)
            return;
        data?.closeFunc?.Invoke();
        base.OnCloseBkg();
    }
}

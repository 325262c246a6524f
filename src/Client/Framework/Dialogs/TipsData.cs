namespace Lumora.Client.Framework;

/// <summary>Content and callbacks of a dialog with a title.</summary>
public sealed class TipsData
{
    public TipsFunc? sureFunc,
        cancelFunc,
        closeFunc,
        clickBgFunc;
    public string titleLabel = "",
        tipsLabel = "";
    public string? sureLabel = "",
        cancelLabel = "";
    public bool showSure,
        showClose,
        showCancel;
    public bool needClose = true,
        clickBgClose;
}

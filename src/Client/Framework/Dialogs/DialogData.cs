namespace Lumora.Client.Framework;

public delegate void TipsFunc();

/// <summary>Content and callbacks of a small dialog. A null label shows its button with the default caption.</summary>
public sealed class PopData
{
    public TipsFunc? sureFunc,
        cancelFunc;

    /// <summary>Runs when a tap on the background closes the dialog.</summary>
    public TipsFunc? closeFunc;

    /// <summary>Runs when the dialog closes without any other callback; only in <see cref="SmallPopTipsWindow"/>.</summary>
    public TipsFunc? unexpectedFunc;

    /// <summary>True once the question no longer needs an answer; the dialog then closes by itself.</summary>
    public Func<bool>? isSettled;

    public string titleLabel = "",
        tipsLabel = "",
        subLabel = "";
    public string? sureLabel = "",
        cancelLabel = "";
    public bool showSure,
        showClose,
        showCancel;
    public bool needClose = true,
        ClickBgClose = true;
}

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

public sealed class ToastData
{
    public string tips = "";

    /// <summary>Seconds on screen.</summary>
    public float time = 0.5f;
}

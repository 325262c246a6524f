namespace Lumora.Client.Framework;

/// <summary>What a dialog calls when one of its buttons is pressed.</summary>
public delegate void TipsFunc();

/// <summary>Content and callbacks of a small dialog. A null label shows its button with the default caption.</summary>
public sealed class PopData
{
    public TipsFunc? sureFunc,
        cancelFunc;

    /// <summary>To cancel is to give something up. The back key then closes the dialog as a tap on the background does.</summary>
    public bool cancelLoses;

    /// <summary>Runs when a tap on the background closes the dialog.</summary>
    public TipsFunc? closeFunc;

    /// <summary>Runs when the dialog closes without any other callback; only in <see cref="SmallPopTipsWindow"/>.</summary>
    public TipsFunc? unexpectedFunc;

    /// <summary>True once the question no longer needs an answer; the dialog then closes by itself.</summary>
    public Func<bool>? isSettled;

    public string tipsLabel = "",
        subLabel = "";
    public string? sureLabel = "",
        cancelLabel = "";

    /// <summary>Shows a button although nothing runs when it is pressed.</summary>
    public bool showSure,
        showCancel;

    /// <summary>Whether the confirming button closes the dialog.</summary>
    public bool needClose = true;

    /// <summary>Whether a tap on the background does.</summary>
    public bool ClickBgClose = true;

    // These dialogs have neither a title nor a cross.
    [CalledByPatches]
    public string titleLabel = "";

    [CalledByPatches]
    public bool showClose;
}

namespace Lumora.Client.Framework;

public delegate void TipsFunc();

/// <summary>What a small dialog shows and answers. A label that is null shows its button with the usual caption.</summary>
public sealed class PopData
{
    public TipsFunc? sureFunc,
        cancelFunc;

    /// <summary>After a tap beside the dialog.</summary>
    public TipsFunc? closeFunc;

    /// <summary>When the dialog goes although none of the others ran; the tips dialog alone knows it.</summary>
    public TipsFunc? unexpectedFunc;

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

/// <summary>What a dialog with a title shows and answers.</summary>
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

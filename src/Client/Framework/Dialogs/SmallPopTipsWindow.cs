namespace Lumora.Client.Framework;

/// <summary>
/// A question dialog that always reports an outcome: <see cref="PopData.unexpectedFunc"/> runs when no button's callback did.
/// </summary>
public sealed class SmallPopTipsWindow : QuestionWindow
{
    public ArtNumber sureArtText = null!,
        cancelArtText = null!;

    /// <summary>Nothing has reported an outcome yet.</summary>
    bool needCheckUnexpectedFuc;

    protected override string SureCaption => "确 定";
    protected override string CancelCaption => "取 消";

    public override void Open(object?[] data)
    {
        needCheckUnexpectedFuc = true;
        base.Open(data);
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

    protected override void Answer(TipsFunc? func)
    {
        if (func == null)
            return;
        // Set before the call: the callback may open a new question in this window, which needs its own answer.
        needCheckUnexpectedFuc = false;
        func();
    }

    protected override void Dismiss(PopData asked)
    {
        needCheckUnexpectedFuc = false;
        base.Dismiss(asked);
    }

    /// <summary>Uses sprite letters if there is one for every character; their blank is "k".</summary>
    protected override void Label(Button button, Text text, string? caption)
    {
        base.Label(button, text, caption);
        var art = button == sureBtn ? sureArtText : cancelArtText;
        var drawn = caption?.Replace(' ', 'k');
        var hasArt = !string.IsNullOrEmpty(drawn) && art.CheckText(drawn);
        art.Object.SetActive(hasArt);
        text.Object.SetActive(!hasArt);
        if (hasArt)
            art.SetText(drawn!);
    }
}

namespace Lumora.Client.Framework;

/// <summary>One line of text, without a button.</summary>
public sealed class HintWindow : BaseWindow
{
    /// <summary>Where the lobby shows it, above the middle of the screen.</summary>
    const float AboveMiddle = 238;

    public SceneObject bg = null!;
    public Text label = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        var text = Args(data).Optional(0, "");
        var onTable = Args(data).Optional(1, false);
        var lift = Args(data).Optional(2, 0f);
        bg.Transform.LocalPosition = new(0, onTable ? lift : AboveMiddle, 0);
        label.Value = text;
    }
}

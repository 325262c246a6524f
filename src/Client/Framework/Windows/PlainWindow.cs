namespace Lumora.Client.Framework;

/// <summary>What opens for a key whose window is still to be built.</summary>
public sealed class PlainWindow : BaseWindow
{
    public Text title = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        title.Value = Object.Name;
    }
}

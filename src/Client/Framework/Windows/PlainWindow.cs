namespace Lumora.Client.Framework;

/// <summary>Placeholder for a window that is not built yet; it shows the window's key.</summary>
public sealed class PlainWindow : BaseWindow
{
    public Text title = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        title.Value = Object.Name;
    }
}

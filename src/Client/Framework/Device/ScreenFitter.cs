namespace Lumora.Client.Framework;

/// <summary>Sizes its object to the screen, also after a resize.</summary>
public sealed class ScreenFitter : Component
{
    /// <summary>Keeps the aspect ratio and covers the screen, overflowing in one direction.</summary>
    public bool keepShape;

    protected override void OnCreate()
    {
        Fit();
        this.WhenResized(Fit);
    }

    void Fit()
    {
        float width = App.DeviceManager.GetScreenWidth(),
            height = App.DeviceManager.GetScreenHeight();
        var size = Transform.Size;
        if (keepShape && size is { X: > 0, Y: > 0 })
        {
            var factor = MathF.Max(width / size.X, height / size.Y);
            (width, height) = (size.X * factor, size.Y * factor);
        }
        App.DisplayUtils.SetRectSize(Object, width, height);
    }
}

namespace Lumora.Client.Framework;

/// <summary>Scales its object down on screens narrower than 16:9.</summary>
public sealed class WindowCameraScaler : Component
{
    /// <summary>The scale in the template.</summary>
    float scale;

    protected override void OnStart()
    {
        scale = Transform.LocalScale.X;
        Fit();
        this.WhenResized(Fit);
    }

    void Fit()
    {
        var device = App.DeviceManager;
        var shown = scale;
        if (device.GetMatchWidthOrHeight() == 0)
            shown *= device.GetScreenWidth() / device.GetScreenHeight() / GlobalConst.DesignScreenWidth * GlobalConst.DesignScreenHeight;
        Transform.LocalScale = new(shown, shown, scale);
    }
}

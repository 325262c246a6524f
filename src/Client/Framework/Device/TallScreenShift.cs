using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Moves its object on screens taller than 16:9, to follow a backdrop or the 3D table.</summary>
public sealed class TallScreenShift : Component
{
    /// <summary>The distance moved, as a fraction of the screen's extra height. Positive is up.</summary>
    public float share;

    float shift;

    protected override void OnCreate()
    {
        Fit();
        this.WhenResized(Fit);
    }

    void Fit()
    {
        var wanted = share * MathF.Max(0, App.DeviceManager.GetScreenHeight() - GlobalConst.DesignScreenHeight);
        Transform.AnchoredPosition += new Vector2(0, wanted - shift);
        shift = wanted;
    }
}

namespace Lumora.Engine.Ui;

/// <summary>Makes a star twinkle periodically. Between flashes nothing changes, so nothing is redrawn.</summary>
public sealed class Twinkle : Component
{
    const float Period = 3,
        Flash = 0.9f;

    /// <summary>This star's phase offset, in seconds.</summary>
    public float Lead { get; set; }

    protected override void OnFrame()
    {
        var age = (float)((Stage.Clock.Time + Lead) % Period) / Flash;
        var size = age < 1 ? MathF.Sin(age * MathF.PI) : 0;
        if (size != Transform.LocalScale.X)
            Transform.LocalScale = new(size, size, 1);
    }
}

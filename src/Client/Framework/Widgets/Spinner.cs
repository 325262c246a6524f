namespace Lumora.Client.Framework;

/// <summary>Turns in eight steps, a round in four fifths of a second. It appears only when the wait is long enough to be noticed.</summary>
public sealed class Spinner : Component
{
    const float StepTime = 0.1f;

    /// <summary>Seconds before it shows.</summary>
    public float patience;

    float time,
        start;

    /// <summary>Its angle; one that follows another turns on from there.</summary>
    public float curRotate
    {
        get => -Transform.LocalRotation.Z;
        set => start = value;
    }

    protected override void OnEnable()
    {
        time = 0;
        Show(patience <= 0);
    }

    protected override void OnFrame()
    {
        time += Stage.Clock.DeltaTime;
        if (time >= patience)
            Show(true);
        Transform.LocalRotation = new(0, 0, -(start + 45 * (int)(time / StepTime)) % 360);
    }

    void Show(bool visible)
    {
        if (Object.GetComponent<Image>() is { } image)
            image.Enabled = visible;
    }
}

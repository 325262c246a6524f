namespace Lumora.Client.Framework;

/// <summary>Turns in eight steps, a round in four fifths of a second. It appears only when the wait is long enough to be noticed.</summary>
public sealed class Spinner : AutoRotate
{
    const float Step = 45;

    /// <summary>Seconds before it shows.</summary>
    public float patience;

    float time;

    public Spinner() => rotateSpeed = -10 * Step;

    protected override float ShownAngle => Step * (int)(curRotate / Step);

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
        base.OnFrame();
    }

    void Show(bool visible)
    {
        if (Object.GetComponent<Image>() is { } image)
            image.Enabled = visible;
    }
}

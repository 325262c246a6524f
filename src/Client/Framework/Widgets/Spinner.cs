namespace Lumora.Client.Framework;

/// <summary>A loading spinner: eight steps per turn, 0.8 seconds per turn. It appears only after a short delay.</summary>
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

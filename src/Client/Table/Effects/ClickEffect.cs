namespace Lumora.Client.Table;

/// <summary>A little burst where the screen is pressed, each of another kind than the last. The bursts are made once and serve again.</summary>
public sealed class ClickEffect : BaseBehaviour
{
    const int Most = 30,
        Kinds = 3;
    const float Pause = 0.1f,
        Size = 1.5f;

    readonly Stack<Figure>[] idle = [.. Enumerable.Range(0, Kinds).Select(_ => new Stack<Figure>())];
    int made,
        clickIndex;
    float lastTouchTime = -1;

    protected override void OnFrame()
    {
        if (!Stage.Host.Input.PrimaryDown || (float)Stage.Clock.Time - lastTouchTime < Pause)
            return;
        lastTouchTime = (float)Stage.Clock.Time;
        if (Take(clickIndex % Kinds) is not { } burst)
            return;
        clickIndex++;
        burst.Transform.LocalPosition = new(Stage.Single<FlatWorld>().PointerPosition, 0);
        burst.Object.SetActive(true);
        burst.Play("animation");
    }

    Figure? Take(int kind)
    {
        if (idle[kind].TryPop(out var free))
            return free;
        if (made >= Most)
            return null;
        made++;
        var burst = new SceneObject($"dianji_{kind}", Transform).AddComponent<Figure>();
        burst.Source = burst.Object.Name;
        burst.Transform.LocalScale = new(Size, Size, 1);
        burst.OnComplete.AddListener(() =>
        {
            burst.Object.SetActive(false);
            idle[kind].Push(burst);
        });
        return burst;
    }
}

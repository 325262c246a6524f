namespace Lumora.Client.TableUi;

/// <summary>A scroll bar beside a list and an arrow below it, shown only while the list has more lines than fit.</summary>
public sealed class ScrollHint : BaseBehaviour
{
    const float Slack = 2;

    public ScrollView view = null!;
    public SceneObject bar = null!,
        more = null!;

    (float Hidden, float Position) shown = (-1, -1);

    protected override void OnFrame()
    {
        var hidden = view.Content.Height - view.Transform.Height;
        var position = Math.Clamp(view.Part.Y, 0, 1);
        if (shown == (hidden, position))
            return;
        shown = (hidden, position);
        bar.SetActive(hidden > Slack);
        more.SetActive(hidden * position > Slack);
    }

    void OnMore() => view.Part = new(0, MathF.Max(0, shown.Position - 0.8f * view.Transform.Height / shown.Hidden));
}

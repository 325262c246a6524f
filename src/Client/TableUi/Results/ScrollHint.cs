namespace Lumora.Client.TableUi;

/// <summary>A scroll bar beside a list and an arrow below it, shown only while the list has more lines than fit.</summary>
public sealed class ScrollHint : BaseBehaviour
{
    const float ShortestThumb = 24,
        Slack = 2;

    public ScrollView view = null!;
    public Transform track = null!,
        thumb = null!;
    public SceneObject more = null!;

    (float Hidden, float Position) shown = (-1, -1);

    protected override void OnFrame()
    {
        var hidden = view.Content.Height - view.Transform.Height;
        var position = Math.Clamp(view.Part.Y, 0, 1);
        if (shown == (hidden, position))
            return;
        shown = (hidden, position);
        track.Object.SetActive(hidden > Slack);
        more.SetActive(hidden * position > Slack);
        if (hidden <= Slack)
            return;
        thumb.Height = MathF.Max(ShortestThumb, track.Height * view.Transform.Height / view.Content.Height);
        App.DisplayUtils.SetLocalPosY(thumb, (position - 0.5f) * (track.Height - thumb.Height));
    }

    void OnMore() => view.Part = new(0, MathF.Max(0, shown.Position - 0.8f * view.Transform.Height / shown.Hidden));
}

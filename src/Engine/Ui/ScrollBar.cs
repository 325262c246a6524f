namespace Lumora.Engine.Ui;

/// <summary>Shows which part of a <see cref="ScrollView"/> is seen. The thumb is dragged, and comes to where the bar is pressed.</summary>
public sealed class ScrollBar : Responder
{
    const float ShortestThumb = 24;

    public ScrollView view = null!;
    public Transform thumb = null!;

    /// <summary>How far above the thumb's middle the pointer holds it.</summary>
    float grip;

    /// <summary>How far the thumb can move.</summary>
    float Way => Transform.Height - thumb.Height;

    protected override void OnFrame()
    {
        var height = MathF.Max(ShortestThumb, Transform.Height * view.Transform.Height / MathF.Max(view.Content.Height, 1));
        var y = (Math.Clamp(view.Part.Y, 0, 1) - 0.5f) * (Transform.Height - height);
        if (thumb.Height != height)
            thumb.Height = height;
        if (thumb.AnchoredPosition.Y != y)
            thumb.AnchoredPosition = new(thumb.AnchoredPosition.X, y);
    }

    protected override void Down(PointerEvent e)
    {
        grip = Height(e) - thumb.AnchoredPosition.Y;
        if (MathF.Abs(grip) > thumb.Height / 2)
            grip = 0;
        Follow(e);
    }

    protected override void Drag(PointerEvent e) => Follow(e);

    /// <summary>The wheel turns the list, over which the bar may lie.</summary>
    protected override void Scroll(PointerEvent e) => view.Take(e);

    void Follow(PointerEvent e)
    {
        if (Way > 0)
            view.Part = new(view.Part.X, Math.Clamp((Height(e) - grip) / Way + 0.5f, 0, 1));
    }

    /// <summary>The pointer's height above the bar's middle.</summary>
    float Height(PointerEvent e) => Transform.ToFlat(e.Position).Y - Transform.Corner.Y - Transform.Height / 2;
}

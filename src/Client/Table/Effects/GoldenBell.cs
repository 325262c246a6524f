namespace Lumora.Client.Table;

/// <summary>The loss-shield effect: a bell drops over the seat, swells as it is struck, and fades.</summary>
public sealed class GoldenBell : BaseBehaviour
{
    const float DropHeight = 160;

    public Transform bell = null!;

    protected override void OnCreate()
    {
        bell.LocalPosition = new(0, DropHeight, 0);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .Append(Tween.MoveLocalY(bell, 0, 0.25f).With(Eases.InQuad))
                .Append(Tween.Scale(bell, 1.18f, 0.08f))
                .Append(Tween.Scale(bell, 1, 0.3f).With(Eases.OutBack))
                .AppendInterval(1)
                .Append(Tween.FadeGroup(Object.GetComponent<CanvasGroup>()!, 0, 0.3f))
                .Set(Object.Destroy)
        );
    }
}

using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>The ring around the portrait of the player whose turn it is.</summary>
public sealed class TurnLight : OverlayElement
{
    const float ArrivingScale = 1.4f,
        ArrivalTime = 0.3f;

    public SceneObject AvatarLiuguang = null!;

    public override void Reset() => Hide();

    /// <summary>The ring becomes the lowest part of the seat, so that it lies behind the portrait.</summary>
    public void Show(Direction direction)
    {
        if (Overlay.seats.At(direction) is not { } seat)
            return;
        AvatarLiuguang.SetActive(true);
        var ring = AvatarLiuguang.Transform;
        if (ring.Parent == seat.Transform)
            return;
        ring.SetParent(seat.Transform);
        ring.LocalPosition = Vector3.Zero;
        ring.SetAsFirst();
        // It pops in and then stays still: an endless animation would redraw the overlay in every frame.
        ring.LocalScale = new(ArrivingScale, ArrivingScale, 1);
        Stage.Tweens.Play(Tween.Scale(ring, Vector3.One, ArrivalTime).With(Eases.OutBack));
    }

    public void Hide() => AvatarLiuguang.SetActive(false);
}

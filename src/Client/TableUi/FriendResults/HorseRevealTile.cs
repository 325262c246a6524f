/*
 * Shows one tile of a draw through a single call to Reveal. The face and the hit or miss frame are
 * set at once while the tile is transparent; a sequence then waits, starts the flash and fades the
 * tile in. Flash borrows an effect from GameUtils and gives it back when its animation completes.
 */
namespace Lumora.Client.TableUi;

/// <summary>A large horse tile that fades in, framed and with a flash when it hit, shaded when it missed.</summary>
public sealed class HorseRevealTile : BaseBehaviour
{
    const float EffectScale = 1.3f,
        EffectFrameTime = 1f / 7;

    public FrontHandCard card = null!;
    public CanvasGroup fade = null!;
    public SceneObject hitFrame = null!,
        missFrame = null!;

    public void Reveal(HorseDraw.Tile horse, float delay, float seconds, bool flashes)
    {
        card.SetCardInfo(GameUtils.ChangeToHandCardInfo(horse.Item)!);
        card.HideGhostFlag();
        card.ShowAddHorse(horse.Item.Reason is not (HorseAddType.Hnormal or HorseAddType.HtwoExtra));
        card.ShowAddHorse2(horse.Item.Reason == HorseAddType.HtwoExtra);
        hitFrame.SetActive(horse.IsHit);
        missFrame.SetActive(!horse.IsHit);
        // Must be transparent before the wait begins, or the tile would show early. With steps of
        // 0.24 and no first delay, the fourth tile waits 0.72 seconds.
        fade.Alpha = 0;
        var reveal = Stage.Tweens.Sequence().AppendInterval(delay);
        if (horse.IsHit && flashes)
            reveal.AppendCallback(Flash);
        AddSequence(reveal.Append(Tween.FadeGroup(fade, 1, seconds)));
    }

    void Flash()
    {
        var effect = GameUtils.GetEffect("haoyoufangzhongma2");
        effect.Transform.SetParent(Transform);
        effect.Transform.LocalPosition = default;
        effect.Transform.LocalScale = new(EffectScale, EffectScale, 1);
        var frames = effect.GetComponent<FrameAnimation>()!;
        frames.rateTime = EffectFrameTime;
        frames.onCompleteEvent.AddListener(() => GameUtils.RecycleEffect(effect));
        frames.Play(0, 1);
    }
}

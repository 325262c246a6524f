/*
 * Turns a horse record into a face or back, a mark and, on a hit, a delayed one-shot effect.
 * SetCardInfo may run again on the same item, so it ends the earlier effect before it starts
 * another.
 */
namespace Lumora.Client.Table;

/// <summary>A horse tile on the flat table, with its hit or loss mark.</summary>
public sealed class KaimaCardItem : BaseBehaviour
{
    const float EffectDelay = 0.12f;

    public Image tile = null!,
        Result = null!,
        Win = null!,
        Fail = null!;

    FrameAnimation? Eff;

    /// <summary>Without a record it lies face down.</summary>
    public void SetCardInfo(KaimaCardInfo? cardInfo)
    {
        var (hit, lost) = (cardInfo?.hit == DisplayCardEnum.HorseHit, cardInfo?.hit == DisplayCardEnum.HorseLose);
        tile.Sprite = cardInfo == null ? "tile-back" : ShowCardItem.FaceOf(cardInfo.Cid);
        // A neutral tile gets the loss picture too, but Result stays hidden then.
        Result.Sprite = hit ? "CardMarkHorseWin" : "CardMarkHorseLose";
        Result.Object.SetActive(hit || lost);
        Win.Object.SetActive(hit);
        Fail.Object.SetActive(lost);
        // Must precede AddSequence, or a Shine still waiting from the last record would play on
        // this one.
        ClearSequences();
        if (Eff.IsAlive())
            Eff!.Object.Destroy();
        if (hit)
            AddSequence(Stage.Tweens.Sequence().AppendInterval(EffectDelay).AppendCallback(Shine));
    }

    void Shine()
    {
        Eff = FlatEffect.PlayOnce("haoyoufangzhongma2", Transform, default, 1.3f);
        Eff?.rateTime = 1f / 7;
    }
}

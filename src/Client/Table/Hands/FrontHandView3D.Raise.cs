using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Raised tiles: the selected one, those chosen for the exchange, and (slightly) the one under the pointer.</summary>
public sealed partial class FrontHandView3D
{
    /// <summary>How far a tile under the pointer rises, and in how many seconds.</summary>
    const float HoverUp = 0.006f,
        HoverTime = 0.08f;

    BaseCard3D? upCard,
        hovered;

    /// <summary>Lifts the tile under the pointer.</summary>
    Sequence? hovering;

    /// <summary>Tiles that are still easing up to their raised position.</summary>
    readonly Dictionary<BaseCard3D, Sequence> rising = [];

    public BaseCard3D? UpCard
    {
        get => upCard;
        set
        {
            StopHover();
            if (ability.CheckHandleUpCard())
            {
                ability.UpCard = value;
                upCard = ability.UpCard as BaseCard3D;
                return;
            }
            if (upCard != null && value != null && value != upCard)
                ability.PlaySelectSound();
            if (upCard != null && value != upCard)
            {
                HideDragCard();
                Lower(upCard);
                selectCard = null;
            }
            upCard = value;
            Lift(upCard);
            ability.ShowRaised(upCard);
        }
    }

    public void SetUpCard(IFrontCard? card) => UpCard = card as BaseCard3D;

    public void SetSelectCard(IFrontCard? card) => selectCard = card;

    public float GetCardMoveUp() => MoveUp;

    /// <summary>Moves the tile most of the way at once, for a quick response, and eases the rest.</summary>
    void Lift(BaseCard3D? card)
    {
        if (
            card is not { Parked: false }
            || rising.GetValueOrDefault(card) is { IsActive: true }
            || card.Transform.LocalPosition.Y > GetCardBaseY() + MoveUp - 1e-4f
        )
            return;
        const float atOnce = 0.7f,
            easeTime = 0.1f;
        SetHeight(card, MoveUp * atOnce);
        rising[card] = Stage.Tweens.Play(Tween.MoveLocalY(card.Transform, GetCardBaseY() + MoveUp, easeTime).With(Eases.OutBack));
    }

    void Lower(BaseCard3D? card) => SetHeight(card, 0);

    void SetHeight(BaseCard3D? card, float up)
    {
        if (card is not { Parked: false })
            return;
        EndRise(card);
        card.Transform.LocalPosition = card.Transform.LocalPosition with { Y = GetCardBaseY() + up };
    }

    void EndRise(BaseCard3D card)
    {
        if (rising.Remove(card, out var motion))
            motion.Kill();
    }

    public void ResetAllCardPosY()
    {
        foreach (var card in Cards)
            Lower(card);
    }

    public void SetUpCards(IEnumerable<int> sids)
    {
        StopHover(); // a chosen tile that still hovers would drop when the pointer leaves it
        var raised = sids.Select(GetCardObj).ToHashSet();
        foreach (var card in Cards)
            if (raised.Contains(card))
                Lift(card);
            else
                Lower(card);
    }

    // ---- the tile under the pointer rises a little ----

    /// <param name="pointer">In pixels.</param>
    /// <param name="moved">Whether it has moved. A tile that slides under a resting pointer stays down.</param>
    void Hover(Vector2 pointer, bool moved)
    {
        var card = playWaitTimes > 0 || IsReplay ? null : GetCardByPoint(pointer);
        if (card == hovered)
            return;
        StopHover();
        if (!moved || card == null || card == UpCard || card.Transform.LocalPosition.Y > GetCardBaseY() + MoveUp / 2 || IsCovered(pointer))
            return;
        hovered = card;
        hovering = Stage.Tweens.Play(Tween.MoveLocalY(card.Transform, GetCardBaseY() + HoverUp, HoverTime));
    }

    void StopHover()
    {
        hovering?.Kill();
        if (hovered != null && hovered != upCard)
            Lower(hovered);
        hovered = null;
    }
}

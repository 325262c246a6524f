/*
 * Turns the first finger on the screen into raising, choosing and discarding tiles. OnFrame passes
 * on each touch phase: a start presses a tile through its OnPress, a move shifts the raise or
 * shows the drag copy, and an end leads through OnRelease to SelectOrDiscard or sends the dragged
 * tile. Positions are compared in the row's own coordinates. The open press lives in
 * GameUtils.handCardIsPressed, and while that is set no tile accepts a new one.
 */
using System.Numerics;
using Lumora.Engine.Platform;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Touches on the flat table: tap to raise a tile, tap again or drag it out to discard, slide to raise one after another.</summary>
public sealed partial class FrontHandView
{
    /// <summary>How far beside its middle a tile can still be touched.</summary>
    const float Reach = 47;

    public Template dragCardPrefab = null!;

    readonly DiscardRequest discard = new();
    IFrontCard? upCard,
        selectCard;
    bool canPlayCard = true,
        touchBeginWithCard;

    /// <summary>The copy of the raised tile that follows the finger above the row.</summary>
    public ShowCardItem? dragCard { get; private set; }

    static Vector2 HalfTile => CardManager.GetTileSize() / 2;
    static float RowTop => HalfTile.Y;

    /// <summary>
    /// While the ability handles raising, reads and writes go to it and nothing here changes.
    /// Otherwise a change of tile lowers the old one and forgets its first release, so tapping A,
    /// B, A only raises A again. Setting the same tile keeps selectCard, which lets a second tap
    /// discard.
    /// </summary>
    public IFrontCard? UpCard
    {
        get => ability.CheckHandleUpCard() ? ability.UpCard : upCard;
        set
        {
            if (ability.CheckHandleUpCard())
            {
                ability.UpCard = value;
                return;
            }
            if (upCard != null && value != upCard)
            {
                if (value != null)
                    ability.PlaySelectSound();
                SetHeight(upCard, 0);
                selectCard = null;
            }
            upCard = value;
            SetHeight(upCard, cardMoveUp);
            ability.ShowRaised(upCard);
        }
    }

    public void SetUpCard(IFrontCard? card) => UpCard = card;

    public IFrontCard? SelectCard => selectCard;

    public void SetSelectCard(IFrontCard? card) => selectCard = card;

    public float GetCardMoveUp() => cardMoveUp;

    /// <summary>
    /// Changes heights only: UpCard and the remembered release stay. An empty list lowers the whole
    /// row.
    /// </summary>
    public void SetUpCards(IEnumerable<int> sids)
    {
        var raised = sids.ToHashSet();
        foreach (var card in row)
            SetHeight(card, raised.Contains(Info(card).Sid) ? cardMoveUp : 0);
    }

    public void ResetAllCardPosY() => SetUpCards([]);

    public void SetCanPlayCard(bool can)
    {
        canPlayCard = can;
        // OnFrame now stops reading touches, so the release would not arrive and the press left
        // open would block later ones.
        if (!can)
            EndPress();
    }

    public void HideDragCard() => dragCard?.Object.SetActive(false);

    static void SetHeight(IFrontCard? card, float y)
    {
        if (card?.GetObject()?.Transform is { } place)
            place.LocalPosition = place.LocalPosition with { Y = y };
    }

    protected override void OnFrame()
    {
        if (!canPlayCard || Stage.Host.Input.Touches is not [var touch, ..])
            return;
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                OnTouchStart(touch.Position);
                break;
            case TouchPhase.Moved:
                OnTouchMoved(ToRow(touch.Position));
                break;
            case TouchPhase.Ended or TouchPhase.Canceled:
                OnTouchEnded(ToRow(touch.Position));
                break;
        }
    }

    bool IgnoreStageTouch() => IsMoving || FrontHandViewAbility.IsUnderWindow || GameUtils.GetHomeType() == HomeType.REPLAY;

    void OnTouchStart(Vector2 touchPos)
    {
        ability.OnTouchStart();
        // Reset before the early return, so that moves of an ignored touch cannot act on a tile.
        touchBeginWithCard = false;
        if (FrontHandViewAbility.CheckTouchTing(touchPos) || ability.CheckTouchWindow(touchPos) || IgnoreStageTouch() || Model == null)
            return;
        HideDragCard();
        if (GetCardByPoint(ToRow(touchPos)) is not { } card)
        {
            UpCard = null;
            return;
        }
        touchBeginWithCard = true;
        card.OnPress();
    }

    void OnTouchMoved(Vector3 at)
    {
        // The slide setting governs dragging too: without it no copy appears, and only taps
        // discard.
        if (!touchBeginWithCard || !GameUtils.handCardIsPressed || IgnoreStageTouch() || !App.LocalStorage.GetBool(LocalStorageKey.SlideOn))
            return;
        if (IsInRow(at))
        {
            if (GetCardByPoint(at) is { } card && card != UpCard)
                UpCard = card;
            HideDragCard();
        }
        else if (at.Y > RowTop && UpCard?.GetCardInfo() is { } raised)
        {
            dragCard ??= dragCardPrefab.Instantiate<ShowCardItem>(Transform.Parent);
            dragCard.Object.SetActive(true);
            // The copy hangs beside the row under the same parent, so the row's own offset is
            // added.
            dragCard.Transform.LocalPosition = at + Transform.LocalPosition;
            if (dragCard.cardInfo?.Cid != raised.Cid)
                dragCard.SetCardInfo(GameUtils.ChangeToCardInfo(raised)!);
        }
    }

    void OnTouchEnded(Vector3 at)
    {
        ability.OnTouchEnded();
        var live = GameUtils.handCardIsPressed && !IgnoreStageTouch();
        if (live && IsInRow(at))
        {
            HideDragCard();
            // A release beside the tiles leaves the press open: the next tap ends it.
            if (GetCardByPoint(at) is not { } card)
                return;
            card.OnRelease();
        }
        else if (
            live
            && at.Y > RowTop
            && dragCard is { Object.ActiveSelf: true }
            && UpCard is FrontHandCard raised
            && raised.CheckCanPutDown()
        )
            discard.Send(raised, hidesOffers: false);
        // Must follow the checks above, since it hides the copy whose visibility marks a drag. It
        // also closes the press when the touch is ignored or the discard is not allowed.
        EndPress();
    }

    /// <summary>The first release on a tile remembers it, the second discards it.</summary>
    internal void SelectOrDiscard(FrontHandCard card)
    {
        // A discard that is not allowed keeps the tile remembered, so the next tap on it asks
        // again.
        if (selectCard != card)
            selectCard = card;
        else if (card.CheckCanPutDown())
        {
            discard.Send(card, hidesOffers: true);
            selectCard = null;
        }
    }

    void EndPress()
    {
        GameUtils.handCardIsPressed = false;
        HideDragCard();
    }

    Vector3 ToRow(Vector2 pixels) => Transform.ToLocal(new(Stage.Single<FlatWorld>().ToPlane(pixels), 0));

    /// <summary>
    /// The first tile's middle is at x 0, so both ends shift left by half a tile. There is no lower
    /// limit here; GetCardByPoint adds one.
    /// </summary>
    static bool IsInRow(Vector3 at) => at.Y < RowTop && at.X > -HalfTile.X && at.X < GlobalConst.DesignScreenWidth - HalfTile.X;

    /// <summary>
    /// Height counts from where a tile stands now, so a raised one is touched 30 higher. If two are
    /// within Reach, the nearer middle wins.
    /// </summary>
    FrontHandCard? GetCardByPoint(Vector3 at) =>
        IsInRow(at)
            ? row.Where(card => Vector3.Abs(card.Transform.LocalPosition - at) is { X: < Reach } away && away.Y < RowTop)
                .MinBy(card => MathF.Abs(card.Transform.LocalPosition.X - at.X))
            : null;
}

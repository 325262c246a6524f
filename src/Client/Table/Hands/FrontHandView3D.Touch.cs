using System.Numerics;
using Lumora.Engine.Platform;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// Touch input: a tap raises a tile and a second tap discards it; sliding along the row raises each tile in turn; dragging a tile out
/// of the row discards it on release.
/// </summary>
public sealed partial class FrontHandView3D
{
    /// <summary>How far above the pointer a dragged tile is held, so that it can be seen.</summary>
    const float DragAbove = 0.3f;

    readonly DiscardRequest discard = new();

    /// <summary>The copy of the raised tile that follows the pointer; hidden while nothing is dragged.</summary>
    BaseCard3D dragCard = null!;
    IFrontCard? selectCard;
    Vector2 lastPointer;
    bool canPlayCard = true,
        touchBeginWithCard;

    void CreateDragCard()
    {
        dragCard = CardManager.Instance.BuildCard3d(false);
        dragCard.Object.Name = "dragCard";
        dragCard.Transform.SetParent(Transform.Parent);
        dragCard.Transform.LocalRotation = rotation;
        dragCard.SetLayer(LayerTag.Hand);
        HideDragCard();
    }

    // ---- pointer input ----

    protected override void OnFrame()
    {
        UpdateFlames();
        var input = Stage.Host.Input;
        var moved = input.Pointer != lastPointer;
        lastPointer = input.Pointer;
        if (!canPlayCard)
            return;
        if (input.Touches.Count > 0)
            HurryFetch();
        if (pickSeq != null || playWaitTimes > 0)
        {
            // Touches are dropped while tiles move, but a press that ends meanwhile must not stay open.
            if (input.Touches is [{ Phase: TouchPhase.Ended or TouchPhase.Canceled }, ..])
            {
                GameUtils.handCardIsPressed = false;
                HideDragCard();
            }
            return;
        }
        if (input.Touches.Count == 0)
        {
            Hover(input.Pointer, moved);
            return;
        }
        var touch = input.Touches[0];
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                OnTouchStart(touch.Position);
                break;
            case TouchPhase.Moved:
                OnTouchMoved(touch.Position);
                break;
            case TouchPhase.Ended or TouchPhase.Canceled:
                OnTouchEnded(touch.Position);
                break;
        }
    }

    bool burns;

    /// <summary>The tiles burn while the player plays with an open hand.</summary>
    void UpdateFlames()
    {
        if (burns == (Model?.MingPaiDirList.Contains(Direction.Front) == true))
            return;
        burns = !burns;
        foreach (var card in Cards)
            card.SetFire(burns);
    }

    public void SetCanPlayCard(bool can)
    {
        canPlayCard = can;
        if (can)
            return;
        HideDragCard();
        UpCard = null;
        GameUtils.handCardIsPressed = false;
    }

    bool IgnoreStageTouch() => playWaitTimes > 0 || FrontHandViewAbility.IsUnderWindow;

    bool IsCovered(Vector2 point) =>
        FrontHandViewAbility.CheckTouchTing(point) || FrontHandViewAbility.CheckTouchMatchTask(point) || ability.CheckTouchWindow(point);

    static bool IsReplay => GameUtils.GetHomeType() == HomeType.REPLAY;

    void OnTouchStart(Vector2 point)
    {
        ability.OnTouchStart();
        touchBeginWithCard = false;
        if (IsCovered(point) || IgnoreStageTouch() || Model == null || IsReplay)
            return;
        HideDragCard();
        if (GetCardByPoint(point) is not { } card)
        {
            UpCard = null;
            return;
        }
        touchBeginWithCard = true;
        CheckPressCard(card);
    }

    void CheckPressCard(BaseCard3D card)
    {
        if (Model?.roundStatus == ERoundStatus.RoundEnd || GameUtils.handCardIsPressed)
            return;
        GameUtils.handCardIsPressed = true;
        UpCard = card;
    }

    void OnTouchMoved(Vector2 point)
    {
        if (
            !touchBeginWithCard
            || !GameUtils.handCardIsPressed
            || IgnoreStageTouch()
            || IsReplay
            || !App.LocalStorage.GetBool(LocalStorageKey.SlideOn)
        )
            return;
        var at = ConvertTouchPosToHandView(point);
        var dragging = dragCard.Object.ActiveSelf;
        if (dragging && HoldsDrag || at.Y >= RowTop)
        {
            if (UpCard != null)
                Drag(at);
            return;
        }
        if (dragging)
            HideDragCard();
        if (GetCardByPoint(point) is { } card && card != UpCard)
            UpCard = card;
    }

    void OnTouchEnded(Vector2 point)
    {
        ability.OnTouchEnded();
        if (IgnoreStageTouch() || IsReplay)
            return;
        var above = ConvertTouchPosToHandView(point).Y > RowTop;
        var dragged = dragCard.Object.ActiveSelf;
        HideDragCard();
        if (!above && !(dragged && HoldsDrag))
        {
            // A release between two tiles leaves the press open: the next tap ends it.
            if (GetCardByPoint(point) is { } card)
                CheckReleaseCard(card);
            else if (HoldsDrag)
                GameUtils.handCardIsPressed = false;
            return;
        }
        if (!GameUtils.handCardIsPressed)
            return;
        GameUtils.handCardIsPressed = false;
        if (!above || !dragged || UpCard is not { } raised || !CheckCanPutDown(raised))
            return;
        dragCard.Object.SetActive(true); // it waits there for the server's answer
        PutDown(raised);
    }

    /// <summary>The first release on a tile remembers it, the second discards it.</summary>
    void CheckReleaseCard(BaseCard3D card)
    {
        if (!GameUtils.handCardIsPressed)
            return;
        GameUtils.handCardIsPressed = false;
        if (selectCard != card)
        {
            selectCard = card;
            return;
        }
        if (!CheckCanPutDown(card))
            return;
        PutDown(card);
        selectCard = null;
    }

    // ---- hit testing ----

    /// <summary>The dragged tile follows the pointer everywhere, if the player's id ends in a digit up to the login's switch.</summary>
    static bool HoldsDrag => PlayerInfoMgr.Instance.loginData?.sw is { } sw && sw.appPlayCards >= GameContext.Uid % 10;

    float RowTop => GetCardBaseY() + size.Y / 2;

    Vector2 ConvertTouchPosToHandView(Vector2 point)
    {
        var screen = Stage.Host.Screen;
        return (point - new Vector2(screen.Width / 2, screen.Height / 2)) * (ViewHeight / screen.Height / Transform.LocalScale.X);
    }

    /// <summary>The tile at a point; a raised tile is hit at its unraised position.</summary>
    BaseCard3D? GetCardByPoint(Vector2 point)
    {
        var at = ConvertTouchPosToHandView(point);
        if (MathF.Abs(at.Y - GetCardBaseY()) > size.Y / 2)
            return null;
        foreach (var card in row)
            if (MathF.Abs(at.X - card.Transform.LocalPosition.X) <= size.X / 2)
                return card;
        return null;
    }

    void Drag(Vector2 at)
    {
        if (!dragCard.Object.ActiveSelf)
        {
            dragCard.Object.SetActive(true);
            dragCard.SetCardInfo(UpCard!.GetCardInfo());
        }
        var scale = Transform.LocalScale.X;
        dragCard.Transform.LocalScale = Transform.LocalScale;
        dragCard.Transform.LocalPosition = new(at.X * scale, at.Y * scale + DragAbove, -size.Z * scale);
    }

    public void HideDragCard() => dragCard.Object.SetActive(false);

    void PutDown(BaseCard3D card) => discard.Send(card, hidesOffers: true);

    bool CheckCanPutDown(BaseCard3D card) => DiscardRequest.IsAllowed(card, handCards.Count);
}

using System.Numerics;
using Lumora.Engine.Platform;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// From a finger to a discard: a tap raises a tile and a second one discards it, a slide along the row raises one after another, a
/// drag out of the row discards at its end.
/// </summary>
public sealed partial class FrontHandView3D
{
    const float DragAbove = 0.3f, HoverUp = 0.006f, HoverTime = 0.08f;

    static readonly string[] inTheWay = [WindowConst.ChatWindow, WindowConst.GameMenuWindow, WindowConst.BlessWindow, WindowConst.BlessPlayWindow];

    BaseCard3D? upCard, dragCard, hovered;
    IFrontCard? selectCard;
    bool canPlayCard = true, touchBeginWithCard;

    /// <summary>The kind that the panel of waiting tiles was opened for.</summary>
    int tingCardCid = -1;

    void CreateDragCard()
    {
        dragCard = CardManager.Instance.BuildCard3d(false);
        dragCard.Object.Name = "dragCard";
        dragCard.Transform.SetParent(Transform.Parent);
        dragCard.Transform.LocalRotation = rotation;
        dragCard.SetLayer(LayerTag.Hand);
        HideDragCard();
    }

    // ---- the raised tile ----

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
            if (upCard != null && value != null && value != upCard) ability.PlaySelectSound();
            if (upCard != null && value != upCard)
            {
                Lower(upCard);
                selectCard = null;
            }
            upCard = value;
            Lift(upCard);
            ShowRaised();
        }
    }

    public void SetUpCard(IFrontCard? card) => UpCard = card as BaseCard3D;
    public void SetSelectCard(IFrontCard? card) => selectCard = card;
    public float GetCardMoveUp() => MoveUp;

    /// <summary>Most of the way is done in the frame of the tap; the rest is softness.</summary>
    void Lift(BaseCard3D? card)
    {
        rising?.Kill();
        SetHeight(card, MoveUp * 0.7f);
        if (card != null) rising = Stage.Tweens.Play(Tween.MoveLocalY(card.Transform, GetCardBaseY() + MoveUp, 0.1f).With(Eases.OutBack));
    }

    Sequence? rising;

    void Lower(BaseCard3D? card)
    {
        if (card == upCard) rising?.Kill();
        SetHeight(card, 0);
    }

    void SetHeight(BaseCard3D? card, float up)
    {
        if (card is { Parked: false }) card.Transform.LocalPosition = card.Transform.LocalPosition with { Y = GetCardBaseY() + up };
    }

    internal void ResetAllCardPosY()
    {
        foreach (var card in Cards) Lower(card);
    }

    public void SetUpCards(IEnumerable<int> sids)
    {
        ResetAllCardPosY();
        foreach (var sid in sids) SetHeight(GetCardObj(sid), MoveUp);
    }

    /// <summary>What the tile would wait for, and where its like lies.</summary>
    void ShowRaised()
    {
        if (upCard == null)
        {
            tingCardCid = -1;
            App.ViewManager.Close(ViewConst.CardTing);
            Overlay?.matchTask?.ShowClose();
            App.MessageCenter.Dispatch(EventConst.SelectCard);
            return;
        }
        if (IsCoinMatch || IsFriendRoom)
        {
            if (upCard.GetCardCid() == tingCardCid) return;
            tingCardCid = upCard.GetCardCid();
            App.ViewManager.Open(ViewConst.CardTing, tingCardCid);
        }
        App.MessageCenter.Dispatch(EventConst.SelectCard, upCard.GetCardInfo());
    }

    // ---- the finger ----

    protected override void OnFrame()
    {
        Burn();
        if (!canPlayCard || pickSeq != null) return;
        var input = Stage.Host.Input;
        if (input.Touches.Count == 0) { Hover(input.Pointer); return; }
        var touch = input.Touches[0];
        switch (touch.Phase)
        {
            case TouchPhase.Began: OnTouchStart(touch.Position); break;
            case TouchPhase.Moved: OnTouchMoved(touch.Position); break;
            case TouchPhase.Ended or TouchPhase.Canceled: OnTouchEnded(touch.Position); break;
        }
    }

    bool burns;

    /// <summary>The player has laid the hand open to the others.</summary>
    void Burn()
    {
        if (burns == (Model?.MingPaiDirList.Contains(Direction.Front) == true)) return;
        burns = !burns;
        foreach (var card in Cards) card.SetFire(burns);
    }

    public void SetCanPlayCard(bool can) => canPlayCard = can;

    bool IgnoreStageTouch() => playWaitTimes > 0 || inTheWay.Any(App.WindowManager.IsShow);

    static bool IsReplay => GameUtils.GetHomeType() == HomeType.REPLAY;

    void OnTouchStart(Vector2 point)
    {
        ability.OnTouchStart();
        touchBeginWithCard = false;
        if (ability.IsCovered(point) || IgnoreStageTouch() || Model == null || IsReplay) return;
        HideDragCard();
        if (GetCardByPoint(point) is not { } card)
        {
            UpCard = null;
            return;
        }
        touchBeginWithCard = true;
        if (Model.roundStatus == ERoundStatus.RoundEnd || GameUtils.handCardIsPressed) return;
        GameUtils.handCardIsPressed = true;
        UpCard = card;
    }

    void OnTouchMoved(Vector2 point)
    {
        if (!touchBeginWithCard || !GameUtils.handCardIsPressed || IgnoreStageTouch() || IsReplay || !App.LocalStorage.GetBool(LocalStorageKey.SlideOn)) return;
        var at = ConvertTouchPosToHandView(point);
        var dragging = dragCard!.Object.ActiveSelf;
        if (dragging && HoldsDrag || at.Y >= RowTop)
        {
            if (UpCard != null) Drag(at);
            return;
        }
        if (dragging) HideDragCard();
        if (GetCardByPoint(point) is { } card && card != UpCard) UpCard = card;
    }

    void OnTouchEnded(Vector2 point)
    {
        ability.OnTouchEnded();
        if (IgnoreStageTouch() || IsReplay) return;
        var above = ConvertTouchPosToHandView(point).Y > RowTop;
        var dragged = dragCard!.Object.ActiveSelf;
        HideDragCard();
        if (!above && !(dragged && HoldsDrag))
        {
            // A release between two tiles leaves the press open: the next tap ends it.
            if (GetCardByPoint(point) is { } card) CheckReleaseCard(card);
            else if (HoldsDrag) GameUtils.handCardIsPressed = false;
            return;
        }
        if (!GameUtils.handCardIsPressed) return;
        GameUtils.handCardIsPressed = false;
        if (above && dragged && UpCard is { } raised && CheckCanPutDown(raised)) PutDown(raised);
    }

    /// <summary>The first release on a tile remembers it, the second discards it.</summary>
    void CheckReleaseCard(BaseCard3D card)
    {
        if (!GameUtils.handCardIsPressed) return;
        GameUtils.handCardIsPressed = false;
        if (selectCard != card) { selectCard = card; return; }
        if (!CheckCanPutDown(card)) return;
        PutDown(card);
        selectCard = null;
    }

    // ---- where ----

    /// <summary>Players of this roll-out keep the dragged tile at the finger, wherever that goes.</summary>
    static bool HoldsDrag => PlayerInfoMgr.Instance.loginData?.sw is { } sw && sw.appPlayCards >= GameContext.Uid % 10;

    float RowTop => GetCardBaseY() + size.Y / 2;

    Vector2 ConvertTouchPosToHandView(Vector2 point)
    {
        var screen = Stage.Host.Screen;
        return (point - new Vector2(screen.Width / 2, screen.Height / 2)) * (ViewHeight / screen.Height / Transform.LocalScale.X);
    }

    /// <summary>A raised tile is met where it stood.</summary>
    BaseCard3D? GetCardByPoint(Vector2 point)
    {
        var at = ConvertTouchPosToHandView(point);
        if (MathF.Abs(at.Y - GetCardBaseY()) > size.Y / 2) return null;
        foreach (var card in row)
            if (MathF.Abs(at.X - card.Transform.LocalPosition.X) <= size.X / 2) return card;
        return null;
    }

    void Drag(Vector2 at)
    {
        if (!dragCard!.Object.ActiveSelf)
        {
            dragCard.Object.SetActive(true);
            dragCard.SetCardInfo(UpCard!.GetCardInfo());
        }
        var scale = Transform.LocalScale.X;
        dragCard.Transform.LocalScale = Transform.LocalScale;
        dragCard.Transform.LocalPosition = new(at.X * scale, at.Y * scale + DragAbove, -size.Z * scale);
    }

    public void HideDragCard() => dragCard?.Object.SetActive(false);

    // ---- the tile under the pointer rises a little ----

    void Hover(Vector2 pointer)
    {
        var card = playWaitTimes > 0 || IsReplay ? null : GetCardByPoint(pointer);
        if (card == hovered) return;
        StopHover();
        if (card == null || card == UpCard || ability.IsCovered(pointer) || card.Transform.LocalPosition.Y > GetCardBaseY() + MoveUp / 2) return;
        hovered = card;
        hovering = Stage.Tweens.Play(Tween.MoveLocalY(card.Transform, GetCardBaseY() + HoverUp, HoverTime));
    }

    Sequence? hovering;

    void StopHover()
    {
        hovering?.Kill();
        if (hovered != null && hovered != upCard) Lower(hovered);
        hovered = null;
    }

    // ---- the discard ----

    /// <summary>The hand itself changes when the server has said so.</summary>
    void PutDown(BaseCard3D card)
    {
        if (Model is not { } model || card.GetCardInfo() is not { } tile) return;
        View?.HideActionSelectPanel();
        model.IsPutDown = true;
        MahjongSocketCmd.Putdown(tile.Sid, model.deskInfo?.HomeId ?? 0);
    }

    static bool CheckCanPutDown(BaseCard3D card)
    {
        if (Model is not { } model || card.GetCardInfo() is not { } tile) return false;
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.CheckCanPutDownCard(tile) == false) return false;
        var instead = model.roundStatus == ERoundStatus.PickUpWaitActionConfirm && IsCoinMatch;
        if (model.roundStatus != ERoundStatus.ReadyPutdown && !instead) return false;
        var category = model.homeInfo?.Category ?? 0;
        if (GameUtils.IsCrazyMjType(category) || category == (int)GameType.TypeXueLiuChengHe) return !instead || !(View?.scmjHuCardView?.FrontHuPaiNum() > 0);
        if (!IsWild(tile.Cid)) return true;
        if (category == (int)GameType.TypeHongZhongMj ? IsFriendRoom : GameUtils.CanPlayGhostType(category)) return true;
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ShowGhostTip);
        return false;
    }
}

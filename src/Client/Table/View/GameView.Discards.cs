using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Discards: adding them to the rivers, removing claimed ones, and the marker on the newest.</summary>
public partial class GameView
{
    /// <summary>Who discarded last.</summary>
    protected Direction lastDirection;

    /// <summary>How many discards there were, and which of them had the marker last: it never goes back to an older one.</summary>
    int discards,
        lastMarked;

    /// <summary>Plays a discard. The river tile stays hidden until the arm or the flight arrives.</summary>
    public virtual void DoPutDown(Push_Desk_NewPutdownCardInfo data, bool isQuick)
    {
        using var sample = PerformanceUtils.StartSampler("GameView_DoPutDown");
        if (data.BeanCardRiverCardInfo is not { } tile || Model is not { } model)
            return;
        var seat = model.GetPlayerRelativeDirection(tile.Uid);
        HideTingMark();
        HideDisplayCard();
        if (AddToCardRiver(tile, seat) is not { } item)
            return;
        lastDirection = seat;
        ClockView.IsPutDown = true;
        item.Number = ++discards;
        item.Object.SetActive(false);
        if (seat != Direction.Front && App.LocalStorage.GetBool(LocalStorageKey.ZoomEnable))
            DisplayPutDown(tile, seat);
        var time = moveToRiver(tile, item, seat, isQuick, () => ShowNewCardRiver(item), out var outIndex);
        if (handCardViewMap.TryGetValue(seat, out var hand))
        {
            hand.PutBackDragCard(tile.Sid);
            hand.PlayInsert(tile.Sid);
            if (seat == Direction.Front)
                hand.DoPutdown(tile.Sid, 0, 0);
            else
                hand.DoPutdown(
                    GameUtils.GetHomeType() == HomeType.REPLAY || model.MingPaiDirList.Contains(seat)
                        ? tile.Sid
                        : BaseHandView.AnyDiscarded,
                    time,
                    outIndex
                );
        }
        // Nobody calls out a flower.
        if (!TileKind.IsFlower(tile.Cid) && model.GetPartnerInfo(tile.Uid) is { } player)
            App.AudioManager.PlaySound(AudioPath.CardSound(player.Sex, tile.Cid / 10, tile.Cid % 10));
        if (seat == Direction.Front)
            App.MessageCenter.Dispatch(EventConst.SelectCard);
    }

    /// <summary>The new river tile; null for a seat without a river.</summary>
    /// <param name="data">The tile.</param>
    /// <param name="direction">Whose river.</param>
    /// <param name="apart">It is the wild tiles' indicator, not a discard.</param>
    public BaseRiverItem? AddToCardRiver(Bean_Card_RiverCardInfo data, Direction direction, bool apart = false) =>
        cardRiverViewMap.GetValueOrDefault(direction)?.NewRiverCard(data, apart);

    public BaseRiverItem? GetCardFromCardRiver(Bean_Card_RiverCardInfo data, Direction direction) =>
        cardRiverViewMap.GetValueOrDefault(direction)?.GetRiverCard(data);

    /// <summary>The picture that follows the finger on the flat table; the 3D hand moves the tile itself.</summary>
    public virtual ShowCardItem? GetDragCard() => null;

    /// <summary>
    /// Moves the tile from the hand to the river. Returns how long the hand waits before closing the gap, and where the tile left it.
    /// </summary>
    protected virtual float moveToRiver(
        Bean_Card_RiverCardInfo data,
        BaseRiverItem newRiverCard,
        Direction direction,
        bool isQuick,
        Action callback,
        out int outIndex
    )
    {
        outIndex = -1;
        callback();
        return 0;
    }

    /// <summary>Fills the rivers from the model, without what was claimed.</summary>
    public virtual void InitCardRiver()
    {
        if (Model is not { riverInfo: { } rivers } model)
            return;
        foreach (var (uid, discards) in rivers.PartnerRiverMap)
        {
            var seat = model.GetPlayerRelativeDirection(uid);
            foreach (var tile in discards.RiverCardList.Where(tile => tile.Status == (int)RiverCardStatus.Normal))
                AddToCardRiver(tile, seat, apart: model.wallInfo?.GhostTipInfo?.Sid == tile.Sid);
        }
    }

    void ShowNewCardRiver(BaseRiverItem item)
    {
        if (item.IsGone || item is BaseRiverItem3D { IsTaken: true })
            return;
        item.Object.SetActive(true);
        Mark(item);
    }

    /// <summary>Moves the marker to a discard that has arrived, unless a newer one has had it.</summary>
    protected void Mark(BaseRiverItem item)
    {
        if (item.Number <= lastMarked)
            return;
        lastMarked = item.Number;
        ShowPoint(item);
    }

    protected virtual void ShowPoint(BaseRiverItem item) { }

    /// <summary>Takes the marker away; what is still in flight does not get it either.</summary>
    public virtual void ClearPoint() => lastMarked = discards;

    /// <summary>Marks the last discard after the table was rebuilt.</summary>
    public virtual void InnerShowPoint(Bean_Card_RiverCardInfo? data)
    {
        if (data == null || Model is not { } model)
            return;
        lastDirection = model.GetPlayerRelativeDirection(data.Uid);
        if (GetCardFromCardRiver(data, lastDirection) is not { } item)
            return;
        item.Number = ++discards;
        ShowNewCardRiver(item);
    }

    /// <summary>Highlights the tiles of the raised tile's kind in all rivers and melds.</summary>
    void ShowSameInRiver(object? raised)
    {
        var tile = raised as Bean_Card_HandCardInfo;
        foreach (var river in cardRiverViewMap.Values)
            river.SetSelectCardMask(tile);
        foreach (var melds in fuuroViewMap.Values)
            melds.SetSelectCardMask(tile);
    }

    /// <summary>Removes claimed tiles from a river.</summary>
    protected void RemoveFromCardRiver(Direction direction, int[] sids)
    {
        if (!cardRiverViewMap.TryGetValue(direction, out var river))
            return;
        ClearPoint();
        foreach (var sid in sids)
            river.RemoveRiverCard(sid);
    }

    /// <summary>Removes a river's last tiles.</summary>
    public void RemoveFromCardRiver(Direction direction, int num)
    {
        if (!cardRiverViewMap.TryGetValue(direction, out var river))
            return;
        ClearPoint();
        for (var i = 0; i < num; i++)
            river.RemoveRiverCard();
    }

    /// <summary>The last discard has dealt in and leaves its river, with <paramref name="needEffect"/> after an effect.</summary>
    public virtual void addPaoEffectToRiver(bool needEffect)
    {
        if (!cardRiverViewMap.TryGetValue(lastDirection, out var river))
            return;
        ClearPoint();
        river.AddPaoEffect(needEffect);
    }

    // ---- the enlarged discard ----

    ShowCardItem? enlarged;
    Direction displayed;
    Sequence? displaySeq;

    void DisplayPutDown(Bean_Card_RiverCardInfo data, Direction direction)
    {
        using var sample = PerformanceUtils.StartSampler("DisplayPutDown");
        const float time = 0.2f,
            firstScale = 0.2f,
            fullScale = 1.2f;
        HideDisplayCard();
        if (enlarged == null)
        {
            if (Stage.Find("UICanvas")?.Transform.Find("Ground") is not { } sheet)
                return;
            enlarged = Templates.Instantiate<ShowCardItem>("parts/tile", sheet);
            enlarged.Transform.SizeDelta = new(90, 135);
        }
        enlarged.SetCardInfo(
            new()
            {
                Cid = data.Cid,
                Type = data.Type,
                Num = data.Num,
            }
        );
        displayed = direction;
        PlaceDisplayCard();
        enlarged.Transform.LocalScale = new(firstScale, firstScale, 1);
        displaySeq = Stage
            .Tweens.Sequence()
            .AppendInterval(time)
            .AppendCallback(() => enlarged.Object.SetActive(true))
            .Append(Tween.Scale(enlarged.Transform, new Vector3(fullScale, fullScale, 1), time).With(Eases.OutBack));
        AddSequence(displaySeq);
    }

    /// <summary>The left neighbour's stands beside the ready-hand panel, which the player is reading.</summary>
    public void PlaceDisplayCard()
    {
        const float half = 64; // of its width, with a narrow gap
        var panel = App.ViewManager.GetView<CardTingPanel>(ViewConst.CardTing) is { Object.Active: true } open
            ? open.RightEdge
            : float.MinValue;
        enlarged?.Transform.AnchoredPosition = displayed switch
        {
            Direction.Right => new(300, 100),
            Direction.Top => new(0, 240),
            Direction.Left => new(MathF.Max(-300, panel + half), 100),
            _ => new(0, -110),
        };
    }

    public virtual void HideDisplayCard()
    {
        displaySeq?.Kill();
        enlarged?.Object.SetActive(false);
    }
}

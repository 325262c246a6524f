using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Discards: into the river, out of it by a claim, and which of them is the last.</summary>
public partial class GameView
{
    /// <summary>Who discarded last.</summary>
    protected Direction lastDirection;

    /// <summary>The tile that the mark belongs to, if it is still on its way too; none once it is claimed or the round is over.</summary>
    protected BaseRiverItem? lastDiscard;

    /// <summary>The tile waits hidden in its river until the arm or the flight has brought it there.</summary>
    public virtual void DoPutDown(Push_Desk_NewPutdownCardInfo data, bool isQuick)
    {
        if (data.BeanCardRiverCardInfo is not { } tile || Model is not { } model)
            return;
        var seat = model.GetPlayerRelativeDirection(tile.Uid);
        HideTingMark();
        HideDisplayCard();
        if (!cardRiverViewMap.TryGetValue(seat, out var river))
            return;
        lastDirection = seat;
        ClockView.IsPutDown = true;
        var item = lastDiscard = river.NewRiverCard(tile);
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
                    GameUtils.GetHomeType() == HomeType.REPLAY || model.MingPaiDirList.Contains(seat) ? tile.Sid : -1,
                    time,
                    outIndex
                );
        }
        const int honours = 3;
        if (tile.Cid / 10 <= honours && model.GetPartnerInfo(tile.Uid) is { } player)
            App.AudioManager.PlaySound(AudioPath.CardSound(player.Sex, tile.Cid / 10, tile.Cid % 10));
        if (seat == Direction.Front)
            App.MessageCenter.Dispatch(EventConst.SelectCard);
    }

    /// <summary>Brings the tile from the hand to its place. Answers how long the hand waits before it closes its gap, and where the tile left it.</summary>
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
            if (cardRiverViewMap.TryGetValue(model.GetPlayerRelativeDirection(uid), out var river))
                foreach (var tile in discards.RiverCardList.Where(tile => tile.Status == (int)RiverCardStatus.Normal))
                    river.NewRiverCard(tile, apart: model.wallInfo?.GhostTipInfo is { } turned && turned.Sid == tile.Sid);
    }

    void ShowNewCardRiver(BaseRiverItem item)
    {
        if (item.IsGone)
            return;
        item.Object.SetActive(true);
        if (item == lastDiscard)
            ShowPoint(item);
    }

    /// <summary>Marks it as the last discard.</summary>
    protected virtual void ShowPoint(BaseRiverItem item) { }

    public virtual void ClearPoint() => lastDiscard = null;

    /// <summary>The last discard of a table that is built anew.</summary>
    public virtual void InnerShowPoint(Bean_Card_RiverCardInfo? data)
    {
        if (data == null || Model is not { } model)
            return;
        lastDirection = model.GetPlayerRelativeDirection(data.Uid);
        if (cardRiverViewMap.GetValueOrDefault(lastDirection)?.GetRiverCard(data) is { } item)
            ShowNewCardRiver(lastDiscard = item);
    }

    /// <summary>The raised tile's like is marked wherever it lies.</summary>
    void ShowSameInRiver(object? raised)
    {
        var tile = raised as Bean_Card_HandCardInfo;
        foreach (var river in cardRiverViewMap.Values)
            river.SetSelectCardMask(tile);
        foreach (var melds in fuuroViewMap.Values)
            melds.SetSelectCardMask(tile);
    }

    /// <summary>The claimed tile.</summary>
    protected void RemoveFromCardRiver(Direction direction, int[] sids)
    {
        if (!cardRiverViewMap.TryGetValue(direction, out var river))
            return;
        ClearPoint();
        foreach (var sid in sids)
            river.RemoveRiverCard(sid);
    }

    /// <summary>The last tiles.</summary>
    public void RemoveFromCardRiver(Direction direction, int num)
    {
        if (!cardRiverViewMap.TryGetValue(direction, out var river))
            return;
        ClearPoint();
        for (var i = 0; i < num; i++)
            river.RemoveRiverCard();
    }

    /// <summary>The last discard was won on.</summary>
    public virtual void addPaoEffectToRiver(bool needEffect)
    {
        if (!cardRiverViewMap.TryGetValue(lastDirection, out var river))
            return;
        ClearPoint();
        river.AddPaoEffect(needEffect);
    }

    // ---- large, for those who want to see it well ----

    ShowCardItem? fandDaCard;
    Sequence? displaySeq;

    void DisplayPutDown(Bean_Card_RiverCardInfo data, Direction direction)
    {
        const float time = 0.2f;
        HideDisplayCard();
        if (fandDaCard == null)
        {
            if (Stage.Find("UICanvas")?.Transform.Find("Ground") is not { } sheet)
                return;
            fandDaCard = Templates.Instantiate<ShowCardItem>("parts/tile", sheet);
            fandDaCard.Transform.SizeDelta = new(90, 135);
        }
        fandDaCard.SetCardInfo(
            new()
            {
                Cid = data.Cid,
                Type = data.Type,
                Num = data.Num,
            }
        );
        fandDaCard.Transform.AnchoredPosition = direction switch
        {
            Direction.Right => new(300, 100),
            Direction.Top => new(0, 240),
            Direction.Left => new(-300, 100),
            _ => new(0, -110),
        };
        fandDaCard.Transform.LocalScale = new(0.2f, 0.2f, 1);
        displaySeq = Stage
            .Tweens.Sequence()
            .AppendInterval(time)
            .AppendCallback(() => fandDaCard.Object.SetActive(true))
            .Append(Tween.Scale(fandDaCard.Transform, new Vector3(1.2f, 1.2f, 1), time).With(Eases.OutBack));
        AddSequence(displaySeq);
    }

    public virtual void HideDisplayCard()
    {
        displaySeq?.Kill();
        fandDaCard?.Object.SetActive(false);
    }
}

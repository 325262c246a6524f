using System.Numerics;
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// Another seat's hand, standing with its faces hidden. Its tiles are unknown, so a discard removes any of them. Open hands and
/// replay hands lie face up and are laid out again after each change.
/// </summary>
public partial class BaseHandView3D : BaseHandView
{
    const int Slots = 14;
    const float FetchTime = 0.25f;

    /// <summary>In the order of the row; the drawn tile is the last.</summary>
    protected readonly List<BaseCard3D> cardList = [];

    /// <summary>What an open hand holds: the caller's own map.</summary>
    MapField<int, Bean_Card_HandCardInfo> openCards = [];
    Sequence? moveSeq,
        dealing;

    Hand3D? doingHand;

    /// <summary>The seat plays with an open hand.</summary>
    public bool IsMingPai { get; private set; }

    public override int GetCardCount() => cardList.Count;

    public BaseCard3D? GetCardWithIndex(int index) => cardList.ElementAtOrDefault(index);

    protected virtual Transform GetOpenCardRoot() => Transform;

    protected static GameView3D? Table3D => App.ViewManager.GetView<GameView3D>(ViewConst.Game);
    static bool ShowsArms => App.LocalStorage.GetBool(LocalStorageKey.HandOn);
    static Vector3 Size => CardManager.GetCardSize(true);

    /// <summary>The seat has won in a game that continues after wins; it discards whatever it draws.</summary>
    bool HasWon => View?.scmjHuCardView?.GetHuPaiNum(direction) > 0;

    /// <summary>Where the tiles stand that a new meld is about to take out of the hand.</summary>
    internal virtual IEnumerable<PlaceInHand> PlacesOf(Bean_Card_FuuroCardInfo meld)
    {
        var count = GameView.TilesFromHand((FuuroType)meld.Type);
        var known = TilesOf(meld, cardList).Take(count).ToList();
        return (known.Count > 0 ? known : cardList.TakeLast(count)).Select(tile => new PlaceInHand(tile.Transform.World, null));
    }

    /// <summary>Where a tile stands that is about to be discarded.</summary>
    /// <param name="sid">The tile, if its face is known.</param>
    /// <param name="index">Its place in the row otherwise.</param>
    internal virtual PlaceInHand? PlaceOf(int sid, int index) =>
        (cardList.Find(tile => tile.GetCardInfo()?.Sid == sid) ?? GetCardWithIndex(index)) is { } tile
            ? new(tile.Transform.World, null)
            : null;

    /// <summary>Those of the tiles whose faces are known and belong to the meld, in its order.</summary>
    protected static IEnumerable<BaseCard3D> TilesOf(Bean_Card_FuuroCardInfo meld, IEnumerable<BaseCard3D> tiles) =>
        tiles
            .Where(tile =>
                tile.GetCardInfo() is { } info
                && meld.CardList.Any(part =>
                    meld.Type == (int)FuuroType.Chii ? part.Uid == meld.Uid && part.Sid == info.Sid : part.Cid == info.Cid
                )
            )
            .OrderByDescending(tile => tile.GetCardCid());

    // ---- positions ----

    /// <summary>Slot 13.5 is the fourteenth tile, half a tile apart.</summary>
    public Vector3 GetCardPos(float slot)
    {
        // The middle of the seat's row on the table.
        var (x, z) = direction switch
        {
            Direction.Front => (0f, -0.96f),
            Direction.Right => (0.95f, 0.05f),
            Direction.Top => (-0.1f, 0.959f),
            Direction.Left => (-0.95f, -0.1f),
            _ => (0, 0),
        };
        return new Vector3(x, Size.Y / 2, z) + GameUtils.GetDirctionDelta(direction, (slot - Slots / 2f - 0.5f) * Size.X, 0);
    }

    Vector3 GetCardRotation() => new(IsMingPai && direction != Direction.Front ? -90 : 0, Hand3D.Facing(direction), 0);

    Vector3 GetOpenCardRotation() => new(-90, Hand3D.Facing(direction), 0);

    /// <summary>Offset from a standing tile to a lying one.</summary>
    static Vector3 Lowered => new(0, (Size.Y - Size.Z) / 2, 0);

    BaseCard3D AddCard(float slot)
    {
        var card = CardManager.Instance.BuildCard3d(true);
        card.Transform.SetParent(Transform);
        card.Transform.LocalRotation = GetCardRotation();
        card.Transform.LocalPosition = GetCardPos(slot);
        card.SetLayer(LayerTag.Card);
        cardList.Add(card);
        return card;
    }

    // ---- deal, draw ----

    public override void ResetHandCard(int count, bool isAni)
    {
        IsMingPai = false;
        Clear();
        var others = HandSize.HasExtraTile(count) && !HasClaimed ? count - 1 : count;
        while (cardList.Count < others)
            AddCard(cardList.Count);
        if (others < count)
            AddCard(DrawnSlot(others));
        if (isAni && Table3D is { } table)
        {
            AddSequence(dealing = table.deal.Bring(direction, cardList));
            App.SocketMessageHandler.LockByTime(dealing.Length);
        }
        if (
            Model is { MingPaiHandCardMaps: { } open } model
            && model.MingPaiDirList.Contains(direction)
            && open.TryGetValue(direction, out var hand)
        )
            ShowMingPai(hand);
    }

    /// <summary>A tile that has just been drawn stands half a tile apart from the others.</summary>
    static float DrawnSlot(int others) => others + 0.5f;

    bool HasClaimed => Model is { } model && model.GetPartnerInfoByDirection(direction) is { } player && model.HasClaimed(player.Uid);

    /// <summary>Finishes the deal at once: on a slow machine a turn can start first.</summary>
    void EndDeal()
    {
        dealing?.Complete();
        dealing = null;
    }

    public override void DoPickup(Push_Desk_NewPickupCardOthersInfo? data)
    {
        var drawn = data?.BeanCardHandCardInfo;
        if (IsMingPai)
        {
            // What a seat draws after its win does not join the open hand.
            if (drawn != null && data is { HasWin: false })
                openCards[drawn.Sid] = drawn;
            else
                drawn = null;
            if (data is { HasWin: true })
                Log.Debug($"Direction:{direction} 已经胡牌 不插入手牌");
            ShowOpenCards(openCards, drawn, false);
            return;
        }
        EndDeal();
        EndDraw();
        CheckClearDoingHand();
        var card = AddCard(DrawnSlot(cardList.Count));
        if (GameUtils.IsCrazyMj() && HasWon && drawn != null)
        {
            // In the unlimited games, a winner's draws are visible to everyone.
            card.SetCardInfo(drawn);
            card.Transform.LocalRotation = GetOpenCardRotation();
            card.Transform.LocalPosition -= Lowered;
        }
        if (Table3D?.DrawnFrom is { } wall)
            AddSequence(drawing = Stage.Tweens.Play(TileTravel.From(card, wall, FetchTime, WallDeal.AboveTheWalls)));
    }

    Sequence? drawing;

    void EndDraw()
    {
        drawing?.Complete();
        drawing = null;
    }

    public override void DoPickupReplay(Push_Desk_NewPickupCardInfo data)
    {
        if (GameUtils.GetHomeType() != HomeType.REPLAY || data.BeanCardHandCardInfo is not { } drawn)
            return;
        openCards[drawn.Sid] = drawn;
        ShowOpenCards(openCards, drawn, false);
    }

    // ---- discard ----

    public override void DoPutdown(int sid, float time, int outIndex)
    {
        if (IsMingPai || GameUtils.GetHomeType() == HomeType.REPLAY)
        {
            openCards.Remove(sid);
            ShowOpenCards(openCards, null, false);
            return;
        }
        EndDeal();
        if (cardList.Count == 0)
            return;
        CheckClearDoingHand();
        moveSeq?.Complete();
        var last = cardList.Count - 1;
        if (outIndex < 0)
            outIndex = ChooseDiscard();
        // After a discard the drawn tile, which is the last, takes a place in the row.
        if (sid == AnyDiscarded && outIndex < last)
            InsertDrawn(outIndex, last, time);
        CardManager.Instance.RecycleCard3D(cardList[last]);
        cardList.RemoveAt(last);
    }

    /// <summary>
    /// Which of the hidden tiles seems to be discarded: any, but the last in a friend room and after a Sichuan win. -1 without tiles.
    /// </summary>
    internal int ChooseDiscard() =>
        cardList.Count == 0 ? -1
        : IsFriendRoom || GameUtils.IsAreaScMj() && HasWon ? cardList.Count - 1
        : Stage.Current.Random.Next(cardList.Count);

    /// <summary>The drawn tile takes a place in the row; the others close the gap of the one that left, which ends up last in the list.</summary>
    void InsertDrawn(int outIndex, int last, float time)
    {
        var target = Stage.Current.Random.Next(last);
        var drawn = cardList[last];
        cardList[last] = cardList[outIndex];
        Vector3 start = drawing is { IsActive: true } ? GetCardPos(DrawnSlot(last)) : drawn.Transform.LocalPosition,
            end = GetCardPos(target);
        var move = moveSeq = Stage.Tweens.Sequence();
        float shift;
        var byArm = ShowsArms && Table3D != null;
        if (byArm)
        {
            var wait = CarryByArm(drawn, start, end, time, out shift);
            move.AppendInterval(wait);
        }
        else
        {
            const float clearance = 1.45f, // in tile heights
                liftTime = 0.1f,
                carryTime = 0.3f,
                makeRoomTime = 0.1f;
            shift = makeRoomTime;
            var above = new Vector3(0, clearance * CardManager.GetCardSize(false).Y, 0);
            move.AppendInterval(time)
                .Append(Tween.MoveLocal(drawn.Transform, start + above, liftTime))
                .Append(Tween.MoveLocal(drawn.Transform, end + above, carryTime))
                .Append(Tween.MoveLocal(drawn.Transform, end, liftTime));
        }
        var step = outIndex > target ? -1 : 1;
        for (var k = outIndex; k != target; k += step)
        {
            cardList[k] = cardList[k + step];
            var shifted = Tween.MoveLocal(cardList[k].Transform, GetCardPos(k), shift);
            if (byArm && k == outIndex)
                move.Append(shifted);
            else
                move.Join(shifted);
        }
        cardList[target] = drawn;
        AddSequence(move);
    }

    /// <summary>Returns after how many seconds the other tiles begin to make room; <paramref name="shift"/> is how long that takes them.</summary>
    float CarryByArm(BaseCard3D drawn, Vector3 start, Vector3 end, float time, out float shift)
    {
        var arm = doingHand = Table3D!.handController.GetHand(direction);
        var busy = arm.ShowOtherPlayInsert(direction, start, end, drawn, time, out var wait, out shift);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(busy)
                .AppendCallback(() =>
                {
                    if (doingHand == arm)
                        doingHand = null;
                })
        );
        return wait;
    }

    public override void DoPutdownByCid(int cid, int nums)
    {
        foreach (var sid in openCards.Keys.Where(sid => App.CommonUtils.SidToCid(sid) == cid).Take(Math.Max(1, nums)).ToArray())
            openCards.Remove(sid);
        if (IsMingPai || GameUtils.GetHomeType() == HomeType.REPLAY)
            ShowOpenCards(openCards, null, false);
    }

    public override void DeletFurroCard(Bean_Card_FuuroCardInfo fuuro)
    {
        if (!IsMingPai)
            return;
        foreach (var tile in fuuro.CardList)
            openCards.Remove(tile.Sid);
        ShowOpenCards(openCards, null, false);
    }

    public override void OrderHandCard()
    {
        if (IsMingPai || GameUtils.GetHomeType() == HomeType.REPLAY)
            return; // an open hand is laid in order after each change
        const float time = 0.2f;
        EndDraw();
        CheckClearDoingHand();
        moveSeq?.Complete();
        moveSeq = Stage.Tweens.Sequence();
        // A shorter row is in order after a claim or while three tiles are exchanged, and holds no drawn tile.
        for (var i = 0; i < cardList.Count; i++)
            moveSeq.Join(Tween.MoveLocal(cardList[i].Transform, GetCardPos(i == Slots - 1 ? DrawnSlot(i) : i), time));
        AddSequence(moveSeq);
    }

    // ---- the end ----

    /// <summary>Lets a won tile come from the hand that has drawn it; null when it is not there.</summary>
    internal virtual Sequence? GiveWon(int sid, BaseCard3D tile, float seconds, Vector3 bend) =>
        HandSize.HasExtraTile(cardList.Count)
            ? Stage.Tweens.Play(TileTravel.From(tile, cardList[^1].Transform.World, seconds, bend))
            : null;

    public override void Clear()
    {
        (moveSeq, dealing, drawing) = (null, null, null);
        ClearSequences();
        CheckClearDoingHand();
        foreach (var card in cardList)
            CardManager.Instance.RecycleCard3D(card);
        cardList.Clear();
    }

    /// <summary>Finishes at once an arm that is still carrying a tile into the row.</summary>
    void CheckClearDoingHand()
    {
        if (doingHand == null)
            return;
        Log.Debug("CheckClearDoingHand need clear");
        moveSeq?.Complete();
        doingHand.StopAction();
        doingHand = null;
    }
}

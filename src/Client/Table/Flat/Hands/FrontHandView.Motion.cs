using System.Numerics;
using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>The deal on the flat table, and the hop of the drawn tile into the row. Touches wait for both.</summary>
public sealed partial class FrontHandView
{
    /// <summary>So many tiles are dealt at once.</summary>
    const int Group = 4;

    /// <summary>How long they drop, and how long the hand then lies unsorted, in seconds.</summary>
    const float DealTime = 0.33f,
        SortDelay = 1;

    /// <summary>From how far above the row a dealt tile drops, and how high the drawn one hops over others.</summary>
    const float DropHeight = 10,
        HopHeight = 120;

    Sequence? dealing,
        sorting,
        inserting;

    bool IsMoving => dealing != null || sorting != null || inserting != null;

    public void RandomHandCard(MapField<int, Bean_Card_HandCardInfo> cards, bool isShuffled, bool isAni)
    {
        Clear();
        handCards = cards;
        maxCardInfo = FrontHandViewAbility.DrawnTile(cards);
        var dealt = cards.Values.Where(tile => tile != maxCardInfo).ToArray();
        Stage.Current.Random.Shuffle(dealt);
        foreach (var tile in dealt)
            AddTile(tile).Object.SetActive(!isAni);
        PickWithAnimation(isAni ? 0 : row.Count, isShuffled);
    }

    /// <summary>Four tiles drop at once, then the next four; after the last the hand is sorted.</summary>
    void PickWithAnimation(int start, bool isShuffled)
    {
        if (start >= row.Count)
        {
            EndDeal(isShuffled);
            return;
        }
        dealing = Stage.Tweens.Sequence();
        foreach (var card in row.Skip(start).Take(Group))
        {
            card.Object.SetActive(true);
            SetHeight(card, DropHeight);
            dealing.Join(Tween.MoveLocalY(card.Transform, 0, DealTime));
        }
        AddSequence(dealing.AppendCallback(() => PickWithAnimation(start + Group, isShuffled)));
        App.SocketMessageHandler.LockByTime(DealTime);
    }

    void EndDeal(bool isShuffled)
    {
        dealing = null;
        if (maxCardInfo != null)
            DoPickupInner(maxCardInfo);
        TableNow.View?.ShowTingMark();
        if (isShuffled)
            AddSequence(sorting = Stage.Tweens.Sequence().AppendInterval(SortDelay).AppendCallback(() => SortNow()));
        else
            ResetHandCard(handCards, false);
    }

    public bool IsDealing => dealing != null || sorting != null;

    public float SortNow()
    {
        if (sorting != null)
            ResetHandCard(handCards, false);
        return 0;
    }

    void StopSorting()
    {
        sorting?.Kill();
        sorting = null;
    }

    /// <summary>Moves the drawn tile to its sorted place while the discard is still in the row; the others close the gap.</summary>
    public override void PlayInsert(int sid)
    {
        if (handCards.Count == 0 || row.Count < handCards.Count)
        {
            GameUtils.OnDataError();
            return;
        }
        var drawn = row[^1];
        if (Find(sid) is not { } leaving || leaving == drawn)
            return;
        EndInsert();
        var order = Ordered(row.Where(card => card != leaving), HandOrder.MissingSuit);
        row.Clear();
        row.AddRange([.. order, leaving]);
        var (slot, hop) = (order.IndexOf(drawn), drawn.Transform);
        var hops = slot < order.Count - 1; // to the last place it only slides
        inserting = Stage.Tweens.Play(hops ? Tween.MoveLocalY(hop, HopHeight, 0.1f) : Tween.MoveLocalX(hop, GetCardX(slot), 0.3f));
        for (var i = 0; i < order.Count; i++)
            if (i != slot)
                AddSequence(Stage.Tweens.Play(Tween.MoveLocalX(order[i].Transform, GetCardX(i), 0.2f)));
        if (hops)
            inserting
                .Join(Tween.Rotate(hop, new(0, 0, -10), 0.1f))
                .Append(Tween.MoveLocalX(hop, GetCardX(slot), 0.25f))
                .Append(Tween.MoveLocalY(hop, 0, 0.1f))
                .Join(Tween.Rotate(hop, Vector3.Zero, 0.1f));
        AddSequence(
            inserting.AppendCallback(() =>
            {
                inserting = null;
                hop.SiblingIndex = slot;
            })
        );
    }

    /// <summary>Stops tiles that are still moving, so that they do not disturb a new layout.</summary>
    void EndInsert()
    {
        if (inserting == null)
            return;
        ClearSequences();
        (dealing, sorting, inserting) = (null, null, null);
    }
}

using System.Numerics;
using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>One seat's hand. This base shows nothing; it says what the table's view and the rules may ask of every hand.</summary>
public class BaseHandView : BaseView
{
    /// <summary>What views raise themselves by on a long screen, in design units.</summary>
    public const float ExtraHeightForLongDevice = 24;

    public Direction direction;

    public override ViewConst GetViewKey() => ViewConst.None;

    /// <summary>0 also stands for "unknown".</summary>
    public virtual int GetCardCount() => 0;

    /// <summary>How many tiles are to be seen, standing or open.</summary>
    public virtual int ShownCount => GetCardCount();

    /// <summary>A view that is built anew in the same frame starts empty.</summary>
    public virtual void Clear() => App.DisplayUtils.RemoveAllChild(Transform);

    /// <summary>So many tiles, face down.</summary>
    public virtual void ResetHandCard(int count, bool isAni) { }

    /// <summary>Another seat draws; without a record when nothing is known of it.</summary>
    public virtual void DoPickup(Push_Desk_NewPickupCardOthersInfo? data) { }

    /// <summary>A recording names every seat's tile.</summary>
    public virtual void DoPickupReplay(Push_Desk_NewPickupCardInfo data) { }

    /// <summary>A discard begins: a hand that moves the tile itself while it is dragged puts it back first.</summary>
    public virtual void PutBackDragCard(int sid) { }

    /// <summary>Where a tile stands, in the world or in this view; zero for a hand that does not tell.</summary>
    public virtual Vector3 GetCardPos(int sid, bool isGlobal) => Vector3.Zero;

    /// <summary>The drawn tile goes to its place while the discarded one is still there.</summary>
    public virtual void PlayInsert(int sid) { }

    /// <summary>Takes a tile out; 0 and -1 are a tile of another seat, whose face nobody knows.</summary>
    /// <param name="sid">The tile.</param>
    /// <param name="time">How long the discard itself takes.</param>
    /// <param name="outIndex">Where in the hand it leaves; -1 lets the hand choose.</param>
    public virtual void DoPutdown(int sid, float time, int outIndex) { }

    public virtual void DoPutdownByCid(int cid, int nums) { }

    public virtual void OrderHandCard() { }

    /// <summary>Lays the hand open.</summary>
    /// <param name="handCards">What it holds.</param>
    /// <param name="insertCardInfo">The winning tile, which lies apart.</param>
    /// <param name="isAni">It falls open before everyone's eyes.</param>
    public virtual void ShowOpenCards(
        MapField<int, Bean_Card_HandCardInfo> handCards,
        Bean_Card_HandCardInfo? insertCardInfo,
        bool isAni
    ) { }

    /// <summary>From now on the seat plays with an open hand.</summary>
    public virtual void ShowMingPai(MapField<int, Bean_Card_HandCardInfo> HandCardMap) { }

    /// <summary>An open hand gives up what has gone into a meld.</summary>
    public virtual void DeletFurroCard(Bean_Card_FuuroCardInfo fuuro) { }

    /// <summary>Wild tiles first, then by number, without the tile that lies apart: the given one, or else the one drawn last.</summary>
    protected static List<Bean_Card_HandCardInfo> OrderOpenHand(
        MapField<int, Bean_Card_HandCardInfo> handCards,
        ref Bean_Card_HandCardInfo? apart
    )
    {
        var order = handCards.Values.OrderBy(tile => !ShowCardItem.IsWild(tile.Cid)).ThenBy(tile => tile.Sid).ToList();
        if (apart == null && order.Count % 3 == 2)
            apart = order.MaxBy(tile => tile.Wid);
        var sid = apart?.Sid;
        order.RemoveAll(tile => tile.Sid == sid);
        return order;
    }
}

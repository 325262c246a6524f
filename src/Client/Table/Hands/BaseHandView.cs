using System.Numerics;
using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>Base of one seat's hand view. It draws nothing and defines the operations that the table view and the rules use.</summary>
public class BaseHandView : BaseView
{
    /// <summary>Extra bottom offset on long screens, in design units.</summary>
    public const float ExtraHeightForLongDevice = 24;

    /// <summary>For <see cref="DoPutdown"/>: any of the hidden tiles is discarded, or taken away for a meld or the exchange.</summary>
    public const int AnyDiscarded = -1,
        AnyTaken = 0;

    public Direction direction;

    public override ViewConst GetViewKey() => ViewConst.None;

    /// <summary>0 also stands for "unknown".</summary>
    public virtual int GetCardCount() => 0;

    /// <summary>Number of visible tiles, standing or open.</summary>
    public virtual int ShownCount => GetCardCount();

    /// <summary>Empties the view at once, so that it can be rebuilt in the same frame.</summary>
    public virtual void Clear() => App.DisplayUtils.RemoveAllChild(Transform);

    /// <summary>Shows this many face-down tiles.</summary>
    public virtual void ResetHandCard(int count, bool isAni) { }

    /// <summary>Adds another seat's drawn tile; there is no record when the tile is hidden.</summary>
    public virtual void DoPickup(Push_Desk_NewPickupCardOthersInfo? data) { }

    /// <summary>Adds a drawn tile in a replay, where every tile is known.</summary>
    public virtual void DoPickupReplay(Push_Desk_NewPickupCardInfo data) { }

    /// <summary>Called when a discard begins: returns a dragged tile to the row.</summary>
    public virtual void PutBackDragCard(int sid) { }

    /// <summary>A tile's position, in world or view space; zero if the hand does not provide one.</summary>
    public virtual Vector3 GetCardPos(int sid, bool isGlobal) => Vector3.Zero;

    /// <summary>Moves the drawn tile to its sorted place while the discard is still in the row.</summary>
    public virtual void PlayInsert(int sid) { }

    /// <summary>Removes a tile.</summary>
    /// <param name="sid">The tile; of another seat's hidden ones <see cref="AnyDiscarded"/> or <see cref="AnyTaken"/>.</param>
    /// <param name="time">How long the discard itself takes.</param>
    /// <param name="outIndex">Where in the hand it leaves; -1 lets the hand choose.</param>
    public virtual void DoPutdown(int sid, float time, int outIndex) { }

    public virtual void DoPutdownByCid(int cid, int nums) { }

    public virtual void OrderHandCard() { }

    /// <summary>Lays the hand open.</summary>
    /// <param name="handCards">What it holds.</param>
    /// <param name="insertCardInfo">The winning tile, which lies apart.</param>
    /// <param name="isAni">Animate the tiles falling open.</param>
    public virtual void ShowOpenCards(
        MapField<int, Bean_Card_HandCardInfo> handCards,
        Bean_Card_HandCardInfo? insertCardInfo,
        bool isAni
    ) { }

    /// <summary>Marks the tile that lies apart in a winner's open hand.</summary>
    public virtual void MarkWinningTile() { }

    /// <summary>From now on the seat plays with an open hand.</summary>
    public virtual void ShowMingPai(MapField<int, Bean_Card_HandCardInfo> HandCardMap) { }

    /// <summary>Removes a meld's tiles from an open hand.</summary>
    public virtual void DeletFurroCard(Bean_Card_FuuroCardInfo fuuro) { }

    /// <summary>Wild tiles first, then by number, without the tile that lies apart: the given one, or else the one drawn last.</summary>
    protected static List<Bean_Card_HandCardInfo> OrderOpenHand(
        MapField<int, Bean_Card_HandCardInfo> handCards,
        ref Bean_Card_HandCardInfo? apart
    )
    {
        var order = handCards.Values.OrderBy(tile => !ShowCardItem.IsWild(tile.Cid)).ThenBy(tile => tile.Sid).ToList();
        if (apart == null && HandSize.HasExtraTile(order.Count))
            apart = order.MaxBy(tile => tile.Wid);
        var sid = apart?.Sid;
        order.RemoveAll(tile => tile.Sid == sid);
        return order;
    }
}

using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>A hand on the flat table. This base lays it open; subclasses place the tiles.</summary>
public abstract class FlatHandView : BaseHandView
{
    /// <summary>The slot in the middle of the row: from there on each tile lies behind the one before it.</summary>
    protected const int Middle = 7;

    public Template cardPrefab = null!,
        openCardPrefab = null!;

    /// <summary>The tiles that the view knows: the caller's own map.</summary>
    protected MapField<int, Bean_Card_HandCardInfo> handCards = [];
    protected readonly List<BaseOpenCard> openHandCards = [];

    public override void Clear()
    {
        openHandCards.Clear();
        base.Clear();
    }

    public override void DoPutdownByCid(int cid, int nums)
    {
        foreach (var sid in handCards.Keys.Where(sid => App.CommonUtils.SidToCid(sid) == cid).Take(Math.Max(1, nums)).ToArray())
            DoPutdown(sid, 0, 0);
    }

    public override void ShowOpenCards(MapField<int, Bean_Card_HandCardInfo> handCards, Bean_Card_HandCardInfo? insertCardInfo, bool isAni)
    {
        Clear();
        foreach (var tile in OrderOpenHand(handCards, ref insertCardInfo))
            Lay(tile, openHandCards.Count, false);
        if (insertCardInfo == null)
            return;
        Lay(insertCardInfo, openHandCards.Count + 1, true);
        if (isAni)
            View?.AddHuEffect(openHandCards[^1].Transform.Position, 0, 38.5f, false);
    }

    protected abstract void PlaceOpen(BaseOpenCard card, int slot, bool apart);

    void Lay(Bean_Card_HandCardInfo tile, int slot, bool apart)
    {
        var card = openCardPrefab.Instantiate<BaseOpenCard>(Transform);
        card.SetCardInfo(tile, false, slot);
        openHandCards.Add(card);
        PlaceOpen(card, slot, apart);
    }
}

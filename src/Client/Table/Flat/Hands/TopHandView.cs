/*
 * Lays out the opposite seat's row from the x that TopHandCard gives each slot, 36 further left
 * per tile, and sends tiles from Middle on behind their siblings.
 */
using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>The opposite seat's hand on the flat table, from right to left.</summary>
public sealed class TopHandView : OpponentHandView
{
    public override void DoPutdown(int sid, float time, int outIndex)
    {
        base.DoPutdown(sid, time, outIndex);
        // Puts the remaining tiles back on GetPos, which drops the shift Adjust gave a drawn tile.
        OrderHandCard();
    }

    protected override void Adjust(Transform card, int index, bool drawn)
    {
        if (drawn)
            card.LocalPosition -= new Vector3(10, 0, 0);
        else if (index >= Middle)
            card.SetAsFirst();
    }

    protected override void PlaceOpen(BaseOpenCard card, int slot, bool apart)
    {
        card.Transform.LocalPosition = new(TopHandCard.GetCardX(slot) + 20 + (apart ? 18 : 0), -15, 0);
        if (slot >= Middle)
            card.Transform.SetAsFirst();
    }
}

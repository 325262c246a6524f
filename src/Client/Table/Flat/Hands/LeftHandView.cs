/*
 * Sets a replay's open tiles on the same shrinking scale as the standing row: slot 0 is farthest,
 * at depth 12.025 and scale 0.87, slot 13 full size.
 */
namespace Lumora.Client.Table;

/// <summary>The left seat's hand on the flat table.</summary>
public sealed class LeftHandView : OpponentHandView
{
    protected override void PlaceOpen(BaseOpenCard card, int slot, bool apart)
    {
        var (depth, scale) = (LeftHandCard.Depth(LeftHandCard.NearestSlot - slot), LeftHandCard.ScaleAt(LeftHandCard.NearestSlot - slot));
        (card.Transform.LocalPosition, card.Transform.LocalScale) = (
            new(OpenStepX * depth, OpenStepY * depth + 10, 0),
            new(scale, scale, 1)
        );
    }
}

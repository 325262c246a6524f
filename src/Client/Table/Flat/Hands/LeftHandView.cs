namespace Lumora.Client.Table;

/// <summary>The left seat's hand on the flat table.</summary>
public sealed class LeftHandView : OpponentHandView
{
    protected override void PlaceOpen(BaseOpenCard card, int slot, bool apart)
    {
        var (depth, scale) = (LeftHandCard.Depth(13 - slot), LeftHandCard.ScaleAt(13 - slot));
        (card.Transform.LocalPosition, card.Transform.LocalScale) = (new(6.2f * depth, 35 * depth + 10, 0), new(scale, scale, 1));
    }
}

namespace Lumora.Client.Table;

/// <summary>The right seat's hand on the flat table; each tile stands behind the one before it.</summary>
public sealed class RightHandView : OpponentHandView
{
    protected override void Adjust(Transform card, int index, bool drawn) => card.SetAsFirst();

    protected override void PlaceOpen(BaseOpenCard card, int slot, bool apart)
    {
        var (depth, scale) = (LeftHandCard.Depth(slot), LeftHandCard.ScaleAt(slot));
        (card.Transform.LocalPosition, card.Transform.LocalScale) = (
            new(10 - OpenStepX * depth, OpenStepY * depth, 0),
            new(scale, scale, 1)
        );
        card.Transform.SetAsFirst();
    }
}

namespace Lumora.Client.Table;

/// <summary>The opposite seat's river on the flat table, from right to left.</summary>
public sealed class TopRiverView : FrontRiverView
{
    protected override BaseRiverItem AddRiverCardItem(Bean_Card_RiverCardInfo info, int index, bool apart)
    {
        var (picture, column) = AddObjectToRiver(index);
        picture.Transform.LocalPosition = PlaceOf(Columns - 1 - column);
        return new TopRiverItem(picture, info, column);
    }
}

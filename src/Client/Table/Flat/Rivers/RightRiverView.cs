namespace Lumora.Client.Table;

/// <summary>The right seat's river on the flat table: each line runs up the slots.</summary>
public sealed class RightRiverView : LeftRiverView
{
    protected override BaseRiverItem AddRiverCardItem(Bean_Card_RiverCardInfo info, int index, bool apart)
    {
        var (picture, line) = AddObjectToRiver(index, firstOfFour: 1);
        picture.Transform.LocalPosition = new(Pitch * (line % GetMaxCol()), 0, 0);
        return new RightRiverItem(picture, info, line);
    }
}

namespace Lumora.Client.Table;

/// <summary>The local seat's river on the flat table: lines of 16 columns, of which four players use eight.</summary>
public class FrontRiverView : FlatRiverView
{
    protected const float Pitch = 44;
    const int Columns = 16,
        FirstOfFour = 6,
        ShortLine = 4;

    public override int GetMaxLine() => GetPlayerNum() is 2 or 3 ? Columns : 8;

    public override int GetMaxCol() => GetPlayerNum() == 2 ? 4 : 3;

    protected override BaseRiverItem AddRiverCardItem(Bean_Card_RiverCardInfo info, int index, bool apart)
    {
        // With three players the side rivers leave room for only four tiles in the first line.
        if (GetPlayerNum() == 3)
            index += index < ShortLine ? FirstOfFour : Columns - ShortLine;
        var (picture, column) = AddObjectToRiver(index);
        picture.Transform.LocalPosition = new(Pitch * column - 352, 0, 0);
        return new FrontRiverItem(picture, info, column);
    }

    /// <summary>Creates the tile's picture in its line and reports its column.</summary>
    protected (SceneObject Picture, int Column) AddObjectToRiver(int index)
    {
        var (line, place) = Math.DivRem(index, GetMaxLine());
        var row = line % GetMaxCol();
        var picture = riverItem.Instantiate(rows[row]);
        // Each tile hides the side of its neighbour that is nearer the table's edge. A second layer must stay on top.
        if (
            line == row
            && place
                > (
                    row == 3 ? 5
                    : GetMaxLine() == 8 ? 1
                    : Columns / 2 - 1
                )
        )
            picture.Transform.SetAsFirst();
        var column = place + (place >= 6 && line >= 3 && GetPlayerNum() != 3 ? 4 : 0) + (GetPlayerNum() == 4 ? FirstOfFour : 0);
        return (picture, column < Columns ? column : 0);
    }
}

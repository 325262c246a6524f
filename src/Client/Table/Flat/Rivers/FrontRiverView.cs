using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>The local seat's river on the flat table: lines of 16 columns, of which four players use eight.</summary>
public class FrontRiverView : FlatRiverView
{
    protected const int Columns = 16;
    const float Pitch = 44;

    /// <summary>The column where a line that does not use them all begins.</summary>
    const int ShortLineStart = 6;

    /// <summary>Tiles in the first line of three players, between the side rivers.</summary>
    const int FirstLineOfThree = 4;

    public override int GetMaxLine() => GetPlayerNum() is 2 or 3 ? Columns : 8;

    public override int GetMaxCol() => GetPlayerNum() == 2 ? 4 : 3;

    protected override BaseRiverItem AddRiverCardItem(Bean_Card_RiverCardInfo info, int index, bool apart)
    {
        if (GetPlayerNum() == 3)
            index += index < FirstLineOfThree ? ShortLineStart : Columns - FirstLineOfThree;
        var (picture, column) = AddObjectToRiver(index);
        picture.Transform.LocalPosition = PlaceOf(column);
        return new FrontRiverItem(picture, info, column);
    }

    /// <summary>The place of a column in its line, counted from the left.</summary>
    protected static Vector3 PlaceOf(int column) => new(Pitch * (column - Columns / 2), 0, 0);

    /// <summary>Creates the tile's picture in its line and reports its column.</summary>
    protected (SceneObject Picture, int Column) AddObjectToRiver(int index)
    {
        var (line, place) = Math.DivRem(index, GetMaxLine());
        var row = line % GetMaxCol();
        var picture = riverItem.Instantiate(rows[row]);
        var column = GetPlayerNum() == 4 ? ShortLineStart + place : place;
        // Two players' fourth line leaves the middle of the table free.
        if (line >= 3 && place >= 6 && GetPlayerNum() != 3)
            column += 4;
        // Each tile hides the side of its neighbour that is nearer the table's edge. A second layer must stay on top.
        if (line == row && column >= Columns / 2)
            picture.Transform.SetAsFirst();
        return (picture, column < Columns ? column : 0);
    }
}

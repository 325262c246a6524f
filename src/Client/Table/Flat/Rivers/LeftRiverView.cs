namespace Lumora.Client.Table;

/// <summary>The left seat's river on the flat table: each line runs down the slots, and the next lies further out.</summary>
public class LeftRiverView : FlatRiverView
{
    protected const float Pitch = 60;

    public override int GetMaxLine() =>
        GetPlayerNum() switch
        {
            2 => 14,
            3 => 9,
            _ => GameUtils.IsAreaScMj() ? 7 : 8,
        };

    public override int GetMaxCol() => GetPlayerNum() == 3 ? 5 : 3;

    protected override BaseRiverItem AddRiverCardItem(Bean_Card_RiverCardInfo info, int index, bool apart)
    {
        var (picture, line) = AddObjectToRiver(index, firstOfFour: 5);
        picture.Transform.LocalPosition = new(120 - Pitch * (line % GetMaxCol()), 0, 0);
        return new LeftRiverItem(picture, info, line);
    }

    /// <summary>Creates the tile's picture in its slot and reports its line.</summary>
    protected (SceneObject Picture, int Line) AddObjectToRiver(int index, int firstOfFour)
    {
        var (line, place) = Math.DivRem(index, GetMaxLine());
        var picture = riverItem.Instantiate(rows[place + (GetPlayerNum() == 4 ? firstOfFour : 0)]);
        if (line < GetMaxCol())
            picture.Transform.SetAsFirst();
        return (picture, line);
    }
}

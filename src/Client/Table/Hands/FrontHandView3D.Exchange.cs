using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>The exchange: the player sees the faces of his tiles until they lie on the table, and again as he takes up the others.</summary>
public sealed partial class FrontHandView3D
{
    /// <summary>The faces of tiles that the player gives away, and where they stood.</summary>
    readonly List<(int Face, PlaceInHand Place)> given = [];

    /// <summary>Remembers tiles that are about to leave the hand for the exchange.</summary>
    internal void Give(IEnumerable<int> sids)
    {
        given.Clear();
        foreach (var tile in row.Where(tile => sids.Contains(tile.GetCardInfo()!.Sid)))
            given.Add((tile.Face, PlaceOf(tile)));
    }

    internal override Sequence LayOut(IReadOnlyList<BaseCard3D> tiles)
    {
        var way = Stage.Tweens.Sequence();
        foreach (var (tile, left) in tiles.Zip(given))
        {
            tile.Face = left.Face;
            way.Join(left.Place.Bring(tile, ToTheTable));
        }
        given.Clear();
        return way;
    }

    internal override void TakeUp(IReadOnlyList<Matrix4x4> places, IReadOnlyList<int> sids)
    {
        if (Table3D is not { } table)
            return;
        foreach (var (tile, place) in row.Where(tile => sids.Contains(tile.GetCardInfo()!.Sid)).Zip(places))
        {
            EndInsert(tile);
            SetHeight(tile, MoveUp);
            Insert(tile, Stage.Tweens.Play(TileTravel.From(tile, table.cameras.TableToHand(place), FromTheTable)));
        }
    }
}

using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>The Sichuan exchange: three tiles go from the hand to the table, and three others come from there.</summary>
public partial class BaseHandView3D
{
    protected const float ToTheTable = 0.2f,
        FromTheTable = 0.3f;

    /// <summary>Tiles that lie on the table already, but belong to the hand until everybody has chosen.</summary>
    readonly List<BaseCard3D> laidOut = [];

    /// <summary>Lets the tiles that lie on the table come from the hand.</summary>
    internal virtual Sequence LayOut(IReadOnlyList<BaseCard3D> tiles)
    {
        EndDeal();
        EndDraw();
        laidOut.Clear();
        laidOut.AddRange(cardList.TakeLast(tiles.Count));
        var way = Stage.Tweens.Sequence();
        foreach (var (tile, left) in tiles.Zip(laidOut))
        {
            way.Join(TileTravel.From(tile, left.Transform.World, ToTheTable, WallDeal.AboveTheWalls));
            left.Object.SetActive(false);
        }
        return way;
    }

    /// <summary>The tiles on the table are gone. The hand shows those that it still has.</summary>
    internal void ShowLaidOut()
    {
        foreach (var tile in laidOut.Intersect(cardList))
            tile.Object.SetActive(true);
        laidOut.Clear();
    }

    /// <summary>Lets tiles that have joined the hand come from the table.</summary>
    /// <param name="places">Where they lay, in the world.</param>
    /// <param name="sids">The tiles, where they are known; otherwise they are the last ones.</param>
    internal virtual void TakeUp(IReadOnlyList<Matrix4x4> places, IReadOnlyList<int> sids)
    {
        moveSeq?.Complete();
        foreach (var (tile, place) in cardList.TakeLast(places.Count).Zip(places))
            AddSequence(Stage.Tweens.Play(TileTravel.From(tile, place, FromTheTable, WallDeal.AboveTheWalls)));
    }
}

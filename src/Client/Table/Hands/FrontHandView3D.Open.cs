using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>The end of a round: the tiles go from the hand to their row on the table, where the hand lies open.</summary>
public sealed partial class FrontHandView3D
{
    const float ToTable = 0.33f;

    Sequence? leaving;

    public override void ShowOpenCards(MapField<int, Bean_Card_HandCardInfo> handCards, Bean_Card_HandCardInfo? insertCardInfo, bool isAni)
    {
        var stood = isAni ? handCardObjList.ToDictionary(tile => tile.Key, tile => tile.Value.Transform.World) : [];
        base.ShowOpenCards(handCards, insertCardInfo, isAni);
        if (stood.Count == 0 || Table3D is not { } table)
            return;
        // They keep the light of the hand on their way, and the row on the table appears when they arrive.
        var ways = new List<(BaseCard3D Likeness, BaseCard3D Tile)>();
        leaving = Stage.Tweens.Sequence();
        foreach (var tile in cardList)
        {
            if (!stood.TryGetValue(tile.GetCardInfo()!.Sid, out var place))
                continue;
            var likeness = TileTravel.Likeness(tile.Face, Transform, table.cameras.TableToHand(tile.Transform.World));
            leaving.Join(TileTravel.From(likeness, place, ToTable));
            tile.Object.SetActive(false);
            ways.Add((likeness, tile));
        }
        AddSequence(
            leaving.Set(() =>
            {
                foreach (var (likeness, tile) in ways)
                {
                    CardManager.Instance.RecycleCard3D(likeness);
                    tile.Object.SetActive(true);
                }
            })
        );
    }

    /// <summary>A winner's tiles stand until the winning tile has been shown; the others fall on the way to the table.</summary>
    protected override bool Stands(bool won) => won;
}

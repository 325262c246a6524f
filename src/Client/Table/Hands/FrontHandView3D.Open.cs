using System.Numerics;
using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>The end of a round: the tiles go from the hand to their row on the table, where the hand lies open.</summary>
public sealed partial class FrontHandView3D
{
    const float OpenTime = 0.33f;

    Sequence? leaving;

    public override void ShowOpenCards(MapField<int, Bean_Card_HandCardInfo> handCards, Bean_Card_HandCardInfo? insertCardInfo, bool isAni)
    {
        var stood = isAni ? handCardObjList.ToDictionary(tile => tile.Key, tile => tile.Value.Transform.World) : [];
        base.ShowOpenCards(handCards, insertCardInfo, isAni);
        if (stood.Count > 0)
            AddSequence(
                leaving = ToTable(
                    cardList
                        .Where(tile => stood.ContainsKey(tile.GetCardInfo()!.Sid))
                        .Select(tile => (tile.Face, stood[tile.GetCardInfo()!.Sid], tile)),
                    OpenTime
                )
            );
    }

    internal override Sequence? GiveWon(int sid, BaseCard3D tile, float seconds, Vector3 bend) =>
        GetCardObj(sid) is { } drawn ? ToTable([(drawn.Face, drawn.Transform.World, tile)], seconds) : null;

    /// <summary>Lets tiles on the table come from the row. They keep the light of the hand on their way, and appear when they arrive.</summary>
    Sequence ToTable(IEnumerable<(int Face, Matrix4x4 Stood, BaseCard3D Tile)> tiles, float seconds)
    {
        var ways = new List<(BaseCard3D Likeness, BaseCard3D Tile)>();
        var going = Stage.Tweens.Sequence();
        if (Table3D is not { } table)
            return going;
        foreach (var (face, stood, tile) in tiles)
        {
            var likeness = TileTravel.Likeness(face, Transform, table.cameras.TableToHand(tile.Transform.World));
            going.Join(TileTravel.From(likeness, stood, seconds));
            tile.Object.SetActive(false);
            ways.Add((likeness, tile));
        }
        return going.Set(() =>
        {
            foreach (var (likeness, tile) in ways)
            {
                CardManager.Instance.RecycleCard3D(likeness);
                tile.Object.SetActive(true);
            }
        });
    }

    /// <summary>A winner's tiles stand until the winning tile has been shown; the others fall on the way to the table.</summary>
    protected override bool Stands(bool won) => won;
}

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
        var stood = isAni ? handCardObjList.ToDictionary(tile => tile.Key, tile => PlaceOf(tile.Value)) : [];
        base.ShowOpenCards(handCards, insertCardInfo, isAni);
        if (stood.Count == 0)
            return;
        leaving = Stage.Tweens.Sequence();
        foreach (var tile in cardList)
            if (stood.TryGetValue(tile.GetCardInfo()!.Sid, out var place))
                leaving.Join(place.Bring(tile, OpenTime));
        AddSequence(leaving);
    }

    internal override Sequence? GiveWon(int sid, BaseCard3D tile, float seconds, Vector3 bend) =>
        GetCardObj(sid) is { } drawn ? Stage.Tweens.Play(PlaceOf(drawn).Bring(tile, seconds)) : null;

    /// <summary>A winner's tiles stand until the winning tile has been shown; the others fall on the way to the table.</summary>
    protected override bool Stands(bool won) => won;
}

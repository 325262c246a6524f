using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// One meld of 3D tiles. Places 0, 1 and 3 lie in a row; 2 is a kong's fourth tile, on top of 1. The claimed tile lies sideways, on
/// the side it came from.
/// </summary>
public sealed class BaseFuuroItem3D : BaseFuuroItem
{
    static readonly Vector3 open = new(-90, 0, 180),
        closed = new(90, 0, 0);

    /// <summary>The ends of the row, and the place on top.</summary>
    const int LeftEnd = 0,
        OnTop = 2,
        RightEnd = 3;

    static readonly (float X, float Y)[] places = [(-1, 0.5f), (0, 0.5f), (0, 1.5f), (1, 0.5f)];

    readonly BaseCard3D?[] tiles = new BaseCard3D?[4];
    bool isMask;

    public bool HasSidewaysTile => fromDir is Direction.Left or Direction.Right;

    public BaseCard3D? GetKaKongCard() => tiles[OnTop];

    public override void HideKaKongCard()
    {
        Log.Debug("qiangganghu : BaseFuuroItem3D.HideKaKongCard   5  ");
        tiles[OnTop]?.Object.SetActive(false);
    }

    /// <summary>Lets the tiles come from where they were seen, while the meld itself may move.</summary>
    internal Sequence Gather(MeldOrigin origin, float seconds)
    {
        var gathering = Stage.Tweens.Sequence();
        var own = new Queue<PlaceInHand>(origin.Hand);
        var claimed = ClaimedPlace();
        for (var place = 0; place < tiles.Length; place++)
            if (tiles[place] is { Object.ActiveSelf: true } tile)
                if (place == claimed && origin.Discard is { } lay)
                    gathering.Join(TileTravel.From(tile, lay, seconds));
                else if (own.TryDequeue(out var stood))
                    gathering.Join(stood.Bring(tile, seconds));
        return gathering;
    }

    int ClaimedPlace()
    {
        var isChow = fuuroInfo is { Type: (int)FuuroType.Chii };
        return fromDir switch
        {
            Direction.Left => LeftEnd,
            Direction.Right => RightEnd,
            _ when isChow && fuuroInfo!.CardList[0].Sid == fuuroInfo.PutdownSid => LeftEnd,
            _ when isChow && fuuroInfo!.CardList[^1].Sid == fuuroInfo.PutdownSid => RightEnd,
            _ => 1,
        };
    }

    /// <summary>Moves all tiles; the offset is in tile widths, thicknesses and heights.</summary>
    public void MoveCardWithDelta(Vector3 delta)
    {
        foreach (var tile in tiles)
            if (tile != null)
                tile.Transform.LocalPosition += delta * Size;
    }

    public override void SetMaskVisible(bool visible)
    {
        if (visible == isMask)
            return;
        using var sample = PerformanceUtils.StartSampler("SetMaskVisible");
        isMask = visible;
        foreach (var tile in tiles)
            tile?.SetSelect(visible);
    }

    public void SetLayer(int layer) => App.DisplayUtils.SetLayerRecusively(Object, layer);

    /// <summary>The tiles go back to the pool.</summary>
    public void Clear()
    {
        foreach (var tile in tiles)
            CardManager.Instance.RecycleCard3D(tile);
        Array.Clear(tiles);
    }

    static Vector3 Size => new(CardManager.GetCardSize(true).X, CardManager.GetCardSize(true).Z, CardManager.GetCardSize(true).Y);

    public override void Refresh()
    {
        using var sample = PerformanceUtils.StartSampler("BaseFuuroItem_Refresh");
        if (fuuroInfo is not { CardList: [var first, ..] } info)
            return;
        var type = (FuuroType)info.Type;
        int[] faces = type == FuuroType.Chii && info.CardList.Count >= 3 ? ChowFaces(info) : [first.Cid, first.Cid, first.Cid, first.Cid];
        var isKong = type is FuuroType.AnKong or FuuroType.MinKong or FuuroType.KaKong;
        var faceDown = FaceDownPlaces(type);
        for (var place = 0; place < places.Length; place++)
        {
            if (place == OnTop && !isKong)
            {
                tiles[OnTop]?.Object.SetActive(false);
                continue;
            }
            SetTile(place, faces[place], faceDown[place]);
        }
        CheckTileDirection();
    }

    /// <summary>A chow's tiles, highest first, but the claimed one at the end that is turned. Sorts the record too.</summary>
    int[] ChowFaces(Bean_Card_FuuroCardInfo info)
    {
        SortCardList();
        var tiles = info.CardList.ToList();
        if (HasSidewaysTile && tiles.Find(tile => tile.Sid == info.PutdownSid) is { } claimed)
        {
            tiles.Remove(claimed);
            tiles.Insert(fromDir == Direction.Left ? 0 : tiles.Count, claimed);
        }
        return [tiles[0].Cid, tiles[1].Cid, 0, tiles[2].Cid];
    }

    /// <summary>Takes the place's tile from the pool if it has none yet, and puts it into the straight row.</summary>
    BaseCard3D CheckCreateTile(int place)
    {
        using var sample = PerformanceUtils.StartSampler("CheckCreateTile");
        if (tiles[place] is not { } tile)
        {
            tile = tiles[place] = CardManager.Instance.BuildCard3d(true);
            tile.Transform.SetParent(Transform);
            tile.SetLayer(Object.Layer);
        }
        tile.Transform.LocalPosition = new Vector3(places[place].X, places[place].Y, 0) * Size;
        return tile;
    }

    void SetTile(int place, int cid, bool isClosed)
    {
        using var sample = PerformanceUtils.StartSampler("SetTile");
        var tile = CheckCreateTile(place);
        tile.Object.SetActive(true);
        tile.SetMeshByCid(cid);
        tile.Transform.LocalRotation = isClosed ? closed : open;
    }

    /// <summary>Turns the claimed tile sideways and shifts the others so that the row stays closed.</summary>
    void CheckTileDirection()
    {
        using var sample = PerformanceUtils.StartSampler("CheckTileDirection");
        Log.Debug($" BaseFuuroItem3D . Refresh() : fromDir : {fromDir}");
        if (!HasSidewaysTile)
            return;
        var size = CardManager.GetCardSize(true);
        var side = fromDir == Direction.Left ? -1 : 1;
        var extra = (size.Y - size.X) / 2;
        var turned = side < 0 ? LeftEnd : RightEnd;
        Log.Debug($" BaseFuuroItem3D . Refresh() :  , tileIndex : {turned}");
        var claimed = tiles[turned]!.Transform;
        claimed.LocalPosition = new(side * (size.X + size.Y) / 2, size.Z / 2, -extra);
        claimed.LocalRotation = new(-90, side * 90, 180);
        foreach (var tile in tiles)
            if (tile != null)
                tile.Transform.LocalPosition -= new Vector3(side * extra, 0, 0);
    }
}

namespace Lumora.Client.TableUi;

/// <summary>A round's horse (or bird) tiles as one viewer sees them: who owns them, which are shown and which of those hit.</summary>
/// <param name="Owners">The players who had horses.</param>
/// <param name="Tiles">The tiles to show.</param>
/// <param name="IsNumeric">One tile whose rank is the number of hits.</param>
public sealed record HorseDraw(IReadOnlyList<HorseDraw.Owner> Owners, IReadOnlyList<HorseDraw.Tile> Tiles, bool IsNumeric)
{
    public sealed record Tile(Bean_Desk_HorseItemInfo Item, bool IsHit);

    /// <param name="Uid">The player.</param>
    /// <param name="Horses">That player's tiles.</param>
    /// <param name="StatedHits">The server's own count of the hits; 0 when it leaves the counting to the client.</param>
    public sealed record Owner(long Uid, IReadOnlyList<Bean_Desk_HorseItemInfo> Horses, int StatedHits)
    {
        public int HitTiles => Horses.Count(horse => horse.Hit == 1);
        public int Count => StatedHits > 0 ? StatedHits : HitTiles;
    }

    public static readonly HorseDraw None = new([], [], false);

    public static HorseDraw Of(Bean_Desk_RoundItemInfo round, bool birds, long viewer)
    {
        if (round.ResultList.FirstOrDefault()?.NumbericHorseWinInfo is { } first)
        {
            var winner =
                round.ResultList.FirstOrDefault(result => result.Uid == result.NumbericHorseWinInfo?.Winner) ?? round.ResultList[^1];
            var horse = winner.NumbericHorseWinInfo ?? first;
            return new([new(winner.Uid, [], horse.Count)], [new(new() { Cid = horse.Cid }, true)], true);
        }
        var owners = (birds ? round.BirdInfo : round.HorseInfo)
            .Select(entry => new Owner(entry.Key, entry.Value.HorseList, entry.Value.HitHoresNum))
            .ToList();
        var own = owners.Find(owner => owner.Uid == viewer);
        // Where every player has tiles of their own, the viewer's hits belong on the viewer's tiles.
        var shown = owners.MaxBy(owner => (owner.Horses.Count, owner == own))?.Horses ?? [];
        List<Owner> marking = own != null ? [own] : owners;
        return new(owners, [.. shown.Select((item, i) => new Tile(item, marking.Exists(owner => Hits(owner, i, item.Cid))))], false);
    }

    static bool Hits(Owner owner, int index, int cid) => owner.Horses.ElementAtOrDefault(index) is { Hit: 1 } horse && horse.Cid == cid;
}

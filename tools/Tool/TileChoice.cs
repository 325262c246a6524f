using Lumora.Client.Login;
using Lumora.Client.Table;
using Protocol;

namespace Lumora.Tool;

/// <summary>How the automatic player of scripts decides: simply, but well enough to win now and then.</summary>
static class TileChoice
{
    public static int FewestSuit(IFrontHandView? hand) =>
        hand == null ? 1 : Enumerable.Range(1, 3).MinBy(suit => hand.GetHandCards().Values.Count(tile => tile.Type == suit));

    /// <summary>The tile with the fewest neighbours; tiles that must be discarded first take priority.</summary>
    public static int Worst(IFrontHandView hand, GameModel table)
    {
        var tiles = hand.GetHandCards().Values.ToList();
        var missing = table.GetPartnerInfo(GameContext.Uid)?.ShortCard ?? 0;
        if (missing > 0 && tiles.Find(tile => tile.Type == missing) is { } first)
            return first.Sid;
        var free = tiles
            .Where(tile => hand.GetCardObj(tile.Sid)?.GetIsMask() != true && table.wallInfo?.GhostList.Contains(tile.Cid) != true)
            .ToList();
        return (free.Count > 0 ? free : tiles)
            .MinBy(tile => tiles.Sum(other => Bond(tile, other)) * 10 + Math.Min(tile.Cid % 10, 10 - tile.Cid % 10))!
            .Sid;

        static int Bond(Bean_Card_HandCardInfo tile, Bean_Card_HandCardInfo other) =>
            tile == other ? 0
            : tile.Cid == other.Cid ? 4
            : tile.Cid > 30 || other.Cid > 30 ? 0
            : Math.Abs(tile.Cid - other.Cid) switch
            {
                1 => 3,
                2 => 2,
                _ => 0,
            };
    }
}

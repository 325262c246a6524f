namespace Lumora.Client.Table;

/// <summary>How the player's tiles stand: wild ones on the left, those of the missing suit on the right.</summary>
static class HandOrder
{
    /// <summary>The suit that the player has to do without; 0 for none.</summary>
    public static int MissingSuit => TableNow.Model?.GetPartnerInfo(GameContext.Uid)?.ShortCard ?? 0;

    /// <summary>In replays, the characters are of suit 0.</summary>
    public static bool IsMissing(Bean_Card_HandCardInfo tile, int missingSuit) => missingSuit != 0 && tile.Type == missingSuit;

    /// <summary>Tiles are sorted by this.</summary>
    public static (int Group, int Sid) Key(Bean_Card_HandCardInfo tile, int missingSuit)
    {
        var group =
            ShowCardItem.IsWild(tile.Cid) ? 0
            : IsMissing(tile, missingSuit) ? 2
            : 1;
        return (group, tile.Sid);
    }
}

namespace Lumora.Client.TableUi;

/// <summary>The tiles that the local player can see on the table.</summary>
static class SeenTiles
{
    public static IEnumerable<Bean_Card_HandCardInfo> OwnHand(GameView? view) =>
        (view?.handCardViewMap.GetValueOrDefault(Direction.Front) as IFrontHandView)?.GetHandCards().Values ?? [];

    /// <summary>How many of each kind lie in the rivers, the melds, the player's own hand and the rows of won tiles.</summary>
    public static Dictionary<int, int> Count(GameView view)
    {
        var discards = view
            .cardRiverViewMap.Values.SelectMany(river => river.GetRiverCardList())
            .Select(item => (item.CardInfo.Cid, item.CardInfo.Sid));
        var melds = view.fuuroViewMap.Values.SelectMany(area => area.FuuroList).SelectMany(meld => meld.fuuroInfo?.CardList ?? []);
        var won = (view.scmjHuCardView?.WonTiles ?? []).Select(tile => (tile.Cid, tile.Sid));
        // One tile can show twice: with several winners, and while a winning discard still lies in its river.
        return melds
            .Concat(OwnHand(view))
            .Select(tile => (tile.Cid, tile.Sid))
            .Concat(won)
            .Concat(discards)
            .Distinct()
            .CountBy(tile => tile.Cid)
            .ToDictionary();
    }
}

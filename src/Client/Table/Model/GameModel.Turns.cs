namespace Lumora.Client.Table;

/// <summary>
/// Keeps hands, rivers and won tiles up to date during play, so that the table can be rebuilt from the model at any time. The local
/// hand's view edits the same records; applying a change twice is harmless.
/// </summary>
public sealed partial class GameModel
{
    Bean_Card_HandCardLineInfo? HandOf(long uid) => handCardMap?.GetValueOrDefault(uid);

    /// <summary>
    /// Whether the player holds an extra tile because he has claimed the last discard by a chow or pong, and not because he has drawn one.
    /// </summary>
    public bool HasClaimed(long uid) =>
        riverInfo?.LastRiverCardInfo is { } last
        && fuuroInfo.GetValueOrDefault(uid) is [.., { Type: (int)FuuroType.Chii or (int)FuuroType.Pong } newest]
        && newest.PutdownSid == last.Sid;

    void Count(long uid, int change)
    {
        if (handCardNumInfo != null && handCardNumInfo.TryGetValue(uid, out var count))
            handCardNumInfo[uid] = count + change;
    }

    /// <summary>Sets each player's tile count after the deal; other players' tiles are hidden.</summary>
    void CountHands()
    {
        handCardNumInfo = [];
        if (handCardMap == null)
            return;
        foreach (var (uid, hand) in handCardMap)
            handCardNumInfo[uid] =
                hand.HandCardMap.Count > 0 ? hand.HandCardMap.Count
                : uid == roundInfo?.DealerUid ? HandSize.Dealt + 1
                : HandSize.Dealt;
    }

    public void TakeDraw(long uid, Bean_Card_HandCardInfo? tile, Bean_Desk_Wallnfo? wall)
    {
        if (tile != null && HandOf(uid) is { } hand)
            hand.HandCardMap[tile.Sid] = tile;
        Count(uid, 1);
        if (wallInfo != null && wall != null)
            (wallInfo.KongCount, wallInfo.RemainCardNum) = (wall.KongCount, wall.RemainCardNum);
    }

    public void TakeDiscard(Bean_Card_RiverCardInfo tile)
    {
        HandOf(tile.Uid)?.HandCardMap.Remove(tile.Sid);
        Count(tile.Uid, -1);
        if (riverInfo == null)
            return;
        if (!riverInfo.PartnerRiverMap.TryGetValue(tile.Uid, out var river))
            riverInfo.PartnerRiverMap[tile.Uid] = river = new();
        river.RiverCardList.Add(tile);
        riverInfo.LastRiverCardInfo = tile;
    }

    /// <summary>
    /// Takes the meld's tiles out of the hand. The claimed one stays in the river's list, marked as claimed. <see cref="UpdateFuuro"/> stores
    /// the meld itself.
    /// </summary>
    public void TakeMeldTiles(Bean_Card_FuuroCardInfo meld)
    {
        if (HandOf(meld.Uid)?.HandCardMap is { } hand)
            foreach (var tile in meld.CardList)
                hand.Remove(tile.Sid);
        Count(meld.Uid, -GameView.TilesFromHand((FuuroType)meld.Type));
        if (meld.PutdownSid != 0 && meld.PutdownUid != meld.Uid)
            MarkClaimed(meld.PutdownUid, meld.PutdownSid);
    }

    /// <summary>A win while the others play on: the tile goes to the winner's row.</summary>
    public void TakeWin(long winner, Bean_Card_HandCardInfo tile, bool selfDrawn)
    {
        if (!selfDrawn)
            MarkClaimed(tile.Uid, tile.Sid);
        if (HandOf(winner) is not { } hand)
            return;
        hand.WinCardMap[tile.Sid] = tile;
        if (!selfDrawn)
            return;
        hand.HandCardMap.Remove(tile.Sid);
        Count(winner, -1);
    }

    void MarkClaimed(long uid, int sid)
    {
        if (
            riverInfo?.PartnerRiverMap.GetValueOrDefault(uid)?.RiverCardList.LastOrDefault(tile => tile.Sid == sid) is
            { Status: (int)RiverCardStatus.Normal } claimed
        )
            claimed.Status = (int)RiverCardStatus.Fuuro;
    }
}

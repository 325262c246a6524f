/*
 * Turns a GameModel into text so that two models of one table, such as the client's and one
 * fetched from the server, can be compared with a plain string equality. Whatever may differ
 * without meaning is sorted, and missing parts become empty text instead of failing.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>The table as a player sees it, as lines of text that can be compared.</summary>
public static class Digest
{
    public static string Of(GameModel model) => string.Join('\n', Lines(model));

    static IEnumerable<string> Lines(GameModel model)
    {
        var own = TableGame.Own;
        yield return $"round {model.roundInfo?.RoundNum} of dealer {model.roundInfo?.DealerUid}, {(RoundStatus?)model.roundInfo?.RoundStatus}";
        yield return $"wall {model.wallInfo?.RemainCardNum} of {model.wallInfo?.OriginCardNum}, kongs {model.wallInfo?.KongCount}, wild {Join(model.wallInfo?.GhostList)}";
        // Seats are ordered by wind, so the order of partnerList does not count.
        foreach (var seat in (model.partnerList ?? []).OrderBy(seat => seat.DoorWind))
        {
            var uid = seat.Uid;
            yield return $"{(Wind)seat.DoorWind} {uid} {model.GetPlayerRelativeDirection(uid)}: coins {seat.Coin}, points {seat.PointNum}, suit {seat.ShortCard}, passed {model.guoHuCountMap?.GetValueOrDefault(uid) ?? 0}";
            yield return $"  holds {model.handCardNumInfo?.GetValueOrDefault(uid)}";
            yield return $"  won {Join(model.handCardMap?.GetValueOrDefault(uid)?.WinCardMap.Keys.Order())}";
            // Tiles are sorted within a meld, but the melds keep their order, which therefore has
            // to agree.
            yield return $"  melds {string.Join(' ', (model.fuuroInfo.GetValueOrDefault(uid) ?? []).Select(meld => $"{(FuuroType)meld.Type}[{Join(meld.CardList.Select(tile => tile.Sid).Order())}]"))}";
            // Takes only tiles with status 0 and leaves them unsorted, because the order of
            // discards matters.
            yield return $"  river {Join(model.riverInfo?.PartnerRiverMap.GetValueOrDefault(uid)?.RiverCardList.Where(tile => tile.Status == 0).Select(tile => tile.Sid))}";
        }
        yield return $"hand {Join(model.handCardMap?.GetValueOrDefault(own)?.HandCardMap.Keys.Order())}";
    }

    /// <summary>
    /// A null list and an empty one give the same text and so compare as equal.
    /// </summary>
    static string Join(IEnumerable<int>? numbers) => string.Join(' ', numbers ?? []);
}

using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Picks the best of the discards that leave a ready hand and highlights its arrow.</summary>
public partial class GameView
{
    /// <summary>A possible discard: total and highest multiplier of its waits, copies of it in the rivers, and winning tiles left.</summary>
    readonly record struct TingCardInfo(int Sid, int Score, int Max_multi, int CardNum, int RemainCount);

    /// <summary>The advised discard.</summary>
    ITingCard? TingCard;

    public void HideBestChoose()
    {
        // The advised tile may have left the hand since, by a discard or a meld.
        if (TingCard is IFrontCard tile && tile.GetCardInfo() is { } info && GetIFrontHandView()?.GetCardBySid(info.Sid) == TingCard)
            TingCard.SetTingArrowKind(BestChoose.NORMAL);
        TingCard = null;
    }

    public int GetSameCardNum(int cid) => cardRiverViewMap.Values.Sum(river => river.GetSameCardNum(cid));

    /// <summary>Marks each discard that leaves a ready hand, and the best of them.</summary>
    public void NewCalcBestChoose(Bean_Desk_HandCardTingInfo ting)
    {
        TingCard = null;
        if (
            actionSelectView is { Object.Active: true }
            || actionSelectViewOld is { Object.Active: true }
            || GetIFrontHandView() is not { } hand
        )
            return;
        if (Model?.handCardMap?.GetValueOrDefault(GameContext.Uid) is { TingGod: true } or { TingLand: true })
            return;
        var summed = ting.TingAllInfoMap.Count > 0;
        var candidates = new List<TingCardInfo>();
        foreach (var tile in hand.GetHandCards().Values)
        {
            var all = ting.TingAllInfoMap.GetValueOrDefault(tile.Cid);
            var waits = ting.TingListMap.GetValueOrDefault(tile.Cid)?.BeanCardTingInfo;
            if (all == null && waits == null)
                continue;
            var remain = waits?.Sum(wait => wait.RemainCount) ?? all!.AllCount;
            hand.GetCardBySid(tile.Sid)?.SetTingArrowKind(remain < 1 ? BestChoose.NORMAL_DISABLED : BestChoose.NORMAL);
            var inRivers = GetSameCardNum(tile.Cid);
            if (all != null)
                candidates.Add(new(tile.Sid, 0, all.MaxMulti, inRivers, all.AllCount));
            else if (!summed)
                candidates.Add(
                    new(
                        tile.Sid,
                        waits!.Sum(wait => wait.RemainCount * wait.Multi),
                        waits!.Select(wait => wait.Multi).DefaultIfEmpty().Max(),
                        inRivers,
                        remain
                    )
                );
        }
        if (candidates.Count == 0)
            return;
        var hopeless = !summed && ting.TingListMap.Values.All(waits => waits.BeanCardTingInfo.All(wait => wait.RemainCount == 0));
        var best = Best(candidates, hopeless, summed, hand.GetLastCard()?.GetCardInfo()?.Sid ?? 0);
        TingCard = hand.GetCardBySid(best.Sid);
        TingCard?.SetTingArrowKind(best.RemainCount < 1 ? BestChoose.TING_DISABLED : BestChoose.TING);
    }

    /// <summary>
    /// The richest discard: by score, then by highest multiplier. Among equals the one of which most copies lie in the rivers, and among
    /// those again the tile just drawn, or else the highest Sid.
    /// </summary>
    /// <param name="candidates">All discards that leave a ready hand.</param>
    /// <param name="hopeless">No tile to win on is left, so all are equally rich.</param>
    /// <param name="summed">The server has sent sums instead of each wait.</param>
    /// <param name="drawn">The tile just drawn.</param>
    static TingCardInfo Best(List<TingCardInfo> candidates, bool hopeless, bool summed, int drawn)
    {
        var richest = hopeless ? candidates : Top(Top(candidates, card => card.Score), card => card.Max_multi);
        var safest = Top(richest, card => card.CardNum);
        if (!hopeless && safest.Count > 1)
        {
            // With each wait known, the drawn tile only has to be one of the richest.
            var equals = summed ? safest : richest;
            var index = equals.FindIndex(card => card.Sid == drawn);
            if (index >= 0)
                return equals[index];
        }
        return safest.MaxBy(card => card.Sid);
    }

    static List<TingCardInfo> Top(List<TingCardInfo> cards, Func<TingCardInfo, int> worth)
    {
        var most = cards.Max(worth);
        return cards.FindAll(card => worth(card) == most);
    }
}

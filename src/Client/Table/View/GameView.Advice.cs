using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Of the discards that leave a ready hand the best one gets a look of its own.</summary>
public partial class GameView
{
    /// <summary>A tile that could go: what its waits are worth together, the best of them, how many of its kind lie in the rivers, how many tiles are left to win with.</summary>
    readonly record struct Candidate(int Sid, int Score, int Multi, int InRivers, int Remain);

    ITingCard? TingCard;

    public void HideBestChoose()
    {
        // The advised tile may have left the hand since, by a discard or a meld.
        if (TingCard is IFrontCard tile && tile.GetCardInfo() is { } info && GetIFrontHandView()?.GetCardBySid(info.Sid) == TingCard)
            TingCard.SetTingArrowKind(BestChoose.NORMAL);
        TingCard = null;
    }

    public int GetSameCardNum(int cid) => cardRiverViewMap.Values.Sum(river => river.GetSameCardNum(cid));

    public void NewCalcBestChoose(Bean_Desk_HandCardTingInfo ting)
    {
        TingCard = null;
        if (ActionPanel is { Object.Active: true } || GetIFrontHandView() is not { } hand)
            return;
        if (Model?.handCardMap?.GetValueOrDefault(GameContext.Uid) is { TingGod: true } or { TingLand: true })
            return;
        var summed = ting.TingAllInfoMap.Count > 0;
        var candidates = new List<Candidate>();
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
        TingCard?.SetTingArrowKind(best.Remain < 1 ? BestChoose.TING_DISABLED : BestChoose.TING);
    }

    /// <summary>
    /// By worth, then by the best win, then by what the others have shown they do not need; if that leaves several, the tile just drawn,
    /// else the highest number. Without a tile left to win on, only the rivers count.
    /// </summary>
    static Candidate Best(List<Candidate> candidates, bool hopeless, bool summed, int drawn)
    {
        var richest = hopeless ? candidates : Top(Top(candidates, card => card.Score), card => card.Multi);
        var safest = Top(richest, card => card.InRivers);
        var last = hopeless || safest.Count == 1 ? -1 : (summed ? safest : richest).FindIndex(card => card.Sid == drawn);
        return last >= 0 ? (summed ? safest : richest)[last] : safest.MaxBy(card => card.Sid);
    }

    static List<Candidate> Top(List<Candidate> cards, Func<Candidate, int> worth)
    {
        var most = cards.Max(worth);
        return cards.FindAll(card => worth(card) == most);
    }
}

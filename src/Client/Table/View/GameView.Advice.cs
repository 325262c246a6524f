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
        TingCard?.SetTingArrowKind(BestChoose.NORMAL);
        TingCard = null;
    }

    public int GetSameCardNum(int cid) => cardRiverViewMap.Values.Sum(river => river.GetSameCardNum(cid));

    public void NewCalcBestChoose(Bean_Desk_HandCardTingInfo ting)
    {
        TingCard = null;
        if (actionSelectView is { Object.Active: true } || GetIFrontHandView() is not { } hand) return;
        if (Model?.handCardMap?.GetValueOrDefault(GameContext.Uid) is { TingGod: true } or { TingLand: true }) return;
        var summaries = ting.TingAllInfoMap;
        var candidates = new List<Candidate>();
        foreach (var tile in hand.GetHandCards().Values)
        {
            if (summaries.TryGetValue(tile.Cid, out var all)) candidates.Add(new(tile.Sid, all.MaxMulti, all.MaxMulti, GetSameCardNum(tile.Cid), all.AllCount));
            else if (summaries.Count == 0 && ting.TingListMap.TryGetValue(tile.Cid, out var list))
            {
                var waits = list.BeanCardTingInfo;
                candidates.Add(new(tile.Sid, waits.Sum(wait => wait.RemainCount * wait.Multi), waits.Select(wait => wait.Multi).DefaultIfEmpty().Max(), GetSameCardNum(tile.Cid), waits.Sum(wait => wait.RemainCount)));
            }
        }
        foreach (var other in candidates) hand.GetCardBySid(other.Sid)?.SetTingArrowKind(other.Remain < 1 ? BestChoose.NORMAL_DISABLED : BestChoose.NORMAL);
        // With nothing left to win on, only the rivers count.
        var worthless = summaries.Count == 0 && candidates.All(card => card.Remain == 0);
        if (Best(candidates, worthless, hand.GetLastCard()?.GetCardInfo()?.Sid ?? 0) is not { } best) return;
        TingCard = hand.GetCardBySid(best.Sid);
        TingCard?.SetTingArrowKind(best.Remain < 1 ? BestChoose.TING_DISABLED : BestChoose.TING);
    }

    /// <summary>By worth, then by the best win, then what the others have shown they do not need, then the tile just drawn, then the highest number.</summary>
    static Candidate? Best(List<Candidate> candidates, bool worthless, int drawn) => candidates
        .OrderByDescending(card => worthless ? 0 : card.Score).ThenByDescending(card => worthless ? 0 : card.Multi)
        .ThenByDescending(card => card.InRivers).ThenByDescending(card => !worthless && card.Sid == drawn).ThenByDescending(card => card.Sid)
        .Cast<Candidate?>().FirstOrDefault();
}

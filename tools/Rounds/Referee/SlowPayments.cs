using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.Rounds;

/// <summary>Who owes whom how many base points, payment by payment, as plainly as the rules can be said.</summary>
sealed class SlowPayments(Board board, ISlowJudge judge)
{
    readonly GameRules rules = board.Rules;

    IEnumerable<int> Others(Seat seat) => board.InPlay.Where(other => other != seat.Index);

    public IEnumerable<Transfer> Kong(Seat maker, TableMeld? kong) =>
        kong?.Kind switch
        {
            MeldKind.ExposedKong => [new(kong.From.Index, maker.Index, rules.Family == Family.Guangdong ? 3 : 2)],
            MeldKind.ConcealedKong => Others(maker).Select(other => new Transfer(other, maker.Index, 2)),
            _ => Others(maker).Select(other => new Transfer(other, maker.Index, 1)),
        };

    public IEnumerable<Transfer> FollowedDealer() => Others(board.Dealer).Select(other => new Transfer(0, other, 1));

    /// <summary>A win after which play goes on.</summary>
    public IEnumerable<Transfer> Win(WinningTile win, Seat winner, int total) =>
        win.SelfDrawn
            ? Others(winner).Select(other => new Transfer(other, winner.Index, total))
            : [new(win.From.Index, winner.Index, total)];

    /// <summary>The end of a Guangdong round: the wins, then the horses as the result shows them.</summary>
    /// <param name="kongs">What the kongs of the round have brought.</param>
    public IEnumerable<Transfer> End(WinningTile win, Bean_Desk_RoundItemInfo result, Transfer[] kongs)
    {
        var winners = win.Winners.Select(winner => winner.Seat).ToList();
        var shares = new List<(Seat Winner, Seat Loser, Seat Payer, int Points)>();
        foreach (var (winner, worth) in win.Winners)
        {
            var liable = Liable(win, winner, worth);
            foreach (var loser in board.Seats.Where(seat => seat != winner && !IsSpared(seat, winners)))
                if (win.SelfDrawn || liable is not null || loser == win.From)
                    shares.Add((winner, loser, liable ?? loser, worth.Total));
        }
        foreach (var (winner, _, payer, points) in shares)
            yield return new(payer.Index, winner.Index, points);

        foreach (var (uid, row) in result.HorseInfo)
        foreach (var horse in row.HorseList)
        {
            var owner = board.Seats.First(seat => seat.Uid == uid);
            // A row on the table is shown for each winner; the dealer's and the coin rooms' rows belong to their owners.
            var shared = rules.Horses is { Owners: HorseOwners.Row, DealerOwns: false };
            var hit = board.Seats[Number(horse.Cid) % board.Seats.Count];
            foreach (var (winner, loser, payer, total) in shares.Where(share => !shared || share.Winner == owner))
            {
                var points = rules.Horses.HitPoints > 0 ? rules.Horses.HitPoints : total;
                if (hit == winner && owner != loser && owner != payer)
                    yield return new(payer.Index, owner.Index, points);
                if (hit == loser && owner != winner && rules.Horses.LoserHits)
                    yield return new((payer == loser ? owner : payer).Index, winner.Index, points);
            }
            if (rules.Horses.KongsFollow && winners.Contains(hit) && (!shared || hit == owner))
                foreach (var kong in kongs.Where(kong => kong.To == hit.Index))
                    yield return kong;
        }
    }

    /// <summary>The number by which a horse tile counts, from 0 for the dealer. Flowers bear the numbers 1 to 4 twice.</summary>
    static int Number(int cid) =>
        cid switch
        {
            > 40 => (cid - 41) % 4,
            > 34 => cid - 35,
            > 30 => cid - 31,
            _ => cid % 10 - 1,
        };

    Seat? Liable(WinningTile win, Seat winner, Verdict worth)
    {
        if (win.RobbedKong)
            return rules.RobbedKongContract ? win.From : null;
        if (!win.SelfDrawn)
            return null;
        if (rules.KongBloomContract && win.KongFeeder is not null)
            return win.KongFeeder;
        var claimed = winner.Melds.Where(meld => meld.From != winner).ToList();
        return rules.TwelveTilesContract && board.Seats.Count > 2 && claimed.Count == 4 && worth.PatternValue >= rules.TwelveTilesFrom
            ? claimed[3].From
            : null;
    }

    /// <summary>Whether the player waits on a hand so good that he need not pay for another's.</summary>
    bool IsSpared(Seat seat, List<Seat> winners)
    {
        if (!rules.TenReadyPaysNothing || winners.Contains(seat))
            return false;
        var hand = seat.Holding();
        return Tile.Each(rules.Kinds).Any(cid => ((SlowJudge)judge).Fans(hand, cid, Luck.SelfDrawn)?.Sum(fan => rules.FanValue(fan)) >= 10);
    }

    /// <summary>The end of a Sichuan wall. Kongs are returned as they were paid, so they are left out here.</summary>
    public IEnumerable<(SettlementLine Line, Transfer Due)> EmptyWall()
    {
        var seats = board.Seats.Where(seat => !seat.IsOut).ToList();
        var best = seats.ToDictionary(seat => seat, BestWait);
        var pigs = seats.Where(seat => rules.MissingSuit && HoldsAllSuits(seat)).ToList();
        bool IsReady(Seat seat) => seat.Won.Count > 0 || best[seat] > 0 && !pigs.Contains(seat);

        foreach (var payer in seats)
        foreach (var other in seats.Where(other => other != payer))
        {
            if (pigs.Contains(payer) && !pigs.Contains(other))
                yield return (SettlementLine.ThreeSuits, new(payer.Index, other.Index, 16));
            if (!IsReady(payer) && IsReady(other) && other.Won.Count == 0)
                yield return (SettlementLine.NotReady, new(payer.Index, other.Index, (int)best[other]));
        }
    }

    long BestWait(Seat seat)
    {
        var hand = board.HandOf(seat, seat.MustDiscard ? seat.Drawn : null);
        return Tile.Each(rules.Kinds).Max(cid => Wait(hand, cid));
    }

    /// <summary>What the hand promises for a tile: the win on a discard where there is one, else the self-drawn one.</summary>
    public long Wait(Holding hand, int cid)
    {
        var drawnOnly = board.Wild.Contains(cid) || hand.Concealed.Count(board.Wild.Contains) >= 4 && rules.FanValue(YakuType.SiGuiHu) > 0;
        var onDiscard = drawnOnly ? 0 : judge.Total(hand, cid, Luck.None);
        return onDiscard > 0 ? onDiscard : judge.Total(hand, cid, Luck.SelfDrawn);
    }

    bool HoldsAllSuits(Seat seat) =>
        seat.Hand.Select(piece => piece.Cid)
            .Concat(seat.Melds.Select(meld => meld.Cid))
            .Where(cid => cid < 30 && !board.Wild.Contains(cid))
            .Select(cid => cid / 10)
            .Distinct()
            .Count() == 3;
}

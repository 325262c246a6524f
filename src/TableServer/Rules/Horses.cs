namespace Lumora.TableServer.Rules;

/// <summary>The horse tiles opened after a Guangdong win.</summary>
public static class Horses
{
    /// <summary>
    /// The seat that a horse tile hits, counted from the dealer: suited tiles by rank, winds from east, dragons from red, flowers by the
    /// number on them.
    /// </summary>
    public static int SeatOf(int cid, int players, int dealer) =>
        (
            dealer
            + cid switch
            {
                >= Tile.FirstFlower => (cid - Tile.FirstFlower) % 4,
                >= Tile.Red => cid - Tile.Red,
                >= Tile.East => cid - Tile.East,
                _ => Tile.RankOf(cid) - 1,
            }
        ) % players;

    public static bool Open(GameRules rules, IReadOnlyList<WinFacts> wins)
    {
        var horses = rules.Horses;
        if (horses.Owners == HorseOwners.None || wins.Count == 0)
            return false;
        return wins[0].RobbedKong ? horses.RobbedKongDoubles : wins[0].SelfDrawn || !horses.SelfDrawnOnly;
    }

    /// <summary>At a friend table all winners share one row of tiles, unless the dealer bought it.</summary>
    public static bool SharesRow(GameRules rules) => rules.Horses is { Owners: HorseOwners.Row, DealerOwns: false };

    /// <summary>How many horse tiles each seat owns. A shared row is listed under the first winner.</summary>
    public static IReadOnlyList<(int Owner, int Count)> Rows(GameRules rules, IReadOnlyList<WinFacts> wins, int dealer, int passedWins = 0)
    {
        var horses = rules.Horses;
        var winner = wins[0].Winner;
        var count = horses.Numeric ? 1 : horses.Count + (wins[0].Luck.HasFlag(Luck.AfterKong) ? horses.ExtraAfterKong : 0);
        // Where more than two wins may be passed, the client promises the winner a horse for each.
        var extra = rules.PassedWinLimit > 2 ? Math.Min(passedWins, rules.PassedWinLimit) : 0;
        return horses.Owners switch
        {
            HorseOwners.Seats => [.. Enumerable.Range(0, rules.Seats).Select(seat => (seat, seat == winner ? count + extra : count))],
            HorseOwners.Row when horses.DealerOwns => [(dealer, count)],
            _ => [(winner, count)],
        };
    }

    /// <summary>The horse hits and their extra payments. Tiles that cause no payment are left out.</summary>
    /// <param name="rows">The kinds of the opened tiles by their owner. A shared row is each winner's own.</param>
    /// <param name="kongs">What the kongs of this round have brought; where they follow the horses, each hit pays the winner's again.</param>
    public static List<HorseHit> Hits(
        GameRules rules,
        IReadOnlyDictionary<int, IReadOnlyList<int>> rows,
        IReadOnlyList<WinFacts> wins,
        IReadOnlyList<Share> shares,
        int dealer,
        IReadOnlyList<Transfer> kongs
    )
    {
        var hits = new List<HorseHit>();
        foreach (var (owner, row) in rows)
            for (var i = 0; i < row.Count; i++)
            {
                if (rules.Horses.Numeric)
                {
                    AddNumeric(owner, row[i]);
                    continue;
                }
                var seat = SeatOf(row[i], rules.Seats, dealer);
                var payments = new List<Transfer>();
                var onWinner = wins.Any(win => win.Winner == seat) && (seat == owner || !SharesRow(rules));
                foreach (var share in SharesFor(owner))
                {
                    var points = PointsOf(rules, share, wins);
                    if (seat == share.Winner)
                    {
                        if (owner != share.Loser && owner != share.Payer)
                            payments.Add(new(share.Payer, owner, points));
                    }
                    // A tile on a loser costs its owner as much as that loser, unless another pays for all.
                    else if (rules.Horses.LoserHits && seat == share.Loser && owner != share.Winner)
                        payments.Add(new(share.Payer != share.Loser ? share.Payer : owner, share.Winner, points));
                }
                if (onWinner && rules.Horses.KongsFollow)
                    payments.AddRange(kongs.Where(kong => kong.To == seat));
                if (payments.Count > 0)
                    hits.Add(new(owner, i, row[i], seat, onWinner, payments));
            }
        return hits;

        IEnumerable<Share> SharesFor(int owner) => SharesRow(rules) ? shares.Where(share => share.Winner == owner) : shares;

        void AddNumeric(int owner, int cid)
        {
            var number = Tile.IsSuited(cid) ? Tile.RankOf(cid) : 1;
            hits.Add(
                new(
                    owner,
                    0,
                    cid,
                    owner,
                    true,
                    [.. SharesFor(owner).Select(share => new Transfer(share.Payer, share.Winner, number * PointsOf(rules, share, wins)))]
                )
            );
        }
    }

    static int PointsOf(GameRules rules, Share share, IReadOnlyList<WinFacts> wins)
    {
        var points = rules.Horses.HitPoints > 0 ? rules.Horses.HitPoints : share.Points;
        foreach (var win in wins)
        {
            if (win.Winner != share.Winner)
                continue;
            if (win.RobbedKong && rules.Horses.RobbedKongDoubles)
                points *= 2;
            if (rules.Horses.FirstTurnDoubles && (win.Luck & (Luck.Heaven | Luck.Earth)) != 0)
                points *= 2;
        }
        return points;
    }
}

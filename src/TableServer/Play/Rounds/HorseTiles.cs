/*
 * Turns over the horse tiles after a win and writes them into the round's result. Open deals the
 * tiles into rows keyed by the owner's seat index; the caller has the rules work out the hits from
 * those rows, and Show then needs the same rows together with the hits. Show also raises the
 * players' horse tallies, so it must run once per round.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The horse tiles that are turned over after a Guangdong win.</summary>
sealed class HorseTiles(Room room, Board board)
{
    readonly GameRules rules = board.Rules;
    readonly List<Seat> seats = board.Seats;

    /// <summary>The kinds of the opened tiles, by the seat that owns the row.</summary>
    public Dictionary<int, IReadOnlyList<int>> Open(WinFacts[] wins)
    {
        Piece[] tiles;
        if (rules.Horses.FromWall)
            tiles = board.Wall.Rest.ToArray();
        else
        {
            // These tiles do not depend on what is left in the wall, so a row can hold a kind
            // whose copies are already on the table.
            tiles = [.. Wall.Tiles(rules)];
            room.Chance.Shuffle(tiles);
        }
        var rows = new Dictionary<int, IReadOnlyList<int>>();
        // Rows are cut one after another from the same tiles: counts of 2 and 2 take positions 0-1
        // and 2-3. With only 3 tiles the second row gets one, and a row that would be empty is
        // left out.
        var next = 0;
        foreach (var (owner, count) in Rules.Horses.Rows(rules, wins, board.Dealer.Index, seats[wins[0].Winner].PassedWins))
        {
            var row = tiles.Skip(next).Take(count).Select(tile => tile.Cid).ToArray();
            next += row.Length;
            if (row.Length > 0)
                rows[owner] = row;
        }
        // The winners then refer to the same row, found under the first winner, instead of each
        // getting tiles of his own.
        if (Rules.Horses.SharesRow(rules) && rows.TryGetValue(wins[0].Winner, out var shared))
            foreach (var win in wins)
                rows[win.Winner] = shared;
        return rows;
    }

    /// <summary>Adds the horses and what they have paid to the result.</summary>
    public void Show(Bean_Desk_RoundItemInfo item, Dictionary<int, IReadOnlyList<int>> rows, List<HorseHit> hits)
    {
        foreach (var (owner, row) in rows)
        {
            var info = new Bean_Desk_HorseInfo();
            for (var i = 0; i < row.Count; i++)
            {
                // A hit that is not on a winner leaves the tile unmarked here, though its payments
                // are still listed below.
                var onWinner = hits.Exists(hit => hit.Owner == owner && hit.Index == i && hit.OnWinner);
                // Tiles past the regular number count as extra: with a count of 2, indexes 0 and 1
                // are normal and 2 is extra. With a count of 0 the first tile is still normal.
                info.HorseList.Add(
                    new Bean_Desk_HorseItemInfo
                    {
                        Cid = row[i],
                        Hit = onWinner ? 1 : 0,
                        Reason = i >= Math.Max(1, rules.Horses.Count) ? HorseAddType.HtwoExtra : HorseAddType.Hnormal,
                    }
                );
                if (onWinner)
                    seats[owner].Player.Tally.Horses++;
            }
            item.HorseInfo[seats[owner].Uid] = info;
        }
        foreach (var hit in hits)
        foreach (var seat in seats)
        {
            // A hit can hold several payments; a seat they do not concern, or for which they
            // cancel out, gets no entry.
            var net = hit.Payments.Sum(payment => payment.PointsFor(seat.Index));
            if (net == 0)
                continue;
            item.ResultList[seat.Index]
                .OpenHorseResult.Add(
                    new Bean_Desk_HorseWinInfo
                    {
                        SourceUid = seats[hit.Owner].Uid,
                        TargetUid = seats[hit.Seat].Uid,
                        Cid = hit.Cid,
                        Multi = net,
                        Win = hit.OnWinner,
                    }
                );
        }
        // Only the first hit is read. A suited tile of rank 7 gives a count of 7, an unsuited one
        // gives 1.
        if (!rules.Horses.Numeric || hits.Count == 0)
            return;
        // With a numeric horse, the tile's rank is the number of hits. The client expects it in every entry.
        foreach (var entry in item.ResultList)
            entry.NumbericHorseWinInfo = new()
            {
                Winner = seats[hits[0].Owner].Uid,
                Cid = hits[0].Cid,
                Count = Tile.IsSuited(hits[0].Cid) ? Tile.RankOf(hits[0].Cid) : 1,
            };
    }
}

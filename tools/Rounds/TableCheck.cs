using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;

namespace Lumora.Rounds;

/// <summary>Checks a table's invariants after every step: each tile is in one place, and each hand has the right size.</summary>
static class TableCheck
{
    public static void Check(Round round)
    {
        if (!round.IsDealt || round.IsOver)
            return;
        var seen = new HashSet<int>();
        foreach (var piece in round.Gathered)
            if (!seen.Add(piece.Sid))
                throw new BrokenRule($"tile {piece.Sid} lies in two places");
        if (seen.Count != round.WallSize)
            throw new BrokenRule($"{round.WallSize - seen.Count} tiles are nowhere");

        var full = 0;
        foreach (var seat in round.Seats)
        {
            var size = seat.Hand.Count + 3 * seat.Melds.Count;
            if (size == 14)
                full++;
            else if (size != 13)
                throw new BrokenRule($"seat {seat.Index} holds {size} tiles");
            if (size == 14 && seat != round.Turn)
                throw new BrokenRule($"seat {seat.Index} holds a tile too many out of turn");
            foreach (var meld in seat.Melds)
            {
                var cids = meld.Tiles.Select(tile => tile.Piece.Cid).Order().ToArray();
                var isRow = cids.Length == 3 && cids[0] + 1 == cids[1] && cids[1] + 1 == cids[2];
                if (meld.Kind == MeldKind.Chow ? !isRow : cids.Distinct().Count() != 1 || cids.Length != (meld.ForRules.IsKong ? 4 : 3))
                    throw new BrokenRule($"seat {seat.Index} has laid {string.Join(' ', cids)} as {meld.Kind}");
            }
        }
        if (full > 1)
            throw new BrokenRule($"{full} players hold a tile too many");
    }
}

namespace Lumora.TableServer.Play;

/// <summary>The wins of a round so far.</summary>
sealed class Wins
{
    readonly List<WinningTile> all = [];
    readonly List<Seat> winners = [];

    /// <summary>Who has won, in the order of their first wins.</summary>
    public IReadOnlyList<Seat> Winners => winners;
    public WinningTile? Last => all.LastOrDefault();

    public EndType EndType =>
        Last is null ? EndType.WallEmpty
        : Last.SelfDrawn ? EndType.SelfDrawn
        : EndType.OnDiscard;

    public void Add(WinningTile win)
    {
        all.Add(win);
        foreach (var (seat, _) in win.Winners)
            if (!winners.Contains(seat))
                winners.Add(seat);
    }

    /// <summary>The player's place among the winners, from 1.</summary>
    public int PlaceOf(Seat winner) => winners.IndexOf(winner) + 1;

    /// <summary>Adds the wins to what the summary of a friend match counts.</summary>
    public void CountForSummary()
    {
        foreach (var win in all)
        foreach (var (seat, _) in win.Winners)
        {
            if (win.SelfDrawn)
                seat.Player.Tally.SelfDrawn++;
            else if (win.RobbedKong)
                seat.Player.Tally.RobbedKong++;
            else
                seat.Player.Tally.OnDiscard++;
            if (!win.SelfDrawn)
                win.From.Player.Tally.Fed++;
        }
    }
}

using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Sends tips that explain why a player could not win on a tile. The client holds the texts.</summary>
sealed partial class Round
{
    enum Tip
    {
        DrawnWinsOnly = 1,
        ChickenDrawnOnly = 2,
        PassedAWin = 4,
        NoRobbing = 5,
        WinCapped = 6,
        RobbedKongHasNoHorses = 7,
        LoneWildWaitsForWild = 9,
        WildIsAKong = 10,
        WildIsNobodys = 11,
        ValueTooLow = 12,
    }

    readonly HashSet<(Seat, Tip)> told = [];

    /// <summary>Sends each tip at most once a round.</summary>
    void Explain(Seat seat, Tip tip)
    {
        if (!seat.Player.IsRobot && told.Add((seat, tip)))
            room.Tell(seat.Player, new() { PushHomeTips = new() { TipId = (int)tip } });
    }

    /// <summary>Explains why no win was offered for a tile that completes the hand.</summary>
    void ExplainMissedWin(Seat seat, Claimable tile)
    {
        if (seat.Player.IsRobot || judge.Judge(seat.Holding(), tile.Piece.Cid, Luck.SelfDrawn) is null)
            return;
        if (seat.WinsBlocked)
            Explain(seat, Tip.PassedAWin);
        else if (tile.RobbedFrom is not null)
            Explain(seat, Tip.NoRobbing);
        else if (rules.LowestDiscardWin > 0)
            Explain(seat, Tip.ValueTooLow);
        else if (rules.DiscardWins == DiscardWins.NotChicken)
            Explain(seat, Tip.ChickenDrawnOnly);
        else if (rules.DiscardWins == DiscardWins.No)
            Explain(seat, Tip.DrawnWinsOnly);
    }

    void ExplainWild(Seat seat, Piece drawn)
    {
        if (rules.Family != Family.Crazy || !wild.Contains(drawn.Cid))
            return;
        Explain(seat, seat.Hand.Count == 2 ? Tip.LoneWildWaitsForWild : Tip.WildIsAKong);
    }
}

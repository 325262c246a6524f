namespace Lumora.TableServer.Rules;

/// <summary>A player's state when the wall runs out in a blood or crazy round.</summary>
/// <param name="BestWait">The highest value the hand could win, without situational bonuses; 0 when it is not ready.</param>
/// <param name="IsPig">Still holds all three suits.</param>
public readonly record struct LastStand(int Seat, bool HasWon, int BestWait, bool IsPig)
{
    /// <summary>A player who has won always counts as ready.</summary>
    public bool IsReady => HasWon || BestWait > 0 && !IsPig;
}

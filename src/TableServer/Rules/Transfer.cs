namespace Lumora.TableServer.Rules;

/// <summary>A payment between seats in multiples of the base point.</summary>
public readonly record struct Transfer(int From, int To, int Points)
{
    /// <summary>What the seat receives, below zero if it pays.</summary>
    public int PointsFor(int seat) =>
        seat == To ? Points
        : seat == From ? -Points
        : 0;
}

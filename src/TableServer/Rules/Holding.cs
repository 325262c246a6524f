namespace Lumora.TableServer.Rules;

/// <summary>One player's hand as the rules see it: concealed tiles by kind without the winning tile, and melds.</summary>
/// <param name="MissingSuit">1 characters, 2 dots, 3 bamboo, 0 none.</param>
/// <param name="SetAside">Red dragons or flowers that lie aside and were replaced.</param>
public sealed record Holding(IReadOnlyList<int> Concealed, IReadOnlyList<Meld> Melds, int MissingSuit = 0, int SetAside = 0)
{
    /// <summary>Wild tiles discarded as kongs.</summary>
    public int WildKongs { get; init; }

    /// <summary>Wins passed in this round, where passing them doubles the next.</summary>
    public int PassedWins { get; init; }

    /// <summary>How often the dealer has kept the deal; 0 for everybody else.</summary>
    public int KeptDeals { get; init; }

    /// <summary>Ready since the deal, and every discard since was the drawn tile.</summary>
    public bool ReadySinceDeal { get; init; }

    /// <summary>The kinds of which all copies but one lie open on the table.</summary>
    public ulong LastCopies { get; init; }

    /// <summary>What an open hand multiplies wins by; 1 for a closed one.</summary>
    public int OpenHand { get; init; } = 1;
}

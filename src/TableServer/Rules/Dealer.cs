namespace Lumora.TableServer.Rules;

/// <summary>Who deals next.</summary>
public static class Dealer
{
    /// <param name="winners">In the order they won; empty for a drawn round.</param>
    /// <param name="discarder">The seat that discarded the winning tile; -1 for a self-drawn win.</param>
    public static int Next(GameRules rules, int dealer, IReadOnlyList<int> winners, int discarder)
    {
        if (winners.Count == 0)
            return dealer;
        if (rules.Family != Family.Guangdong)
            return winners[0];
        if (rules.DealPasses)
            return winners.Contains(dealer) ? dealer : (dealer + 1) % rules.Seats;
        return winners.Count == 1 || discarder < 0 ? winners[0] : discarder;
    }
}

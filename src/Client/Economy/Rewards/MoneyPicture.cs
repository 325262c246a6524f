namespace Lumora.Client.Economy;

/// <summary>
/// The picture of an amount of money, so that a larger amount is seen at a glance: what holds the money tells its power of ten, and the
/// number of these holders tells its first digits. 20,000 coins are two stacks, 300,000 three bags.
/// </summary>
public static class MoneyPicture
{
    /// <summary>The multiples of what one holder stands for from which there is one more of them.</summary>
    static readonly double[] Steps = [1, 1.5, 2, 3, 5, 8];

    /// <summary>For each currency the amount that the first holder stands for; each of the others stands for ten times the one before.</summary>
    static readonly Dictionary<RewardType, (long First, string[] Holders)> Currencies = new()
    {
        [RewardType.Coin] = (100, ["coin-one", "coin-few", "coin-ingot", "coin-bag", "coin-chest", "coin-treasure", "coin-cart"]),
        [RewardType.Bean] = (100_000, ["bean-few", "bean-pod", "bean-dish", "bean-bag", "bean-crate", "bean-treasure"]),
        [RewardType.Diamond] = (1, ["diamond-one", "diamond-dish", "diamond-chest", "diamond-treasure"]),
        [RewardType.Ticket] = (1, ["premium-one", "premium-pendant", "premium-bag", "premium-chest", "premium-tree"]),
    };

    /// <summary>The sprite for an amount; null for what is not money.</summary>
    public static string? Of(RewardType currency, long amount)
    {
        if (!Currencies.TryGetValue(currency, out var row))
            return null;
        var (unit, size) = (row.First, 0);
        while (amount / 10 >= unit && size < row.Holders.Length - 1)
            (unit, size) = (unit * 10, size + 1);
        var pieces = Math.Max(1, Steps.Count(step => amount >= unit * step));
        return $"heap-{pieces}/{row.Holders[size]}";
    }

    public static string OfCoins(long amount) => Of(RewardType.Coin, amount)!;

    public static string OfBeans(long amount) => Of(RewardType.Bean, amount)!;

    public static string OfDiamonds(long amount) => Of(RewardType.Diamond, amount)!;
}

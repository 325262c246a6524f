namespace Lumora.Client.Economy;

/// <summary>
/// The picture of an amount of money, which tells at a glance how much it is: a kind of container for each power of ten, as often as the
/// amount has it. 20,000 coins are two ingots, 300,000 three bags.
/// </summary>
public static class MoneyPicture
{
    /// <summary>How many containers a heap may have. Half of one is a smaller one.</summary>
    static readonly double[] Counts = [1, 1.5, 2, 3, 5, 8];

    /// <summary>Each currency's containers, with what the first one holds. Each of the others holds ten times as much as the one before.</summary>
    static readonly Dictionary<RewardType, (long First, string[] Containers)> Currencies = new()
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
        var held = row.First;
        var kind = 0;
        while (amount / 10 >= held && kind < row.Containers.Length - 1)
        {
            held *= 10;
            kind++;
        }
        var count = Counts.LastOrDefault(count => amount >= held * count, Counts[0]);
        return $"heap-{count}/{row.Containers[kind]}";
    }

    public static string OfCoins(long amount) => Of(RewardType.Coin, amount)!;

    public static string OfBeans(long amount) => Of(RewardType.Bean, amount)!;

    public static string OfDiamonds(long amount) => Of(RewardType.Diamond, amount)!;
}

namespace Lumora.Client.Table;

/// <summary>Divides what a round's end really paid among its score lines, when a cap or a bankruptcy cut the payment.</summary>
static class FlowShares
{
    /// <summary>Scales the capped lines down in proportion, in whole coins, so that all lines add up exactly to the amount paid.</summary>
    /// <param name="due">What each line would bring without the cut.</param>
    /// <param name="paid">What they brought together.</param>
    public static long[] Of(IReadOnlyList<long> due, long paid)
    {
        var shares = due.ToArray();
        var missing = paid - due.Sum();
        // If the player received less, scale the gains; if the player paid less, scale the losses.
        var cut = Enumerable.Range(0, due.Count).Where(i => Math.Sign(due[i]) == -Math.Sign(missing)).ToList();
        if (cut.Count == 0)
            cut.AddRange(Enumerable.Range(0, due.Count));
        var weight = cut.Sum(i => Math.Abs(due[i]));
        foreach (var i in cut)
        {
            var part = weight == 0 ? missing : (long)((Int128)missing * Math.Abs(due[i]) / weight);
            shares[i] += part;
            missing -= part;
            weight -= Math.Abs(due[i]);
        }
        return shares;
    }
}

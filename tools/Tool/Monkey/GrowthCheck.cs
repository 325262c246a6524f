using Lumora.Engine;

namespace Lumora.Tool.Monkey;

/// <summary>Measures what the game holds each time the player is back in the lobby; in a long run nothing may grow.</summary>
sealed class GrowthCheck(Action<Fault> tell)
{
    /// <summary>The first visits fill caches.</summary>
    const int Ignored = 5;
    const int Fewest = 20;
    const double MostGrowth = 1.3;

    readonly List<double> objects = [],
        megabytes = [];

    public void Measure(RecordedClient client)
    {
        objects.Add(client.See(() => Stage.Current.ObjectCount));
        megabytes.Add(GC.GetTotalMemory(forceFullCollection: true) / 1e6);
        if (objects.Count < Fewest)
            return;
        Compare("the number of objects grows", objects);
        Compare("memory grows", megabytes);
    }

    void Compare(string fault, List<double> figures)
    {
        var part = (figures.Count - Ignored) / 3;
        var (early, late) = (figures.Skip(Ignored).Take(part).Max(), figures.TakeLast(part).Min());
        if (late > early * MostGrowth)
            tell(new(fault, FormattableString.Invariant($"from {early:0} to {late:0}")));
    }
}

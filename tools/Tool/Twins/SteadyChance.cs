namespace Lumora.Tool.Twins;

/// <summary>
/// Answers the same question always alike, whatever was asked before. With an ordinary seed, one answer more or less would change all
/// that follows, and two runs could not be compared.
/// </summary>
/// <param name="now">The time; only questions at the same moment get different answers.</param>
sealed class SteadyChance(Func<long> now) : Random
{
    readonly Dictionary<(long, long), int> asked = [];
    long moment;

    public override int Next() => Next(int.MaxValue);

    public override int Next(int maxValue) => Next(0, maxValue);

    public override int Next(int minValue, int maxValue) =>
        maxValue <= minValue ? minValue : (int)(minValue + Answer(minValue, maxValue) % ((long)maxValue - minValue));

    public override long NextInt64(long minValue, long maxValue) => minValue + Answer(minValue, maxValue) % (maxValue - minValue);

    public override double NextDouble() => Answer(0, 1) / (double)uint.MaxValue;

    public override float NextSingle() => (float)Math.Min(NextDouble(), 0.9999);

    protected override double Sample() => NextDouble();

    long Answer(long from, long to)
    {
        if (moment != now())
            asked.Clear();
        moment = now();
        var count = asked[(from, to)] = asked.GetValueOrDefault((from, to)) + 1;
        // A common way to scatter bits.
        var bits = (ulong)(from * 31 + to * 17 + count) * 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        return (long)(bits >> 33);
    }
}

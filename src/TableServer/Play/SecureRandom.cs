/*
 * Feeds the overridden methods of Random from the system's cryptographic generator, with Next()
 * and NextDouble() going through Next(int).
 */
using System.Security.Cryptography;

namespace Lumora.TableServer.Play;

/// <summary>A cryptographic random source, so that nobody can predict a shuffled wall.</summary>
public sealed class SecureRandom : Random
{
    public override int Next() => Next(int.MaxValue);

    /// <summary>
    /// A bound of 1 or less gives 0, where GetInt32 would throw for 0 and below.
    /// </summary>
    public override int Next(int maxValue) => maxValue <= 1 ? 0 : RandomNumberGenerator.GetInt32(maxValue);

    public override int Next(int minValue, int maxValue) =>
        maxValue <= minValue ? minValue : RandomNumberGenerator.GetInt32(minValue, maxValue);

    /// <summary>
    /// Gives multiples of 2^-30, so the largest result is 1 - 2^-30 and never 1.
    /// </summary>
    public override double NextDouble() => Next(1 << 30) / (double)(1 << 30);

    public override void NextBytes(Span<byte> buffer) => RandomNumberGenerator.Fill(buffer);

    protected override double Sample() => NextDouble();
}

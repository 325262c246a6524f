/*
 * Supplies the easing curves that tweens and sequences apply to elapsed time; apart from rounding,
 * each starts at 0 and ends at 1.
 */
namespace Lumora.Engine;

public static class Eases
{
    public static readonly Ease Linear = t => t;
    public static readonly Ease InQuad = t => t * t;
    public static readonly Ease OutQuad = t => t * (2 - t);
    public static readonly Ease InOutQuad = t => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    public static readonly Ease InOutCubic = t => t < 0.5f ? 4 * t * t * t : 1 - 4 * MathF.Pow(1 - t, 3);
    public static readonly Ease OutQuart = t => 1 - MathF.Pow(1 - t, 4);
    public static readonly Ease InSine = t => 1 - MathF.Cos(t * MathF.PI / 2);
    public static readonly Ease OutSine = t => MathF.Sin(t * MathF.PI / 2);
    public static readonly Ease InOutSine = t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static readonly Ease OutCirc = t => MathF.Sqrt(1 - (t - 1) * (t - 1));
    /// <summary>
    /// Overshoots before settling: at t = 0.5 it already gives about 1.09.
    /// </summary>
    public static readonly Ease OutBack = t => 1 + 2.70158f * MathF.Pow(t - 1, 3) + 1.70158f * MathF.Pow(t - 1, 2);
    public static readonly Ease InOutBounce = t => t < 0.5f ? (1 - Bounce(1 - 2 * t)) / 2 : (1 + Bounce(2 * t - 1)) / 2;
    /// <summary>
    /// Must stay below OutQuad: static fields initialize in textual order, so it would otherwise be
    /// null.
    /// </summary>
    public static readonly Ease Default = OutQuad;

    static float Bounce(float t)
    {
        const float n = 7.5625f,
            d = 2.75f;
        if (t < 1 / d)
            return n * t * t;
        // The assignment shifts t before the second factor reads it, which squares the shifted
        // value: 0.5 becomes about -0.045 and yields 0.766.
        if (t < 2 / d)
            return n * (t -= 1.5f / d) * t + 0.75f;
        if (t < 2.5f / d)
            return n * (t -= 2.25f / d) * t + 0.9375f;
        return n * (t -= 2.625f / d) * t + 0.984375f;
    }
}

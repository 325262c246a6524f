/*
 * Computes two 512-pixel grey pictures from formulas alone, so each run gives the same result.
 * Wood and Felt pass Draw a brightness function of u and v, mixed from layers of Noise. Noise in
 * turn blends lattice values that Chance hashes from whole coordinates and a seed.
 */
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The grain of the table's materials, made of noise that repeats without a seam.</summary>
static class Grain
{
    /// <summary>Rosewood: long streaks along u, rings bent by slow noise. The shaders give it its colour.</summary>
    public static SKBitmap Wood() =>
        Draw(
            (u, v) =>
            {
                // Seven whole rings fit into v, so the sine meets itself at the seam; the noise
                // shifts them by at most 1.3 rings.
                float ring = .5f + .5f * MathF.Sin((v * 7 + Noise(u * 2, v * 4, 2, 4, 1) * 1.3f) * MathF.Tau);
                float fine = Noise(u * 6, v * 120, 6, 120, 2) * .55f + Noise(u * 14, v * 256, 14, 256, 3) * .45f;
                return .10f + .20f * ring + .50f * fine + .20f * Noise(u * 3, v * 3, 3, 3, 9);
            }
        );

    /// <summary>Felt: short fibres that cross.</summary>
    public static SKBitmap Felt() =>
        Draw(
            (u, v) =>
            {
                float t =
                    .30f * Noise(u * 230, v * 60, 230, 60, 1)
                    + .30f * Noise(u * 60, v * 230, 60, 230, 2)
                    + .25f * Noise(u * 256, v * 256, 256, 256, 3)
                    + .15f * Noise(u * 6, v * 6, 6, 6, 4);
                // Raises the contrast about the middle: .7 becomes .8, and .1 becomes -.1, which
                // Draw clamps to 0.
                return (t - .5f) * 1.5f + .5f;
            }
        );

    static float Chance(int x, int y, int seed)
    {
        uint h = (uint)(x * 374761393 + y * 668265263 + seed * 974634777);
        h = (h ^ (h >> 13)) * 1274126177;
        return ((h ^ (h >> 16)) & 0xffff) / 65535f;
    }

    /// <summary>
    /// Seamless only if the caller scales u and v by the same whole number as the period: at x =
    /// 5.5 with period 6, the corners are 5 and 6 % 6 = 0.
    /// </summary>
    static float Noise(float x, float y, int periodX, int periodY, int seed)
    {
        int left = (int)MathF.Floor(x),
            top = (int)MathF.Floor(y);
        float fx = x - left,
            fy = y - top;
        fx = fx * fx * (3 - 2 * fx);
        fy = fy * fy * (3 - 2 * fy);
        float At(int dx, int dy) => Chance((left + dx) % periodX, (top + dy) % periodY, seed);
        return float.Lerp(float.Lerp(At(0, 0), At(1, 0), fx), float.Lerp(At(0, 1), At(1, 1), fx), fy);
    }

    static unsafe SKBitmap Draw(Func<float, float, float> brightness)
    {
        const int size = 512;
        SKBitmap bitmap = TableArt.NewGreyBitmap(size, size);
        var pixels = (byte*)bitmap.GetPixels();
        // Rows run in parallel, so the brightness function must not change shared state.
        Parallel.For(
            0,
            size,
            y =>
            {
                for (int x = 0; x < size; x++)
                    pixels[y * size + x] = (byte)(Math.Clamp(brightness((x + .5f) / size, (y + .5f) / size), 0, 1) * 255);
            }
        );
        return bitmap;
    }
}

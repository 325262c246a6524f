using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Effects;

/// <summary>
/// Draws what is expensive to make (blurred letters, gilded flowers) from bitmaps in the sprites' cache. Each is rendered at its resting
/// size and stretched while it animates.
/// </summary>
sealed class EffectCache(RasterCache rasters)
{
    const int MostDrawings = 24;
    readonly Dictionary<EffectKey, (Drawing Drawing, List<Raster> Rasters)> known = [];
    readonly SKPaint paint = new();

    /// <param name="half">Half the width and height of the drawing, in its own units.</param>
    /// <param name="rest">The scale at rest: canvas units per drawing unit.</param>
    /// <param name="now">The current scale.</param>
    /// <param name="draw">Makes the drawing when it is not cached.</param>
    public void Draw(SKCanvas canvas, in EffectKey key, SKSize half, float rest, float now, float opacity, Action<SKCanvas, EffectKey> draw)
    {
        if (opacity <= 0 || now <= 0)
            return;
        if (!known.TryGetValue(key, out var cached))
        {
            if (known.Count >= MostDrawings)
                known.Clear();
            known[key] = cached = (Record(key, half, draw), []);
        }
        SKMatrix matrix = canvas.TotalMatrix;
        // Rounded, so that a drawing that turns or slowly grows does not need a new bitmap in every frame.
        float pixels = MathF.Round(rest * MathF.Sqrt(matrix.ScaleX * matrix.ScaleX + matrix.SkewY * matrix.SkewY), 2);
        SKImage image = rasters.Get(cached.Rasters, cached.Drawing, Length(half.Width), Length(half.Height)).Image;
        paint.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(opacity, 0, 1) * 255));
        // Mipmaps are expensive, so they are used only when the image is drawn clearly smaller.
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, now < rest * .8f ? SKMipmapMode.Linear : SKMipmapMode.None);
        canvas.DrawImage(image, new SKRect(-half.Width * now, -half.Height * now, half.Width * now, half.Height * now), sampling, paint);

        int Length(float halfLength) => Math.Max(1, (int)MathF.Ceiling(halfLength * 2 * pixels));
    }

    static Drawing Record(EffectKey key, SKSize half, Action<SKCanvas, EffectKey> draw) =>
        Drawing.Record(
            new(half.Width * 2, half.Height * 2),
            canvas =>
            {
                canvas.Translate(half.Width, half.Height);
                draw(canvas, key);
            }
        );
}

using SkiaSharp;

namespace Lumora.Engine.Effects;

/// <summary>The cache key of a stamp.</summary>
readonly record struct StampName(string Kind, string Text = "", string Style = "", float Gap = 0);

/// <summary>
/// Caches drawings that are expensive to make (blurred letters, gilded flowers) as images. Each is rendered at its resting size and
/// stretched while it animates.
/// </summary>
sealed class Stamps
{
    const int Most = 24;
    readonly Dictionary<(StampName Name, int Size), SKImage> images = [];
    readonly SKPaint paint = new();

    /// <param name="half">Half the width and height of the drawing, in its own units.</param>
    /// <param name="rest">The scale at rest: canvas units per drawing unit.</param>
    /// <param name="now">The current scale.</param>
    public void Draw(SKCanvas canvas, in StampName name, SKSize half, float rest, float now, float light, Action<SKCanvas, StampName> draw)
    {
        if (light <= 0 || now <= 0)
            return;
        SKMatrix matrix = canvas.TotalMatrix;
        float pixels = rest * MathF.Sqrt(matrix.ScaleX * matrix.ScaleX + matrix.SkewY * matrix.SkewY);
        int size = (int)MathF.Ceiling(pixels * 100);
        if (!images.TryGetValue((name, size), out SKImage? image))
        {
            if (images.Count >= Most)
                Clear();
            images[(name, size)] = image = Make(name, half, pixels, draw);
        }
        paint.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(light, 0, 1) * 255));
        // Mipmaps are expensive, so they are used only when the image is drawn clearly smaller.
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, now < rest * .8f ? SKMipmapMode.Linear : SKMipmapMode.None);
        canvas.DrawImage(image, new SKRect(-half.Width * now, -half.Height * now, half.Width * now, half.Height * now), sampling, paint);
    }

    static SKImage Make(in StampName name, SKSize half, float pixels, Action<SKCanvas, StampName> draw)
    {
        var info = new SKImageInfo(
            (int)MathF.Ceiling(half.Width * 2 * pixels),
            (int)MathF.Ceiling(half.Height * 2 * pixels),
            SKColorType.Rgba8888,
            SKAlphaType.Premul
        );
        using var surface = SKSurface.Create(info);
        SKCanvas canvas = surface.Canvas;
        canvas.Scale(info.Width / (half.Width * 2), info.Height / (half.Height * 2));
        canvas.Translate(half.Width, half.Height);
        draw(canvas, name);
        return surface.Snapshot();
    }

    void Clear()
    {
        foreach (SKImage image in images.Values)
            image.Dispose();
        images.Clear();
    }
}

using System.Numerics;
using Lumora.Engine;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Lets the last picture of a scene fade out over the next scene, which plays on below it.</summary>
sealed class SceneFade : IDisposable
{
    const float Duration = .3f;

    /// <summary>The scene's first frames may take long; the fade must not be over with one of them.</summary>
    const float LongestStep = 1 / 30f;

    readonly SKPaint paint = new();
    SKImage? last;
    float time;

    public bool HasPicture => last != null;

    /// <summary>The next scene is on the screen, and the last picture still over it.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Takes over the picture that is on the screen while the next scene loads.</summary>
    public void Keep(SKImage? picture)
    {
        Clear();
        last = picture;
    }

    public void Start()
    {
        IsRunning = HasPicture;
        time = 0;
    }

    public void Advance(float seconds)
    {
        if (!IsRunning)
            return;
        time += MathF.Min(seconds, LongestStep);
        if (time >= Duration)
            Clear();
    }

    public void Draw(SKCanvas canvas, Vector2 size)
    {
        if (!IsRunning)
            return;
        paint.Color = SKColors.White.WithAlpha((byte)(255 * (1 - Eases.OutQuad(time / Duration))));
        canvas.DrawImage(last, new SKRect(0, 0, size.X, size.Y), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    public void Clear()
    {
        last?.Dispose();
        last = null;
        IsRunning = false;
    }

    public void Dispose()
    {
        Clear();
        paint.Dispose();
    }
}

using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>A vector picture with its nine-slice margins. The body is the visible shape; the pad is the extra room for its shadow.</summary>
sealed class Drawing(SKPicture picture, SKSize whole, Margins pad = default, Margins slice = default, Margins inside = default)
{
    public readonly SKPicture Picture = picture;
    public readonly Margins Pad = pad,
        Slice = slice,
        Inside = inside;
    public readonly SKSize Whole = whole;
    public readonly SKSize Size = new(whole.Width - pad.Left - pad.Right, whole.Height - pad.Top - pad.Bottom);

    /// <summary>One frame of a light effect: shown for an instant and cheap to draw.</summary>
    public bool IsEffectFrame { get; private set; }

    public Drawing AsEffectFrame()
    {
        IsEffectFrame = true;
        return this;
    }

    /// <summary>Where the whole picture lies when its body fills the box.</summary>
    public SKRect Outer(SKRect body)
    {
        if (!Slice.IsEmpty)
            return Pad.Grow(body);
        float x = body.Width / Size.Width,
            y = body.Height / Size.Height;
        return new(body.Left - Pad.Left * x, body.Top - Pad.Top * y, body.Right + Pad.Right * x, body.Bottom + Pad.Bottom * y);
    }

    /// <summary>Draws at any size without a cached bitmap, for pictures nested in other pictures.</summary>
    public void Draw(SKCanvas canvas, SKRect body)
    {
        var outer = Outer(body);
        if (Slice.IsEmpty)
        {
            Part(canvas, new(0, 0, Whole.Width, Whole.Height), outer);
            return;
        }
        float narrow = MathF.Min(1, outer.Width / (Slice.Left + Slice.Right)),
            flat = MathF.Min(1, outer.Height / (Slice.Top + Slice.Bottom));
        ReadOnlySpan<float> fromX = [0, Slice.Left, Whole.Width - Slice.Right, Whole.Width],
            fromY = [0, Slice.Top, Whole.Height - Slice.Bottom, Whole.Height];
        ReadOnlySpan<float> toX = [outer.Left, outer.Left + Slice.Left * narrow, outer.Right - Slice.Right * narrow, outer.Right];
        ReadOnlySpan<float> toY = [outer.Top, outer.Top + Slice.Top * flat, outer.Bottom - Slice.Bottom * flat, outer.Bottom];
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
            Part(
                canvas,
                new(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]),
                new(toX[column], toY[row], toX[column + 1], toY[row + 1])
            );
    }

    /// <summary>Draws the whole picture, pad included, without a cached bitmap. The paint may carry alpha and a colour filter.</summary>
    public void DrawWhole(SKCanvas canvas, SKRect outer, SKPaint? paint)
    {
        var layered = paint != null && (paint.Color.Alpha < 255 || paint.ColorFilter != null);
        if (layered)
            canvas.SaveLayer(outer, paint);
        Part(canvas, SKRect.Create(Whole), outer);
        if (layered)
            canvas.Restore();
    }

    void Part(SKCanvas canvas, SKRect from, SKRect to)
    {
        if (from.Width <= 0 || from.Height <= 0 || to.Width <= 0 || to.Height <= 0)
            return;
        float x = to.Width / from.Width,
            y = to.Height / from.Height;
        canvas.Save();
        canvas.ClipRect(to, antialias: false); // each pixel belongs to one part, so no seam shows
        canvas.Translate(to.Left - from.Left * x, to.Top - from.Top * y);
        canvas.Scale(x, y);
        canvas.DrawPicture(Picture);
        canvas.Restore();
    }

    /// <summary>Records an action's drawing commands in a box of that size, pad included.</summary>
    public static Drawing Record(
        SKSize whole,
        Action<SKCanvas> draw,
        Margins pad = default,
        Margins slice = default,
        Margins inside = default
    )
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(SKRect.Create(whole)));
        return new(recorder.EndRecording(), whole, pad, slice, inside);
    }

    /// <summary>A drawing of a picture that knows its own size.</summary>
    public static Drawing Of(SKPicture picture, Margins pad = default, Margins slice = default, Margins inside = default) =>
        new(picture, picture.CullRect.Size, pad, slice, inside);
}

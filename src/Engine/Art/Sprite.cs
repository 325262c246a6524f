using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// A named picture. It is loaded on first use and drawn from a bitmap cached for the screen's scale, so blurs and outlines are rendered
/// once and an unchanged frame allocates nothing.
/// </summary>
public sealed class Sprite
{
    /// <summary>The area up to which a frame of an effect gets a bitmap, in design units: the lights round buttons and tiles.</summary>
    const float LargestCachedFrame = 160 * 160;

    /// <summary>The longest side of a bitmap, in pixels; a larger sprite is stretched.</summary>
    const int LongestSide = 4096;

    readonly ArtLibrary library;
    readonly List<Raster> rasters = new(1);
    Lazy<Drawing> drawing;

    internal Sprite(ArtLibrary library, string name, Func<Drawing> make, bool missing = false)
    {
        this.library = library;
        Name = name;
        Missing = missing;
        drawing = new(make);
    }

    public string Name { get; }

    /// <summary>True when the name has no art and a placeholder is shown instead.</summary>
    public bool Missing { get; }

    /// <summary>The visible size in design units, without the padding for its shadow.</summary>
    public SKSize Size => Drawing.Size;

    /// <summary>How far the shadow hangs over the body.</summary>
    public Margins Pad => Drawing.Pad;

    /// <summary>The nine-slice margins, measured from the edges of the whole picture, pad included; empty when it stretches uniformly.</summary>
    public Margins Slice => Drawing.Slice;

    /// <summary>The content padding: how far text, icons and children stay from the body's edges.</summary>
    public Margins Inside => Drawing.Inside;

    internal Drawing Drawing => drawing.Value;

    /// <summary>Draws the sprite so that its body fills the box; its shadow falls outside. The paint may carry alpha and a colour filter.</summary>
    public void Draw(SKCanvas canvas, SKRect body, SKPaint? paint = null)
    {
        if (!(body.Width > 0 && body.Height > 0))
            return;
        var drawing = Drawing;
        var matrix = canvas.TotalMatrix;
        var onScreen = MathF.Sqrt(MathF.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
        if (!(onScreen > 0))
            return;
        var scale = library.RasterScale(onScreen);
        var outer = drawing.Outer(body);
        // A run of large frames would push everything else out of the cache, and is drawn about as fast as it is stretched.
        if (drawing.IsEffectFrame && outer.Width * outer.Height * scale * scale > LargestCachedFrame * library.Scale * library.Scale)
        {
            drawing.DrawWhole(canvas, outer, paint);
            return;
        }
        var isAtRest =
            matrix.SkewX == 0
            && matrix.SkewY == 0
            && MathF.Abs(matrix.ScaleX - scale) < scale * 0.001f
            && MathF.Abs(matrix.ScaleY - scale) < scale * 0.001f;
        SKPoint? grid = isAtRest ? new(matrix.TransX, matrix.TransY) : null;
        if (drawing.Slice.IsEmpty)
            DrawStretched(canvas, drawing, outer, scale, grid, paint);
        else
            DrawSliced(canvas, drawing, outer, scale, grid, paint);
    }

    /// <param name="grid">The canvas's offset on the screen, whose whole pixels the edges meet; null while the sprite turns or grows.</param>
    void DrawStretched(SKCanvas canvas, Drawing drawing, SKRect outer, float scale, SKPoint? grid, SKPaint? paint)
    {
        var raster = RasterOf(drawing, Pixels(outer.Width * scale), Pixels(outer.Height * scale));
        if (grid is { } offset)
            outer = SKRect.Create(
                Snap(outer.Left * scale, offset.X) / scale,
                Snap(outer.Top * scale, offset.Y) / scale,
                raster.Width / scale,
                raster.Height / scale
            );
        canvas.DrawImage(raster.Image, outer, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    /// <inheritdoc cref="DrawStretched"/>
    void DrawSliced(SKCanvas canvas, Drawing drawing, SKRect outer, float scale, SKPoint? grid, SKPaint? paint)
    {
        var raster = RasterOf(drawing, Pixels(drawing.Whole.Width * scale), Pixels(drawing.Whole.Height * scale));
        var cut = drawing.Slice;
        int left = (int)MathF.Ceiling(cut.Left * scale),
            top = (int)MathF.Ceiling(cut.Top * scale);
        // Keep the centre slice at least one pixel in size; with an empty one the whole picture would be stretched.
        var middle = new SKRectI(
            left,
            top,
            Math.Max(left + 1, (int)((drawing.Whole.Width - cut.Right) * scale)),
            Math.Max(top + 1, (int)((drawing.Whole.Height - cut.Bottom) * scale))
        );
        var to = new SKRect(outer.Left * scale, outer.Top * scale, outer.Right * scale, outer.Bottom * scale);
        if (grid is { } offset)
            to = new(Snap(to.Left, offset.X), Snap(to.Top, offset.Y), Snap(to.Right, offset.X), Snap(to.Bottom, offset.Y));
        canvas.Save();
        canvas.Scale(1 / scale);
        canvas.DrawImageNinePatch(raster.Image, middle, to, SKFilterMode.Linear, paint);
        canvas.Restore();
    }

    static float Snap(float pixels, float offset) => MathF.Round(pixels + offset) - offset;

    /// <summary>Draws the sprite at its natural size round a point.</summary>
    public void Draw(SKCanvas canvas, SKPoint middle, SKPaint? paint = null)
    {
        var size = Size;
        Draw(canvas, SKRect.Create(middle.X - size.Width / 2, middle.Y - size.Height / 2, size.Width, size.Height), paint);
    }

    /// <summary>Draws the sprite so that it covers the box, cropping the excess. For portraits and pictures on cards.</summary>
    public void DrawCover(SKCanvas canvas, SKRect box, float radius = 0, SKPaint? paint = null)
    {
        var size = Size;
        var s = MathF.Max(box.Width / size.Width, box.Height / size.Height);
        canvas.Save();
        if (radius > 0)
            canvas.ClipRoundRect(library.Rounded(box, radius), antialias: true);
        else
            canvas.ClipRect(box);
        Draw(canvas, SKRect.Create(box.MidX - size.Width * s / 2, box.MidY - size.Height * s / 2, size.Width * s, size.Height * s), paint);
        canvas.Restore();
    }

    /// <summary>Rasterises the natural size ahead of the first frame; callable from any thread. An effect's frame is only recorded.</summary>
    internal void Warm()
    {
        var (whole, scale) = (Drawing.Whole, library.Scale);
        if (!Drawing.IsEffectFrame)
            RasterOf(Drawing, Pixels(whole.Width * scale), Pixels(whole.Height * scale)).Preloaded = true;
    }

    /// <summary>Replaces the drawing; existing references to the sprite show the new one.</summary>
    internal void Remake(Func<Drawing> make) => drawing = new(make);

    Raster RasterOf(Drawing drawing, int width, int height) => library.Rasters.Get(rasters, drawing, width, height);

    static int Pixels(float length) => Math.Clamp((int)MathF.Ceiling(length - 0.01f), 1, LongestSide);
}

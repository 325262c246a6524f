using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// An animated, layered background (scenes.json). Every motion is a sine wave, rest + amount x sin(time / seconds + phase), so any moment
/// can be drawn without state. A layer's static items are merged into one bitmap, and a frame only positions bitmaps.
/// </summary>
public sealed partial class Scenery : IDisposable
{
    public const float Width = 1680,
        Height = 720;

    /// <summary>Each thread holds a bitmap as large as the screen while it works, so there are only a few.</summary>
    static readonly ParallelOptions Painters = new() { MaxDegreeOfParallelism = 4 };

    readonly ArtLibrary art;
    readonly Layer[] layers;
    readonly SKPaint paint = new();
    (float Scale, float Width) madeFor;

    /// <param name="onlyLayer">The index of the one layer to draw; -1 for all.</param>
    internal Scenery(ArtLibrary art, string name, int onlyLayer, SceneryPart part)
    {
        this.art = art;
        var scenes = art.Json("scenes");
        if (scenes[name] is not JsonArray layers)
            throw new ArgumentException($"There is no scene \"{name}\" in scenes.json.");
        this.layers =
        [
            .. layers.Where((_, i) => onlyLayer < 0 || i == onlyLayer).Select(layer => new Layer(art, layer!, scenes["effects"]!, part)),
        ];
    }

    /// <summary>Draws the scene so that it covers the box; wide boxes see more of it.</summary>
    public void Draw(SKCanvas canvas, SKRect box, float time)
    {
        var cover = MathF.Max(box.Width / Width, box.Height / Height);
        var scale = cover * art.Scale;
        Warm(box);
        canvas.Save();
        canvas.ClipRect(box);
        canvas.Translate(box.MidX - Width * cover / 2, box.MidY - Height * cover / 2);
        canvas.Scale(1 / art.Scale); // from here on, one unit is one bitmap pixel
        // Aligned to whole pixels, so that bitmaps are copied without resampling.
        var matrix = canvas.TotalMatrix;
        if (matrix.SkewX == 0 && matrix.SkewY == 0 && MathF.Abs(matrix.ScaleX - 1) < 0.001f && MathF.Abs(matrix.ScaleY - 1) < 0.001f)
            canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(matrix.TransX), MathF.Round(matrix.TransY)));
        var edge = (Width + box.Width / cover) / 2;
        foreach (var layer in layers)
        {
            canvas.Save();
            canvas.Translate(MathF.Round(MathF.Min(0, edge - layer.InSight) * scale), 0);
            foreach (var item in layer.Items)
                item.Draw(canvas, time, scale, paint);
            layer.Effect?.Draw(canvas, time, scale, paint);
            canvas.Restore();
        }
        canvas.Restore();
    }

    /// <summary>Rasterises all layers for a box of that size, unless their bitmaps already cover it.</summary>
    public void Warm(SKRect box)
    {
        var scale = MathF.Max(box.Width / Width, box.Height / Height) * art.Scale;
        var shown = box.Width * art.Scale;
        // With some room to spare, so that dragging the window wider does not rasterise at every step.
        if (scale != madeFor.Scale || shown > madeFor.Width)
            Remake(scale, scale == madeFor.Scale ? shown * 1.2f : shown);
    }

    public void Dispose()
    {
        foreach (var layer in layers)
            layer.Dispose();
        paint.Dispose();
    }

    void Remake(float scale, float shown)
    {
        madeFor = (scale, shown);
        // The frame waits for this, and one after the other the login's pictures take almost half a second.
        Parallel.ForEach(
            layers.SelectMany(layer =>
                layer.Stamps.Select(stamp => (Stamp: stamp, Shown: MathF.Max(shown, (2 * layer.InSight - Width) * scale)))
            ),
            Painters,
            made => made.Stamp.Make(scale, made.Shown)
        );
    }

    sealed class Layer : IDisposable
    {
        public readonly Item[] Items;
        public readonly Particles? Effect;

        /// <summary>In a narrow box the layer moves left until this x is in sight.</summary>
        public readonly float InSight;

        public Layer(ArtLibrary art, JsonNode n, JsonNode effects, SceneryPart part)
        {
            var items = new List<Item>();
            foreach (var item in n["items"]!.AsArray())
            {
                if (part == (item!["moves"] == null ? SceneryPart.Moving : SceneryPart.Still))
                    continue;
                var next = new Item(art, item);
                if (next.Still && items.Count > 0 && items[^1].Still)
                    items[^1].Join(next);
                else
                    items.Add(next);
            }
            Items = [.. items];
            InSight = Number(n, "inSight");
            Effect = part != SceneryPart.Still && (string?)n["effect"] is { } name ? Particles.Load(art, effects[name]!) : null;
        }

        public IEnumerable<Stamp> Stamps => Items.Select(item => item.Stamp).Concat(Effect?.Stamps ?? []);

        public void Dispose()
        {
            foreach (var item in Items)
                item.Dispose();
            Effect?.Dispose();
        }
    }

    readonly record struct Move(float Seconds, float Phase, float X, float Y, float Turn, float Alpha);

    /// <summary>One picture of a layer: its place, and how it sways.</summary>
    sealed class Item : IDisposable
    {
        readonly Stamp stamp;
        readonly float x,
            y,
            alpha;
        readonly SKPoint pivot;
        readonly Move[] moves;

        public Item(ArtLibrary art, JsonNode n)
        {
            var picture = art.Get("scene/" + (string)n["art"]!).Drawing;
            x = Number(n, "x", Width / 2);
            y = Number(n, "y", Height / 2);
            alpha = Number(n, "alpha", 1);
            var scale = n["scale"] is JsonArray a
                ? new SKPoint((float)a[0]!, (float)a[1]!)
                : new(Number(n, "scale", 1), Number(n, "scale", 1));
            pivot = n["pivot"] is JsonArray p ? new((float)p[0]! * scale.X, (float)p[1]! * scale.Y) : default;
            moves =
            [
                .. (n["moves"]?.AsArray() ?? []).Select(m => new Move(
                    Number(m!, "seconds", 1),
                    Number(m!, "phase"),
                    Number(m!, "x"),
                    Number(m!, "y"),
                    Number(m!, "turn"),
                    Number(m!, "alpha")
                )),
            ];
            stamp = new(picture, scale, Still);
        }

        /// <summary>A static picture that fills the scene; adjacent ones are merged into one bitmap.</summary>
        public bool Still => moves.Length == 0 && alpha == 1 && x == Width / 2 && y == Height / 2;

        public void Join(Item above) => stamp.Over.Add(above.stamp);

        public Stamp Stamp => stamp;

        public void Draw(SKCanvas canvas, float time, float scale, SKPaint paint)
        {
            float x = this.x,
                y = this.y,
                turn = 0,
                alpha = this.alpha;
            foreach (var m in moves)
            {
                var wave = MathF.Sin(MathF.Tau * (time / m.Seconds + m.Phase));
                x += m.X * wave;
                y += m.Y * wave;
                turn += m.Turn * wave;
                alpha *= 1 - m.Alpha * (0.5f - 0.5f * wave);
            }
            if (turn == 0)
            {
                stamp.Draw(canvas, x * scale, y * scale, alpha, paint);
                return;
            }
            canvas.Save();
            canvas.RotateDegrees(turn, (x + pivot.X) * scale, (y + pivot.Y) * scale);
            stamp.Draw(canvas, x * scale, y * scale, alpha, paint);
            canvas.Restore();
        }

        public void Dispose() => stamp.Dispose();
    }

    /// <summary>A picture's bitmap, cropped to its non-transparent area.</summary>
    /// <param name="still">It stays in the middle of the scene, so its sides beyond the screen are never seen.</param>
    sealed class Stamp(Drawing picture, SKPoint size, bool still = false) : IDisposable
    {
        /// <summary>What lies on this picture and shares its bitmap.</summary>
        public readonly List<Stamp> Over = [];

        SKImage? image;
        SKPoint corner; // upper left, in pixels from the middle of the picture

        /// <param name="shown">The width of the scene that is on the screen, in pixels.</param>
        public void Make(float scale, float shown)
        {
            image?.Dispose();
            float w = picture.Whole.Width * size.X * scale,
                h = picture.Whole.Height * size.Y * scale;
            var cut = still ? Math.Max(0, (int)((w - shown) / 2) - 2) : 0; // two pixels are left for rounding
            using var bitmap = new SKBitmap(
                new SKImageInfo((int)MathF.Ceiling(w) - 2 * cut, (int)MathF.Ceiling(h), SKImageInfo.PlatformColorType, SKAlphaType.Premul),
                SKBitmapAllocFlags.ZeroPixels // unlike clearing it, this takes no memory for the rows that stay empty
            );
            using (var canvas = new SKCanvas(bitmap))
            {
                canvas.Translate(-cut, 0);
                canvas.Scale(scale * size.X, scale * size.Y);
                canvas.DrawPicture(picture.Picture);
                foreach (var stamp in Over)
                    canvas.DrawPicture(stamp.Picture);
            }
            var seen = Seen(bitmap, out var solid);
            using var part = new SKBitmap();
            bitmap.ExtractSubset(part, seen);
            using var pixmap = part.PeekPixels();
            image = SKImage.FromPixelCopy(pixmap.WithAlphaType(solid ? SKAlphaType.Opaque : SKAlphaType.Premul));
            corner = new(cut + seen.Left - w / 2, seen.Top - h / 2);
        }

        public void Draw(SKCanvas canvas, float x, float y, float alpha, SKPaint paint)
        {
            paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255));
            canvas.DrawImage(image, x + corner.X, y + corner.Y, new SKSamplingOptions(SKFilterMode.Linear), paint);
        }

        public void Dispose() => image?.Dispose();

        SKPicture Picture => picture.Picture;

        /// <summary>The bounds of the non-transparent pixels, and whether that area is fully opaque.</summary>
        static SKRectI Seen(SKBitmap bitmap, out bool solid)
        {
            int left = bitmap.Width,
                top = bitmap.Height,
                right = 0,
                bottom = 0;
            var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
            for (var y = 0; y < bitmap.Height; y++)
            {
                var row = pixels.Slice(y * bitmap.Width, bitmap.Width);
                var first = row.IndexOfAnyExcept(0u);
                if (first < 0)
                    continue;
                left = Math.Min(left, first);
                top = Math.Min(top, y);
                right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
                bottom = y + 1;
            }
            solid = right > 0;
            for (var y = top; y < bottom && solid; y++)
                foreach (var pixel in pixels.Slice(y * bitmap.Width + left, right - left))
                    solid &= pixel >= 0xFF000000;
            return right == 0 ? new(0, 0, 1, 1) : new(left, top, right, bottom);
        }
    }

    static float Number(JsonNode n, string key, float otherwise = 0) => (float?)n[key] ?? otherwise;
}

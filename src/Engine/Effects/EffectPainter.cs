using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Effects;

/// <summary>
/// Draws effect clips on any canvas. Each frame depends only on the time, so tests can draw any moment and playback can run at any speed.
/// The effects of an ordinary round allocate almost nothing.
/// </summary>
public sealed partial class EffectPainter
{
    readonly EffectPictures pictures = new();
    readonly SKPaint paint = new();

    EffectCache Cache => field ??= new((Art ?? throw new InvalidOperationException("The painter has no art library.")).Rasters);

    /// <summary>The shared paint for plain colours.</summary>
    SKPaint Paint(SKColor colour, SKBlendMode mix = SKBlendMode.SrcOver)
    {
        paint.Color = colour;
        paint.BlendMode = mix;
        return paint;
    }

    /// <summary>The screen shake offset at that time, in canvas units.</summary>
    public static Vector2 Shake(Clip clip, float time)
    {
        time -= clip.Wait;
        float size = time < 0 ? 0 : clip.Value("shake", "size", time);
        if (size <= 0)
            return default;
        var (sin, cos) = MathF.SinCos(Chance(1, (int)(time * 60), 0) * MathF.Tau); // another direction 60 times a second
        return new Vector2(cos, sin) * size;
    }

    /// <summary>Draws the clip as it looks that many seconds after its start, its wait included.</summary>
    public void Draw(SKCanvas canvas, Clip clip, float time, in EffectPlace place)
    {
        time -= clip.Wait;
        if (time < 0)
            return;
        for (int i = 0; i < clip.Parts.Count; i++)
        {
            ClipPart part = clip.Parts[i];
            if (!Drawers.TryGetValue(part.Kind, out Drawer? draw))
                continue;
            // Particles fade individually, by their age.
            float opacity = place.Opacity * (part.Kind is "spray" ? 1 : part.Value("alpha", time, 1));
            if (opacity <= LeastOpacity)
                continue;
            int saved = canvas.Save();
            if (place.Tiles != null && part.Is(Clip.Behind))
                canvas.ClipPath(place.Tiles, SKClipOperation.Difference, antialias: true);
            draw(this, canvas, new Moment(clip, part, time, opacity, place));
            canvas.RestoreToCount(saved);
        }
    }

    /// <summary>In units of the picture; no clip shakes it farther.</summary>
    const float FarthestShake = 20;

    /// <summary>About one of 255 steps: what is fainter cannot be seen.</summary>
    const float LeastOpacity = .004f;

    static readonly string[] Gold = ["gold-200"];

    /// <summary>A part of a clip at one time.</summary>
    readonly record struct Moment(Clip Clip, ClipPart Part, float Time, float Opacity, EffectPlace Place)
    {
        /// <summary>Its measures are units of the picture. Those of other parts are units of the table, which lies in perspective.</summary>
        public bool Flat =>
            Part.Is("flat")
            || Part.Kind is "word" or "flower" or "bloom" or "branch" or "sea" or "rays" or "pictures" or "brush" or "dragon";
        public SKBlendMode Mix => Part.Word("mix", "add") == "add" ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        public SKColor Colour => EffectPalette.Colour(Colours[0], Opacity);
        public string[] Colours => Part.Words("colour", Gold);
        public Vector3 At => Part.Vector("at", Time);
        public float this[string track, float other = 0] => Part.Value(track, Time, other);

        public Vector3 Vector(string track, Vector3 other = default) => Part.Vector(track, Time, other);

        /// <summary>A track's value after the entrance animation, sampled at 60 % of the clip.</summary>
        public float AtRest(string track, float other) => Part.Value(track, Clip.Length * .6f, other);

        public (Vector2 At, float Unit) Project(Vector3 local) => Place.Project(local, Flat);
    }

    delegate void Drawer(EffectPainter painter, SKCanvas canvas, in Moment m);

    /// <summary>What draws each kind of part. Other kinds, such as "shake" and "drop", move what these draw.</summary>
    static readonly Dictionary<string, Drawer> Drawers = new()
    {
        ["veil"] = (painter, canvas, in m) => painter.DrawVeil(canvas, m),
        ["picture"] = (painter, canvas, in m) => painter.DrawPicture(canvas, m),
        ["ring"] = (painter, canvas, in m) => painter.DrawRing(canvas, m),
        ["rays"] = (painter, canvas, in m) => DrawRays(canvas, m),
        ["ribbon"] = (painter, canvas, in m) => painter.DrawRibbon(canvas, m),
        ["spray"] = (painter, canvas, in m) => painter.DrawSpray(canvas, m),
        ["flight"] = (painter, canvas, in m) => painter.DrawFlight(canvas, m),
        ["word"] = (painter, canvas, in m) => painter.DrawWord(canvas, m),
        ["flower"] = (painter, canvas, in m) => painter.DrawFlower(canvas, m),
        ["bloom"] = (painter, canvas, in m) => painter.DrawBloom(canvas, m),
        ["branch"] = (painter, canvas, in m) => DrawBranch(canvas, m),
        ["sea"] = (painter, canvas, in m) => DrawSea(canvas, m),
        ["cloud"] = (painter, canvas, in m) => painter.DrawCloud(canvas, m),
        ["pictures"] = (painter, canvas, in m) => painter.DrawPictures(canvas, m),
        ["brush"] = (painter, canvas, in m) => painter.DrawBrush(canvas, m),
        ["dragon"] = (painter, canvas, in m) => painter.DrawDragon(canvas, m),
    };

    internal static bool Draws(string kind) => Drawers.ContainsKey(kind);

    /// <summary>
    /// Darkens the picture, but for what "clear" leaves free above its lower edge. Wider than the picture, or a shake would uncover its
    /// edges.
    /// </summary>
    void DrawVeil(SKCanvas canvas, in Moment m)
    {
        const int steps = 24;
        const float step = 5;
        var (size, clear, colour) = (m.Place.Lens.Size, m["clear"], m.Colour);
        if (clear == 0)
        {
            canvas.DrawRect(SKRect.Inflate(new(0, 0, size.X, size.Y), FarthestShake, FarthestShake), Paint(colour));
            return;
        }
        var top = size.Y - clear - steps * step;
        canvas.DrawRect(new(-FarthestShake, -FarthestShake, size.X + FarthestShake, top), Paint(colour));
        for (var i = 0; i < steps; i++, top += step)
            canvas.DrawRect(
                new(-FarthestShake, top, size.X + FarthestShake, top + step),
                Paint(colour.WithAlpha((byte)(colour.Alpha * (steps - i) / (steps + 1))))
            );
    }

    void DrawPicture(SKCanvas canvas, in Moment m)
    {
        var (at, unit) = m.Project(m.At);
        sprites.Add(new Sprite(pictures.Find(m.Part.Word("picture", "dot")), at, m["size", .1f] * unit, m["turn"], m.Colour));
        DrawSprites(canvas, m.Mix);
    }

    // ---- sprite batching ----

    /// <summary>Sprites per draw call. Skia takes whole arrays, so the reused arrays are padded with zero-size sprites.</summary>
    const int Batch = 32;

    readonly record struct Sprite(int Cell, Vector2 At, float Size, float Turn, SKColor Colour);

    readonly List<Sprite> sprites = [];
    readonly SKRect[] sources = new SKRect[Batch];
    readonly SKRotationScaleMatrix[] places = new SKRotationScaleMatrix[Batch];
    readonly SKColor[] colours = new SKColor[Batch];

    void DrawSprites(SKCanvas canvas, SKBlendMode mix)
    {
        const float middle = EffectPictures.Cell / 2f - 1; // a cell's source leaves out a pixel on each side
        for (int first = 0; first < sprites.Count; first += Batch)
        {
            for (int i = 0; i < Batch; i++)
            {
                Sprite sprite = first + i < sprites.Count ? sprites[first + i] : default;
                sources[i] = EffectPictures.Source(sprite.Cell);
                places[i] = SKRotationScaleMatrix.CreateDegrees(
                    sprite.Size / EffectPictures.ParticleSize,
                    sprite.Turn,
                    sprite.At.X,
                    sprite.At.Y,
                    middle,
                    middle
                );
                colours[i] = sprite.Colour;
            }
            canvas.DrawAtlas(
                pictures.Image,
                sources,
                places,
                colours,
                SKBlendMode.Modulate,
                new SKSamplingOptions(SKFilterMode.Linear),
                Paint(SKColors.White, mix)
            );
        }
        sprites.Clear();
    }

    /// <summary>A deterministic hash from 0 to 1. Random would give similar values for neighbouring seeds.</summary>
    static float Chance(int seed, int number, int draw)
    {
        uint h = (uint)(seed * 974634777 + number * 374761393 + draw * 668265263);
        h = (h ^ (h >> 13)) * 1274126177;
        h ^= h >> 16;
        h *= 2246822519;
        h ^= h >> 13;
        return (h & 0xffffff) / 16777216f;
    }
}

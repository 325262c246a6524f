/*
 * Paints the particle pictures once into a single image, a grid of square cells, and remembers
 * which cell belongs to which name. The constructor passes drawing methods to Add, which gives out
 * cells in order, and takes the snapshot at the end. EffectPainter then looks up a cell with Find
 * and passes Image and the cell's Source to DrawAtlas, so many sprites share one draw call. The
 * drawing methods place the origin at the cell's centre, with y pointing down.
 */
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>The particle atlas. A tumbling particle has four frames, from face-on to edge-on.</summary>
sealed class EffectPictures
{
    public const int Cell = 96;

    /// <summary>The room for a particle in its cell; what is left keeps neighbours apart.</summary>
    public const int ParticleSize = Cell - 8;

    /// <summary>
    /// Room for 40 cells, of which 32 are used: six single pictures, three for each of two dragon
    /// kinds and four frames for each of five tumbling particles. Add does not check the limit, so
    /// more than eight new cells need another row.
    /// </summary>
    const int Columns = 8,
        Rows = 5;

    /// <summary>The frame order for one turn: forwards, then backwards.</summary>
    static readonly int[] Tumble = [0, 1, 2, 3, 2, 1];

    /// <summary>
    /// How far each frame is squashed. Tumble holds indexes into this list, so the two must change
    /// together. The last is above 0, or the edge-on frame would vanish.
    /// </summary>
    static readonly float[] Tilts = [1, .72f, .34f, .08f];

    /// <summary>
    /// The cell of each name, or its first cell if it tumbles.
    /// </summary>
    readonly Dictionary<string, int> cells = [];
    readonly HashSet<string> tumbling = [];
    /// <summary>
    /// The number of cells given out so far, which is also the next free cell.
    /// </summary>
    int drawn;

    public SKImage Image { get; }

    public EffectPictures()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Cell * Columns, Cell * Rows, SKColorType.Rgba8888, SKAlphaType.Premul));
        SKCanvas canvas = surface.Canvas;
        canvas.Clear(SKColors.Transparent);
        Add(canvas, "dot", Dot);
        Add(canvas, "spark", Spark);
        Add(canvas, "puff", Puff);
        Add(canvas, "streak", Streak);
        Add(canvas, "splash", Splash);
        Add(canvas, "fin", Fin);
        foreach (var (kind, colours) in DragonColours)
        {
            // Two rows per kind, such as "scale-gold0" and "scale-gold1", whose scales are offset
            // by half a scale.
            for (int row = 0; row < 2; row++)
            {
                int shift = row;
                Add(canvas, $"scale-{kind}{row}", (c, paint) => Scale(c, paint, colours, shift));
            }
            Add(canvas, $"claw-{kind}", (c, paint) => Claw(c, paint, colours));
        }
        AddTumbling(canvas, "leaf", Leaf);
        AddTumbling(canvas, "coin", Coin);
        AddTumbling(canvas, "petal", Petal);
        AddTumbling(canvas, "bamboo", Bamboo);
        AddTumbling(canvas, "lotus", Lotus);
        // Must follow the last Add, since a snapshot does not show later drawing. It stays valid
        // when the surface is disposed.
        Image = surface.Snapshot();
    }

    public bool Tumbles(string name) => tumbling.Contains(name);

    /// <summary>
    /// For a tumbling particle this is the face-on frame, because Tilts starts with 1.
    /// </summary>
    public int Find(string name) =>
        cells.TryGetValue(name, out int cell)
            ? cell
            : throw new InvalidDataException($"clips.json names the picture \"{name}\", which nobody draws.");

    /// <param name="phase">The step of the turn, for a particle that tumbles.</param>
    public int Find(string name, int phase) => Find(name) + (Tumbles(name) ? Tumble[Math.Abs(phase) % Tumble.Length] : 0);

    /// <summary>
    /// Leaves out a pixel on each side, so that linear filtering does not pick up a neighbouring
    /// cell. Cell 10 is in column 2, row 1, and gives a square of 94 at (193, 97). DrawSprites
    /// turns sprites about the middle of this square, 47, so its inset must match.
    /// </summary>
    public static SKRect Source(int cell) => SKRect.Create(cell % Columns * Cell + 1, cell / Columns * Cell + 1, Cell - 2, Cell - 2);

    /// <summary>
    /// Draws one picture in the next free cell. Nothing clips it, so a picture must stay within 48
    /// units of the centre or it spills into its neighbours.
    /// </summary>
    void Add(SKCanvas canvas, string name, Action<SKCanvas, SKPaint> draw)
    {
        int cell = drawn++;
        // The later frames of a tumbling particle come with the same name, and TryAdd keeps the
        // first.
        cells.TryAdd(name, cell);
        canvas.Save();
        canvas.Translate((cell % Columns + .5f) * Cell, (cell / Columns + .5f) * Cell);
        // A new paint for each picture, so drawing methods need not reset what they change. White
        // matters because DrawSprites multiplies the picture by the sprite's colour: a white
        // picture takes on exactly that colour.
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        draw(canvas, paint);
        // Also undoes the scaling by which a drawing method tilts its picture.
        canvas.Restore();
    }

    /// <summary>
    /// The frames must lie in successive cells, as Find adds the step to the first one: phase 4
    /// gives step 2, the frame with tilt .34.
    /// </summary>
    void AddTumbling(SKCanvas canvas, string name, Action<SKCanvas, SKPaint, float> draw)
    {
        tumbling.Add(name);
        foreach (float tilt in Tilts)
            Add(canvas, name, (c, paint) => draw(c, paint, tilt)); // the name refers to the first frame
    }

    /// <summary>
    /// White throughout; only the alpha changes from the centre (0) to the radius (1), so the
    /// sprite's colour tints it.
    /// </summary>
    static SKShader Glow(float radius, params (float At, byte Alpha)[] stops) =>
        SKShader.CreateRadialGradient(
            default,
            radius,
            [.. stops.Select(s => SKColors.White.WithAlpha(s.Alpha))],
            [.. stops.Select(s => s.At)],
            SKShaderTileMode.Clamp
        );

    /// <summary>
    /// Spaces the colours evenly. Pictures that need uneven stops create their gradient themselves.
    /// </summary>
    static SKShader Blend(SKPoint from, SKPoint to, params string[] colours) =>
        SKShader.CreateLinearGradient(from, to, [.. colours.Select(c => Colour(c))], SKShaderTileMode.Clamp);

    static void DrawPath(SKCanvas canvas, SKPaint paint, string outline)
    {
        using SKPath path = SKPath.ParseSvgPathData(outline);
        canvas.DrawPath(path, paint);
    }

    static void Dot(SKCanvas canvas, SKPaint paint)
    {
        // The radius is half of ParticleSize, and the alpha reaches 0 there, so no hard edge
        // shows.
        paint.Shader = Glow(44, (0, 255), (.18f, 235), (.34f, 110), (.62f, 28), (1, 0));
        canvas.DrawCircle(0, 0, 44, paint);
    }

    static void Puff(SKCanvas canvas, SKPaint paint)
    {
        paint.Shader = Glow(46, (0, 150), (.45f, 96), (.8f, 22), (1, 0));
        canvas.DrawCircle(0, 0, 46, paint);
    }

    static void Spark(SKCanvas canvas, SKPaint paint) => DrawPath(canvas, paint, "M0-44Q3-5 44 0Q3 5 0 44Q-3 5-44 0Q-3-5 0-44Z");

    static void Streak(SKCanvas canvas, SKPaint paint)
    {
        // Clear at the top and solid at the bottom, so an unturned streak has its bright end down.
        paint.Shader = SKShader.CreateLinearGradient(
            new(0, -44),
            new(0, 44),
            [SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(210), SKColors.White],
            [0, .85f, 1],
            SKShaderTileMode.Clamp
        );
        DrawPath(canvas, paint, "M0-44L2.6 38Q0 45-2.6 38Z");
    }

    static void Splash(SKCanvas canvas, SKPaint paint)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 5;
        // With half the stroke the oval reaches 42.5 units sideways, still inside ParticleSize.
        canvas.DrawOval(0, 0, 40, 27, paint);
    }

    // ---- parts of a dragon, which flies to the right ----

    /// <summary>Back, side, belly and outline.</summary>
    static readonly (string Kind, string[] Colours)[] DragonColours =
    [
        ("gold", ["#B8741A", "#F4C05A", "#FFF0C8", "#7A4410"]),
        ("jade", ["#17665A", "#4DB596", "#E8FBEF", "#0B3B36"]),
    ];

    /// <summary>Draws one body segment. Only its rear edge shows, with scales offset from those of the next segment.</summary>
    static void Scale(SKCanvas canvas, SKPaint paint, string[] colours, int shift)
    {
        const int scales = 4;
        using var builder = new SKPathBuilder();
        builder.MoveTo(16, -42);
        builder.LineTo(16, 42);
        // A scale is 21 high. An unshifted row starts at 42 and fits four whole scales. A shifted
        // one starts at 52.5 and needs a fifth pass: Min and Clamp cut its first and last scales
        // to half, at 42 to 31.5 and -31.5 to -42.
        float height = 84f / scales,
            y = 42 + (shift == 0 ? 0 : height / 2);
        builder.LineTo(-8, 42);
        for (int i = 0; i < scales + shift; i++, y -= height)
            builder.QuadTo(-30, MathF.Min(42, y - height / 2), -8, Math.Clamp(y - height, -42, 42));
        builder.Close();
        using SKPath ring = builder.Detach();
        // The side colour comes twice to stay even between .3 and .62. From .8 down there is only
        // the belly colour.
        paint.Shader = SKShader.CreateLinearGradient(
            new(0, -42),
            new(0, 42),
            [Colour(colours[0]), Colour(colours[1]), Colour(colours[1]), Colour(colours[2])],
            [0, .3f, .62f, .8f],
            SKShaderTileMode.Clamp
        );
        canvas.DrawPath(ring, paint);
        // A shader takes precedence over the paint's colour, so the outline would otherwise repeat
        // the gradient.
        paint.Shader = null;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 3.4f;
        paint.Color = Colour(colours[3], .75f);
        canvas.DrawPath(ring, paint);
    }

    static void Fin(SKCanvas canvas, SKPaint paint)
    {
        // Fixed colours, so both dragon kinds share this one picture.
        paint.Shader = Blend(new(0, -40), new(0, 40), "#F7A05A", "#B23220");
        DrawPath(canvas, paint, "M30 40C26 8 2-26-40-40C-26-18-30 14-26 40Z");
    }

    static void Claw(SKCanvas canvas, SKPaint paint, string[] colours)
    {
        paint.Color = Colour(colours[1]);
        const string leg =
            "M-14-40C6-36 14-20 10-4C8 6 12 12 20 14C28 14 34 18 38 26C30 22 26 24 22 24C26 30 26 36 22 42C20 34 14 30 8 28C6 34 0 40-8 40C-2 34-2 28-4 22C-14 10-22-10-26-30Z";
        // Filled first and outlined afterwards, so that the fill does not cover the inner half of
        // the stroke.
        DrawPath(canvas, paint, leg);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 3.4f;
        paint.Color = Colour(colours[3]);
        DrawPath(canvas, paint, leg);
    }

    /// <summary>A torn flake of gold.</summary>
    static void Leaf(SKCanvas canvas, SKPaint paint, float tilt)
    {
        // Set before the gradient is drawn, so shading and outline are squashed together.
        canvas.Scale(1, tilt);
        paint.Shader = SKShader.CreateLinearGradient(
            new(-30, -30),
            new(30, 30),
            [Colour("#FFF3C4"), Colour("#F4C05A"), Colour("#C27A16")],
            [0, .45f, 1],
            SKShaderTileMode.Clamp
        );
        DrawPath(canvas, paint, "M-34-8L-16-28L9-22L30-30L36-4L22 12L28 26L0 30L-20 22L-36 26L-26 8Z");
    }

    static void Coin(SKCanvas canvas, SKPaint paint, float tilt)
    {
        canvas.Scale(tilt, 1);
        // Only the edge-on frame, .08, gets here. The scale shrinks 140 units to about 11, where
        // the round coin would be only 6 wide.
        if (tilt < .3f)
        {
            paint.Color = Colour("#B87418");
            canvas.DrawRoundRect(new SKRect(-70, -40, 70, 40), 40, 40, paint);
            return;
        }
        paint.Color = Colour("#8A5413");
        // Lower and slightly larger than the face, so it shows as a rim 5 units thick at the
        // bottom and not at all at the top.
        canvas.DrawCircle(0, 3, 41, paint);
        paint.Shader = Blend(new(0, -40), new(0, 40), "#FAD27A", "#E7A437");
        canvas.DrawCircle(0, -1, 40, paint);
        paint.Shader = null;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 4;
        paint.Color = Colour("#C07A1A");
        canvas.DrawCircle(0, -1, 31, paint);
        // Centred on y = -1 like the face. It is painted brown, not cut out, and its border keeps
        // the stroke width of 4 set above.
        var hole = new SKRect(-12, -13, 12, 11);
        paint.Style = SKPaintStyle.Fill;
        paint.Color = Colour("#8A5413");
        canvas.DrawRoundRect(hole, 3, 3, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.Color = Colour("gold-200");
        canvas.DrawRoundRect(hole, 3, 3, paint);
    }

    static void Petal(SKCanvas canvas, SKPaint paint, float tilt)
    {
        canvas.Scale(1, tilt);
        // Runs upwards, from orange at the bottom to dark red at the top.
        paint.Shader = SKShader.CreateLinearGradient(
            new(0, 34),
            new(0, -36),
            [Colour("#F08A3C"), Colour("#D2452F"), Colour("#B23220")],
            [0, .4f, 1],
            SKShaderTileMode.Clamp
        );
        DrawPath(canvas, paint, "M0 38C-16 30-30 4-22-18C-17-32-7-37 0-31C7-37 17-32 22-18C30 4 16 30 0 38Z");
    }

    static void Lotus(SKCanvas canvas, SKPaint paint, float tilt)
    {
        canvas.Scale(1, tilt);
        // Also runs upwards, from cream to pink.
        paint.Shader = SKShader.CreateLinearGradient(
            new(0, 40),
            new(0, -40),
            [Colour("#FFF3E6"), Colour("#FBC3D4"), Colour("#DE6E98")],
            [0, .5f, 1],
            SKShaderTileMode.Clamp
        );
        DrawPath(canvas, paint, "M0 40C-20 22-26-6 0-40C26-6 20 22 0 40Z");
    }

    static void Bamboo(SKCanvas canvas, SKPaint paint, float tilt)
    {
        // The limit changes only the edge-on frame, from .08 to .2, which keeps this slim leaf
        // from thinning to a thread.
        canvas.Scale(1, MathF.Max(tilt, .2f));
        paint.Shader = Blend(new(-40, 0), new(40, 0), "#2B8E7B", "#8FD0B4");
        DrawPath(canvas, paint, "M-42 0C-24-15 12-13 42 0C12 11-24 12-42 0Z");
    }
}

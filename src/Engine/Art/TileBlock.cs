using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>Draws a mahjong tile as a solid block in perspective. All pictures of one pose have the same box, so they can be stacked.</summary>
static class TileBlock
{
    const float Depth = 12,
        Radius = 8;

    /// <summary>The part of the depth that is the coloured back; the rest is ivory.</summary>
    const float BackShare = 0.42f;

    /// <summary>The sides are drawn as so many copies of the outline, one behind the other.</summary>
    const int Slices = 24;

    static readonly Margins Pad = new(20, 10, 20, 12);

    /// <param name="art">For colours and faces.</param>
    /// <param name="part">"body", "back" (the block face down), "edge" (a golden rim to lie beneath it), or the name of a face.</param>
    /// <param name="lean">How far the far edge moves to the right for each unit of height. The side that faces the table's middle shows.</param>
    /// <param name="turn">Degrees by which the face is turned clockwise; other than 0, the tile lies crosswise.</param>
    /// <param name="stands">It stands upright, so that its top shows instead of its front.</param>
    public static Drawing Make(ArtLibrary art, string part, float lean, float turn, bool stands)
    {
        SKSize size = turn == 0 ? new(60, 74) : new(80, 57);
        var plate = SKRect.Create(-size.Width / 2, -size.Height / 2, size.Width, size.Height);
        SKPoint depth = new(lean * 28, stands ? -Depth : Depth);
        return Drawing.Record(
            new(size.Width + Pad.Left + Pad.Right, size.Height + Depth + Pad.Top + Pad.Bottom),
            canvas =>
            {
                canvas.Translate(Pad.Left + size.Width / 2, Pad.Top + size.Height / 2 + (stands ? Depth : 0));
                canvas.Skew(stands ? 0 : -lean, 0);
                depth.X += stands ? 0 : lean * Depth; // the skew would pull the lower layers back
                if (part is "body" or "back")
                    Block(art, canvas, plate, depth, faceDown: part == "back");
                else if (part == "edge")
                    Halo(canvas, SKRect.Inflate(SKRect.Union(plate, Moved(plate, depth, 1)), 4, 4), art.Tokens.Colour("gold-400"), 1);
                else
                {
                    canvas.RotateDegrees(turn);
                    art.Get("ink/" + part).Drawing.Draw(canvas, turn == 0 ? new(-26, -33, 26, 33) : new(-25, -35, 25, 35));
                }
            },
            Pad
        );
    }

    static void Block(ArtLibrary art, SKCanvas canvas, SKRect plate, SKPoint depth, bool faceDown)
    {
        SKColor ivory = new(0xE0, 0xCB, 0x9F),
            jade = new(0x1B, 0x6E, 0x5F);
        Halo(canvas, Moved(plate, new(depth.X, MathF.Max(depth.Y, 0) + 3), 1), art.Tokens.Colour("shade/50"), 2.5f);
        using var paint = new SKPaint { IsAntialias = true };
        for (var slice = Slices; slice > 0; slice--)
        {
            var share = (float)slice / Slices;
            paint.Color = (faceDown ? share : 1 - share) < BackShare ? jade : ivory;
            canvas.DrawRoundRect(Moved(plate, depth, share), Radius, Radius, paint);
        }
        SKColor[] lit = faceDown ? [new(0x3F, 0xB0, 0x93), new(0x27, 0x8A, 0x75)] : [new(0xFF, 0xFD, 0xF6), new(0xF7, 0xEB, 0xD3)];
        using var light = SKShader.CreateLinearGradient(new(0, plate.Top), new(0, plate.Bottom), lit, SKShaderTileMode.Clamp);
        paint.Shader = light;
        canvas.DrawRoundRect(plate, Radius, Radius, paint);
        // Without an outline, neighbours in a row would melt into one.
        paint.Shader = null;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 1.4f;
        paint.Color = faceDown ? new(0x14, 0x58, 0x4E) : new(0xC2, 0xAC, 0x7E);
        canvas.DrawRoundRect(SKRect.Inflate(plate, -0.5f, -0.5f), Radius, Radius, paint);
    }

    static void Halo(SKCanvas canvas, SKRect box, SKColor colour, float blur)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = colour,
            MaskFilter = soft,
        };
        canvas.DrawRoundRect(box, Radius + 2, Radius + 2, paint);
    }

    static SKRect Moved(SKRect box, SKPoint by, float share) =>
        SKRect.Create(box.Left + by.X * share, box.Top + by.Y * share, box.Width, box.Height);
}

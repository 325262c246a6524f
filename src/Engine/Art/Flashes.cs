/*
 * Turns an effect kind, the name of a colour or sprite, and an age into one recorded vector frame.
 * Make is the way in: it moves the origin to the middle of the square, looks up the name, and
 * hands over to one painter, which places its shapes around (0, 0). The painters share small
 * helpers for lights, stars, directions and fading, and Smash reuses Burst. No state is kept
 * between frames. Scatter comes from Chance, a hash of the particle's index, so a particle keeps
 * its direction and size from frame to frame, and frames may be made in any order.
 */
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// Draws the frames of light, spark and smoke effects on a 256-unit square. Each is a function of its age (0 to 1), so a sequence can
/// have any number of frames.
/// </summary>
static class Flashes
{
    const float Size = 256,
        Middle = Size / 2;

    /// <summary>"of" names a colour, or the sprite that flips, breaks or explodes.</summary>
    public static Drawing Make(ArtLibrary art, string kind, string of, float age) =>
        Drawing.Record(
            new(Size, Size),
            c =>
            {
                // The painters and their helpers rely on this shift; without it, three quarters of
                // each effect would fall outside the square.
                c.Translate(Middle, Middle);
                switch (kind)
                {
                    case "burst":
                        Burst(c, art.Tokens.Colour(of), age);
                        break;
                    case "ring":
                        Ring(c, art.Tokens.Colour(of), age);
                        break;
                    case "sparkle":
                        Sparkle(c, art.Tokens.Colour(of), age);
                        break;
                    case "glow":
                        Glow(c, art.Tokens.Colour(of), age);
                        break;
                    case "cloud":
                        Cloud(c, art.Tokens.Colour(of), age);
                        break;
                    case "flip":
                        Flip(c, art.Get(of).Drawing, age);
                        break;
                    case "smash":
                        Smash(c, art.Get(of).Drawing, art.Tokens, age);
                        break;
                    case "boom":
                        Boom(c, art.Get(of).Drawing, art.Tokens, age);
                        break;
                    default:
                        // Record runs the action at once, so an unknown kind throws out of Make
                        // itself, not later when the frame is drawn.
                        throw new ArgumentException(
                            $"There is no effect \"{kind}\"; there are burst, ring, sparkle, glow, cloud, flip, smash and boom."
                        );
                }
            }
        );

    /// <summary>A flash, a soft wave, and sparks like drops of light that fly out, thin out and end as dust.</summary>
    static void Burst(SKCanvas c, SKColor hue, float age)
    {
        // The cubic makes the burst shoot out and then slow down: at age 0.5, grown is already
        // 0.875 and the radius 104. Age must not exceed 1, or left turns negative and the square
        // root below gives NaN.
        float grown = 1 - MathF.Pow(1 - age, 3),
            left = 1 - age,
            radius = 20 + 96 * grown;
        Light(c, 24 + 84 * grown, SKColors.White, hue, left * left * left);
        Wave(c, hue, radius, 4 + 9 * left, left * left);
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < 22; i++)
        {
            // The 22 sparks are about 16.4 degrees apart and shift by at most 13, so they look
            // scattered but keep their order round the circle.
            var way = Way(360f / 22 * i + 13 * Chance(i + 80));
            // The tail length is zero at both ends of the life, since grown is 0 at the start and
            // left is 0 at the end; between them it stretches and shrinks again.
            float far = 16 + 100 * grown * (0.5f + 0.5f * Chance(i)),
                tail = 84 * left * grown * (0.4f + 0.6f * Chance(i + 40)),
                thick = (1.6f + 3 * Chance(i + 20)) * MathF.Sqrt(left);
            paint.Color = Fade(i % 3 == 0 ? SKColors.White : hue, MathF.Min(1, 1.8f * left));
            Drop(c, paint, way.X * (far - tail), way.Y * (far - tail), way.X * far, way.Y * far, thick);
            if (i % 4 == 1)
                Star(c, way.X * far * 0.8f, way.Y * far * 0.8f, 9 * left * grown, Fade(SKColors.White, left));
        }
    }

    /// <summary>Draws a teardrop with a thin tail and a round head.</summary>
    static void Drop(SKCanvas c, SKPaint paint, float tailX, float tailY, float x, float y, float thick)
    {
        // The lower limit avoids a division by zero when tail and head coincide, as they do in
        // Burst at age 0 and 1. The triangle is then empty and only the round head remains.
        float dx = x - tailX,
            dy = y - tailY,
            length = MathF.Max(0.01f, MathF.Sqrt(dx * dx + dy * dy));
        float sideX = -dy / length * thick,
            sideY = dx / length * thick;
        using var builder = new SKPathBuilder();
        builder.MoveTo(tailX, tailY);
        builder.LineTo(x - sideX, y - sideY);
        builder.LineTo(x + sideX, y + sideY);
        builder.Close();
        builder.AddCircle(x, y, thick);
        using var drop = builder.Detach();
        c.DrawPath(drop, paint);
    }

    /// <summary>Draws a soft-edged ring.</summary>
    static void Wave(SKCanvas c, SKColor hue, float radius, float width, float light)
    {
        // The light peaks at the radius and is gone one width further out. With radius 104 and
        // width 8.5 the stops are 0, 0.85, 0.92 and 1. The width must not exceed the radius, or
        // the second stop becomes negative. The clear stops keep the hue, so the edges do not
        // darken.
        var outer = radius + width;
        using var shader = SKShader.CreateRadialGradient(
            default,
            outer,
            [hue.WithAlpha(0), Fade(hue, 0.25f * light), Fade(hue, light), hue.WithAlpha(0)],
            [0, (radius - width) / outer, radius / outer, 1],
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        c.DrawCircle(0, 0, outer, paint);
    }

    /// <summary>A light that runs round a ring, with its tail behind it.</summary>
    static void Ring(SKCanvas c, SKColor hue, float age)
    {
        const float radius = 104;
        using var line = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 4,
            Color = Fade(hue, 0.35f),
        };
        c.DrawCircle(0, 0, radius, line);
        for (var i = 0; i < 24; i++)
        {
            var part = 1 - i / 24f;
            line.Color = Fade(i < 4 ? SKColors.White : hue, part * part);
            line.StrokeWidth = 3 + 7 * part;
            // Each arc is 7 degrees long but starts only 6 behind the one before, so they overlap
            // and leave no gaps. The first ends at 360 * age, exactly where the head's light is
            // drawn.
            c.DrawArc(new SKRect(-radius, -radius, radius, radius), 360 * age - i * 6 - 7, 7, false, line);
        }
        var head = Way(360 * age);
        // This moves the canvas for good, because Light draws only at the origin; anything drawn
        // after it would be shifted too.
        c.Translate(head.X * radius, head.Y * radius);
        Light(c, 22, SKColors.White, hue, 1);
    }

    /// <summary>Stars that light up one after the other and rise a little.</summary>
    static void Sparkle(SKCanvas c, SKColor hue, float age)
    {
        for (var i = 0; i < 16; i++)
        {
            // Each star runs through the same cycle from its own starting point: with a chance of
            // 0.8, age 0.5 gives 0.3. When the cycle wraps, the star drops back 26 units, unseen
            // because its size and opacity are zero there. Ages 0 and 1 match, so the sequence can
            // loop.
            var own = (age + Chance(i + 7)) % 1;
            var lit = MathF.Sin(MathF.PI * own);
            var way = Way(360 * Chance(i));
            // The square root moves stars outward, where there is more room, so they do not crowd
            // round the middle.
            float far = 30 + 84 * MathF.Sqrt(Chance(i + 30));
            Star(c, way.X * far, way.Y * far - 26 * own, (5 + 13 * Chance(i + 60)) * lit, Fade(i % 3 == 0 ? SKColors.White : hue, lit));
        }
    }

    /// <summary>A glowing edge round a tile.</summary>
    static void Glow(SKCanvas c, SKColor hue, float age)
    {
        var lit = MathF.Sin(MathF.PI * age);
        using var line = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 10 + 14 * lit,
            Color = Fade(hue, lit),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7),
        };
        var edge = new SKRect(-62, -88, 62, 88);
        c.DrawRoundRect(edge, 18, 18, line);
        // The same paint now draws a sharp white line over the blurred one, so the blur has to go
        // first.
        line.MaskFilter = null;
        line.StrokeWidth = 4;
        line.Color = Fade(SKColors.White, lit);
        c.DrawRoundRect(edge, 18, 18, line);
        for (var i = 0; i < 8; i++)
            Star(
                c,
                (Chance(i) - 0.5f) * 150,
                (Chance(i + 20) - 0.5f) * 200 - 24 * age,
                12 * lit * Chance(i + 50),
                Fade(SKColors.White, lit)
            );
    }

    /// <summary>A dark cloud that gathers and drifts apart.</summary>
    static void Cloud(SKCanvas c, SKColor hue, float age)
    {
        // The offsets keep the cloud faintly visible at both ends: about 23% opaque at age 0, 92%
        // near age 0.47 and 6% at age 1.
        using var whole = new SKPaint { Color = Fade(SKColors.White, 0.92f * MathF.Sin(MathF.PI * MathF.Min(1, age * 0.9f + 0.08f))) };
        using var paint = new SKPaint { IsAntialias = true };
        c.SaveLayer(whole); // faded as one, or the puffs would show through each other
        // Three banks of puffs, from the low dark one to the high light one, so later banks look
        // lit from above. The integer division adds 0, 4 and 8 to blue, a slightly colder tint.
        foreach (var (up, lighter) in new[] { (0, 0), (9, 26), (20, 48) })
        {
            paint.Color = new(
                (byte)Math.Min(255, hue.Red + lighter),
                (byte)Math.Min(255, hue.Green + lighter),
                (byte)Math.Min(255, hue.Blue + lighter + lighter / 6)
            );
            for (var i = 0; i < 9; i++)
            {
                // Symmetric over the nine puffs: about 0.2 at the ends and 1 in the middle, which
                // makes the middle puff the highest and largest. The sideways drift grows with the
                // distance from puff 4, which stays in place.
                var arch = MathF.Sin(MathF.PI * (i + 0.6f) / 9.2f);
                c.DrawCircle(
                    -84 + 21 * i + 16 * (age - 0.5f) * (i - 4),
                    12 * Chance(i) - 24 * arch - up,
                    (20 + 22 * arch) * (1 - up / 60f),
                    paint
                );
            }
        }
        c.Restore();
    }

    /// <summary>A coin that turns round its upright axis.</summary>
    static void Flip(SKCanvas c, Drawing coin, float age)
    {
        // One full turn over the life, edge-on at ages 0.25 and 0.75. Only the absolute value is
        // used, so the back shows the same face, not mirrored.
        var wide = MathF.Cos(MathF.Tau * age);
        using var edge = new SKPaint { IsAntialias = true, Color = new SKColor(0x8A, 0x54, 0x13) };
        // The rim is drawn before the canvas is squeezed, so it keeps 7 units on each side and is
        // still 14 wide when the coin is edge-on.
        c.DrawRoundRect(SKRect.Create(-96 * MathF.Abs(wide) - 7, -96, 192 * MathF.Abs(wide) + 14, 200), 96 * MathF.Abs(wide) + 7, 98, edge);
        c.Scale(MathF.Max(0.04f, MathF.Abs(wide)), 1);
        coin.Draw(c, new(-110, -110, 110, 110));
    }

    /// <summary>Draws an object that breaks: intact at first, then as falling fragments.</summary>
    static void Smash(SKCanvas c, Drawing thing, Tokens tokens, float age)
    {
        // Only an age of exactly 0 shows the whole object, so a sequence must start there. Later
        // frames draw fragments in fixed colours, not pieces of the object.
        if (age == 0)
        {
            thing.Draw(c, new(-70, -70, 70, 70));
            return;
        }
        // The factor plays the burst faster but keeps its age below 0.88, within the range Burst
        // accepts.
        if (age < 0.4f)
            Burst(c, tokens.Colour("gold-400"), age * 2.2f);
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < 14; i++)
        {
            var way = Way(i * 26 + 20 * Chance(i));
            float far = 110 * MathF.Sqrt(age) * (0.4f + 0.6f * Chance(i + 20)),
                r = 6 + 13 * Chance(i + 40);
            c.Save();
            // The square root in far throws fragments out quickly, and the squared age pulls them
            // down like gravity: 20 units at age 0.5, 80 at age 1.
            c.Translate(way.X * far, way.Y * far * 0.7f + 80 * age * age);
            c.RotateDegrees(360 * (Chance(i + 60) - 0.5f) * age + i * 40);
            paint.Color = Fade(tokens.Colour(i % 3 == 0 ? "cinnabar-700" : "cinnabar-500"), MathF.Min(1, 2.4f * (1 - age)));
            c.DrawRect(-r, -r * 0.6f, r * 2, r * 1.2f, paint);
            c.Restore();
        }
    }

    /// <summary>Draws an object that explodes: intact at first, then fire, then smoke.</summary>
    static void Boom(SKCanvas c, Drawing thing, Tokens tokens, float age)
    {
        if (age == 0)
        {
            thing.Draw(c, new(-70, -70, 70, 70));
            return;
        }
        var grown = 1 - MathF.Pow(1 - age, 4);
        using var paint = new SKPaint { IsAntialias = true };
        // The order matters: smoke is the largest, lasts longest and lies at the bottom; the
        // bright core is the smallest, lies on top and goes first. At age 0.5 the two innermost
        // colours are gone and cinnabar is about 48% opaque.
        foreach (
            var (colour, size, gone) in new[]
            {
                ("wood-900", 1f, 1f),
                ("ink-600", 0.92f, 0.9f),
                ("cinnabar-500", 0.84f, 0.62f),
                ("gold-400", 0.66f, 0.5f),
                ("ivory-0", 0.42f, 0.36f),
            }
        )
        {
            var left = 1 - age / gone;
            if (left <= 0)
                continue;
            using var whole = new SKPaint { Color = Fade(SKColors.White, MathF.Min(1, 2.5f * left)) };
            // The layer fades the overlapping puffs as one shape; each SaveLayer needs the Restore
            // at the end of the pass.
            c.SaveLayer(whole);
            paint.Color = tokens.Colour(colour);
            for (var i = 0; i < 9; i++)
            {
                var way = Way(i * 40 + 20 * Chance(i));
                var far = 58 * grown * size;
                c.DrawCircle(way.X * far, way.Y * far - 24 * age, (30 + 16 * Chance(i + 9)) * grown * size, paint);
            }
            // Fills the middle, which the nine puffs around it may leave open.
            c.DrawCircle(0, -24 * age, 60 * grown * size, paint);
            c.Restore();
        }
    }

    /// <summary>
    /// Draws round the origin, so a caller that wants the light elsewhere must translate the canvas
    /// first.
    /// </summary>
    static void Light(SKCanvas c, float radius, SKColor core, SKColor hue, float alpha)
    {
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                default,
                radius,
                [Fade(core, alpha), Fade(hue, alpha * 0.7f), hue.WithAlpha(0)],
                [0, 0.35f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        c.DrawCircle(0, 0, radius, paint);
    }

    /// <summary>
    /// Four curves that all bend towards the centre give four thin points. Tiny or zero radii, as
    /// when a star is unlit, draw nothing.
    /// </summary>
    static void Star(SKCanvas c, float x, float y, float r, SKColor colour)
    {
        if (r <= 0.3f)
            return;
        using var path = new SKPathBuilder();
        path.MoveTo(x, y - r);
        path.QuadTo(x, y, x + r, y);
        path.QuadTo(x, y, x, y + r);
        path.QuadTo(x, y, x - r, y);
        path.QuadTo(x, y, x, y - r);
        using var star = path.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        c.DrawPath(star, paint);
    }

    /// <summary>
    /// A unit vector; 0 degrees points right and, as y grows downwards, 90 points down.
    /// </summary>
    static SKPoint Way(float degrees) => new(MathF.Cos(degrees * MathF.PI / 180), MathF.Sin(degrees * MathF.PI / 180));

    /// <summary>
    /// Replaces the colour's own alpha instead of multiplying it; 0.35 gives 89. Clamping keeps
    /// values above 1 from wrapping round in the byte.
    /// </summary>
    static SKColor Fade(SKColor c, float alpha) => c.WithAlpha((byte)Math.Clamp(alpha * 255, 0, 255));

    /// <summary>A deterministic hash from 0 to 1.</summary>
    static float Chance(int n)
    {
        // The multiplications are meant to overflow and wrap at 32 bits. The low 16 bits give the
        // result, both 0 and 1 included. Callers add different offsets to an index to get separate
        // values for one particle.
        var h = (uint)n * 2654435761 + 374761393;
        h = (h ^ (h >> 15)) * 2246822519;
        return ((h ^ (h >> 13)) & 0xFFFF) / 65535f;
    }
}

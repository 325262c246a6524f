/*
 * Builds the sleeve from rings of vertices in one shared MeshBuilder, and separately draws the
 * bitmap of its weave. At turns an angle and a distance s from the wrist into a point, with Radius
 * for the width and Fold for the creases; the outside and the lining both use it, so they follow
 * the same folds. Take must come before the vertices of each material, because the colour it sets
 * stays in the mesh until the next call. The bangle is a ring with its own formula.
 */
using System.Numerics;
using SkiaSharp;

namespace Lumora.Desktop.Render.Arms;

/// <summary>
/// A silk sleeve as a straight tube, which the vertex shader bends along wrist, elbow and shoulder. x and y run across it and z along
/// it from the wrist, in hand lengths. The red channel selects the material.
/// </summary>
sealed class Sleeve
{
    /// <summary>
    /// The order matters, since Take turns the numbers into red values: Silk 0, Cuff 50, Gold 100,
    /// Lining 150, Jade 200. A member put in between shifts those after it.
    /// </summary>
    enum Cloth
    {
        Silk,
        Cuff,
        Gold,
        Lining,
        Jade,
    }

    const int Around = 48;

    /// <summary>Where along it the sleeve opens, its cuff ends, and it ends itself.</summary>
    const float Open = .135f,
        Cuff = .40f,
        End = 5.2f;

    readonly bool woman;
    readonly MeshBuilder mesh = new();

    Sleeve(bool woman) => this.woman = woman;

    public static MeshBuilder Build(bool woman)
    {
        var sleeve = new Sleeve(woman);
        sleeve.AddOutside();
        // The two linings meet at Open + .10 with the same thickness and v = .3, so that no gap
        // shows between them.
        sleeve.AddLining(Open + .010f, -.012f, Open + .10f, -.035f, 0, .3f);
        sleeve.AddLining(Open + .10f, -.035f, Open + .30f, -.09f, .3f, 1);
        if (woman)
            sleeve.AddBangle();
        return sleeve.mesh;
    }

    static float Step(float from, float to, float x) => HandField.Step(from, to, x);

    float Radius(float s) =>
        woman
            ? float.Lerp(float.Lerp(.190f, .162f, Step(Open, .75f, s)), .26f, Step(.7f, 2.8f, s))
            : float.Lerp(.156f, .265f, Step(.2f, 2.8f, s));

    /// <summary>Fold depth: soft creases around the arm, deeper away from the cuff and only slight on the cuff itself.</summary>
    static float Fold(float angle, float s)
    {
        // 0 in a narrow crease at multiples of pi, 1 on the broad ridge between: x = pi/6 already
        // gives 1 - .5^3 = .875.
        static float Valley(float x) => 1 - MathF.Pow(1 - MathF.Abs(MathF.Sin(x)), 3);
        float grown = Step(Cuff - .02f, Cuff + .9f, s),
            gathered = Step(Cuff - .01f, Cuff + .03f, s) * (1 - Step(Cuff + .05f, Cuff + .75f, s));
        // Lies between -.17 and .055 of the radius. The pattern must close after a full turn:
        // Valley repeats every pi, so the factors of angle in it have to be multiples of a half;
        // 1.5 makes three creases.
        float folds =
            .120f * Valley(1.5f * angle + .9f * s + .8f * MathF.Sin(1.7f * s))
            + .105f * Valley(angle - 1.6f * s + 2 + .6f * MathF.Sin(2.3f * s + angle))
            - .17f;
        return grown * folds
            + gathered * .045f * (Valley(4.5f * angle + .6f * MathF.Sin(2 * angle)) - .6f)
            + (1 - grown) * .020f * MathF.Sin(3 * angle + .7f + 1.5f * s);
    }

    Vector3 At(float angle, float s, float thicker)
    {
        float radius = Radius(s) * (1 + Fold(angle, s)) + thicker,
            cos = MathF.Cos(angle),
            sin = MathF.Sin(angle);
        // The limits run downwards, so the drop grows towards the opening.
        float hangs = woman ? .030f * Step(.9f, Open, s) : .012f * Step(.6f, Open, s);
        // The square is 0 at the sides and 1 at the bottom, so the extra drop sets in without a
        // kink.
        if (sin < 0 && woman)
            hangs += .028f * sin * sin * Step(1.1f, Open, s);
        return new(cos * radius, sin * radius * .90f - hangs, s);
    }

    void AddOutside()
    {
        // a turned-back cuff with a gold edge, then the silk
        List<(float S, float Thicker, Cloth Cloth)> rows =
        [
            (Open + .012f, -.012f, Cloth.Cuff),
            (Open, -.003f, Cloth.Cuff),
            (Open + .003f, .006f, Cloth.Cuff),
            (Open + .02f, .011f, Cloth.Cuff),
            (Cuff - .034f, .012f, Cloth.Cuff),
            (Cuff - .032f, .0155f, Cloth.Gold),
            (Cuff - .012f, .0165f, Cloth.Gold),
            (Cuff - .002f, .012f, Cloth.Gold),
            (Cuff, .003f, Cloth.Gold),
            (Cuff + .004f, 0, Cloth.Silk),
        ];
        // The power crowds the rows near the cuff, where the folds begin: the first gap is about
        // .02, the last about .22.
        for (int i = 1; i <= 34; i++)
            rows.Add((Cuff + .004f + (End - Cuff) * MathF.Pow(i / 34f, 1.55f), 0, Cloth.Silk));

        Vector3 Point(int row, float angle) => At(angle, rows[row].S, rows[row].Thicker);
        int[] Ring(int row, Cloth cloth)
        {
            Take(cloth);
            int before = Math.Max(row - 1, 0),
                after = Math.Min(row + 1, rows.Count - 1);
            // One vertex more than there are quads: the first and last share a place, but their u
            // is 0 and 1.
            var ids = new int[Around + 1];
            for (int i = 0; i <= Around; i++)
            {
                float angle = i * MathF.Tau / Around;
                var normal = Vector3.Cross(Point(row, angle + .05f) - Point(row, angle - .05f), Point(after, angle) - Point(before, angle));
                // Rows 0 and 1 are the lip turned into the sleeve, where s runs back from .147 to
                // .135, so their normals may point inwards. Later rows must face outwards.
                if (row > 1 && Vector3.Dot(normal, new(MathF.Cos(angle), MathF.Sin(angle), 0)) < 0)
                    normal = -normal;
                ids[i] = mesh.Add(Point(row, angle), normal, new((float)i / Around, rows[row].S));
            }
            return ids;
        }

        int[] from = Ring(0, rows[0].Cloth);
        for (int row = 1; row < rows.Count; row++)
        {
            int[] to = Ring(row, rows[row].Cloth);
            for (int i = 0; i < Around; i++)
                mesh.Quad(from[i], from[i + 1], to[i + 1], to[i]);
            // where the material changes, start with new vertices so that the colours do not bleed
            Cloth next = rows[Math.Min(row + 1, rows.Count - 1)].Cloth;
            // Row 4, for example, is the last of the cuff: its ring is added again in gold, so the
            // band up to row 5 is gold at both ends.
            from = next == rows[row].Cloth ? to : Ring(row, next);
        }
    }

    void AddLining(float s0, float thicker0, float s1, float thicker1, float v0, float v1)
    {
        Take(Cloth.Lining);
        const float e = .02f;
        int lastA = -1,
            lastB = -1;
        for (int i = 0; i <= Around; i++)
        {
            float angle = i * MathF.Tau / Around;
            Vector3 a = At(angle, s0, thicker0),
                b = At(angle, s1, thicker1);
            // Around times along points outwards as long as s0 is less than s1; the minus turns it
            // towards the arm.
            Vector3 normalA = -Vector3.Cross(At(angle + e, s0, thicker0) - At(angle - e, s0, thicker0), b - a);
            Vector3 normalB = -Vector3.Cross(At(angle + e, s1, thicker1) - At(angle - e, s1, thicker1), b - a);
            int idA = mesh.Add(a, normalA, new((float)i / Around, v0)),
                idB = mesh.Add(b, normalB, new((float)i / Around, v1));
            if (i > 0)
                mesh.Quad(lastA, idA, idB, lastB);
            (lastA, lastB) = (idA, idB);
        }
    }

    void AddBangle()
    {
        Take(Cloth.Jade);
        const int round = 10;
        const float radius = .108f,
            tube = .0155f,
            at = .045f;
        var ids = new int[Around + 1, round + 1];
        for (int i = 0; i <= Around; i++)
        for (int j = 0; j <= round; j++)
        {
            float a = i * MathF.Tau / Around,
                b = j * MathF.Tau / round,
                cos = MathF.Cos(a),
                sin = MathF.Sin(a);
            // The sine in z tilts the ring: its top lies at .065 and its bottom at .025, both
            // between the wrist and the sleeve's opening.
            var middle = new Vector3(cos * radius, sin * radius * .92f - .012f, at + .02f * sin);
            // Has length 1 for any a and b, so it serves both as the step out to the tube's
            // surface and as the normal.
            var away = new Vector3(cos * MathF.Cos(b), sin * MathF.Cos(b), MathF.Sin(b));
            ids[i, j] = mesh.Add(middle + away * tube, away, new((float)i / Around, 0));
        }
        for (int i = 0; i < Around; i++)
        for (int j = 0; j < round; j++)
            mesh.Quad(ids[i, j], ids[i + 1, j], ids[i + 1, j + 1], ids[i, j + 1]);
    }

    /// <summary>The shader tells the materials apart by steps of 50 in the red channel.</summary>
    void Take(Cloth cloth) => mesh.Colour = MeshBuilder.Rgba((int)cloth * 50, 0, 0);

    /// <summary>The sleeve's weave: the interface's begonia flowers, tone on tone. White is raised.</summary>
    public static SKBitmap Weave()
    {
        SKBitmap bitmap = TableArt.NewGreyBitmap(256, 256);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Black);
        using var builder = new SKPathBuilder();
        // The circles reach past the centre (radius 23, only 21 away from it), so they overlap
        // there. Simplify merges them into one outline; otherwise the stroke would also draw the
        // arcs inside the flower.
        foreach (var (x, y) in new[] { (21, 0), (0, 21), (-21, 0), (0, -21) })
            builder.AddCircle(x, y, 23);
        using SKPath four = builder.Detach(),
            flower = four.Simplify();
        using var line = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 6,
            Color = SKColors.White,
        };
        using var dot = new SKPaint { IsAntialias = true, Color = SKColors.White };
        // The flowers on the corners are cut into quarters, which join into whole ones where
        // copies of the bitmap meet.
        foreach (var (x, y) in new[] { (0, 0), (256, 0), (0, 256), (256, 256), (128, 128) })
        {
            canvas.Save();
            canvas.Translate(x, y);
            canvas.DrawPath(flower, line);
            canvas.DrawCircle(0, 0, 9, dot);
            canvas.Restore();
        }
        // The caller owns the bitmap; only the canvas, paths and paints are released here.
        return bitmap;
    }
}

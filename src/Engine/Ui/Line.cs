/*
 * Strokes straight segments between stored points, each segment with one width of its own.
 * Changing the points or a width calls Refresh; Reach gives the area that the strokes can cover,
 * and Paint draws them. Points have y upwards and the canvas downwards, so both negate y.
 */
using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A polyline through points in local space, whose width can vary from start to end.</summary>
public class Line : Graphic
{
    readonly List<Vector2> points = [];
    float startWidth = 2,
        endWidth = 2;

    public Line() => TakesPresses = false;

    public IReadOnlyList<Vector2> Points => points;

    public float StartWidth
    {
        get => startWidth;
        set
        {
            startWidth = value;
            Refresh();
        }
    }
    public float EndWidth
    {
        get => endWidth;
        set
        {
            endWidth = value;
            Refresh();
        }
    }

    public void SetPoints(IEnumerable<Vector2> path)
    {
        points.Clear();
        points.AddRange(path);
        Refresh();
    }

    public void Add(Vector2 point)
    {
        points.Add(point);
        Refresh();
    }

    public void Clear()
    {
        points.Clear();
        Refresh();
    }

    protected internal override bool Tinted => false;

    protected internal override SKRect Reach(SKRect box)
    {
        if (points.Count == 0)
            return SKRect.Empty;
        var (least, most) = (points[0], points[0]);
        foreach (var p in points)
            (least, most) = (Vector2.Min(least, p), Vector2.Max(most, p));
        var wide = MathF.Max(startWidth, endWidth);
        // Negating y swaps the extremes, so the largest y gives the top. The margin is a full
        // width, although a stroke extends only half of it beyond its points.
        return new(least.X - wide, -most.Y - wide, most.X + wide, -least.Y + wide);
    }

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        paint.StrokeCap = SKStrokeCap.Round;
        for (var i = 1; i < points.Count; i++)
        {
            // The width at the segment's middle: three points with widths from 2 to 6 give
            // segments of 3 and 5. A single point never gets here, so the divisor is at least 1.
            paint.StrokeWidth = startWidth + (endWidth - startWidth) * (i - 0.5f) / (points.Count - 1);
            canvas.DrawLine(points[i - 1].X, -points[i - 1].Y, points[i].X, -points[i].Y, paint);
        }
    }
}

using System.Numerics;
using Lumora.Engine.Art;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>
/// The visible UI items, sorted back to front. It is rebuilt only after a change, so an idle frame does not walk the tree, and hit
/// testing uses exactly what is drawn.
/// </summary>
sealed class DisplayList : IDisposable
{
    readonly record struct Item(
        Transform Place,
        Graphic? Graphic,
        float Alpha,
        bool Grey,
        bool Blocks,
        int Clip,
        Vector2 Shift,
        long Order
    );

    readonly record struct Clip(int Outer, Transform Place, float Radius, float Fade, Margins Bleed, Vector2 Shift);

    /// <summary>The state that a subtree inherits from its ancestors.</summary>
    record struct Inherited(float Alpha, bool Grey, bool Blocks, int Clip, Vector2 Shift, long Sort);

    /// <summary>What is fainter would be rounded to nothing.</summary>
    const float LeastAlpha = 1 / 512f;

    static readonly Comparison<Item> ByOrder = static (a, b) => a.Order.CompareTo(b.Order);

    readonly List<Item> items = [];
    readonly List<Clip> clips = [];
    readonly SKPaint paint = new() { IsAntialias = true };
    readonly SKRoundRect rounded = new();
    Lens? lens;

    /// <summary>The sort key of the first object. Only when another has a different one do the items need sorting.</summary>
    long? firstSort;
    bool needsSort;

    public void Clear()
    {
        items.Clear();
        clips.Clear();
        firstSort = null;
        needsSort = false;
    }

    /// <summary>Adds a canvas and its descendants.</summary>
    public void Add(Canvas canvas) => Walk(canvas.Object, new(1, false, true, -1, Vector2.Zero, canvas.SortKey));

    public void Dispose()
    {
        paint.Dispose();
        rounded.Dispose();
    }

    public void Sort()
    {
        if (needsSort)
            items.Sort(ByOrder);
    }

    /// <summary>Adds an object's own items, then those of its descendants.</summary>
    /// <param name="inherited">A copy: what the object changes in it counts for its own subtree only.</param>
    void Walk(SceneObject o, Inherited inherited)
    {
        if (!o.ActiveSelf || o.Destroyed)
            return;
        var parts = o.Components;
        var count = parts.Count;
        var contentShift = Vector2.Zero;
        Mask? mask = null;
        Responder? area = null;
        var hasGraphics = false;
        for (var i = 0; i < count; i++)
        {
            var part = parts[i];
            if (!part.Running)
                continue;
            switch (part)
            {
                case Graphic:
                    hasGraphics = true;
                    break;
                case Responder r:
                    area = r;
                    if (r is Button b)
                        contentShift += b.ContentShift;
                    break;
                case CanvasGroup g:
                    inherited.Alpha *= g.Alpha;
                    inherited.Grey |= g.Grey;
                    inherited.Blocks &= g.BlocksPresses;
                    break;
                case Mask m:
                    mask = m;
                    break;
                case Canvas { OverrideSorting: true } c:
                    inherited.Sort = c.SortKey;
                    break;
            }
        }
        firstSort ??= inherited.Sort;
        needsSort |= inherited.Sort != firstSort;
        if (hasGraphics)
            AddGraphics(o, inherited);
        else if (area is { TakesPresses: true } && inherited.Blocks)
            items.Add(
                new(
                    o.Transform,
                    Graphic: null,
                    Alpha: 0,
                    Grey: false,
                    Blocks: true,
                    inherited.Clip,
                    inherited.Shift,
                    inherited.Sort + items.Count
                )
            );
        inherited.Shift += contentShift;
        if (mask != null)
        {
            clips.Add(new(inherited.Clip, o.Transform, mask.Radius, mask.Fade, mask.Bleed, inherited.Shift));
            inherited.Clip = clips.Count - 1;
        }
        for (var i = 0; i < o.Transform.ChildCount; i++)
            Walk(o.Transform.Child(i).Object, inherited);
    }

    void AddGraphics(SceneObject o, in Inherited inherited)
    {
        var parts = o.Components;
        for (var i = 0; i < parts.Count; i++)
            if (parts[i] is Graphic { Running: true } graphic)
                items.Add(
                    new(
                        o.Transform,
                        graphic,
                        inherited.Alpha,
                        inherited.Grey,
                        inherited.Blocks,
                        inherited.Clip,
                        inherited.Shift,
                        inherited.Sort + items.Count
                    )
                );
    }

    // ---- drawing ----

    /// <summary>
    /// Draws on a canvas in design units, with the origin at the centre and y down. With a lens, each item is projected from its position
    /// in the 3D scene.
    /// </summary>
    public int Draw(SKCanvas canvas, Lens? through = null)
    {
        lens = through;
        var drawn = 0;
        var view = canvas.TotalMatrix;
        var ground = canvas.Save();
        var clip = -1;
        for (var i = 0; i < items.Count; i++)
        {
            var item = items[i];
            if (item.Graphic is not { } graphic || item.Alpha * graphic.Colour.A < LeastAlpha)
                continue;
            if (item.Clip != clip)
            {
                FadeEdges(canvas, view, clip);
                canvas.RestoreToCount(ground);
                canvas.Save();
                Cut(canvas, view, clip = item.Clip);
                if (Fades(clip))
                    canvas.SaveLayer();
            }
            canvas.Save();
            canvas.SetMatrix(Place(view, item.Place, item.Shift));
            var box = item.Place.Box();
            if (!canvas.QuickReject(graphic.Reach(box)))
            {
                var colour = (SKColor)graphic.Colour;
                var alpha = (byte)Math.Clamp(item.Alpha * graphic.Colour.A * 255 + 0.5f, 0, 255);
                paint.Color = (graphic.Tinted ? SKColors.White : colour).WithAlpha(alpha);
                paint.ColorFilter = graphic.Filter(item.Grey);
                graphic.Paint(canvas, box, paint);
                drawn++;
            }
            canvas.Restore();
        }
        FadeEdges(canvas, view, clip);
        canvas.RestoreToCount(ground);
        return drawn;
    }

    bool Fades(int clip) => clip >= 0 && clips[clip].Fade > 0;

    /// <summary>Makes what lies in the layer of a mask transparent towards its left and right edges.</summary>
    void FadeEdges(SKCanvas canvas, SKMatrix view, int clip)
    {
        if (!Fades(clip))
            return;
        var c = clips[clip];
        canvas.SetMatrix(Place(view, c.Place, c.Shift));
        var box = c.Place.Box();
        var part = MathF.Min(0.5f, c.Fade / box.Width);
        using var edges = SKShader.CreateLinearGradient(
            new(box.Left, 0),
            new(box.Right, 0),
            [SKColors.Transparent, SKColors.Black, SKColors.Black, SKColors.Transparent],
            [0, part, 1 - part, 1],
            SKShaderTileMode.Clamp
        );
        using var rest = new SKPaint { Shader = edges, BlendMode = SKBlendMode.DstIn };
        canvas.DrawRect(box, rest);
    }

    void Cut(SKCanvas canvas, SKMatrix view, int clip)
    {
        for (; clip >= 0; clip = clips[clip].Outer)
        {
            var c = clips[clip];
            canvas.SetMatrix(Place(view, c.Place, c.Shift));
            var box = c.Bleed.Grow(c.Place.Box());
            if (c.Radius > 0)
            {
                rounded.SetRect(box, c.Radius, c.Radius);
                canvas.ClipRoundRect(rounded, antialias: true);
            }
            else
                canvas.ClipRect(box);
        }
    }

    /// <summary>An object's 2D drawing matrix, converted from y up to y down.</summary>
    SKMatrix Place(SKMatrix view, Transform t, Vector2 shift)
    {
        var m = t.World;
        if (lens is { } through)
            return SKMatrix.Concat(view, through.Flatten(m));
        return SKMatrix.Concat(view, new SKMatrix(m.M11, -m.M21, m.M41 + shift.X, -m.M12, m.M22, -m.M42 - shift.Y, 0, 0, 1));
    }

    // ---- hit testing ----

    /// <summary>The topmost object that takes presses at a point in UI coordinates.</summary>
    public SceneObject? Hit(Vector2 point)
    {
        for (var i = items.Count - 1; i >= 0; i--)
        {
            var item = items[i];
            if (!item.Blocks || item.Graphic is { TakesPresses: false } || item.Place.Object.Destroyed)
                continue;
            var local = item.Place.ToFlat(point - item.Shift);
            if ((item.Graphic?.Covers(local) ?? item.Place.Covers(local)) && Shown(item.Clip, point))
                return item.Place.Object;
        }
        return null;
    }

    bool Shown(int clip, Vector2 point)
    {
        for (; clip >= 0; clip = clips[clip].Outer)
            if (!clips[clip].Place.Covers(clips[clip].Place.ToFlat(point - clips[clip].Shift)))
                return false;
        return true;
    }
}

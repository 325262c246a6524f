using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>An animated background ("login", "lobby" or "new-year"), or one layer of it. It covers its rectangle.</summary>
public class Backdrop : Graphic
{
    const float Pace = 1 / 30f; // its motion is slow, so 30 frames per second are enough

    Scenery? scenery;
    float shown;

    public string Scene
    {
        get;
        set => Replace(ref field, value);
    } = "";

    /// <summary>The only layer to draw, counted from the farthest; -1 draws all.</summary>
    public int OnlyLayer
    {
        get;
        set => Replace(ref field, value);
    } = -1;

    public SceneryPart Part
    {
        get;
        set => Replace(ref field, value);
    }

    /// <summary>When false the backdrop is not animated, for slow machines.</summary>
    public bool Moves { get; set; } = true;

    protected override void OnFrame()
    {
        // All backdrops step in the same frames, so several layers cost no more redraws than one.
        var now = MathF.Floor(Stage.Clock.Time / Pace) * Pace;
        if (!Moves || Part == SceneryPart.Still || now == shown)
            return;
        shown = now;
        Refresh();
    }

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        if (Scene == "")
            return;
        scenery ??= Art.Scene(Scene, OnlyLayer, Part);
        var veiled = paint.Color.Alpha < 255 || paint.ColorFilter != null;
        if (veiled)
            canvas.SaveLayer(paint);
        // The scenery rasterises for the size of the box, so the parent's scale is applied to the box to keep it sharp.
        var zoom = MathF.Max(1, Transform.Parent?.LocalScale.Y ?? 1);
        canvas.Save();
        canvas.Scale(1 / zoom);
        scenery.Draw(canvas, SKMatrix.CreateScale(zoom, zoom).MapRect(box), shown);
        canvas.Restore();
        if (veiled)
            canvas.Restore();
    }

    // A hidden backdrop keeps its bitmaps: to make them again would hold up the frame in which it comes back.
    protected override void OnDestroy()
    {
        base.OnDestroy();
        DropScenery();
    }

    void Replace<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            DropScenery();
    }

    void DropScenery()
    {
        scenery?.Dispose();
        scenery = null;
    }
}

using System.Numerics;
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A background in layers that moves by itself: "login", "lobby" or "new-year". It covers its rectangle.</summary>
public class Backdrop : Graphic
{
    const float Pace = 1 / 30f; // its motions are slow: half the frames are enough

    Scenery? scenery;
    string scene = "";
    float shown;

    public string Scene
    {
        get => scene;
        set
        {
            if (scene == value)
                return;
            scene = value;
            scenery?.Dispose();
            scenery = value == "" ? null : Art.Scene(value);
            Refresh();
        }
    }

    /// <summary>How far each layer is moved, from the farthest to the nearest. Read at every drawing.</summary>
    public Vector2[] Offsets { get; set; } = [];

    /// <summary>Off: it stands still, for weak machines.</summary>
    public bool Moves { get; set; } = true;

    protected override void OnFrame()
    {
        var now = Stage.Clock.Time;
        if (!Moves || now - shown < Pace)
            return;
        shown = now;
        Refresh();
    }

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        if (scenery == null)
            return;
        var veiled = paint.Color.Alpha < 255 || paint.ColorFilter != null;
        if (veiled)
            canvas.SaveLayer(paint);
        scenery.Draw(canvas, box, shown, Offsets);
        if (veiled)
            canvas.Restore();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        scenery?.Dispose();
        scenery = null;
    }
}

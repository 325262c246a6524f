using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A progress bar.</summary>
public class Progress : Graphic
{
    float value;
    string back = "bar",
        front = "bar-gold",
        knob = "";

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            if (this.value != value)
            {
                this.value = value;
                Refresh();
            }
        }
    }

    public string Back
    {
        get => back;
        set
        {
            back = value;
            Refresh();
        }
    }
    public string Front
    {
        get => front;
        set
        {
            front = value;
            Refresh();
        }
    }

    /// <summary>A sprite at the end of the filled part; empty for none.</summary>
    public string Knob
    {
        get => knob;
        set
        {
            knob = value;
            Refresh();
        }
    }

    public override Vector2 NaturalSize => new(Art.Get(back).Size.Width, Art.Get(back).Size.Height);

    /// <summary>With room for the knob, which is larger than the bar.</summary>
    protected internal override SKRect Reach(SKRect box) => SKRect.Inflate(box, 30, 30);

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var part = Math.Clamp(value, 0, 1);
        // The bar keeps its sprite's height; a taller box only enlarges the touch area.
        var high = MathF.Min(box.Height, Art.Get(back).Size.Height);
        var bar = SKRect.Create(box.Left, box.MidY - high / 2, box.Width, high);
        Art.Get(back).Draw(canvas, bar, paint);
        var end = bar.Left + bar.Width * part;
        if (part > 0)
        {
            // A fill shorter than its rounded ends is clipped rather than squeezed.
            var least = MathF.Min(bar.Width, high * 1.5f);
            canvas.Save();
            canvas.ClipRect(new(bar.Left, bar.Top, end, bar.Bottom));
            Art.Get(front).Draw(canvas, new SKRect(MathF.Min(bar.Left, end - least), bar.Top, end, bar.Bottom), paint);
            canvas.Restore();
        }
        if (knob != "")
            Art.Get(knob).Draw(canvas, new SKPoint(end, bar.MidY), paint);
    }
}

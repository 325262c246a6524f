using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>A bar that is filled in part.</summary>
public class Progress : Graphic
{
    float value;
    string back = "bar", front = "bar-gold", knob = "";

    /// <summary>From 0 to 1.</summary>
    public float Value { get => value; set { if (this.value != value) { this.value = value; Refresh(); } } }

    public string Back { get => back; set { back = value; Refresh(); } }
    public string Front { get => front; set { front = value; Refresh(); } }

    /// <summary>A sprite at the end of the filled part; empty for none.</summary>
    public string Knob { get => knob; set { knob = value; Refresh(); } }

    public override Vector2 NaturalSize => new(Art.Get(back).Size.Width, Art.Get(back).Size.Height);

    protected internal override SKRect Reach(SKRect box) => SKRect.Inflate(box, 30, 30);

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var part = Math.Clamp(value, 0, 1);
        // The bar keeps the height of its art within a taller box, which is there for the finger.
        var high = MathF.Min(box.Height, Art.Get(back).Size.Height);
        var bar = SKRect.Create(box.Left, box.MidY - high / 2, box.Width, high);
        Art.Get(back).Draw(canvas, bar, paint);
        var end = bar.Left + bar.Width * part;
        if (part > 0)
        {
            // A bar shorter than its round ends would be squeezed: it is cut instead.
            var least = MathF.Min(bar.Width, high * 1.5f);
            canvas.Save();
            canvas.ClipRect(new(bar.Left, bar.Top, end, bar.Bottom));
            Art.Get(front).Draw(canvas, new SKRect(MathF.Min(bar.Left, end - least), bar.Top, end, bar.Bottom), paint);
            canvas.Restore();
        }
        if (knob != "") Art.Get(knob).Draw(canvas, new SKPoint(end, bar.MidY), paint);
    }
}

/// <summary>Sets an amount by its knob, or by a press anywhere on the bar.</summary>
public class Slider : Responder
{
    float min, max = 1, value;
    bool whole;
    Progress? bar;

    public UiEvent<float> OnChanged { get; } = new();

    public bool Interactable { get; set; } = true;
    public float Min { get => min; set { min = value; Show(); } }
    public float Max { get => max; set { max = value; Show(); } }

    /// <summary>Steps of one.</summary>
    public bool WholeNumbers { get => whole; set { whole = value; Value = this.value; } }

    public float Value
    {
        get => value;
        set
        {
            var now = Math.Clamp(whole ? MathF.Round(value) : value, MathF.Min(min, max), MathF.Max(min, max));
            if (now == this.value) return;
            this.value = now;
            Show();
            OnChanged.Invoke(now);
        }
    }

    protected override void OnEnable()
    {
        Show();
        if (Transform.Height == 0) Transform.Height = 40;      // room for a finger
    }

    protected override void Down(PointerEvent e) => Follow(e);

    protected override void BeginDrag(PointerEvent e) { }

    protected override void Drag(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        if (!Interactable || Transform.Size.X <= 0) return;
        var part = (Transform.ToFlat(e.Position).X - Transform.Corner.X) / Transform.Size.X;
        Value = min + (max - min) * Math.Clamp(part, 0, 1);
    }

    void Show()
    {
        bar ??= Object.GetComponent<Progress>() ?? Object.AddComponent<Progress>();
        if (bar.Knob == "") (bar.Front, bar.Knob) = ("bar-fill", "bar-knob");
        bar.Value = max == min ? 0 : (value - min) / (max - min);
    }
}

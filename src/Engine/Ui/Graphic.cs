using System.Numerics;
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>Base class of everything drawn on a canvas. Handles colour and hit testing; subclasses paint.</summary>
public abstract class Graphic : Component
{
    static readonly SKColorFilter Brighter = Scaled(1.08f),
        Darker = Scaled(0.86f);
    static readonly SKColorFilter WithoutColour = Greyscale();

    Colour colour;
    bool grey;
    SKColorFilter? tint;

    protected Graphic()
        : this(Colour.White) { }

    protected Graphic(Colour first) => colour = first;

    public Colour Colour
    {
        get => colour;
        set
        {
            if (colour == value)
                return;
            if (colour with { A = 1 } != value with { A = 1 })
            {
                tint?.Dispose();
                tint = null;
            }
            colour = value;
            Refresh();
        }
    }

    public float Alpha
    {
        get => colour.A;
        set => Colour = colour with { A = value };
    }

    /// <summary>While set, it decides <see cref="Colour"/>.</summary>
    public Material? Material
    {
        get;
        set
        {
            field?.Changed -= ApplyMaterial;
            field = value;
            field?.Changed += ApplyMaterial;
            ApplyMaterial();
        }
    }

    void ApplyMaterial() => Colour = Material?.Colour ?? colour;

    /// <summary>Draws in greyscale.</summary>
    public bool Grey
    {
        get => grey;
        set => Change(ref grey, value);
    }

    /// <summary>Whether pointer hit tests find this graphic, even when it is transparent.</summary>
    public bool TakesPresses { get; set; } = true;

    /// <summary>Preferred size, in design units.</summary>
    public virtual Vector2 NaturalSize => Transform.Size;

    public FlatWorld World => Stage.Single<FlatWorld>();

    protected ArtLibrary Art => World.Art;

    /// <summary>Requests a redraw.</summary>
    public void Refresh() => Stage.MarkChanged();

    /// <summary>Resizes the object to <see cref="NaturalSize"/>.</summary>
    public void SetNativeSize()
    {
        var size = NaturalSize;
        (Transform.Width, Transform.Height) = (size.X, size.Y);
    }

    /// <summary>Draws into the box, whose y grows downwards; the paint carries colour and transparency for pictures.</summary>
    protected internal abstract void Paint(SKCanvas canvas, SKRect box, SKPaint paint);

    /// <summary>Bounds of the drawing, including shadows; it is skipped while these are off screen.</summary>
    protected internal virtual SKRect Reach(SKRect box) => box;

    /// <summary>Hit test for a point in local space (y up).</summary>
    public virtual bool Covers(Vector2 point) => Transform.Covers(point);

    /// <summary>Whether the colour tints a picture; otherwise it is the paint colour.</summary>
    protected internal virtual bool Tinted => true;

    internal PointerFeedback Feedback { get; set; }

    internal SKColorFilter? Filter(bool greyTree)
    {
        if (grey || greyTree || Feedback == PointerFeedback.Disabled)
            return WithoutColour;
        if (Feedback == PointerFeedback.Hovered)
            return Brighter;
        if (Feedback == PointerFeedback.Pressed)
            return Darker;
        if (!Tinted || colour.R == 1 && colour.G == 1 && colour.B == 1)
            return null;
        return tint ??= SKColorFilter.CreateBlendMode(colour with { A = 1 }, SKBlendMode.Modulate);
    }

    static SKColorFilter Greyscale()
    {
        // How bright each colour looks to the eye.
        const float r = 0.30f,
            g = 0.59f,
            b = 0.11f;
        return SKColorFilter.CreateColorMatrix([r, g, b, 0, 0, r, g, b, 0, 0, r, g, b, 0, 0, 0, 0, 0, 1, 0]);
    }

    static SKColorFilter Scaled(float by) =>
        SKColorFilter.CreateColorMatrix([by, 0, 0, 0, 0, 0, by, 0, 0, 0, 0, 0, by, 0, 0, 0, 0, 0, 1, 0]);

    protected override void OnDestroy()
    {
        Material = null;
        tint?.Dispose();
        tint = null;
    }
}

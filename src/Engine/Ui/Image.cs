using System.Numerics;
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>
/// Shows a named sprite, a loaded texture, or a plain coloured rectangle when neither is set.
/// Nine-slice sprites stretch only in the middle.
/// </summary>
public class Image : Graphic
{
    string sprite = "",
        variant = "";
    Sprite? found;
    Texture? texture;
    float amount = 1,
        radius;
    FillKind fill;
    Fitting fitting;
    bool mirrored;

    /// <summary>The sprite's name; empty for none. An image without a size takes the sprite's.</summary>
    public string Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;
            sprite = value ?? "";
            found = null;
            var t = Transform;
            if (sprite != "" && t.SizeDelta == Vector2.Zero && t.AnchorMin == t.AnchorMax)
                SetNativeSize();
            Refresh();
        }
    }

    /// <summary>Ends the name of the picture that shows instead while there is one, such as "-pressed" for a button that is held.</summary>
    internal string Variant
    {
        get => variant;
        set
        {
            if (variant != value)
            {
                variant = value;
                found = null;
                Refresh();
            }
        }
    }

    /// <summary>A loaded texture, shown instead of the sprite while set. The caller owns and disposes of it.</summary>
    public Texture? Texture
    {
        get => texture;
        set => Change(ref texture, value);
    }

    public FillKind Fill
    {
        get => fill;
        set => Change(ref fill, value);
    }

    /// <summary>The visible fraction, 0 to 1; <see cref="Fill"/> sets the direction.</summary>
    public float Amount
    {
        get => amount;
        set => Change(ref amount, value);
    }

    /// <summary>Rounds the corners; half the width makes a circle.</summary>
    public float Radius
    {
        get => radius;
        set => Change(ref radius, value);
    }

    public Fitting Fitting
    {
        get => fitting;
        set => Change(ref fitting, value);
    }

    /// <summary>Flips the image horizontally.</summary>
    public bool Mirrored
    {
        get => mirrored;
        set => Change(ref mirrored, value);
    }

    public override Vector2 NaturalSize =>
        texture != null ? new(texture.Width, texture.Height)
        : Found is { } s ? new(s.Size.Width, s.Size.Height)
        : Transform.Size;

    /// <summary>The resolved sprite, or null when no name is set.</summary>
    public Sprite? Found => sprite == "" ? null : found ??= Art.Get(Art.Has(sprite + variant) ? sprite + variant : sprite);

    protected internal override bool Tinted => texture != null || sprite != "";

    protected internal override SKRect Reach(SKRect box) => texture == null && Found is { } s ? SKRect.Inflate(s.Pad.Grow(box), 1, 1) : box;

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        if (mirrored)
            canvas.Scale(-1, 1, box.MidX, box.MidY);
        if (fill != FillKind.Whole && amount < 1)
        {
            if (amount <= 0)
                return;
            if (fill >= FillKind.Clockwise)
                ClipWedge(canvas, box);
            else
                canvas.ClipRect(Part(Reach(box)), antialias: true);
        }
        if (texture != null)
            PaintTexture(canvas, box, paint, texture.Image);
        else if (Found is { } picture)
            PaintSprite(canvas, box, paint, picture);
        else if (radius > 0)
            canvas.DrawRoundRect(box, radius, radius, paint);
        else
            canvas.DrawRect(box, paint);
    }

    void PaintSprite(SKCanvas canvas, SKRect box, SKPaint paint, Sprite picture)
    {
        if (radius > 0 || fitting == Fitting.Cover)
            picture.DrawCover(canvas, box, radius, paint);
        else
            picture.Draw(canvas, fitting == Fitting.Inside ? Inside(box, picture.Size.Width, picture.Size.Height) : box, paint);
    }

    void PaintTexture(SKCanvas canvas, SKRect box, SKPaint paint, SKImage image)
    {
        var to = box;
        var from = SKRect.Create(image.Width, image.Height);
        if (fitting == Fitting.Inside)
            to = Inside(box, image.Width, image.Height);
        else if (fitting == Fitting.Cover)
            from = Inside(from, box.Width, box.Height);
        if (radius > 0)
            canvas.ClipRoundRect(World.Rounded(to, radius), antialias: true);
        canvas.DrawImage(image, from, to, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
    }

    /// <summary>The largest rectangle of this aspect ratio that fits centred in the box.</summary>
    static SKRect Inside(SKRect box, float width, float height)
    {
        var s = MathF.Min(box.Width / width, box.Height / height);
        return SKRect.Create(box.MidX - width * s / 2, box.MidY - height * s / 2, width * s, height * s);
    }

    SKRect Part(SKRect box) =>
        fill switch
        {
            FillKind.FromLeft => new(box.Left, box.Top, box.Left + box.Width * amount, box.Bottom),
            FillKind.FromRight => new(box.Right - box.Width * amount, box.Top, box.Right, box.Bottom),
            FillKind.FromBottom => new(box.Left, box.Bottom - box.Height * amount, box.Right, box.Bottom),
            _ => new(box.Left, box.Top, box.Right, box.Top + box.Height * amount),
        };

    /// <summary>Clips to a circular sector that starts at the top.</summary>
    void ClipWedge(SKCanvas canvas, SKRect box)
    {
        var r = MathF.Max(box.Width, box.Height) * 2;
        using var wedge = new SKPathBuilder();
        wedge.MoveTo(box.MidX, box.MidY);
        wedge.ArcTo(
            SKRect.Create(box.MidX - r, box.MidY - r, r * 2, r * 2),
            -90,
            360 * amount * (fill == FillKind.Clockwise ? 1 : -1),
            false
        );
        wedge.Close();
        using var path = wedge.Detach();
        canvas.ClipPath(path, antialias: true);
    }
}

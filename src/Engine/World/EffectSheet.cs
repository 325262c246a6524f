using System.Numerics;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>Draws the effect clips beside it in the tree onto the UI, for a scene without a camera.</summary>
public sealed class EffectSheet : Graphic
{
    /// <summary>The viewpoint for the clips' 3D parts; the tilt is in degrees.</summary>
    [SetByCode]
    public (Vector3 Place, float Tilt) Eye { get; set; }

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var lens = Lens.At(Eye.Place, Eye.Tilt, new(box.Width, box.Height));
        canvas.Translate(box.Left, box.Top);
        for (var i = 0; i < Transform.Parent?.ChildCount; i++)
            if (Transform.Parent.Child(i).Object is { Active: true } sibling && sibling.GetComponent<EffectModel>() is IDrawnOver effect)
                effect.Draw(canvas, lens, ModelGroup.Of(sibling));
    }
}

/*
 * Sets up paints and draws outlines shifted or blurred for the other drawing methods. Blend, Flat
 * and Line change the paint they are given and leave it so; a paint used for several layers needs
 * its style and shader set again where they differ. MoveTo leaves a saved canvas state open, and
 * its caller must restore it.
 */
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>How the effects fill, line and blur their outlines.</summary>
public sealed partial class EffectPainter
{
    // A paint's own alpha also dims its shader, so a paint with a shader is white.
    static void Blend(SKPaint paint, float top, float bottom, params ReadOnlySpan<string> colours)
    {
        var blended = new SKColor[colours.Length];
        for (int i = 0; i < blended.Length; i++)
            blended[i] = Colour(colours[i]);
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom), blended, SKShaderTileMode.Clamp);
    }

    static void Flat(SKPaint paint, SKColor colour)
    {
        // A shader left in place would hide the new colour.
        paint.Shader = null;
        paint.Color = colour;
    }

    static void Line(SKPaint paint, float width)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
    }

    static void DrawLower(SKCanvas canvas, SKPath path, SKPaint paint, float lower)
    {
        canvas.Save();
        canvas.Translate(0, lower);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    static void DrawBlurred(SKCanvas canvas, SKPath path, SKPaint paint, float blur, float lower)
    {
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        paint.MaskFilter = filter;
        DrawLower(canvas, path, paint, lower);
        // Taken off before the filter is disposed of, and so that later layers are sharp.
        paint.MaskFilter = null;
    }

    static void MoveTo(SKCanvas canvas, in Moment m)
    {
        var (at, _) = m.Project(m.At);
        canvas.Save();
        canvas.Translate(at.X, at.Y);
    }
}

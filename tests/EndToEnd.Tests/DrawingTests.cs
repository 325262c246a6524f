using System.Numerics;
using Lumora.Desktop;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.EndToEnd.Tests;

/// <summary>How the solid world is drawn: sparingly, and untouched by what Skia leaves behind.</summary>
public class DrawingTests
{
    [Fact]
    public void A_full_table_takes_few_draw_calls_and_a_still_one_none()
    {
        using var camera = new TableCamera();
        WorldFrame frame = SampleTable.Playing().Frame;
        camera.Take(frame).Dispose();
        camera.Take(frame).Dispose();
        Assert.Equal(0, camera.DrawCalls);
        frame.Markers[0] *= Matrix4x4.CreateTranslation(0, .01f, 0); // it always moves, and so must not cost a new table
        camera.Take(frame).Dispose();
        Assert.Equal(0, camera.DrawCalls);
        frame.Tiles[0] = frame.Tiles[0] with { Tint = SampleTable.Selected };
        camera.Take(frame).Dispose();
        Assert.InRange(camera.DrawCalls, 1, 10);
    }

    [Fact]
    public void Flat_drawing_leaves_no_trace_in_the_solid_world()
    {
        using var camera = new TableCamera();
        WorldFrame frame = SampleTable.Playing().Frame;
        using SKBitmap before = camera.Take(frame);
        camera.Take(frame, Scribble).Dispose();
        frame.Tiles[0] = frame.Tiles[0] with { Tint = SampleTable.Masked }; // or nothing would be drawn anew
        camera.Take(frame, Scribble).Dispose();
        frame.Tiles[0] = frame.Tiles[0] with { Tint = SampleTable.Normal };
        using SKBitmap after = camera.Take(frame);
        Assert.True(before.Bytes.AsSpan().SequenceEqual(after.Bytes));
    }

    /// <summary>Everything that makes Skia change the state of the card: text, blur, clips, layers, blending.</summary>
    static void Scribble(SKCanvas canvas)
    {
        using var font = new SKFont(TableFonts.Sans, 40);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.Gold, BlendMode = SKBlendMode.Plus, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4) };
        canvas.SaveLayer();
        canvas.ClipRoundRect(new SKRoundRect(new SKRect(100, 100, 900, 500), 40), antialias: true);
        canvas.DrawText("余 45", 200, 300, SKTextAlign.Left, font, paint);
        canvas.DrawCircle(600, 300, 90, paint);
        canvas.Restore();
    }
}

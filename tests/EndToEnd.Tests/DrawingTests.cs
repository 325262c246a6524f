using System.Numerics;
using Lumora.Desktop;
using Lumora.Engine.Effects;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.EndToEnd.Tests;

/// <summary>3D rendering: it redraws as little as possible and is unaffected by Skia's GL state.</summary>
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

    /// <summary>Partial redraws must be invisible. Each step is compared with the same frame drawn by a fresh window.</summary>
    [Fact]
    public void A_table_in_motion_looks_as_if_all_of_it_were_drawn_each_time()
    {
        WorldFrame[] frames = [.. Enumerable.Range(0, 9).Select(Moment)];
        var drawn = new List<SKBitmap>();
        using (var camera = new TableCamera())
            foreach (WorldFrame frame in frames)
                drawn.Add(camera.Take(frame));
        for (int i = 1; i < frames.Length; i++)
        {
            using var fresh = new TableCamera();
            using SKBitmap whole = fresh.Take(frames[i]);
            Assert.True(whole.Bytes.AsSpan().SequenceEqual(drawn[i].Bytes), $"moment {i}");
        }
        drawn.ForEach(picture => picture.Dispose());
    }

    /// <summary>
    /// An arm places a tile, through its whole path; then a clock counts, a tile is marked and one in the local hand rises.
    /// </summary>
    static WorldFrame Moment(int step)
    {
        WorldFrame frame = SampleTable.Playing().Frame;
        if (step is > 0 and < 6)
        {
            var seat = Matrix4x4.CreateRotationY(step % 4 * MathF.PI / 2);
            frame.Arms.Add(ArmMotion.At(ClipSet.Table, ClipSet.Table["ss001"], .2f * step, seat, besideTable: true, (ArmKind)(step % 2)));
            frame.Tiles[0] = frame.Tiles[0] with
            {
                Moving = 1,
                Place = frame.Tiles[0].Place * Matrix4x4.CreateTranslation(.05f * step, .1f, 0),
            };
        }
        if (step > 5)
            frame.Dashboard = frame.Dashboard with { Countdown = 20 - step };
        if (step > 6)
            frame.Tiles[9] = frame.Tiles[9] with { Tint = SampleTable.Selected };
        if (step > 7)
            frame.OwnTiles[3] = frame.OwnTiles[3] with { Place = frame.OwnTiles[3].Place * Matrix4x4.CreateTranslation(0, .3f, 0) };
        return frame;
    }

    [Fact]
    public void Tiles_that_are_dealt_leave_no_shadow_where_they_stood()
    {
        using var camera = new TableCamera();
        WorldFrame frame = SampleTable.Playing().Frame;
        camera.Take(frame).Dispose();
        for (int i = 0; i < 8; i++)
            frame.Tiles[i] = frame.Tiles[i] with { Place = frame.Tiles[i].Place * Matrix4x4.CreateTranslation(0, 0, 3) };
        camera.Measure(frame); // a single frame
        camera.Take(frame).Dispose();
        Assert.Equal(0, camera.DrawCalls); // no shadow was still to be redrawn
    }

    [Fact]
    public void A_changed_cloth_looks_as_if_it_had_been_the_first()
    {
        WorldFrame[] frames =
        [
            Cloth("clouds", "广东麻将\n无限胡不洗牌的长名字\n底分:1000\n1000倍封顶\n房间:983903", new(.5f, -.33f)),
            Cloth("clouds", "四川麻将\n血战到底", new(-.5f, 0)),
            Cloth("sea", "四川麻将\n血战到底", new(-.5f, 0)),
            Cloth("sea", "", default),
        ];
        List<byte[]> changed;
        using (var camera = new TableCamera())
            changed = [.. frames.Select(frame => Pixels(camera, frame))];
        for (int i = 1; i < frames.Length; i++)
        {
            using var fresh = new TableCamera();
            // Skia smooths a line slightly differently where the edge of a repainted part cuts it.
            Assert.InRange(Pixels(fresh, frames[i]).Zip(changed[i], (a, b) => Math.Abs(a - b)).Max(), 0, 8);
        }

        static WorldFrame Cloth(string name, string words, Vector2 at)
        {
            WorldFrame frame = SampleTable.Playing().Frame;
            frame.Tiles.Clear();
            (frame.Cloth, frame.ClothWords, frame.ClothWordsAt) = (name, words, at);
            return frame;
        }

        static byte[] Pixels(TableCamera camera, WorldFrame frame)
        {
            using SKBitmap picture = camera.Take(frame);
            return picture.Bytes;
        }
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

    /// <summary>Draws everything that makes Skia change the GL state: text, blur, clips, layers, blending.</summary>
    static void Scribble(SKCanvas canvas)
    {
        using var font = new SKFont(TableFonts.Sans, 40);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.Gold,
            BlendMode = SKBlendMode.Plus,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4),
        };
        canvas.SaveLayer();
        canvas.ClipRoundRect(new SKRoundRect(new SKRect(100, 100, 900, 500), 40), antialias: true);
        canvas.DrawText("余 45", 200, 300, SKTextAlign.Left, font, paint);
        canvas.DrawCircle(600, 300, 90, paint);
        canvas.Restore();
    }
}

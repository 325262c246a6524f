/*
 * Renders a table with ten effects, each at eight moments, and saves one sheet of pictures per
 * effect; the test itself compares nothing. Moments supplies the clip names and times, the camera
 * renders the table, and the painter draws the flat effect over it in the callback. View then
 * picks the part of the picture that fills a cell of the sheet.
 */
using System.Numerics;
using Lumora.Desktop;
using Lumora.Engine.Effects;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.EndToEnd.Tests;

public class EffectPicturesTests
{
    /// <summary>
    /// Times count from the end of a clip's wait. Each clip has eight, as many as the 4 x 2 cells
    /// of a sheet; a ninth would land at y = 450, below its edge.
    /// </summary>
    public static readonly Dictionary<string, float[]> Moments = new()
    {
        ["land"] = [0, .03f, .07f, .12f, .18f, .26f, .36f, .48f], ["mark"] = [0, .175f, .35f, .525f, .70f, .875f, 1.05f, 1.225f],
        ["pong"] = [.05f, .10f, .13f, .18f, .26f, .40f, .80f, .98f], ["kong"] = [.08f, .15f, .19f, .26f, .36f, .52f, .95f, 1.15f],
        ["win"] = [.10f, .28f, .34f, .42f, .60f, 1.00f, 1.70f, 2.30f], ["bloom"] = [.14f, .30f, .46f, .62f, .78f, 1.10f, 1.80f, 2.60f],
        ["moon"] = [.10f, .26f, .42f, .60f, .78f, 1.00f, 1.80f, 2.60f], ["wind"] = [.10f, .30f, .50f, .75f, 1.00f, 1.25f, 1.55f, 1.85f],
        ["rain"] = [.10f, .25f, .45f, .70f, .95f, 1.25f, 1.55f, 1.85f], ["coins"] = [.12f, .30f, .48f, .66f, .84f, 1.00f, 1.16f, 1.36f],
    };

    private static SKRect View(string name)
    {
        // A width of 320 gives a height of 180, the same shape as a 400 x 225 cell, so that
        // nothing is stretched.
        var (x, y, width) = name switch { "land" or "mark" => (480, 315, 320), "pong" => (640, 40, 640), "kong" => (0, 40, 640), "wind" => (600, 20, 640), "rain" => (320, 20, 640), _ => (0, 0, 1280) };
        return SKRect.Create(x, y, width, width * 9 / 16);
    }

    [Fact]
    public void Pictures()
    {
        using var camera = new TableCamera();
        var painter = new EffectPainter();
        foreach (var (name, times) in Moments)
        {
            Clip clip = ClipSet.Table[name];
            SampleTable table = SampleTable.Playing();
            var place = new EffectPlace(Lens.At(new(0, 2.22f, -2.29f), 47.09f, new(1280, 720)))
            {
                Yaw = name switch { "pong" or "wind" => 90, "kong" => 270, _ => 180 },
                Spot = name switch { "pong" => new(960, 240), "kong" => new(320, 240), "coins" => new(42, 560), _ => new(640, 320) },
                At = name switch { "land" or "mark" => SampleTable.River(Seat.Front, 10) with { Y = 0 }, "win" => new(.27f, .03f, -.96f), "wind" => new(.6f, 0, 0), _ => default },
                Sources = [new(56, 125), new(1224, 125), new(906, 34)],
            };
            using var sheet = new SKBitmap(1600, 450);
            using var canvas = new SKCanvas(sheet);
            for (int i = 0; i < times.Length; i++)
            {
                float time = times[i] + clip.Wait;
                Vector2 shake = EffectPainter.Shake(clip, time);
                // Half of the 1280 x 720 picture is the unit here, and Y changes its sign: a shake
                // of (64, 36) pixels becomes (0.1, -0.1).
                table.Frame.Shake = new(shake.X / 640, -shake.Y / 360);
                using SKBitmap picture = camera.Take(table.Frame, c =>
                {
                    c.Save();
                    c.Translate(shake.X, shake.Y);
                    painter.Draw(c, clip, time, place);
                    c.Restore();
                });
                canvas.DrawBitmap(picture, View(name), SKRect.Create(i % 4 * 400, i / 4 * 225, 400, 225), new SKSamplingOptions(SKCubicResampler.Mitchell));
            }
            TablePictures.Save(sheet, $"{name}.png");
        }
    }
}

using System.Numerics;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.Testing;

/// <summary>Measures how well text stands out from what lies behind it, as the WCAG guidelines count: from 1 to 21.</summary>
public static class Contrast
{
    /// <summary>What normal text needs to be read easily.</summary>
    public const float Readable = 4.5f;

    /// <summary>How far a pixel may be from a letter's colour and still count as its inside.</summary>
    const int Near = 10;

    /// <summary>Fewer pixels than this are a covered or empty text.</summary>
    const int FewestPixels = 12;

    public static float Of(Colour first, Colour second)
    {
        var (one, other) = (Luminance(first), Luminance(second));
        return (MathF.Max(one, other) + 0.05f) / (MathF.Min(one, other) + 0.05f);
    }

    /// <summary>The contrast of each visible text, once for each colour in it, from two pictures: with all texts and without.</summary>
    public static IEnumerable<(Text Text, Colour Colour, float Contrast)> Measure(Stage stage)
    {
        var screen = stage.Host.Screen;
        var texts = stage.FindComponents<Text>().Where(text => text.Enabled && text.Plain.Trim() != "").ToArray();
        using var with = Picture(stage);
        foreach (var text in texts)
            text.Enabled = false;
        using var without = Picture(stage);
        foreach (var text in texts)
            text.Enabled = true;
        foreach (var text in texts)
        foreach (var colour in text.Colours)
        {
            var area = SKRectI.Intersect(Pixels(text), new(0, 0, screen.Width, screen.Height));
            float sum = 0;
            var count = 0;
            for (var y = area.Top; y < area.Bottom; y++)
            for (var x = area.Left; x < area.Right; x++)
            {
                var (letter, ground) = (with.GetPixel(x, y), without.GetPixel(x, y));
                if (letter == ground || !AreNear(letter, Colour.Lerp(ground, colour with { A = 1 }, colour.A)))
                    continue;
                sum += Of(letter, ground);
                count++;
            }
            if (count >= FewestPixels)
                yield return (text, colour, sum / count);
        }
    }

    static SKBitmap Picture(Stage stage)
    {
        using var image = Snapshot.Image(stage, stage.Host.Screen.Width, stage.Host.Screen.Height, Colour.Black);
        return SKBitmap.FromImage(image);
    }

    static SKRectI Pixels(Text text)
    {
        var world = text.World;
        var box = text.Reach(text.Transform.Box());
        var first = world.ToPixels(At(box.Left, box.Top));
        var last = world.ToPixels(At(box.Right, box.Bottom));
        var height = text.Stage.Host.Screen.Height;
        return SKRectI.Round(new SKRect(first.X, height - first.Y, last.X, height - last.Y).Standardized);

        Vector2 At(float x, float y) => text.Transform.ToWorld(new(x, -y, 0)).AsVector2();
    }

    static bool AreNear(SKColor one, SKColor other) =>
        Math.Abs(one.Red - other.Red) <= Near && Math.Abs(one.Green - other.Green) <= Near && Math.Abs(one.Blue - other.Blue) <= Near;

    static float Luminance(Colour colour) => 0.2126f * Linear(colour.R) + 0.7152f * Linear(colour.G) + 0.0722f * Linear(colour.B);

    static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);
}

using System.Text.Json;

namespace Lumora.Engine.Effects;

/// <summary>A cubic Bézier easing curve, like cubic-bezier() in CSS.</summary>
public sealed class Curve(float x1, float y1, float x2, float y2)
{
    /// <summary>Reads the control points from a JSON array [x1, y1, x2, y2].</summary>
    public static Curve Read(JsonElement points) =>
        new(points[0].GetSingle(), points[1].GetSingle(), points[2].GetSingle(), points[3].GetSingle());

    public float At(float x)
    {
        if (x <= 0)
            return 0;
        if (x >= 1)
            return 1;
        float t = x;
        for (int i = 0; i < 8; i++) // Newton's method finds the curve parameter for x
        {
            float slope = 3 * x1 * (1 - t) * (1 - 3 * t) + 3 * x2 * t * (2 - 3 * t) + 3 * t * t;
            if (MathF.Abs(slope) < 1e-5f)
                break;
            t = Math.Clamp(t - (Bezier(x1, x2, t) - x) / slope, 0, 1);
        }
        return Bezier(y1, y2, t);
    }

    static float Bezier(float a, float b, float t) => 3 * a * t * (1 - t) * (1 - t) + 3 * b * t * t * (1 - t) + t * t * t;
}

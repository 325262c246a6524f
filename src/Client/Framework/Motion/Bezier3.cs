/*
 * Supplies BezierMover with a cubic curve, built by blending two quadratic ones.
 */
using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Steps an object along a cubic Bézier curve.</summary>
public sealed class Bezier3 : BezierMover
{
    public Transform ControllPoint1 = null!,
        ControllPoint2 = null!;

    protected override Transform[] ControlPoints => [ControllPoint1, ControllPoint2];

    protected override Vector3 PointAt(float t)
    {
        var (first, second) = (ControllPoint1.LocalPosition, ControllPoint2.LocalPosition);
        // With 0, 0, 1, 1 on one axis and t = 0.5, the quadratics give 0.25 and 0.75, blended to
        // 0.5.
        return Vector3.Lerp(Quadratic(StartPoint.LocalPosition, first, second, t), Quadratic(first, second, EndPoint.LocalPosition, t), t);
    }
}

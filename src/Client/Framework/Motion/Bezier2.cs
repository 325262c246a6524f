using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Steps an object along a quadratic Bézier curve.</summary>
public sealed class Bezier2 : BezierMover
{
    public Transform ControllPoint = null!;

    protected override Transform[] ControlPoints => [ControllPoint];

    protected override Vector3 PointAt(float t) =>
        Quadratic(StartPoint.LocalPosition, ControllPoint.LocalPosition, EndPoint.LocalPosition, t);
}

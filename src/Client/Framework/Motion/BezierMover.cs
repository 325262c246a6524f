using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Base of the components that step an object along a Bézier curve, by a fixed amount in every frame.</summary>
public abstract class BezierMover : Component
{
    public Transform Move = null!,
        StartPoint = null!,
        EndPoint = null!;

    /// <summary>Added to the curve parameter in every frame.</summary>
    public float Speed = 0.01f;
    public bool Loop,
        Playing;

    float t;

    [CalledByPatches]
    public void Play() => (Playing, t) = (true, 0);

    [CalledByPatches]
    public void Stop() => Playing = false;

    public static Vector3 Quadratic(Vector3 a, Vector3 b, Vector3 c, float t) =>
        Vector3.Lerp(Vector3.Lerp(a, b, t), Vector3.Lerp(b, c, t), t);

    protected abstract Transform[] ControlPoints { get; }

    protected abstract Vector3 PointAt(float t);

    protected override void OnStart()
    {
        foreach (var marker in ControlPoints.Append(StartPoint).Append(EndPoint))
            marker.Object.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (!Playing)
            return;
        if (t <= 1)
        {
            Move.LocalPosition = PointAt(t);
            t += Speed;
        }
        else if (Loop)
            t = 0;
    }
}

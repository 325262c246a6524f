/*
 * Samples a quadratic curve into points and lets a tween move the object through them in local
 * space. Play can be called again, as it returns the object to the start and clears the earlier
 * sequence first. The markers are read only for their positions, so OnStart can hide them.
 */
using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Flies an object along a quadratic Bézier curve in a given time, then calls <see cref="Complete"/>.</summary>
public sealed class Bezier2Tween : BaseBehaviour
{
    public Transform Move = null!,
        StartPoint = null!,
        ControllPoint = null!,
        EndPoint = null!;
    public float duration = 10;
    public int NumberOfPathPoints = 50;

    [SetByCode]
    public Ease ease = Eases.Default;

    [SetByCode]
    public Action? Complete;

    public void Play()
    {
        var path = new Vector3[Math.Max(1, NumberOfPathPoints)];
        // Leaves out the start, where the object is placed anyway: 50 points give t from 0.02 to
        // 1.
        for (var i = 0; i < path.Length; i++)
            path[i] = BezierMover.Quadratic(
                StartPoint.LocalPosition,
                ControllPoint.LocalPosition,
                EndPoint.LocalPosition,
                (i + 1f) / path.Length
            );
        Move.LocalPosition = StartPoint.LocalPosition;
        ClearSequences();
        // Complete is read when the flight ends, so a handler set after Play still runs.
        AddSequence(Stage.Tweens.Play(Tween.Path(Move, path, duration, local: true).With(ease)).AppendCallback(() => Complete?.Invoke()));
    }

    protected override void OnStart()
    {
        StartPoint.Object.SetActive(false);
        ControllPoint.Object.SetActive(false);
        EndPoint.Object.SetActive(false);
    }
}

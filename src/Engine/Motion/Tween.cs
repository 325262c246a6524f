using System.Numerics;

namespace Lumora.Engine;

/// <summary>
/// Animates a value from what it is when the tween starts to an end value. Stops silently when its target is destroyed or goes back to a
/// pool.
/// </summary>
public sealed class Tween(object? target, float seconds, Func<Action<float>> begin)
{
    readonly SceneObject? animated = ObjectOf(target);

    /// <summary>The object's count of ended tweens at the start: a higher one ends this tween too.</summary>
    readonly int endedBefore = ObjectOf(target)?.TweensEnded ?? 0;
    Action<float>? apply;

    internal float Length { get; } = MathF.Max(0, seconds);
    internal Ease Ease { get; private set; } = Eases.Default;
    internal bool TargetGone =>
        target is Component component && !component.IsAlive() || animated is { } one && (!one.IsAlive() || one.TweensEnded != endedBefore);

    public Tween With(Ease ease)
    {
        Ease = ease;
        return this;
    }

    internal void Apply(float time)
    {
        apply ??= begin();
        apply(Length == 0 || time >= Length ? Ease(1) : Ease(time / Length));
    }

    internal void Rewind() => apply = null;

    // ---- transform tweens; widget tweens are in Motions ----

    public static Tween MoveLocal(Transform t, Vector3 to, float seconds) =>
        new(
            t,
            seconds,
            () =>
            {
                var from = t.LocalPosition;
                return p => t.LocalPosition = Vector3.Lerp(from, to, p);
            }
        );

    public static Tween MoveLocalX(Transform t, float to, float seconds) =>
        new(
            t,
            seconds,
            () =>
            {
                var from = t.LocalPosition.X;
                return p => t.LocalPosition = t.LocalPosition with { X = from + (to - from) * p };
            }
        );

    public static Tween MoveLocalY(Transform t, float to, float seconds) =>
        new(
            t,
            seconds,
            () =>
            {
                var from = t.LocalPosition.Y;
                return p => t.LocalPosition = t.LocalPosition with { Y = from + (to - from) * p };
            }
        );

    public static Tween Move(Transform t, Vector3 to, float seconds) =>
        new(
            t,
            seconds,
            () =>
            {
                var from = t.Position;
                return p => t.Position = Vector3.Lerp(from, to, p);
            }
        );

    public static Tween MoveAnchored(Transform t, Vector2 to, float seconds) =>
        new(
            t,
            seconds,
            () =>
            {
                var from = t.AnchoredPosition;
                return p => t.AnchoredPosition = Vector2.Lerp(from, to, p);
            }
        );

    public static Tween Scale(Transform t, Vector3 to, float seconds) =>
        new(
            t,
            seconds,
            () =>
            {
                var from = t.LocalScale;
                return p => t.LocalScale = Vector3.Lerp(from, to, p);
            }
        );

    public static Tween Scale(Transform t, float to, float seconds) => Scale(t, new Vector3(to, to, to), seconds);

    /// <summary>Turns the shorter way round on each axis.</summary>
    public static Tween Rotate(Transform t, Vector3 to, float seconds) =>
        new(
            t,
            seconds,
            () =>
            {
                var from = t.LocalRotation;
                var way = new Vector3(Shorter(to.X - from.X), Shorter(to.Y - from.Y), Shorter(to.Z - from.Z));
                return p => t.LocalRotation = p >= 1 ? to : from + way * p;
            }
        );

    /// <summary>Moves through the points in straight segments, each taking time in proportion to its length.</summary>
    public static Tween Path(Transform t, IReadOnlyList<Vector3> points, float seconds, bool local = false) =>
        new(
            t,
            seconds,
            () =>
            {
                Vector3[] all = [local ? t.LocalPosition : t.Position, .. points];
                var ends = new float[all.Length];
                for (var i = 1; i < all.Length; i++)
                    ends[i] = ends[i - 1] + Vector3.Distance(all[i - 1], all[i]);
                return p =>
                {
                    var way = p * ends[^1];
                    var i = 1;
                    while (i < all.Length - 1 && ends[i] < way)
                        i++;
                    var piece = ends[i] - ends[i - 1];
                    var point = Vector3.Lerp(all[i - 1], all[i], piece <= 0 ? 1 : (way - ends[i - 1]) / piece);
                    if (local)
                        t.LocalPosition = point;
                    else
                        t.Position = point;
                };
            }
        );

    /// <summary>Shakes the transform around its position and restores that position at the end.</summary>
    public static Tween Shake(Transform t, Vector3 strength, float seconds, int vibrations = 10, bool fadeOut = true) =>
        new(
            t,
            seconds,
            () =>
            {
                var rest = t.LocalPosition;
                return p => t.LocalPosition = p >= 1 ? rest : rest + strength * Swing(p, vibrations) * (fadeOut ? 1 - p : 1);
            }
        );

    /// <summary>Animates any number through a getter and a setter.</summary>
    public static Tween Value(object? target, Func<float> read, Action<float> write, float to, float seconds) =>
        new(
            target,
            seconds,
            () =>
            {
                var from = read();
                return p => write(from + (to - from) * p);
            }
        );

    static SceneObject? ObjectOf(object? target) =>
        target switch
        {
            SceneObject o => o,
            Component c => c.Object,
            Transform t => t.Object,
            _ => null,
        };

    static float Shorter(float degrees) => MathF.IEEERemainder(degrees, 360);

    /// <summary>From -1 to 1. The swings to the other side are smaller, so that it does not look mechanical.</summary>
    static float Swing(float part, int vibrations) =>
        MathF.Sin(part * vibrations * MathF.PI) * (((int)(part * vibrations) & 1) == 0 ? 1 : 0.7f);
}

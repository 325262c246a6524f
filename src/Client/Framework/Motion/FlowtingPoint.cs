using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Moves its object back and forth between two local positions without end.</summary>
public sealed class FlowtingPoint : Component
{
    public Vector3 startPos,
        targetPos;

    /// <summary>Seconds for one way.</summary>
    public float movingTime;

    protected override void OnStart()
    {
        Transform.LocalPosition = startPos;
        if (movingTime <= 0)
            return;
        Stage
            .Tweens.Play(Tween.MoveLocal(Transform, targetPos, movingTime).With(Eases.InOutSine))
            .Append(Tween.MoveLocal(Transform, startPos, movingTime).With(Eases.InOutSine))
            .Loop()
            .Owner = this;
    }
}

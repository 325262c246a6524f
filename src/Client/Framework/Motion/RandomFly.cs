using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Lets its object wander between random points in a box around its starting position.</summary>
public sealed class RandomFly : Component
{
    /// <summary>Distance per second.</summary>
    public float flySpeed;

    /// <summary>Half the width and height of the box.</summary>
    public float xMove,
        yMove;

    Vector3 sourcePos,
        targetPos;

    protected override void OnStart()
    {
        sourcePos = Transform.LocalPosition;
        PickTarget();
    }

    protected override void OnFrame()
    {
        var step = Stage.Clock.DeltaTime * flySpeed;
        var way = targetPos - Transform.LocalPosition;
        if (way.Length() > step)
        {
            Transform.LocalPosition += Vector3.Normalize(way) * step;
            return;
        }
        Transform.LocalPosition = targetPos;
        PickTarget();
    }

    void PickTarget() => targetPos = sourcePos + new Vector3(Within(xMove), Within(yMove), 0);

    static float Within(float reach) => (Stage.Current.Random.NextSingle() * 2 - 1) * reach;
}

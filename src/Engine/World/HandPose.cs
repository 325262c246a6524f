using System.Runtime.CompilerServices;

namespace Lumora.Engine.World;

/// <summary>A hand's joint angles in degrees, thumb first: 15 bends (three for each finger), 5 spreads and 5 twists.</summary>
[InlineArray(Count)]
public struct HandPose
{
    public const int Count = 25;
    float first;

    public readonly float Bend(int digit, int joint) => this[digit * 3 + joint];

    public readonly float Side(int digit) => this[15 + digit];

    public readonly float Twist(int digit) => this[20 + digit];

    public static HandPose Mix(in HandPose a, in HandPose b, float share)
    {
        HandPose pose = default;
        for (int i = 0; i < Count; i++)
            pose[i] = float.Lerp(a[i], b[i], share);
        return pose;
    }
}

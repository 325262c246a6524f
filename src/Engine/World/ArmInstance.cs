using System.Numerics;
using System.Runtime.InteropServices;

namespace Lumora.Engine.World;

/// <summary>One arm at one moment, ready to be drawn.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct ArmInstance
{
    /// <summary>The hand-to-world matrix, in units of the hand's length. A mirrored matrix gives a left hand.</summary>
    public Matrix4x4 Hand;

    public HandPose Pose;

    /// <summary>Where the sleeve ends, outside the picture.</summary>
    public Vector3 Shoulder;

    public ArmKind Kind;
}

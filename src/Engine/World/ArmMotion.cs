using System.Numerics;
using Lumora.Engine.Effects;

namespace Lumora.Engine.World;

/// <summary>
/// Evaluates an arm clip. The clip animates the held item; the hand follows the item, and stays behind when it lets go.
/// </summary>
public static class ArmMotion
{
    /// <summary>Wrist to fingertip, in table units.</summary>
    public const float HandLength = .42f;

    static readonly Vector3 DefaultShoulder = new(-.32f, .54f, 1.95f);

    /// <summary>At the side seats the shoulder is lower and nearer to the camera; a high one would appear in the far corner.</summary>
    static readonly Vector3 SideShoulder = new(.16f, .30f, 1.95f);
    static readonly Matrix4x4 Mirror = Matrix4x4.CreateScale(-1, 1, 1);
    static readonly string[] Seats = ["top", "right", "front", "left"];

    /// <summary>The held item's transform in the arm's local space.</summary>
    public static Matrix4x4 Item(Clip clip, float time) =>
        Space.Turn(clip.Vector("item", "turn", time)) * Matrix4x4.CreateTranslation(clip.Vector("item", "at", time));

    /// <param name="arm">The arm's origin in the world, turned to its seat.</param>
    /// <param name="besideTable">True fixes the shoulder beside the table; false moves it with the arm, as for the player's own hand.</param>
    public static ArmInstance At(ClipSet clips, Clip clip, float time, in Matrix4x4 arm, bool besideTable, ArmKind kind)
    {
        string seat = SeatOf(arm);
        IReadOnlyDictionary<string, string>? names = clip.Seats.GetValueOrDefault(seat);
        Track poses =
            clip.Track("hand", "pose")
            ?? throw new InvalidDataException($"The arm clip {clip.Name} has no part \"hand\" with a track \"pose\".");
        var (from, to, share) = poses.Around(time);
        var (gripA, left) = Holding(clips, poses, from, names);
        var (gripB, _) = Holding(clips, poses, to, names);

        Vector3 more = clip.Vector("hand", "turn", time);
        Matrix4x4 hand =
            Matrix4x4.CreateScale(HandLength)
            * Matrix4x4.CreateFromQuaternion(Quaternion.Slerp(gripA.Turn, gripB.Turn, share))
            * Space.Turn(more)
            * Matrix4x4.CreateTranslation(Vector3.Lerp(gripA.At, gripB.At, share) + clip.Vector("hand", "at", time));
        if (left)
            hand *= Mirror;

        Vector3 shoulder = clip.Vector("shoulder", "at", time, DefaultShoulder);
        if (left)
            shoulder.X = -shoulder.X;
        if (besideTable && seat is "left" or "right")
        {
            // A mirrored arm counts x the other way.
            bool isMirrored = arm.GetDeterminant() <= 0;
            shoulder = (seat == "left") != isMirrored ? SideShoulder with { X = -SideShoulder.X } : SideShoulder;
        }
        return new ArmInstance
        {
            Hand = hand * Item(clip, time) * arm,
            Pose = HandPose.Mix(Find(clips, poses.Name(from), names).Grip.Pose, Find(clips, poses.Name(to), names).Grip.Pose, share),
            Shoulder = besideTable ? Vector3.TransformNormal(shoulder, arm) : Vector3.Transform(shoulder, arm),
            Kind = kind,
        };
    }

    /// <summary>The seat an arm reaches in from: its z axis points there.</summary>
    static string SeatOf(in Matrix4x4 arm)
    {
        float yaw = MathF.Atan2(arm.M31, arm.M33) / (MathF.PI / 2);
        return Seats[((int)MathF.Round(yaw) + 4) % 4];
    }

    // Resolves a pose name, applying the seat's substitution (one that hides less). A leading minus selects the left hand.
    static (Grip Grip, bool Left) Find(ClipSet clips, string name, IReadOnlyDictionary<string, string>? names)
    {
        if (names != null && names.TryGetValue(name, out string? other))
            name = other;
        return name.StartsWith('-') ? (clips.Grip(name[1..]), true) : (clips.Grip(name), false);
    }

    /// <summary>The grip that positions the hand at a key: the latest pose that holds something, or else the next one.</summary>
    static (Grip Grip, bool Left) Holding(ClipSet clips, Track poses, int key, IReadOnlyDictionary<string, string>? names)
    {
        for (int i = key; i >= 0; i--)
            if (Find(clips, poses.Name(i), names) is { Grip.Holds: true } found)
                return found;
        for (int i = key + 1; i < poses.Count; i++)
            if (Find(clips, poses.Name(i), names) is { Grip.Holds: true } found)
                return found;
        return Find(clips, poses.Name(key), names);
    }
}

using System.Numerics;
using Lumora.Engine.Effects;

namespace Lumora.Engine.World;

/// <summary>A throw of two dice in the middle of the table: seconds since it began, and the numbers that end on top.</summary>
public readonly record struct DiceLook(float Time, int Left, int Right)
{
    public const string Clip = "dice";

    public Matrix4x4 LeftDie(Clip clip) => Inner(Left, 0) * Hull(clip.Track("die-left", "path"), Time);

    public Matrix4x4 RightDie(Clip clip) => Inner(Right, 180) * Hull(clip.Track("die-right", "path"), Time);

    /// <summary>Each die replays one pre-simulated throw; this extra rotation makes the wanted number end on top.</summary>
    static Matrix4x4 Inner(int points, float extra) =>
        points switch
        {
            1 => Space.Turn(0, extra + 270, 0),
            2 => Space.Turn(270, extra + 180, 0),
            3 => Space.Turn(0, extra, 90),
            4 => Space.Turn(0, extra, 270),
            6 => Space.Turn(0, extra + 90, 0),
            _ => Space.Turn(0, extra, 0),
        };

    static Matrix4x4 Hull(Track? path, float time)
    {
        if (path == null)
            return Matrix4x4.Identity;
        var (from, to, share) = path.Between(time);
        Vector3 At(int key) => new(path.Value(key, 0), path.Value(key, 1), path.Value(key, 2));
        Quaternion Turn(int key) =>
            Quaternion.Normalize(new(path.Value(key, 3), path.Value(key, 4), path.Value(key, 5), path.Value(key, 6)));
        return Matrix4x4.CreateFromQuaternion(Quaternion.Slerp(Turn(from), Turn(to), share))
            * Matrix4x4.CreateTranslation(Vector3.Lerp(At(from), At(to), share));
    }
}

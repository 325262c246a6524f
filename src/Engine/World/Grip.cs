using System.Numerics;
using System.Text.Json;

namespace Lumora.Engine.World;

/// <summary>A finger pose and the wrist's position relative to the held item.</summary>
public sealed class Grip
{
    public HandPose Pose { get; }

    /// <summary>False for an open hand: it stays where it was.</summary>
    public bool Holds { get; }

    public Vector3 At { get; }
    public Quaternion Turn { get; } = Quaternion.Identity;

    internal Grip(JsonElement json)
    {
        HandPose pose = default;
        void Fill(string name, int from, int count)
        {
            if (!json.TryGetProperty(name, out JsonElement values))
                return;
            for (int i = 0; i < count; i++)
                pose[from + i] = values[i].GetSingle();
        }
        Fill("bend", 0, 15);
        Fill("side", 15, 5);
        Fill("twist", 20, 5);
        Pose = pose;
        Holds = json.TryGetProperty("at", out JsonElement at);
        if (!Holds)
            return;
        At = Read(at);
        Turn = Quaternion.CreateFromRotationMatrix(Space.Turn(Read(json.GetProperty("turn"))));
    }

    static Vector3 Read(JsonElement json) => new(json[0].GetSingle(), json[1].GetSingle(), json[2].GetSingle());
}

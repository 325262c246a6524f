using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>The room round a desk.</summary>
public sealed class Room3D : Component
{
    // Made on first use: a room below an inactive parent is set up before it is created.
    public RoomModel Model => field ??= Object.AddComponent<RoomModel>();

    /// <summary>Decorations that are switched off while a round is played.</summary>
    public List<SceneObject> OptimizeGO { get; } = [];

    protected override void OnCreate()
    {
        OptimizeGO.Add(DecorationModel.Create(Decorations.Wall, Transform));
        OptimizeGO.Add(DecorationModel.Create(Decorations.FloorBelowDesk, Transform));
    }
}

namespace Lumora.Engine.World;

/// <summary>A component that shows something in the 3D world. It enters the list of its stage while it runs.</summary>
public abstract class WorldModel : Component
{
    protected override void OnEnable() => WorldList.Of(Stage).Add(this);
    protected override void OnDisable() => WorldList.Of(Stage).Remove(this);

    /// <summary>Writes down what is to be drawn in this frame.</summary>
    internal abstract void Gather(WorldList list, WorldFrame frame);

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Running) Stage.MarkChanged();
    }
}

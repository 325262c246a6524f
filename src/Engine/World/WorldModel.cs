namespace Lumora.Engine.World;

/// <summary>A component that shows something in the solid world, or in the widget its object hangs in.</summary>
public abstract class WorldModel : Component
{
    ModelGroup? group;

    protected override void OnEnable() => (group = ModelGroup.Of(Object)).Models.Add(this);

    protected override void OnDisable() => group?.Models.Remove(this);

    /// <summary>Writes down what is to be drawn in this frame.</summary>
    internal abstract void Gather(ModelGroup group, WorldFrame frame);

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Running)
            Stage.MarkChanged();
    }
}

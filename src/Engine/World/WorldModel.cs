namespace Lumora.Engine.World;

/// <summary>Base class of components that show something in the 3D scene, or in the <see cref="SolidView"/> above their object.</summary>
public abstract class WorldModel : Component
{
    ModelGroup? group;

    protected override void OnEnable() => (group = ModelGroup.Of(Object)).Models.Add(this);

    protected override void OnDisable() => group?.Models.Remove(this);

    /// <summary>Adds this model's draw data to the frame.</summary>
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

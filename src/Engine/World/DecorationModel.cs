namespace Lumora.Engine.World;

/// <summary>A decoration of the desk or the room; it is drawn while its object is active.</summary>
public sealed class DecorationModel : WorldModel
{
    Decorations part;

    public Decorations Part
    {
        get => part;
        set => Set(ref part, value);
    }

    /// <summary>A new object below <paramref name="parent"/> that shows the part.</summary>
    public static SceneObject Create(Decorations part, Transform parent)
    {
        var made = new SceneObject(part.ToString(), parent);
        made.AddComponent<DecorationModel>().Part = part;
        return made;
    }

    internal override void Gather(ModelGroup group, WorldFrame frame) => frame.Decorations |= part;
}

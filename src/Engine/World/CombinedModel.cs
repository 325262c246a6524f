namespace Lumora.Engine.World;

/// <summary>Draws several models as one object, each with its own position and appearance, while their own objects are hidden.</summary>
public sealed class CombinedModel : WorldModel
{
    public List<WorldModel> Parts { get; } = [];

    internal override void Gather(ModelGroup group, WorldFrame frame)
    {
        foreach (var part in Parts)
            if (part.IsAlive())
                part.Gather(group, frame);
    }
}

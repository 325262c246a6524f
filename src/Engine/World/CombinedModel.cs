namespace Lumora.Engine.World;

/// <summary>Draws several models as one object, each at its own place and in its own look, while their objects are hidden.</summary>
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

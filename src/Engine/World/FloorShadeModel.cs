namespace Lumora.Engine.World;

/// <summary>A dark patch on the floor round the desk.</summary>
public sealed class FloorShadeModel : WorldModel
{
    float opacity = 1;

    public float Opacity
    {
        get => opacity;
        set => Set(ref opacity, value);
    }

    internal override void Gather(ModelGroup group, WorldFrame frame) => frame.FloorShade = opacity;
}

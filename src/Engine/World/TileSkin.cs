namespace Lumora.Engine.World;

/// <summary>Colour and ornament of the tiles' backs.</summary>
public enum TileSkin
{
    Jade,
    Lotus,
    Crown,
    Heart,
    Night,
}

namespace Lumora.Engine.Art;

/// <summary>Which pictures of a background's layer are drawn.</summary>
public enum SceneryPart
{
    All,
    Still,
    Moving,
}

namespace Lumora.Client.Table;

/// <summary>Where a frame animation lies in its parent, across.</summary>
public enum AnimationHorizontalLayout
{
    Left,
    Center,
    Right,
}

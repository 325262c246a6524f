namespace Lumora.Client.Table;

/// <summary>Where a frame animation lies in its parent, from top to bottom.</summary>
public enum AnimationVerticalLayout
{
    Top,
    Center,
    Down,
}

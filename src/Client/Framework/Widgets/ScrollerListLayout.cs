namespace Lumora.Client.Framework;

/// <summary>Whether the rows stand below each other, side by side or in a grid.</summary>
public enum ScrollerListLayout
{
    Vectical,
    Horizontal,
    Tile,
}

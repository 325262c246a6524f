namespace Lumora.Engine.World;

/// <summary>The layers that the 3D drawing itself knows; all others are the game's.</summary>
public static class WorldLayer
{
    /// <summary>The player's own tiles: drawn last, over everything, in a light of their own.</summary>
    public const int OwnHand = 10;
}

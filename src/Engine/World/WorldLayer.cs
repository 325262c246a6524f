namespace Lumora.Engine.World;

/// <summary>The layers that the 3D renderer treats specially; the game defines all others.</summary>
public static class WorldLayer
{
    /// <summary>The player's own tiles: drawn last, over everything, in a light of their own.</summary>
    public const int OwnHand = 10;
}

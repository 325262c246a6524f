namespace Lumora.Client.Framework;

/// <summary>What a connection is for. Clubs use the game's.</summary>
public enum GameSocketType
{
    Default,
    Game,
    Club,
}

namespace Lumora.Client.Platform;

/// <summary>Whether friends on other computers can come into the player's own game. Its host knows, and the lobby shows it.</summary>
public sealed class OpenGame
{
    public bool IsOpen { get; set; }

    /// <summary>The player wants to let friends in. He is asked first.</summary>
    public Action LetIn { get; set; } = () => { };

    /// <summary>The player wants to know more, or to close it.</summary>
    public Action Manage { get; set; } = () => { };
}

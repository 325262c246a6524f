namespace Lumora.Client.Platform;

/// <summary>Whether friends on other computers can come into the player's own game. Its host knows, and the signs show it.</summary>
public sealed class OpenGame
{
    public bool IsOpen { get; set; }

    /// <summary>The game is open, but the computer has come to another network, from which nobody can come in yet.</summary>
    public bool IsInNewNetwork { get; set; }

    /// <summary>The player lets friends in.</summary>
    public Action LetIn { get; set; } = () => { };

    /// <summary>The player wants to know more, or to close it.</summary>
    public Action Manage { get; set; } = () => { };

    /// <summary>The player lets friends in from the present network, too.</summary>
    public Action OpenHere { get; set; } = () => { };
}

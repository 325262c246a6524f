namespace Lumora.Client.Table;

/// <summary>Whether the matching presentation begins with the promotion to a higher room level.</summary>
public enum GameLevelUpgradeState
{
    None,
    ShowAction,
    Done,
}

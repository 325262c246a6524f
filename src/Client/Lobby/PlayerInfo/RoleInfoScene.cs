namespace Lumora.Client.Lobby;

/// <summary>Where the player-information window was opened from.</summary>
public enum RoleInfoScene
{
    None,
    HistoryRecord,
    ClubHistoryRecord,
    MyRoleInfo,
    GameUI,
}

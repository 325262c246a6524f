namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public enum RoleInfoScene
{
    None,
    HistoryRecord,
}

namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public enum RecordBackType
{
    None,
    HistoryRecord,
    RoleInfo,
    Club,
    FriendRoom,
}

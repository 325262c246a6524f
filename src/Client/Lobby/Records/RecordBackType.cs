namespace Lumora.Client.Lobby;

/// <summary>Where a replay was started, so that the lobby can reopen that place afterwards.</summary>
public enum RecordBackType
{
    None,
    HistoryRecord,
    RoleInfo,
    Club,
    FriendRoom,
}

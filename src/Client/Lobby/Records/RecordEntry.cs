namespace Lumora.Client.Lobby;

/// <summary>The match whose details or rules were asked for. Rows are reused while a download runs, so this is kept instead of the row.</summary>
public sealed record RecordEntry(MyFriendRoomRecord ItemData, bool isRoleInfo);

namespace Lumora.Client.Lobby;

/// <summary>Holds the static state of the record rows and windows, which outlives them but not the running game.</summary>
sealed class RecordsMemory : Singleton<RecordsMemory>
{
    public int LastBattleId = -1,
        ClickType = HistoryRecordComponentItem.ForDetail;
    public long LastStartTime = -1;
    public bool ShowRecordDetail,
        ShowCreateFriendRoom;
    public RecordEntry? CurUseItem;
}

namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class HistoryRecordManager : Singleton<HistoryRecordManager>
{
    /// <summary>The kind of room that the player was in last.</summary>
    public HomeType LastHomeType;

    /// <summary>Where a replay was opened from, to come back there.</summary>
    public RecordBackType recordType;

    /// <summary>A record's detail was open.</summary>
    public bool ShowRecordDetail;

    public HomeType LastPlayHomeType
    {
        get => (HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastPlayHomeType2, 1);
        set => App.LocalStorage.SetInt(LocalStorageKey.LastPlayHomeType2, (int)value);
    }
}

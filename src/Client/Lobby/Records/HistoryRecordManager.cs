namespace Lumora.Client.Lobby;

/// <summary>What the records views remember between openings: the chosen day, and the way back from a replay.</summary>
public sealed class HistoryRecordManager : Singleton<HistoryRecordManager>
{
    const int LastDayOption = 5;
    const string LastTableKey = "LastHomeType",
        Coins = "gold",
        Friends = "friend";

    int lastChooseDayIndex;

    /// <summary>Where the running replay was started.</summary>
    public RecordBackType recordType;

    /// <summary>Where the list of friend matches stood when the replay began. The view that opens after it takes it.</summary>
    public (int Matches, float Scrolled)? listPlace;

    /// <summary>Why a replay ended early; the records view that opens next says it.</summary>
    public string? pendingNotice;

    /// <summary>The kind of table played last.</summary>
    public HomeType LastHomeType
    {
        get => (HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastHistoryHomeType, (int)HomeType.FriendGame);
        set => App.LocalStorage.SetInt(LocalStorageKey.LastHistoryHomeType, (int)value);
    }

    /// <summary>The same, counting only coin and friend tables.</summary>
    public HomeType LastPlayHomeType
    {
        get => (HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastPlayHomeType2, (int)HomeType.GoldGame);
        set => App.LocalStorage.SetInt(LocalStorageKey.LastPlayHomeType2, (int)value);
    }

    /// <summary>The last table was a coin table, so the records open on their coin tab.</summary>
    public bool PlayedForCoins
    {
        get => GameUtils.GetLocalStorage(LastTableKey) == Coins;
        set => GameUtils.SetLocalStorage(LastTableKey, value ? Coins : Friends);
    }

    /// <summary>The day option chosen last; reading brings it into range.</summary>
    public int LastChooseDayIndex
    {
        get => lastChooseDayIndex = Math.Clamp(lastChooseDayIndex, 0, LastDayOption);
        set => lastChooseDayIndex = value;
    }

    /// <summary>Asks the record server for the replay file of a thirty-day record.</summary>
    public void ShowReplay(long startTime, int homeId) => MahjongHttpCmd.GetLongRecordReplay(startTime, homeId);

    /// <summary>Notes which of the windows that list records the replay is started from.</summary>
    public void RememberOrigin()
    {
        if (App.WindowManager.IsShow(WindowConst.RoleInfoWindow))
            recordType = RecordBackType.RoleInfo;
        else if (GameUtils.friendRoomIsOpen)
            recordType = RecordBackType.FriendRoom;
        else if (App.WindowManager.IsShow(WindowConst.HistoryRecord))
            recordType = RecordBackType.HistoryRecord;
    }
}

namespace Lumora.Client.Lobby;

/// <summary>What the records views remember between openings: the chosen day, and the way back from the current replay.</summary>
public sealed class HistoryRecordManager : Singleton<HistoryRecordManager>
{
    const int LastDayOption = 5;
    const string LastTableKey = "LastHomeType",
        Coins = "gold",
        Friends = "friend";

    /// <summary>The way back from the replay that the player has asked for or is watching.</summary>
    public ReplayReturn ReplayReturn { get; private set; } = new();

    /// <summary>Where the running replay was started.</summary>
    public RecordBackType recordType
    {
        get => ReplayReturn.From;
        set => ReplayReturn.From = value;
    }

    /// <summary>The kind of table played last. Stored for patches, which alone read it.</summary>
    public HomeType LastHomeType
    {
        get => (HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastHistoryHomeType, (int)HomeType.FriendGame);
        set => App.LocalStorage.SetInt(LocalStorageKey.LastHistoryHomeType, (int)value);
    }

    /// <summary>The last coin or friend table: the lobby opens the friends' rooms for who played with friends.</summary>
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

    /// <summary>The day option chosen last.</summary>
    public int LastChooseDayIndex
    {
        get;
        set => field = Math.Clamp(value, 0, LastDayOption);
    }

    /// <summary>Asks the record server for the replay file of a thirty-day record.</summary>
    public void ShowReplay(long startTime, int homeId) => MahjongHttpCmd.GetLongRecordReplay(startTime, homeId);

    /// <summary>The player presses a replay: afterwards the lobby leads back to where he is now.</summary>
    public void BeginReplay(bool inDetails)
    {
        var from =
            App.WindowManager.IsShow(WindowConst.RoleInfoWindow) ? RecordBackType.RoleInfo
            : GameUtils.friendRoomIsOpen ? RecordBackType.FriendRoom
            : App.WindowManager.IsShow(WindowConst.HistoryRecord) ? RecordBackType.HistoryRecord
            : recordType;
        ReplayReturn = new() { From = from, ToDetails = inDetails && from is (RecordBackType.HistoryRecord or RecordBackType.FriendRoom) };
        HistoryRecordWindow.showCreateFriendRoom = false;
    }

    /// <summary>No replay was opened, or the player has gone elsewhere: the lobby must not treat this as a return from one.</summary>
    public void ForgetReplay() => ReplayReturn = new();

    /// <summary>Hands over the way back from the replay that has ended; none if the player does not come from one.</summary>
    public ReplayReturn? TakeReplayReturn()
    {
        var taken = ReplayReturn;
        ForgetReplay();
        return taken.Round != null ? taken : null;
    }
}

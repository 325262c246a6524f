namespace Lumora.Client.Lobby;

/// <summary>The day options of a records view: 1, 2 and 3 are today and the two days before, a negative one is that many days together.</summary>
public sealed class RecordDays
{
    /// <summary>The game server keeps matches for so long.</summary>
    const int LongestBySocket = -7;

    readonly int[] friendRoomRecord;
    readonly long now = GameUtils.GetTimestamp();

    public RecordDays()
    {
        // The server enables the longest range for a share of the players, by the last digit of their id.
        var admitted = GameContext.Uid % 10 < (PlayerInfoMgr.Instance.loginData.fc?.newRecord ?? 0);
        friendRoomRecord = admitted ? [1, 2, 3, -3, -7, -30] : [1, 2, 3, -3, -7];
        chooseDayLabels =
        [
            .. friendRoomRecord.Select(days =>
                days > 0 ? App.DateUtils.GetFormatBySecond(DayOf(days) / 1000, DateStyle.TodayOrDate) : $"近{-days}天"
            ),
        ];
        if (App.HistoryRecordManager.LastChooseDayIndex >= friendRoomRecord.Length)
            App.HistoryRecordManager.LastChooseDayIndex = 0;
        index = App.HistoryRecordManager.LastChooseDayIndex;
    }

    public List<string> chooseDayLabels { get; }

    /// <summary>The chosen option.</summary>
    public int index { get; set; }

    public string Label => chooseDayLabels[index];

    /// <summary>The range includes earlier days, which come from the record server.</summary>
    public bool IsThirtyDays => friendRoomRecord[index] < LongestBySocket;

    /// <summary>What the game server is asked for.</summary>
    public int SocketDays => IsThirtyDays ? 1 : friendRoomRecord[index];

    /// <summary>The chosen option's key among the totals: a date such as 2024-1-5, or the range's number.</summary>
    public string Index2Key() =>
        friendRoomRecord[index] is > 0 and var day
            ? App.DateUtils.GetFormatBySecondYMD(DayOf(day), "-", false)
            : friendRoomRecord[index].ToString();

    long DayOf(int option) => now - (option - 1) * DateUtils.DayMs;
}

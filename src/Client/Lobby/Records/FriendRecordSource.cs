namespace Lumora.Client.Lobby;

/// <summary>Loads the friend matches of the chosen days, page by page from the game server. The longest range goes on with older ones.</summary>
public sealed class FriendRecordSource
{
    public const int PageSize = 12;

    readonly long targetUid;

    /// <summary>The player's points by day option, as the game server has summed them up.</summary>
    readonly Dictionary<string, long> totalScores = [];

    /// <summary>Page requests without an answer. Answers come in order, and only the last belongs to the chosen days.</summary>
    int unanswered;

    /// <summary>The number of matches that the last page request has asked for.</summary>
    int askedFor = PageSize;

    /// <summary>The chosen days' first page is awaited.</summary>
    bool firstOpen;

    /// <summary>The list has gone on with the thirty-day records.</summary>
    bool isMerged;

    /// <param name="targetUid">Whose matches; 0 for the local player's.</param>
    public FriendRecordSource(long targetUid)
    {
        this.targetUid = targetUid;
        Older = new(targetUid);
        Older.Completed += MergeLongRecords;
    }

    /// <summary>The list has changed.</summary>
    public event Action? Changed;

    public RecordDays Days { get; } = new();
    public List<MyFriendRoomRecord> cacheData { get; } = [];

    /// <summary>The matches that only the thirty-day range includes.</summary>
    public LongRecords Older { get; }
    List<MyFriendRoomRecord> longRecords => Older.longRecords;

    /// <summary>The game server has further pages.</summary>
    public bool canRequest { get; private set; } = true;

    /// <summary>A further page is on its way.</summary>
    public bool onLoadData { get; private set; }

    /// <summary>The number of matches of the chosen days, loaded or not.</summary>
    public int TotalCount => curTotalCount + (Days.IsThirtyDays ? Older.Count : 0);
    public int curTotalCount { get; private set; }

    /// <summary>The game server's sums over the chosen days.</summary>
    public BattleUserSumInfo? curTotalScore { get; private set; }

    /// <summary>True while an empty list may still be filled.</summary>
    public bool IsLoading => firstOpen || Days.IsThirtyDays && Older.AwaitsNames;

    /// <summary>The player's points over the chosen days; none before they are known.</summary>
    public long? Total =>
        totalScores.TryGetValue(Days.Index2Key(), out var points) ? points + (Days.IsThirtyDays ? Older.longRecordScore : 0) : null;

    // ---- the game server's pages ----

    /// <summary>Starts the list again for a day option.</summary>
    /// <param name="atLeast">So many matches are loaded at once, where there are as many.</param>
    public void ReqRecord(int index, int atLeast = 0)
    {
        Days.index = index;
        cacheData.Clear();
        foreach (var match in longRecords)
            match.isChecked = false;
        (firstOpen, canRequest, isMerged) = (true, true, false);
        AskPage(Math.Max(PageSize, atLeast));
        if (Days.IsThirtyDays)
            Older.Search();
    }

    /// <summary>Asks for the next page; false when there is none, or one is still awaited.</summary>
    public bool ReqNextPage()
    {
        if (onLoadData || firstOpen || !canRequest)
            return false;
        onLoadData = true;
        AskPage(PageSize);
        return true;
    }

    /// <summary>Treats the pending page requests as lost; false when there are none.</summary>
    public bool GiveUpWaiting()
    {
        if (unanswered == 0)
            return false;
        (unanswered, onLoadData, firstOpen) = (0, false, false);
        Changed?.Invoke();
        return true;
    }

    void AskPage(int size)
    {
        unanswered++;
        askedFor = size;
        MahjongSocketCmd.ReqRecordList(cacheData.Count, size, Days.SocketDays, 0, targetUid);
    }

    public void UpdateData(object? body)
    {
        if (body is not PbMessage { ResStageFriendRoomRecord: { } page } || unanswered == 0)
            return;
        unanswered--;
        if (unanswered > 0)
            return;
        (curTotalCount, curTotalScore) = (page.TotalCount, page.UserSumInfos);
        if (page.FriendRoomRecord.Count < askedFor)
            canRequest = false;
        Append(
            page.FriendRoomRecord.Where(record => record.UserPointList.Count > 0).Select(record => new MyFriendRoomRecord(record)).Order()
        );
        (firstOpen, onLoadData) = (false, false);
        totalScores[Days.Index2Key()] = page.TotalPoint;
        MergeLongRecords();
        GameUtils.HideRequstMask();
        MahjongHttpCmd.ReqTotalScore();
    }

    /// <summary>If all matches so far are ticked, newly loaded ones are ticked too.</summary>
    void Append(IEnumerable<MyFriendRoomRecord> matches)
    {
        var allTicked = cacheData.Count > 0 && cacheData.TrueForAll(match => match.isChecked);
        foreach (var match in matches)
        {
            match.isChecked = allTicked || TicksNewMatches;
            _ = match.Caption; // made now, so that scrolling need not make it
            cacheData.Add(match);
        }
    }

    /// <summary>The player has ticked all matches, those that are not loaded yet included.</summary>
    public bool TicksNewMatches { get; set; }

    /// <summary>Adds the thirty-day records behind the game server's last page, and tells that the list has changed.</summary>
    void MergeLongRecords()
    {
        if (Days.IsThirtyDays && !canRequest && !firstOpen && !isMerged && longRecords.Count > 0)
        {
            isMerged = true;
            Append(longRecords);
        }
        Changed?.Invoke();
    }
}

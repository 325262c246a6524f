namespace Lumora.Client.Lobby;

/// <summary>
/// Loads the friend matches of the chosen days: page by page from the game server, and for the longest range the older ones from
/// the record server, which follow the last page.
/// </summary>
/// <param name="targetUid">Whose matches; 0 for the local player's.</param>
public sealed class FriendRecordSource(long targetUid)
{
    public const int PageSize = 12;

    /// <summary>The days that the longest range covers.</summary>
    const int longRecordTime = 30;

    /// <summary>In seconds. The record server's days end at midnight in China.</summary>
    const int ChinaOffset = 28800;

    readonly Dictionary<string, long> totalScores = [];
    List<MyFriendRoomRecord> tempRecords = [];
    JsonNode? longRecordReplayInfo;
    PlayerNames? names;
    long longRecordStartTime,
        longRecordScore,
        longRecordTodayScore;

    /// <summary>Page requests without an answer. Answers come in order, and only the last belongs to the chosen days.</summary>
    int unanswered,
        askedFor = PageSize;
    bool firstOpen,
        isMerged;

    /// <summary>The list has changed.</summary>
    public event Action? Changed;

    public RecordDays Days { get; } = new();
    public List<MyFriendRoomRecord> cacheData { get; } = [];

    /// <summary>The thirty-day records whose names have come.</summary>
    public List<MyFriendRoomRecord> longRecords { get; private set; } = [];

    /// <summary>The game server has further pages.</summary>
    public bool canRequest { get; private set; } = true;

    /// <summary>A further page is on its way.</summary>
    public bool onLoadData { get; private set; }

    /// <summary>The number of matches of the chosen days, loaded or not.</summary>
    public int TotalCount => curTotalCount + (Days.IsThirtyDays ? longRecords.Count + tempRecords.Count : 0);
    public int curTotalCount { get; private set; }

    /// <summary>The game server's sums over the chosen days.</summary>
    public BattleUserSumInfo? curTotalScore { get; private set; }

    /// <summary>True while an empty list may still be filled.</summary>
    public bool IsLoading => firstOpen || Days.IsThirtyDays && tempRecords.Count > 0;

    /// <summary>The player's points over the chosen days; none before they are known.</summary>
    public long? Total => totalScores.TryGetValue(Days.Index2Key(), out var points) ? points : null;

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
            SearchLongRecords();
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
        if (body is not PbMessage { ResStageFriendRoomRecord: { } page } || unanswered == 0 || --unanswered > 0)
            return;
        (curTotalCount, curTotalScore) = (page.TotalCount, page.UserSumInfos);
        if (page.FriendRoomRecord.Count < askedFor)
            canRequest = false;
        Append(
            page.FriendRoomRecord.Where(record => record.UserPointList.Count > 0).Select(record => new MyFriendRoomRecord(record)).Order()
        );
        (firstOpen, onLoadData) = (false, false);
        if (Days.IsThirtyDays)
            longRecordTodayScore = page.TotalPoint;
        totalScores[Days.Index2Key()] = page.TotalPoint + (Days.IsThirtyDays ? longRecordScore : 0);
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

    // ---- the record server ----

    void SearchLongRecords()
    {
        var midnight = (GameUtils.GetTimestamp() / 1000 + ChinaOffset) / DateUtils.Day * DateUtils.Day - ChinaOffset;
        if (midnight == longRecordStartTime)
            return;
        (longRecordStartTime, longRecordScore, longRecords) = (midnight, 0, []);
        GameUtils.SetLocalStorage("30daysRecordShow", "1");
        MahjongHttpCmd.GetLongRecordReplayInfo();
        MahjongHttpCmd.GetLongRecord(midnight - longRecordTime * DateUtils.Day - 100, midnight, targetUid);
    }

    public void OnLongRecordReplayInfo(object? answer)
    {
        var status = Json.Parse(answer);
        if (GameUtils.CheckHttpResData(status))
            longRecordReplayInfo = status.Get("data");
    }

    public void OnLongRecord(object? answer)
    {
        if (longRecordStartTime == 0)
            return; // another view has asked
        tempRecords = [.. Json.Parse(answer).Items("records").Select(MyFriendRoomRecord.FromSearch).OfType<MyFriendRoomRecord>().Order()];
        var players = tempRecords.SelectMany(match => match.Totals.UserPoints).ToArray();
        var shown = targetUid != 0 ? targetUid : GameContext.Uid;
        longRecordScore = players.Where(player => player.Uid == shown).Sum(player => (long)player.Point);
        totalScores[(-longRecordTime).ToString()] = longRecordScore + longRecordTodayScore;
        MahjongHttpCmd.ReqTotalScore();
        if (tempRecords.Count == 0)
            return;
        StopPost();
        names = new(players.Select(player => player.Uid), OnUserInfo);
    }

    /// <summary>Without the names the matches are still shown, with the players' ids.</summary>
    void OnUserInfo(PlayerNames known)
    {
        var now = PlayerInfoMgr.ServerSeconds;
        foreach (var match in tempRecords)
        {
            foreach (var player in match.Totals.UserPoints)
                (player.Nickname, player.AvatarUrl) = known.Of(player.Uid);
            if (longRecordReplayInfo.Get($"{match.Totals.Time}:{match.record.HomeId}") is { } unlocked)
                match.record.ReviewSwitch = unlocked.AsLong() + DateUtils.Day > now;
        }
        (longRecords, tempRecords) = (tempRecords, []);
        MergeLongRecords();
    }

    void MergeLongRecords()
    {
        if (Days.IsThirtyDays && !canRequest && !firstOpen && !isMerged && longRecords.Count > 0)
        {
            isMerged = true;
            Append(longRecords);
        }
        Changed?.Invoke();
    }

    public void StopPost() => names?.Stop();
}

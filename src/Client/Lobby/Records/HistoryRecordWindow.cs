/*
 * Wraps a RecordsView with a tick counter, a tick-all button and the summary of the ticked
 * matches. Open decides what the call's data means, resets the view and picks the first tab. From
 * then on the view's Filled event and the tick event both lead to CountTicks, which sets the
 * counter, the button text and the tick-all mode together. Ticks live on the matches and the
 * tick-all mode in the view's Source, while the flags in State outlast a single window.
 */
namespace Lumora.Client.Lobby;

/// <summary>
/// The player's own records, with ticks for a summary of friend matches. It opens with true when its close button is to lead
/// back to room creation, and after a replay with its <see cref="ReplayReturn"/> or with nothing.
/// </summary>
public sealed class HistoryRecordWindow : BaseWindow
{
    public RecordsView Group = null!;
    public SceneObject downGroup = null!,
        checkImg = null!;
    public Text allBtnText = null!,
        textSelectCount = null!;

    /// <summary>
    /// Matches shown as chosen, including unloaded ones after "tick all". It also decides whether
    /// the button ticks or clears, and whether a summary is possible.
    /// </summary>
    int sumCount;
    bool clickClose;

    public static bool showCreateFriendRoom
    {
        get => Kept.ShowsCreateRoom;
        set => Kept.ShowsCreateRoom = value;
    }

    /// <summary>The match whose details or rules were asked for last.</summary>
    [CalledByPatches]
    public static RecordEntry? curUseItem
    {
        get => Kept.AskedFor;
        set => Kept.AskedFor = value;
    }

    static State Kept => Stage.Current.Single<State>();
    FriendRecordSource Source => Group.Source;

    public override void InitUI()
    {
        base.InitUI();
        Group.Filled += CountTicks;
        Listen(EventConst.RECORD_SUM_SELECT_CHANGE, OnSelectChange);
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        // No data gives an empty ReplayReturn, so Return is null only for data of another type,
        // such as true. Only then is the flag read, and a return from a replay keeps the earlier
        // one.
        Group.Return = data is [] ? new() : data[0] as ReplayReturn;
        if (Group.Return == null)
            showCreateFriendRoom = Args(data).Optional(0, showCreateFriendRoom);
        Group.Begin(new(0));
        Group.Refresh(downGroup.SetActive);
        CountTicks();
        Group.TapGroup.SetActive(!GameUtils.friendRoomIsOpen);
        if (GameUtils.friendRoomIsOpen)
            Group.OpenFriend();
        else
            Group.OpenFirstTab();
    }

    public override void OnClickClose()
    {
        // Set before the base call, so that a Close coming from it already sees the click.
        clickClose = true;
        base.OnClickClose();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        Group.End();
        // Only the close button leads elsewhere. The flag is cleared below, or a later close by
        // code would count as a click.
        if (!clickClose)
            return;
        clickClose = false;
        if (TableNow.Model is { isExitStatus: true })
        {
            if (GameUtils.GetHomeType() != HomeType.REPLAY)
                GameUtils.PopInGameHint();
        }
        else if (showCreateFriendRoom)
            GameUtils.OFRoom(GameType.TypeNone, false);
    }

    // ---- ticks ----

    void OnSelectChange(object? ticked) => CountTicks();

    /// <summary>After "tick all" the matches that are not loaded yet count as ticked.</summary>
    void CountTicks()
    {
        // With 50 matches in total, 20 loaded and 18 of them ticked, tick-all mode gives 50 - (20
        // - 18) = 48. The maximum keeps the count from falling below the loaded ticks when the
        // total is too low, for instance 0.
        var ticked = Source.cacheData.Count(match => match.isChecked);
        SetSumCount(Source.TicksNewMatches ? Math.Max(ticked, Source.TotalCount - (Source.cacheData.Count - ticked)) : ticked);
    }

    void SetSumCount(int count)
    {
        sumCount = count;
        // Once nothing is chosen the mode must end, or matches loaded later would count as ticked
        // although the button offers to tick all.
        if (sumCount == 0)
            Source.TicksNewMatches = false;
        allBtnText.Value = sumCount != 0 ? "取消" : "全选";
        checkImg.SetActive(sumCount != 0);
        textSelectCount.Value = $"已经选择：{sumCount}场";
    }

    void OnSelectAll()
    {
        if (Source.cacheData.Count == 0)
        {
            GameUtils.ToastTips("当前选择日期没有战绩");
            return;
        }
        // A partial choice is cleared first: with 3 matches ticked this press unticks them, and
        // the next one ticks all.
        Source.TicksNewMatches = sumCount == 0;
        foreach (var match in Source.cacheData)
            match.isChecked = Source.TicksNewMatches;
        Group.ShowMatches();
    }

    void OnSum()
    {
        if (sumCount < 1)
            GameUtils.ToastTips("请勾选需要统计的战绩");
        else if (!App.AdManager.GetHasVideo())
            GameUtils.ToastTips("无法获取视频，请稍后再试");
        else
        {
            // Built before the video starts, so the summary covers the choice made at the press.
            var input = SummaryInput();
            App.AdManager.ShowRewardVideo(() => App.WindowManager.Open(WindowConst.HistoryRecordComponentSum, input), null);
        }
    }

    /// <summary>The ticked matches; after "tick all" the server's sums less the unticked ones, since not all may be loaded.</summary>
    object?[] SummaryInput()
    {
        var ticked = Source.cacheData.FindAll(match => match.isChecked);
        var thirtyDays = Source.Days.IsThirtyDays;
        // Without usable server sums the loaded ticked matches are enough. The sums are cloned
        // because the loop below subtracts from them, and a second press would otherwise subtract
        // the same matches again.
        if (!Source.TicksNewMatches || thirtyDays && !Source.canRequest || Source.curTotalScore?.Clone() is not { } sums)
            return [ticked];
        foreach (var unticked in Source.cacheData.Where(match => !match.isChecked))
        {
            // Takes one unticked match out of its game's count and its players' lines: 120 points
            // over 10 matches less a match of 20 leaves 100 over 9. Games or players missing from
            // the sums are passed over.
            sums.Categories.FirstOrDefault(game => game.Category == unticked.record.GameType)?.Num -= 1;
            foreach (var player in unticked.Totals.UserPoints)
                if (sums.Points.FirstOrDefault(line => line.Uid == player.Uid) is { } line)
                    (line.TotalPoint, line.TotalCount) = (line.TotalPoint - player.Point, line.TotalCount - 1);
        }
        if (ticked.Count > 0)
        {
            // The last ticked match marks the other end of the span only when the whole list is
            // loaded; until then the server's value stays.
            sums.FirstAt = ticked[0].Totals.Time;
            if (!thirtyDays && Source.cacheData.Count >= Source.curTotalCount)
                sums.LastAt = ticked[^1].Began;
        }
        return thirtyDays ? [sums, sumCount, Source.Older.longRecords] : [sums, sumCount];
    }

    /// <summary>What the next window of this game still knows.</summary>
    sealed class State
    {
        public bool ShowsCreateRoom;
        public RecordEntry? AskedFor;
    }
}

namespace Lumora.Client.Lobby;

/// <summary>
/// The replay engine: holds the recorded round, groups its steps into frames, and knows the match that the round belongs to.
/// A data index counts the steps, then the round's end, then the match's final result.
/// </summary>
public sealed partial class RecordManager : Singleton<RecordManager>
{
    /// <summary>The kinds of step (<c>SimHnd.Ht</c>).</summary>
    internal const int HandStep = 1,
        TableEvent = 2;

    const int ShortPause = 1000,
        LongPause = 1500;

    /// <summary>The players by their seat winds, as which the steps name them.</summary>
    readonly Dictionary<int, long> dwMap = [];

    /// <summary>The data indexes of each frame.</summary>
    readonly List<List<int>> dataIndexMap = [];
    SRI? msg;
    SimHnd[] origin = [];

    // ---- the match, set by the list that starts the replay ----

    /// <summary>The rounds of a friend match, each fetched over the socket.</summary>
    public Bean_Stage_UserBattlePointWithTime[]? recordList;

    /// <summary>The packed rounds of a thirty-day replay file.</summary>
    public BattleRoundReplay[]? longRecordList;

    /// <summary>The chosen round's position in one of the two lists.</summary>
    public int recordIndex;
    public int battleId;

    /// <summary>Start time of the thirty-day record whose file was asked for.</summary>
    public long recordTime;

    /// <summary>The player has asked for a round, which the game server sends.</summary>
    internal Press? press;

    // ---- the round ----

    /// <summary>The players' ids, each followed by a comma.</summary>
    public string uids { get; private set; } = "";

    /// <summary>Rounds of the whole match.</summary>
    public int totalNum { get; private set; } = 1;
    public Push_Desk_RoundEndInfo? re { get; private set; }
    public Bean_Desk_FinalInfo? fi { get; private set; }

    /// <summary>The session's game type before the replay; leaving puts it back.</summary>
    public int lastCategory { get; private set; }
    public int totalWithEnd { get; private set; }

    /// <summary>The data index handled last.</summary>
    public int cur { get; private set; }

    int total => origin.Length;

    public void Setmsg(SRI msg) => this.msg = msg;

    public SRI? Getmsg() => msg;

    public int DataTotal() => total;

    public int UiTotal() => dataIndexMap.Count;

    /// <summary>The data indexes that are shown together in one frame.</summary>
    public IReadOnlyList<int> StepsOf(int frame) => dataIndexMap[frame];

    /// <summary>The first data index of a frame; past the last frame, the number of all.</summary>
    public int BackStep(int cur) => cur < dataIndexMap.Count ? dataIndexMap[cur][0] : totalWithEnd;

    /// <summary>The frame that holds a data index, or -1.</summary>
    [CalledByPatches]
    public int GetUIFrameIndex(int dataIndex) => dataIndexMap.FindIndex(frame => frame.Contains(dataIndex));

    /// <summary>The pause after a data index, in milliseconds. A step without one shares its frame with the next.</summary>
    public int GetTapTime(int cur) =>
        origin.ElementAtOrDefault(cur) switch
        {
            null => 0,
            { Ht: HandStep, Hi: { } move } => PauseAfterMove((ActionType)move.Lt),
            { Ht: TableEvent, Os: { } happened } => PauseAfterEvent((ActionType)happened.Lt),
            _ => LongPause,
        };

    static int PauseAfterMove(ActionType move) =>
        move switch
        {
            ActionType.Unknown => 100, // a pass
            ActionType.Order or ActionType.Put or ActionType.Ron or ActionType.Tumo => ShortPause,
            _ => MeldOf(move) != null ? ShortPause : LongPause,
        };

    static int PauseAfterEvent(ActionType happened) =>
        happened switch
        {
            ActionType.GenZhuang or ActionType.Diband => ShortPause,
            ActionType.Ting or ActionType.Trust or ActionType.Offline or ActionType.Reload => 0,
            ActionType.RedDragon or ActionType.UpdatePoint or ActionType.ShortCard => 0,
            _ => LongPause,
        };

    void BuildFrames(SRI record)
    {
        (origin, re, fi) = ([.. record.Hi], record.Re, record.Fi);
        totalWithEnd = total + (re != null ? 1 : 0) + (fi != null ? 1 : 0);
        dataIndexMap.Clear();
        for (var i = 0; i < totalWithEnd; i++)
            if (i > 0 && i < total && GetTapTime(i - 1) == 0)
                dataIndexMap[^1].Add(i);
            else
                dataIndexMap.Add([i]);
    }
}

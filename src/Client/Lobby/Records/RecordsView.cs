namespace Lumora.Client.Lobby;

/// <summary>
/// Two tabs of records: friend matches by day, loaded as the list scrolls, and the last coin rounds. The records window has one,
/// and the player-information window a variant.
/// </summary>
public class RecordsView : BaseBehaviour
{
    protected const int FriendTab = 0,
        GoldTab = 1;
    protected const string Loading = "正在加载中...";
    const string NoMatches = "暂无战绩，快找小伙伴来一局吧！",
        NoRounds = "暂无战绩，快来一局吧！",
        Failed = "战绩加载失败，请稍后再试";

    /// <summary>The list asks for the next page when it is pulled this far beyond its end.</summary>
    const float PullForMore = 5;

    /// <summary>Seconds after which a page counts as lost.</summary>
    const float PagePatience = 10;

    /// <summary>Where the tip stands: in the middle, or below the picture that an empty list shows.</summary>
    const float TipAlone = -10,
        TipBelowPicture = -160;

    public SceneObject FriendGroup = null!,
        GoldGroup = null!,
        TapGroup = null!,
        TipsGroup = null!;

    /// <summary>Each tab's selected state; the fields with "0" are the clickable, unselected state.</summary>
    public SceneObject btnFriend = null!,
        btnFriend0 = null!,
        btnGold = null!,
        btnGold0 = null!;
    public Transform chooseDay = null!;
    public Text chooseTxt = null!,
        txt0 = null!;
    public HistoryListGroup list = null!;
    public ScrollView scroll = null!;
    public ScrollerList comList0 = null!,
        GoldComList = null!;
    public TotalScoreView totalScoreGroup = null!;

    /// <summary>A round's replay code that waits for its match to be unlocked, or -1.</summary>
    [SetByCode]
    public int videoPlaycode = -1;

    readonly RecordFiles files = new();
    readonly MatchReplay replay = new();
    List<GoldHistoryRecord>? goldCacheData;
    Routine? patience;
    bool firstOpenFriend,
        firstOpenGold,
        goldFailed,
        friendFailed;

    /// <summary>The friend list has been filled again.</summary>
    public event Action? Filled;

    /// <summary>After a replay the list opens as the player left it.</summary>
    public ReplayReturn? Return { get; set; }

    /// <summary>The server allows summaries and totals; none until its configuration is there.</summary>
    public bool? AllowsSums { get; private set; }

    public FriendRecordSource Source { get; private set; } = null!;
    public int tab { get; private set; }

    /// <summary>The list is part of a player's profile, not of the records window.</summary>
    public virtual bool IsInProfile => false;

    /// <summary>The tip's offset to the right of the centre.</summary>
    protected virtual float TipX => 0;

    protected static bool IsGoldOnlyChannel => Android.GetChannel() is AndroidChannel.VIVO or AndroidChannel.OPPO;

    /// <summary>The tab for the kind of table played last.</summary>
    protected static int PreferredTab => IsGoldOnlyChannel || App.HistoryRecordManager.PlayedForCoins ? GoldTab : FriendTab;

    // ---- lifecycle ----

    /// <summary>Starts listening for the answers of a source.</summary>
    public void Begin(FriendRecordSource source)
    {
        End();
        Source = source;
        source.Changed += ShowMatches;
        Listen(SocketMsg.SocketHistoryRecord, source.UpdateData);
        Listen(HttpMsg.LONG_RECORD, source.Older.OnLongRecord);
        Listen(HttpMsg.LONG_RECORD_UNLOCK_INFO, source.Older.OnLongRecordReplayInfo);
        Listen(HttpMsg.LONG_RECORD_DETAIL, files.OnDetailUrl);
        Listen(HttpMsg.LONG_RECORD_REPLAY, files.OnReplayUrl);
        Listen(SocketMsg.SocketHistoryRecordDetail, replay.OnGetBattleInfo);
        Listen(HttpMsg.REQ_UNLOCK_REPLAY, answer => replay.OnUnlockReplay(answer, this));
        totalScoreGroup.Init(this);
    }

    /// <summary>Makes both tabs fetch their data when they are next shown, and asks whether sums are allowed.</summary>
    public void Refresh(Action<bool> showSums)
    {
        Statistic.HistoryRecordShow();
        (firstOpenFriend, firstOpenGold) = (true, true);
        chooseTxt.Value = Source.Days.Label;
        totalScoreGroup.Reset();
        if (Return?.Notice is { } notice)
            GameUtils.ToastTips(notice);
        Return?.Notice = null;
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppFunction,
            text =>
            {
                if (!this.IsAlive())
                    return;
                AllowsSums = Json.Parse(text).FirstItem("data").Int("openSumRecord") == 1;
                showSums(AllowsSums.Value);
                comList0.SetData(Source.cacheData);
            }
        );
    }

    public void End()
    {
        App.MessageCenter.RemoveListenerByTarget(this);
        App.MessageCenter.RemoveListenerByTarget(totalScoreGroup);
        totalScoreGroup.ClearSequences();
        StopRoutine(patience);
        files.StopPost();
        if (Source == null)
            return;
        if (App.SceneController.IsChanging && App.HistoryRecordManager.recordType != RecordBackType.None)
            App.HistoryRecordManager.ReplayReturn.ListPlace = (Source.cacheData.Count, scroll.Content.AnchoredPosition.Y);
        Source.Older.StopPost();
        Source.Changed -= ShowMatches;
        GameUtils.HideRequstMask();
    }

    protected override void OnDestroy()
    {
        files.StopPost();
        Source?.Older.StopPost();
        base.OnDestroy();
    }

    public void StartReplay(MyFriendRoomRecord match) => replay.Start(match, IsInProfile);

    public void OpenDetails(MyFriendRoomRecord match)
    {
        Return?.ToDetails = false;
        MatchDetails.Open(new(match, IsInProfile));
    }

    // ---- tabs ----

    /// <summary>Opens the tab of the kind of table played last, or the coin tab alone where friend records are switched off.</summary>
    public void OpenFirstTab()
    {
        var both = GameUtils.isFriendRoomHistoryOpen();
        TapGroup.SetActive(both);
        // A replay is always of a friend match, whatever was played last.
        if (both && (Return != null || PreferredTab == FriendTab))
            OpenFriend();
        else
            OpenGold();
    }

    protected void OnFriend()
    {
        Statistic.RecordsClick(Statistic.RecordsButton.FriendTab, IsInProfile);
        OpenFriend();
    }

    protected void OnGold()
    {
        Statistic.RecordsClick(Statistic.RecordsButton.CoinTab, IsInProfile);
        OpenGold();
    }

    public void OpenFriend()
    {
        SelectTab(FriendTab);
        if (firstOpenFriend)
            LoadDays(Source.Days.index);
        else
            ShowMatchesTip();
        firstOpenFriend = false;
    }

    public virtual void OpenGold()
    {
        SelectTab(GoldTab);
        var first = firstOpenGold;
        firstOpenGold = false;
        if (first)
            LoadGold();
        ShowRoundsTip();
    }

    void SelectTab(int chosen)
    {
        tab = chosen;
        var friend = chosen == FriendTab;
        foreach (var part in (SceneObject[])[FriendGroup, chooseDay.Object, btnFriend, btnGold0])
            part.SetActive(friend);
        foreach (var part in (SceneObject[])[GoldGroup, btnGold, btnFriend0])
            part.SetActive(!friend);
    }

    /// <summary>Shows a text in place of an empty list, or with none hides it.</summary>
    protected void ShowTip(string? text)
    {
        txt0.Object.SetActive(text != null);
        TipsGroup.SetActive(text is not (null or Loading));
        txt0.Value = text ?? "";
        txt0.Transform.LocalPosition = new(TipX, text == Loading ? TipAlone : TipBelowPicture, 0);
    }

    // ---- coin rounds ----

    protected virtual void LoadGold()
    {
        Listen(HttpMsg.HttpGoldHistoryRecord, OnGoldRounds);
        Listen(HttpMsg.HttpError, OnHttpError);
        goldFailed = false;
        GameUtils.ShowRequstMask();
        MahjongHttpCmd.GoldHistoryRecord(0);
    }

    void OnGoldRounds(object? body)
    {
        var answer = Json.Parse(body);
        if (GameUtils.CheckHttpResData(answer))
        {
            UpdateGoldData(GoldHistoryRecord.ListFrom(answer));
            return;
        }
        GameUtils.HideRequstMask();
        OnHttpError(HttpMsg.HttpGoldHistoryRecord);
    }

    /// <summary>The next look at the tab loads the rounds again.</summary>
    void OnHttpError(object? command)
    {
        if (command is not HttpMsg.HttpGoldHistoryRecord)
            return;
        (goldFailed, firstOpenGold) = (true, true);
        if (tab == GoldTab)
            ShowRoundsTip();
    }

    protected void UpdateGoldData(List<GoldHistoryRecord> rounds)
    {
        goldCacheData = rounds;
        GoldComList.SetData(rounds);
        if (tab == GoldTab)
            ShowRoundsTip();
        GameUtils.HideRequstMask();
    }

    void ShowRoundsTip() =>
        ShowTip(
            goldCacheData is { Count: > 0 } ? null
            : goldFailed ? Failed
            : goldCacheData == null ? Loading
            : NoRounds
        );

    // ---- friend matches ----

    protected void OnChooseDay()
    {
        Statistic.RecordsClick(Statistic.RecordsButton.Day, IsInProfile);
        list.ShowListBtn(Source.Days.chooseDayLabels, Source.Days.index, UpdateIndex, chooseDay);
    }

    public void UpdateIndex(int index)
    {
        if (Source.onLoadData || index == Source.Days.index)
            return;
        App.HistoryRecordManager.LastChooseDayIndex = index;
        LoadDays(index);
    }

    void LoadDays(int index)
    {
        friendFailed = false;
        Source.TicksNewMatches = false;
        Source.ReqRecord(index, Return?.ListPlace?.Matches ?? 0);
        AwaitPage();
        chooseTxt.Value = Source.Days.Label;
        totalScoreGroup.Reset();
        scroll.StopMovement();
        scroll.Content.AnchoredPosition = scroll.Content.AnchoredPosition with { Y = 0 };
        ShowMatches();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Not in the template, whose handlers are called by reflection and would allocate in every frame of a scroll.
        scroll.OnMoved.AddListener(OnScroll);
    }

    void OnScroll(System.Numerics.Vector2 position)
    {
        var overhang = scroll.Content.Height - scroll.Transform.Height;
        if (overhang <= 0 || scroll.Content.AnchoredPosition.Y <= overhang + PullForMore || !Source.ReqNextPage())
            return;
        GameUtils.ShowRequstMask();
        scroll.StopMovement();
        AwaitPage();
    }

    /// <summary>A request that is lost with the connection must not block the list for good.</summary>
    void AwaitPage()
    {
        StopRoutine(patience);
        patience = InvokeLater(
            () =>
            {
                if (!Source.GiveUpWaiting())
                    return;
                GameUtils.HideRequstMask();
                GameUtils.ToastTips(Failed);
                TellLostMatches();
            },
            PagePatience
        );
    }

    /// <summary>The next look at the tab loads the matches again, unless some have come.</summary>
    void TellLostMatches()
    {
        friendFailed = true;
        firstOpenFriend = Source.cacheData.Count == 0;
        if (tab == FriendTab)
            ShowMatchesTip();
    }

    public void ShowMatches()
    {
        if (tab == FriendTab)
            ShowMatchesTip();
        comList0.SetData(Source.cacheData);
        ReturnToPlace();
        Filled?.Invoke();
        ReopenDetails();
    }

    /// <summary>After a replay the list stands again where it stood, once it has loaded as many matches.</summary>
    void ReturnToPlace()
    {
        if (Return?.ListPlace is not { } stood || Source.IsLoading)
            return;
        if (Source.cacheData.Count >= stood.Matches)
            scroll.Content.AnchoredPosition = scroll.Content.AnchoredPosition with { Y = stood.Scrolled };
        Return.ListPlace = null;
    }

    void ShowMatchesTip() =>
        ShowTip(
            Source.cacheData.Count > 0 ? null
            : Source.IsLoading ? Loading
            : friendFailed ? Failed
            : NoMatches
        );

    /// <summary>Reopens the round details after a replay that was started from them.</summary>
    void ReopenDetails()
    {
        if (App.WindowManager.IsShow(WindowConst.RoleInfoWindow))
            Return?.ToDetails = false;
        if (Return is { ToDetails: true } && Source.cacheData.Find(MatchDetails.WasOpenedLast) is { } match)
            OpenDetails(match);
    }
}

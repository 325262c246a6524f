using System.Globalization;

namespace Lumora.Client.Economy;

/// <summary>Chooses what the marquee strip plays next: configured texts first, then fetched messages, then pushed notices.</summary>
public sealed class BroadCastController : BaseController
{
    public const string StripFinished = EventConst.RUN_HINT_VIEW_CLOSE;

    const int MostWaitingNotices = 20;

    /// <summary>The app among the platforms of a configured text.</summary>
    const string ThisPlatform = "1";

    /// <summary>All configured texts that have not expired.</summary>
    readonly List<BroadVO> broadData = [];

    /// <summary>Pushed notices that wait for their turn.</summary>
    readonly List<BroadVO> hallPushMsgStack = [];

    /// <summary>The configured texts that are due, highest priority last.</summary>
    readonly List<BroadVO> broadStack = [];

    /// <summary>The configured texts have been asked for.</summary>
    bool initData;

    /// <summary>Seconds after which an idle strip looks for due texts again.</summary>
    float delayGetTime = 15;
    Sequence? delayInitSeq;

    /// <summary>Kept, since the check repeats while the game is idle and must not allocate.</summary>
    readonly Handler checkAgain;

    static long Now => GameUtils.GetTimestamp() / 1000;
    static SceneConst Scene => App.SceneController.GetCurSceneKey();
    static RunHintWindow? HallStrip => App.ViewManager.GetView<NewHallView>(ViewConst.Hall)?.runHintWindow;
    static RunHintWindow? TableStrip => TableNow.View?.runHintWindow;

    public BroadCastController() => checkAgain = InitBroadStack;

    /// <summary>Registers its listeners at start-up, since it belongs to no scene.</summary>
    public override void Init() => AddListener();

    public override void AddListener()
    {
        base.AddListener();
        App.MessageCenter.AddListener(StripFinished, PlayNextBroad);
        App.MessageCenter.AddListener(SocketMsg.PushBoardMsg, OnPushNoticeMsg);
    }

    public override void RemoveListener()
    {
        base.RemoveListener();
        App.MessageCenter.RemoveListener(StripFinished, PlayNextBroad);
        App.MessageCenter.RemoveListener(SocketMsg.PushBoardMsg, OnPushNoticeMsg);
    }

    public void DelayInitData(float seconds)
    {
        delayInitSeq?.Kill();
        if (seconds > 0)
            delayInitSeq = After(seconds, InitData);
        else
            InitData();
    }

    public void InitData()
    {
        Clear();
        if (Scene == SceneConst.Loading)
            return;
        if (initData)
            InitBroadStack();
        else
        {
            initData = true;
            ConfigCenter.Instance.GetConfigByName(ConfigConst.TipsConfig, OnConfig);
        }
        App.RunMsgManager.CheckNewMsg();
    }

    /// <summary>Stops the strip. What has not been played yet keeps waiting.</summary>
    public void Clear()
    {
        delayInitSeq?.Kill();
        TimerManager.Instance.clearTimer(checkAgain);
        broadStack.Clear();
        ClearWindow();
    }

    public void ClearWindow()
    {
        foreach (var strip in (RunHintWindow?[])[HallStrip, TableStrip])
            if (strip is { } shown && shown.IsAlive())
                shown.ClearWindow();
    }

    void OnConfig(string config)
    {
        foreach (var entry in Json.Parse(config).Items("data"))
            HandleData(entry);
        InitBroadStack();
    }

    /// <summary>Takes one configured text, unless it is incomplete or meant for other platforms.</summary>
    public void HandleData(JsonNode entry)
    {
        if (entry.Int("clientGetTime") is > 0 and var seconds)
            delayGetTime = App.RunMsgManager.clientGetTime = seconds;
        var broad = new BroadVO
        {
            id = entry.Int("id"),
            priority = entry.Int("priority"),
            type = entry.Text("type"),
            content = entry.Text("content"),
            scene = entry.Text("scene"),
            time = Math.Max(1, entry.Int("time")),
            playNum = entry.Int("playNum"),
            startTime = HandleTime(entry.Text("startTime")),
            endTime = HandleTime(entry.Text("endTime")),
        };
        var isComplete =
            broad is
            { id: > 0, priority: > 0, type: not "", content: not "", scene: not "", playNum: > 0, startTime: not 0, endTime: not 0 };
        if (isComplete && entry.Text("platform").Split(':').Contains(ThisPlatform))
            broadData.Add(broad);
    }

    /// <summary>Turns a local time such as "2024-1-1 0:00" into Unix seconds; 0 when it cannot be read.</summary>
    public static long HandleTime(string text) =>
        DateTimeOffset.TryParseExact(
            text,
            ["yyyy-M-d H:m", "yyyy-M-d H:m:s"],
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeLocal,
            out var time
        )
            ? time.ToUnixTimeSeconds()
            : 0;

    public void InitBroadStack()
    {
        var now = Now;
        broadData.RemoveAll(static broad => broad.endTime < Now);
        broadStack.Clear();
        foreach (var broad in broadData)
            if (broad.startTime < now && now - broad.lastTime >= broad.time * 60L && broad.IsMatchScene(Scene))
                broadStack.Add(broad);
        broadStack.Sort((a, b) => a.priority.CompareTo(b.priority));
        PlayBroad(false);
    }

    void PlayNextBroad(object? body) => PlayBroad(true);

    /// <param name="force">With nothing left to play, looks for due texts at once instead of after a pause.</param>
    public void PlayBroad(bool force)
    {
        // Nothing plays behind the search for a match, which starts the strip again when it ends.
        if (App.WindowManager.IsShow(WindowConst.NewMatchWindow))
            return;
        if ((TakeConfigured() ?? App.RunMsgManager.GetMsg() ?? GetSocketPushVO()) is { } broad)
        {
            GetWindow()?.PlayBroad(broad.content, broad.playNum);
            return;
        }
        GetWindow()?.ShowWindow(false);
        DelayCheckBroadStack(force);
    }

    public RunHintWindow? GetWindow() =>
        Scene switch
        {
            SceneConst.Hall => HallStrip,
            SceneConst.Game => TableStrip,
            _ => null,
        };

    BroadVO? TakeConfigured()
    {
        if (broadStack is not [.., var next])
            return null;
        broadStack.Remove(next);
        next.lastTime = Now;
        return next;
    }

    /// <summary>Takes the next pushed notice for this scene off the list.</summary>
    public BroadVO? GetSocketPushVO()
    {
        var next = hallPushMsgStack.Find(notice => notice.IsMatchScene(Scene));
        if (next != null)
            hallPushMsgStack.Remove(next);
        return next;
    }

    public void DelayCheckBroadStack(bool force)
    {
        TimerManager.Instance.clearTimer(checkAgain);
        if (force)
            InitBroadStack();
        else
            TimerManager.Instance.doOnce((int)(delayGetTime * 1000), checkAgain);
    }

    public void OnPushNoticeMsg(object? body)
    {
        if (body is not PbMessage { PushMessage: { PushType: (int)PushType.Notice } push } || hallPushMsgStack.Count >= MostWaitingNotices)
            return;
        var scene = push.NoticeScene switch
        {
            (int)NoticeScene.Unlimited => BroadVOSceneName.Unlimited,
            (int)NoticeScene.InLobby => BroadVOSceneName.Hall,
            (int)NoticeScene.InGame => BroadVOSceneName.Game,
            _ => "",
        };
        hallPushMsgStack.AddRange(push.PushMessageNotice.Select(each => new BroadVO { content = each.Notice, scene = scene }));
    }

    Sequence After(float seconds, Action work) => Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(work);
}

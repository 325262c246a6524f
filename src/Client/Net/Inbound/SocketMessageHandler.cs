namespace Lumora.Client.Net;

/// <summary>
/// Turns each message of the server into an event. All messages are queued while a scene loads, and table actions
/// while an animation plays. Features add their own work on a message with <see cref="Before"/> and
/// <see cref="After"/>.
/// </summary>
public sealed partial class SocketMessageHandler : MonoSingleton<SocketMessageHandler>
{
    /// <summary>For so many seconds after a request for the whole state, no other is sent.</summary>
    const float ReloadTimeout = 5;

    /// <summary>Each lock lasts so many seconds longer than its animation.</summary>
    const float LockMargin = 0.1f;

    /// <summary>Queue limit. On overflow the queue is dropped and the state is reloaded.</summary>
    const int MaxQueued = 5000;

    readonly Queue<PbMessage> messageArray = [],
        loadingMessageArray = [];
    readonly Dictionary<int, Work> works = [];
    float lockTime,
        requestReloadDelay;
    bool isLoading,
        isRequestReload;

    /// <summary>How many seconds the seats that a message concerns are still busy. Set by the table controller; used at Sichuan tables.</summary>
    public Func<PbMessage, float>? ActionLockTime { get; set; }

    /// <summary>When the server sent the last message that has changed the table. Later ones may wait behind an animation.</summary>
    public long ShownUntil { get; private set; }

    /// <summary>The table still shows what came before the newest messages.</summary>
    public bool IsBehind => messageArray.Count > 0;

    protected override void OnCreate() => RegisterHooks();

    // ---- hooks ----

    /// <summary>
    /// Registers a hook that runs before a message's event is raised (or alone, if the message has no event):
    /// <c>App.SocketMessageHandler.Before(PbMessage.PushDeskMingPaiResultFieldNumber, ShowOpenHand)</c>. A duplicate is ignored.
    /// </summary>
    public void Before(int field, Action<PbMessage> work) => Add(WorkOn(field).Before, work);

    /// <summary>Like <see cref="Before"/>, but after the event.</summary>
    public void After(int field, Action<PbMessage> work) => Add(WorkOn(field).After, work);

    Work WorkOn(int field)
    {
        if (works.TryGetValue(field, out var known))
            return known;
        if (!rows.Any(row => row.Field == field))
            throw new ArgumentException($"Messages with field {field} are not dealt with.", nameof(field));
        return works[field] = new();
    }

    static void Add(List<Action<PbMessage>> list, Action<PbMessage> work)
    {
        if (!list.Contains(work))
            list.Add(work);
    }

    // ---- receiving ----

    public void Handle(PbMessage message, GameSocketType type)
    {
        message.Order = MessageOrder.Current.Next();
        if (message.ResGateTick == null)
            Log.Debug($"{type}接收Proto数据:{LogText.Of(message)}");
        if (type == GameSocketType.Game && message.ResServerTime != 0)
            PlayerInfoMgr.Instance.SetCurTime(message.ResServerTime, ConnectManager.IsQuickAnswer(message.ResGateTick));
        if (message.PushDeskRoundEndInfo is { } end)
            UnreadResult.Instance.Expect(end);
        if (message.ResCode != 0)
            HandleError(message, type);
        else if (isLoading)
            AddToLoadingMessageArray(message);
        else if (CheckCanDispath(message))
            DealMsg(message);
        else
            AddToMessageArray(message);
    }

    public void AddToMessageArray(PbMessage message) => Keep(messageArray, message);

    public void AddToLoadingMessageArray(PbMessage message) => Keep(loadingMessageArray, message);

    static void Keep(Queue<PbMessage> queue, PbMessage message)
    {
        if (queue.Count >= MaxQueued)
        {
            Log.Warn($"{queue.Count} messages waited and were dropped; the player's state is asked for anew.");
            queue.Clear();
            GameUtils.OnDataError();
        }
        queue.Enqueue(message);
    }

    // ---- dispatching ----

    protected override void OnFrame()
    {
        var passed = Stage.Clock.DeltaTime;
        lockTime -= passed;
        requestReloadDelay -= passed;
        if (requestReloadDelay <= 0)
            isRequestReload = false;
        CheckDealMsg();
    }

    /// <summary>Drains the queues. Gate and lock are checked before each message, since a listener may set either.</summary>
    public void CheckDealMsg()
    {
        while (!isLoading)
        {
            if (loadingMessageArray.TryDequeue(out var waited))
            {
                if (IsActionMessage(waited))
                    AddToMessageArray(waited);
                else
                    DealMsg(waited);
                continue;
            }
            if (GetIsLock() || !messageArray.TryPeek(out var next) || GetIsActionLock(next))
                return;
            messageArray.Dequeue();
            DealMsg(next);
        }
    }

    public void DealMsg(PbMessage message) => MessageOrder.Current.Handle(message.Order, () => Deal(message));

    void Deal(PbMessage message)
    {
        if (IsReloadMsg(message))
            Clear();
        if (message.ResServerTime != 0 && (IsActionMessage(message) || IsReloadMsg(message)))
            ShownUntil = message.ResServerTime;
        Countdowns.TakeOffWait(message);
        if (message.ResGateTick == null)
            Log.Debug($"SocketMessageHandler handle start {LogText.Of(message)}");
        foreach (var row in rows)
        {
            if (!row.Fits(message))
                continue;
            if (row.Note != null)
                Log.Debug(row.Note);
            var work = works.GetValueOrDefault(row.Field);
            Do(work?.Before, message);
            if (row.Name is { } name)
                Raise(name, message, row.BusOnly);
            Do(work?.After, message);
            return;
        }
        Log.Debug($"SocketMessageHandler handle unknown {LogText.Of(message)}");
    }

    public void DispatchSocketMsg(string name, PbMessage message)
    {
        App.MessageCenter.Dispatch(name, message);
        SocketRepeatMgr.Instance.CheckHandleSocketMsg(name, message);
    }

    void Raise(string name, PbMessage message, bool busOnly)
    {
        if (busOnly)
            App.MessageCenter.Dispatch(name, message);
        else
            DispatchSocketMsg(name, message);
    }

    /// <summary>Runs the hooks; an exception in one does not stop the others.</summary>
    static void Do(List<Action<PbMessage>>? works, PbMessage message)
    {
        if (works == null)
            return;
        foreach (var work in works)
        {
            try
            {
                work(message);
            }
            catch (Exception e)
            {
                Log.Error($"{work.Method.Name} failed on a message: {e}");
            }
        }
    }

    // ---- locks ----

    public static bool IsReloadMsg(PbMessage message) => message.ResHomeReload != null || message.PushStageGlobalInfo != null;

    /// <summary>True for messages that wait for the time lock: all but those listed here.</summary>
    public static bool IsActionMessage(PbMessage m) =>
        !(
            IsReloadMsg(m)
            || m.ResGateTick != null
            || m.ResGroupGateTick != null
            || m.PushHomeDisbanded != null
            || m.PushHomeDisbandApply != null
            || m.PushHomePlayerOffline != null
            || m.PushHomeOfflineDisbandInfo != null
            || m.PushDeskPlayerInfo != null
            || m.PushStageInvitePlayAgain != null
            || m.PushStageInviteProcess != null
            || m.PushHomeApplyExtendMatch != null
            || m.PushHomeApplyExtendMatchProcess != null
            || m.ResStageHomeExit != null
            || m.ResStageHomeQuit != null
            || m.ResHomeShortcutText != null
            || m.ResHomeInputChat != null
            || m.ResAppTask2GetAward != null
            || m.PushAppTask2Info != null
            || m.PushShowMessage != null // it waits by itself, and would be dropped with the table's messages
            || m.ResHomeMatch != null
        );

    public bool CheckCanDispath(PbMessage message) => !GetIsLock() || !IsActionMessage(message);

    public bool GetIsLock() => lockTime > 0;

    /// <summary>Whether the seats of that message are still busy. If so, it also locks the queue until they are not.</summary>
    public bool GetIsActionLock(PbMessage message)
    {
        if (ActionLockTime == null || !GameUtils.IsAreaScMj() || !IsActionMessage(message))
            return false;
        var busy = ActionLockTime(message);
        if (busy <= 0)
            return false;
        LockByTime(busy);
        return true;
    }

    /// <summary>Holds the table's messages back for so many seconds; a longer lock stays.</summary>
    public void LockByTime(float seconds) => lockTime = Math.Max(lockTime, seconds + LockMargin);

    public void SetIsLoading(bool loading) => isLoading = loading;

    [CalledByPatches]
    public bool GetIsLoading() => isLoading;

    public bool GetIsRequestReload() => isRequestReload;

    public void SetIsRequestReload(bool requested)
    {
        isRequestReload = requested;
        if (requested)
            requestReloadDelay = ReloadTimeout;
    }

    /// <summary>Drops the queued actions and the locks, before a reload, a new connection or a scene change.</summary>
    public void Clear()
    {
        messageArray.Clear();
        lockTime = 0;
        isRequestReload = false;
    }

    sealed class Work
    {
        public readonly List<Action<PbMessage>> Before = [],
            After = [];
    }
}

namespace Lumora.Client.Lobby;

/// <summary>
/// Shows the lobby's entry pop-ups one at a time. The lobby registers the expected ones; each feature starts its own when due, or
/// lets it expire. The next opens when the current one closes.
/// </summary>
public sealed partial class PopWindowManager : MonoSingleton<PopWindowManager>
{
    public const float MaxWaitTime = 1.5f;

    /// <summary>
    /// So many windows of the game greet the player on one visit to the lobby. The others wait for the next. The server's notices come
    /// in any case.
    /// </summary>
    const int MostGreetings = 2;

    /// <summary>Seconds for which a slow line may hold the pop-ups up after that, and between two looks at it.</summary>
    const float LongestWait = 10,
        BusyStep = 0.25f;

    /// <summary>Seconds between a pop-up's end and the next one.</summary>
    const float PauseBetween = 0.1f;

    /// <summary>None of these opens over another.</summary>
    static readonly string[] windowNames =
    [
        WindowConst.RealNameWindow,
        WindowConst.NoviceWelfareWindow,
        WindowConst.SignWindow,
        WindowConst.TimedOnlineRewardWindow,
        WindowConst.FirstRechargeWindow,
        WindowConst.AdvancedRechargeWindow,
        WindowConst.CrazyRechargeWindow,
        WindowConst.GratiaRechargeWindow,
        WindowConst.NoticeWindow,
        WindowConst.FirePowerHzslWindow,
        WindowConst.CarnivalTaskWindow,
        WindowConst.NewDressWindow,
    ];

    /// <summary>Windows outside the queue that a pop-up must not cover either.</summary>
    static readonly string[] otherNames =
    [
        WindowConst.ClaimReward,
        WindowConst.SmallPopWindow,
        WindowConst.SmallPopTipsWindow,
        WindowConst.AppGuideAwardWindow,
        WindowConst.AppGuideLoginWindow,
    ];

    readonly SortedDictionary<PopWindowType, PopCoroutine> activityDic = [];
    readonly Queue<PopWindowType> activityQueue = [];

    /// <summary>The next pop-up waits until the player has closed a window outside the queue.</summary>
    bool waitsForOther;

    int greetings;

    /// <summary>Seconds for which the expected pop-ups still wait for a busy line.</summary>
    float patience;

    /// <summary>The window that opens for <see cref="PopWindowType.RechargeWindow"/>.</summary>
    public string currentRechargeType = "";

    public void RegisterActivity(PopWindowType type)
    {
        Entry(type).State = PopState.Wait;
        activityQueue.Enqueue(type);
    }

    /// <summary>Gives the registered pop-ups this time to become due, at the beginning of a visit.</summary>
    public void StartCountDown(float delay)
    {
        (greetings, patience) = (0, LongestWait);
        InvokeLater(ResetState, delay);
    }

    /// <summary>Starts a pop-up that is due now. It waits for those before it in the queue.</summary>
    public void StartActivity(PopWindowType type, params object?[] data)
    {
        if (!CanOpenActivity() && !activityQueue.Contains(type))
            activityQueue.Enqueue(type);
        Start(type, null, data);
    }

    /// <summary>Starts a pop-up that the player has not asked for: it waits until he has closed what he looks at.</summary>
    /// <param name="type">The pop-up.</param>
    /// <param name="onShown">Remembers that it need not come again. It never runs when the player leaves the lobby before.</param>
    /// <param name="data">The window's arguments.</param>
    public void Greet(PopWindowType type, Action onShown, params object?[] data)
    {
        if (WaitsForMatch(type))
        {
            afterMatch[type] = () => Greet(type, onShown, data);
            End(type);
            UpdateActivity();
            return;
        }
        if ((IsBusy || IsOtherShown()) && !activityQueue.Contains(type))
            activityQueue.Enqueue(type);
        Start(type, onShown, data);
    }

    void Start(PopWindowType type, Action? onShown, object?[] data)
    {
        var entry = Entry(type);
        entry.OnShown = onShown;
        if (!activityQueue.Contains(type))
        {
            OpenActivity(type, data);
            return;
        }
        (entry.State, entry.Datas) = (PopState.Start, data);
        UpdateActivity();
    }

    /// <summary>For one that the player has asked for: it does not wait for those that are only expected.</summary>
    public void OpenNow(PopWindowType type, params object?[] data)
    {
        Entry(type).OnShown = null;
        if (CanOpenActivity())
            OpenActivity(type, data);
        else
            StartActivity(type, data);
    }

    /// <summary>Called by each pop-up when it closes.</summary>
    public void CloseActivity(PopWindowType type) =>
        Stage
            .Tweens.Sequence()
            .AppendInterval(PauseBetween)
            .AppendCallback(() =>
            {
                End(type);
                UpdateActivity();
            });

    /// <summary>Also for a pop-up that another one stands in for.</summary>
    public void End(PopWindowType type)
    {
        if (!activityQueue.Contains(type))
            return;
        Entry(type).State = PopState.End;
        RemoveEndActivity();
    }

    /// <summary>Opens the pop-up that had to wait for a window outside the queue.</summary>
    public void OnWindowClosed()
    {
        if (!waitsForOther || IsOtherShown())
            return;
        waitsForOther = false;
        UpdateActivity();
    }

    public bool CanOpenActivity() => !IsOtherShown() && !IsPopUpShown();

    static bool IsOtherShown() => otherNames.Any(App.WindowManager.IsShow) || Stage.Current.FindComponents<HostQuestion>().Any();

    /// <summary>The friend rooms are a panel of the lobby, and not counted among the windows.</summary>
    static bool IsBusy => BaseWindow.CurDisplayWindowCount > 0 || GameUtils.friendRoomIsOpen;

    static bool IsPopUpShown() => windowNames.Any(App.WindowManager.IsShow);

    public void UpdateActivity()
    {
        if (activityQueue.TryPeek(out var first) && activityDic.TryGetValue(first, out var entry) && entry.State == PopState.Start)
            OpenActivity(first, entry.Datas);
    }

    public bool IsShowActivity(PopWindowType type) => activityDic.TryGetValue(type, out var entry) && entry.State == PopState.Start;

    public void ClearActivities()
    {
        foreach (var entry in activityDic.Values)
            entry.State = PopState.End;
        activityQueue.Clear();
        afterMatch.Clear();
        currentRechargeType = "";
    }

    /// <summary>Drops those that had nothing to say in time. On a slow line the answers on which they depend take longer.</summary>
    void ResetState()
    {
        if (App.Http.AwaitsGreetings && patience > BusyStep)
        {
            patience -= BusyStep;
            InvokeLater(ResetState, BusyStep);
            return;
        }
        foreach (var type in activityQueue)
            if (Entry(type) is { State: PopState.Wait } late)
                late.State = PopState.End;
        RemoveEndActivity();
        UpdateActivity();
    }

    void RemoveEndActivity()
    {
        while (activityQueue.TryPeek(out var first) && Entry(first).State == PopState.End)
            activityQueue.Dequeue();
    }

    /// <summary>Opens a pop-up, unless another window shows. Then it keeps its place in the queue.</summary>
    void OpenActivity(PopWindowType type, object?[] data)
    {
        if (WindowOf(type, data) is not { } key)
            return;
        var entry = Entry(type);
        if (entry.IsGreeting && !IsInHall)
            return; // the player has left, or is just leaving
        var counts = entry.IsGreeting && type != PopWindowType.NoticeWindow;
        if (counts && greetings >= MostGreetings)
        {
            End(type);
            UpdateActivity();
            return;
        }
        if (IsOtherShown() || entry.IsGreeting && IsBusy && !IsPopUpShown())
        {
            waitsForOther = true;
            return;
        }
        // The offer of coins that shows already takes over the new data.
        var isRepeated = type == PopWindowType.FirePowerHzslWindow;
        if (windowNames.Any(name => App.WindowManager.IsShow(name) && !(isRepeated && name == key)))
            return;
        App.WindowManager.Open(key, data);
        if (counts)
            greetings++;
        entry.OnShown?.Invoke();
    }

    static bool IsInHall => App.SceneController.GetCurSceneName() == SceneName.NewHallScene;

    /// <summary>The window of a pop-up; null when this is not the scene or the player for it.</summary>
    string? WindowOf(PopWindowType type, object?[] data) =>
        type switch
        {
            PopWindowType.RealNameWindow => WindowConst.RealNameWindow,
            PopWindowType.NoviceWelfareWindow => WindowConst.NoviceWelfareWindow,
            PopWindowType.SignWindow => WindowConst.SignWindow,
            PopWindowType.TimedOnlineRewardWindow when IsInHall => WindowConst.TimedOnlineRewardWindow,
            PopWindowType.RechargeWindow when IsInHall && currentRechargeType.Length > 0 => currentRechargeType,
            PopWindowType.NoticeWindow when IsInHall => WindowConst.NoticeWindow,
            PopWindowType.FirePowerHzslWindow when NeedsCoins(data) => WindowConst.FirePowerHzslWindow,
            PopWindowType.CarnivalTaskWindow when IsInHall => WindowConst.CarnivalTaskWindow,
            PopWindowType.NewDressWindow => WindowConst.NewDressWindow,
            _ => null,
        };

    /// <summary>Whether the player has fewer coins than the second of the window's arguments asks for.</summary>
    static bool NeedsCoins(object?[] data) =>
        data.Length >= 2 && PlayerInfoMgr.Instance.loginData is { } login && login.userInfo.coin < Convert.ToInt32(data[1]);

    PopCoroutine Entry(PopWindowType type) => activityDic.TryGetValue(type, out var known) ? known : activityDic[type] = new();

    enum PopState
    {
        Wait,
        Start,
        End,
    }

    sealed class PopCoroutine
    {
        public PopState State;

        /// <summary>Only a greeting has it.</summary>
        public Action? OnShown;

        public object?[] Datas = [];
        public bool IsGreeting => OnShown != null;
    }
}

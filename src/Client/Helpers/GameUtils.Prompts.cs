namespace Lumora.Client.Helpers;

/// <summary>One-call toasts, hints, boards and reward pop-ups.</summary>
public static partial class GameUtils
{
    // ---- short notices ----

    /// <summary>Shows a toast, unless another time is given for two seconds, and a long one until it is read.</summary>
    public static void ToastTips(string str, float time = 0) =>
        App.WindowManager.Open(
            WindowConst.ToastWindow,
            new ToastData { tips = str, time = time > 0 ? time : MathF.Max(2, str.Length / 6f) }
        );

    public static void NetToastTips(string str) =>
        App.WindowManager.Open(WindowConst.NetToastWindow, new ToastData { tips = str, time = 5 });

    public static void HideTips() => App.WindowManager.Close(WindowConst.ToastWindow);

    public static void HideNetToastTips() => App.WindowManager.Close(WindowConst.NetToastWindow);

    /// <summary>Another name of <see cref="ToastTips"/>, for code patches.</summary>
    [CalledByPatches]
    public static void ShowTipsTips(string txt, float stayTime = -1, bool isAutoClose = true, bool isShowDots = false) =>
        ToastTips(txt, stayTime);

    /// <summary>Another name of <see cref="HideTips"/>, for code patches.</summary>
    [CalledByPatches]
    public static void HideTipsTips() => HideTips();

    // ---- waiting, boards, rewards, hints ----

    public static void ShowRequstMask() => App.WindowManager.Open(WindowConst.RequstMaskWindow);

    public static void HideRequstMask() => App.WindowManager.Close(WindowConst.RequstMaskWindow);

    /// <summary>Shows the maintenance board when the server's answer carries one.</summary>
    public static bool CheckShowMaintanence(JsonNode? info)
    {
        if (info.Int("code", -1) == 0 && Table is { isExitStatus: true })
            return false;
        if (info.Get("data").Get("maintenance").Get("text") is not { } text)
            return false;
        App.WindowManager.Open(WindowConst.SvrBoardWindow, new PopUpStruct { type = 0, text = text.ToString() });
        return true;
    }

    /// <summary>Remembers a board whose text is new; each is shown once.</summary>
    public static void SetServerBoard(JsonNode data)
    {
        var session = PlayerInfoMgr.Instance;
        if (session.serverBoard is { } known && known.data.Text("content") == data.Text("content"))
            return;
        session.serverBoard = new ServerBoardInfo(data, false);
    }

    /// <summary>Does nothing by itself; a code patch may replace it.</summary>
    public static void ShowBoardCfgPop() { }

    public static void ShowReward(RewardType type, long number)
    {
        Log.Debug("恭喜获得4");
        App.WindowManager.Open(WindowConst.ClaimReward, new RewardInfo(type, number));
    }

    public static void ShowRewardList(List<RewardInfo> rewardList) =>
        App.WindowManager.Open(WindowConst.ClaimReward, rewardList, "RewardList");

    /// <summary>Shows a hint. The duration is in seconds up to 500 and in milliseconds above; 0 stays until hidden.</summary>
    public static void PopHint(string txt, float duration = 0, bool isGameTips = false)
    {
        var seconds = duration > 500 ? duration / 1000 : duration;
        if (isGameTips && seconds > 0 && TableNow.Overlay is { notices: { } notices })
            notices.Say(NoticeRank.Action, txt, seconds: seconds);
        else
            App.ControllerManager.ApplyFunc(
                ControllerConst.PopUp,
                PopUpConst.HINT_SHOW,
                new PopUpStruct
                {
                    text = txt,
                    duration = seconds,
                    isGameTips = isGameTips,
                }
            );
    }

    [CalledByPatches]
    public static void HideHint()
    {
        var sampler = PerformanceUtils.StartSampler("HideHint");
        App.ControllerManager.ApplyFunc(ControllerConst.PopUp, PopUpConst.HINT_HIDE);
        PerformanceUtils.EndSampler(sampler);
    }

    public static bool IsResultShow() =>
        new[]
        {
            WindowConst.BigWinShareWindow,
            WindowConst.Result,
            WindowConst.NewResult,
            WindowConst.Result2Player,
            WindowConst.ScmjResult,
            WindowConst.FinalResult,
        }.Any(App.WindowManager.IsShow);

    public static void ShowGameRecurrectionWindow(int time) => App.WindowManager.Open(WindowConst.GameResurrectionWindow, time);

    public static void OpenNoticeWindow(string title) =>
        NoticeManager.WithNotices(() => App.PopWindowManager.StartActivity(PopWindowType.NoticeWindow, title));

    // ---- rooms ----

    /// <summary>Asks whether to go back to the match that still runs without the player.</summary>
    public static void PopInGameHint() =>
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = "正在对局中，是否返回？",
                isSettled = () => Table is not { isExitStatus: true },
                sureFunc = () => MahjongSocketCmd.GameReload(Table?.exitRoomId ?? 0),
                cancelFunc = () => { },
            }
        );

    public static void ShowCreateRoom(GameType type = GameType.TypeNone)
    {
        gameType = type;
        if (Table is { isExitStatus: true })
            PopInGameHint();
        else
            OpenCreateRoom();
    }

    public static void OpenCreateRoom() => App.WindowManager.Open(WindowConst.CreateFriendRoomWindow, gameType);

    public static void CheckShowCreateRoomTips(int reason)
    {
        if (reason == 0)
            return;
        var text = reason switch
        {
            2 => "由于该房间人数已满，已为你创建新的房间",
            1 => "由于该房间游戏已开始，已为你创建新的房间",
            _ => "已为你创建新的房间",
        };
        ShowSmallPop(PopUpType.NORMAL, text, sureCallBack: () => { }, cancelCallBack: () => { }, sureLabel: "退出房间", cancelLabel: null);
    }

    /// <summary>
    /// Called when the table's data is inconsistent: requests the full state, at most once a second, since the pending request also
    /// fixes further errors.
    /// </summary>
    public static void OnDataError()
    {
        if (GetHomeType() == HomeType.REPLAY || Table?.MingPaiDirList.Contains(Direction.Front) == true)
            return;
        const int pause = 1000;
        var now = GetTimestamp();
        if (now - Kept.LastDataErrorTime < pause)
            return;
        Kept.LastDataErrorTime = now;
        MahjongSocketCmd.PlayerInfo();
    }
}

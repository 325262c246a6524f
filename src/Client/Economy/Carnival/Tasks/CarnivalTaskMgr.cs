using static Lumora.Client.Economy.CarnivalTaskIcon;

namespace Lumora.Client.Economy;

/// <summary>The carnival's tasks, which turn coin rounds into membership days: keeps the progress and decides when their windows open.</summary>
public sealed class CarnivalTaskMgr : Singleton<CarnivalTaskMgr>
{
    /// <summary>The game in which beans are played for. The carnival introduces it to coin players.</summary>
    public const GameType AdvertisedGame = GameType.TYPE_CRAZYMJ_BUXIPAI;

    /// <summary>Stored keys: when the task window last opened by itself, and for whom.</summary>
    const string PopDayKey = "carnival_task_pop_day",
        PopPlayerKey = "player_uid";

    /// <summary>Stored for patches: an award waits in the mini program.</summary>
    const string AwardKey = "minigame_pop_receive";

    /// <summary>The event that brings the answer to <see cref="SendGetMiniPlayerInfo"/>.</summary>
    public const string GET_USER_INFO = "CARNIVALTASK_GET_USER_INFO";

    /// <summary>The push state that means "show this on the round's result".</summary>
    const int Present = 1;

    public CarnivalTaskInfo? taskInfo;

    /// <summary>The progress before the last presented push: the task window animates from it.</summary>
    public CarnivalTaskInfo? recentTaskInfo;

    /// <summary>A round has finished a task, and the player has not seen it yet.</summary>
    public bool popTaskInResultWindow;

    /// <summary>Where the task window is opened from next.</summary>
    public IconScene popScene;

    /// <summary>The server's clock in Unix seconds.</summary>
    public static long Now => PlayerInfoMgr.ServerSeconds;

    static Preferences Store => Stage.Current.Single<Preferences>();

    public void Init()
    {
        App.MessageCenter.AddListener(HttpMsg.CarnivalGetTaskInfo, OnGetCarnivalTaskInfo);
        App.MessageCenter.AddListener(SocketMsg.PushDeskFestivalGameInfo, OnPushDeskFestivalGameInfo);
    }

    public void ClearData()
    {
        taskInfo = recentTaskInfo = null;
        popTaskInResultWindow = false;
    }

    public bool CheckIsOpen() => taskInfo is { expiredTime: >= 1 } && taskInfo.expiredTime > Now;

    public bool CheckIsFinish() => taskInfo != null && taskInfo.getday == taskInfo.totalday;

    public bool CheckIsFinishCurTask() => taskInfo?.curTask?.CheckFinish() == true;

    // ---- the server ----

    /// <summary>Asks for the name of the player's account in the mini program.</summary>
    [CalledByPatches]
    public void SendGetMiniPlayerInfo(long uid) => MahjongHttpCmd.CarnivalGetOneUserInfo(GET_USER_INFO, uid);

    public void SendGetTaskInfo() => MahjongSocketCmd.CarnivalTaskInfo();

    [CalledByPatches]
    public void SendGetCarnivalTaskInfo() => MahjongHttpCmd.CarnivalGetTaskInfo();

    void OnGetCarnivalTaskInfo(object? body) => App.MessageCenter.Dispatch(EventConst.CARNIVAL_GET_TASKINFO);

    void OnPushDeskFestivalGameInfo(object? body)
    {
        if (body is not PbMessage { PushDeskFestivalGameInfo: { } push })
            return;
        var info = CarnivalTaskInfo.Read(push, Now);
        if (info.taskItems.Count == 0)
            return;
        if (push.State == Present)
            recentTaskInfo = taskInfo;
        recentTaskInfo ??= info;
        taskInfo = info;
        if (push.State == Present)
        {
            popTaskInResultWindow = true;
            if (CheckIsFinish())
                NoteAward();
        }
        App.MessageCenter.Dispatch(EventConst.CARNIVAL_GET_TASKINFO);
    }

    public static void NoteAward() => Store.SetString(AwardKey, "true");

    // ---- the windows ----

    public void OpenTaskWindow(bool playAnim, IconScene iconScene)
    {
        if (CheckIsFinish())
            App.WindowManager.Open(WindowConst.CarnivalTaskFinishWindow);
        else
            App.WindowManager.Open(WindowConst.CarnivalTaskWindow, playAnim, iconScene);
        popScene = IconScene.未知场景;
        popTaskInResultWindow = false;
    }

    /// <summary>Queues the task window in the lobby, once a day for each player.</summary>
    public void PopWindow()
    {
        var day = App.DateUtils.GetFormatBySecond(Now, DateStyle.DateOfSeconds);
        var uid = GameContext.StoredId;
        var hasPopped = Store.GetString(PopDayKey) == day && Store.GetString(PopPlayerKey) == uid;
        if (hasPopped || !CheckIsOpen() || CheckIsFinishCurTask())
            return;
        App.PopWindowManager.Greet(
            PopWindowType.CarnivalTaskWindow,
            () =>
            {
                Store.SetString(PopPlayerKey, uid);
                Store.SetString(PopDayKey, day);
            },
            false,
            IconScene.大厅
        );
    }

    /// <summary>The window opens with what is known: at the table the answer waits until an animation has ended, and then updates it.</summary>
    public void ClickTaskIcon(IconScene iconScene)
    {
        OpenTaskWindow(false, iconScene);
        SendGetTaskInfo();
    }

    /// <summary>Starts a match in a room that suits the player's balance.</summary>
    public static void PlayAdvertisedGame() =>
        QuickStartNewMgr.Instance.QuickStartWithType(CategoryInfo.CreateWithSubType((int)AdvertisedGame), true);
}

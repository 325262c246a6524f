using System.Collections;
using System.Diagnostics;

namespace Lumora.Client.Lobby;

/// <summary>
/// The lobby view. It sets itself up one step per frame; refreshes requested by events run once, at the end of the frame.
/// This file holds its lifecycle; cards, buttons and pop-ups have files of their own.
/// </summary>
public sealed partial class NewHallView : LobbyView
{
    public Text idText = null!,
        QuickStartLabel = null!;
    public IconBase avatar = null!;
    public Transform AvatarNode = null!,
        Left = null!,
        DownLeftGroup = null!;
    public SceneObject Down = null!,
        topRight = null!,
        SettingBtn = null!;
    public SceneObject finger = null!,
        quickEffect = null!;
    public Transform? downBgRectTransform;

    Stopwatch stopWatch = new();
    bool isSetUp,
        needUpdateLeft,
        needUpdateWelfareRed;

    /// <summary>Milliseconds that each step of the set-up took.</summary>
    public List<double> StepTimes { get; } = [];

    /// <summary>State shared by all lobbies of one run.</summary>
    sealed class Kept
    {
        public GameType LastGameType = GameType.TypeHongZhong;
        public bool NeedCheckDownloadSilence = true,
            HasOpenGift;
    }

    static Kept Shared => Stage.Current.Single<Kept>();

    protected override void OnCreate()
    {
        base.OnCreate();
        stopWatch = Stopwatch.StartNew();
        this.WhenResized(Place);
        this.WhenResized(WidenBottomBar);
        // The answers of the first requests decide which icons and red points the lobby opens with.
        Stage.Scenes.CompleteWhen(() => isSetUp && !isReturning);
        StartRoutine(InitCor());
    }

    IEnumerator InitCor()
    {
        Action[] steps = [Init_1, Init_2, Init_3, Init_4, Init_5, Init_6, Init_7, Init_8, Init_9, Init_10, Init_11];
        foreach (var step in steps)
        {
            Run(step);
            yield return null;
        }
        Run(HandleSpine);
        yield return null;
        Run(HandleNewYearSkin);
        isSetUp = true;
        RoomsReturn.Current.Arrive();
    }

    /// <summary>Runs one set-up step; if it fails, the remaining steps still run.</summary>
    void Run(Action step)
    {
        var began = stopWatch.Elapsed;
        try
        {
            step();
        }
        catch (Exception e)
        {
            Log.Error($"{step.Method.Name} of the lobby failed: {e}");
        }
        StepTimes.Add((stopWatch.Elapsed - began).TotalMilliseconds);
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ShowOpenAnimate();
        if (effNode.ChildCount > 0)
            StartBgEff();
        if (GameUtils.Gray)
            App.DisplayUtils.SetGray(Object);
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        if (qdGuide.IsAlive()) // the view is closed once more when it is destroyed
            CloseQDGuide();
        HideBgEff();
    }

    protected override void OnLateFrame()
    {
        if (needUpdateWelfareRed)
            UpdateWelfareCenterRedPointInner();
        if (needUpdateLeft)
            UpdateLeftInner();
    }

    protected override void OnDestroy()
    {
        TimerManager.Instance.clearTimer(OpenNobleMainWindowAndDisplayLevelUpAnimationIfNeed);
        foreach (var (name, call) in Listeners)
            App.MessageCenter.RemoveListener(name, call);
        Card0.OnDestroyAnimate();
        Card1.OnDestroyAnimate();
        App.PopWindowManager.ClearActivities();
        base.OnDestroy();
    }

    // ---- called by other features ----

    public override void UpdateOnlineNums()
    {
        if (HallModel.Current?.onlineAllData == null)
            return;
        Card0.UpdateOnlineNums();
        Card1.UpdateOnlineNums();
    }

    public override void UpdateAppGuide() => UpdateLeft();

    public override void UpdateLeft() => needUpdateLeft = true;

    void OnUpdateAvatar(object? body) => avatar.SetData(new IconData(Login.userInfo.avatarUrl, Login.userInfo.uid));

    void ShowOpenAnimate()
    {
        Place();
        Card0.ShowOpenAnimate();
        Card1.ShowOpenAnimate();
    }

    /// <summary>Aligns the left groups with the screen's edge, clear of a long screen's safe margin.</summary>
    void Place()
    {
        Role.LocalPosition = GetRolePos();
        PlaceNobleBtn();
        ToLeftEdge(Left, 0);
        ToLeftEdge(AvatarNode, 3);
        ToLeftEdge(DownLeftGroup, 12);

        static void ToLeftEdge(Transform group, float further)
        {
            var device = App.DeviceManager;
            group.LocalPosition = new(device.GetLeftBarWidth() - (device.GetScreenWidth() / 2 - group.Width / 2 - 10) - further, 0, 0);
        }
    }
}

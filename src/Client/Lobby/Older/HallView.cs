/*
 * Runs the older lobby's screen, from set-up to switching between the game cards and the level
 * map. OnCreate fills the view, registers the Listeners, requests what other managers hold and
 * picks the first state, unless the new lobby is enabled, when it does nothing. A change of state
 * goes through SetShowState, which lets GameUtils enter a fitting server, and only its callback
 * calls Show. The slide-in, the resize handler and the edge margin place the same objects, so they
 * share scrollerSeq and appliedMargin.
 */
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>
/// The older lobby: a strip of game cards, most recently played first, or the level map instead. Used for players who do not have the
/// new lobby enabled.
/// </summary>
public sealed partial class HallView : LobbyView
{
    /// <summary>How far to the right the cards begin to slide in, and how far beyond the left edge the column does.</summary>
    const float Aside = 1400,
        Outside = 100;
    const float SlideTime = 0.25f;

    public Text gameTypeText = null!;
    public AsyncImage Avatar = null!;
    public Transform BgLeft = null!,
        BgRight = null!,
        hallSelectView = null!,
        hallLeft = null!,
        HallLevel = null!;
    public SceneObject ShopBtn = null!,
        RecordBtn = null!,
        ShareBtn = null!,
        GuideBtn = null!,
        FeedBackBtn = null!,
        NoticeBtn = null!,
        SettingBtn = null!;
    public SceneObject[] SplitLine = [];
    public HallSelectBtn[] HallSelectBtns = null!;
    public SceneObject Content = null!,
        finger = null!,
        coinVideo = null!,
        quickStartBtn = null!,
        BtnSign = null!,
        BtnSignPoint = null!;
    public SceneObject heartObj = null!,
        GetCoinBtn = null!;
    public HallTopBg hallTopBg = null!;
    public Text coinVideoLabel = null!;
    public SceneObject[] moveObjs = [];

    /// <summary>
    /// Null until the level map is first shown. Show creates it then, and afterwards only switches
    /// it on and off.
    /// </summary>
    HallMapScrollView? hallMapScrollView;
    /// <summary>
    /// The latest slide, kept so that a new slide or a resize can stop it before placing the same
    /// two objects.
    /// </summary>
    Sequence? scrollerSeq;

    /// <summary>The safe margin by which the objects at the screen's edges are moved in now.</summary>
    float appliedMargin;

    (string Name, MessageDelegate Call)[] Listeners =>
        [
            (EventConst.UpdateLevelInfo, OnUpdateLevel),
            (HttpMsg.HttpServerInfo, OnServerInfo),
            (EventConst.UpdateNickName, OnUpdateNickName),
            (EventConst.UpdateAvatar, OnUpdateAvatar),
            (HallMsg.QUICK_START_GAME, OnQuickStart),
        ];

    protected override void OnCreate()
    {
        // Leaves before any listener is added or request is sent, so this view does not answer
        // messages alongside the new lobby.
        if (Login.UseNewHall)
            return;
        base.OnCreate();
        App.AppGuideManager.SetIsRequstAward(false);
        GameCardStrip.Lay(HallSelectBtns, Content);
        UpdateLeft();
        UpdateDoubleGhostTag();
        PackRow();
        OnUpdateNickName(null);
        App.LevelManager.InitLevelInfo();
        foreach (var (name, call) in Listeners)
            App.MessageCenter.AddListener(name, call);
        var onAndroid = App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android;
        // Starts on the map only when the current server is a level server and the platform is not
        // Android. SetShowState still goes through the server check, even for the state that
        // matches the current server.
        SetShowState(App.ConnManager.GetCurServerType() == ServerType.Level && !onAndroid ? HallShowState.Level : HallShowState.Gold);
        App.NoticeManager.GetRealNameInfo();
        App.NoticeManager.CheckPopNotice(true);
        App.SignManager.CheckPop();
        CheckVideoRewardIcon();
        UpdateRed();
        gameTypeText.Value = GameUtils.GetCategroyDes(QuickStartNewMgr.Instance.GetQuickTypeByDefault());
        OnUpdateAvatar(null);
        CheckJoinFriendRoom();
        RateManager.Instance.CheckShowRate();
        CheckGetAppGuideCoin();
        App.AppGuideManager.GetAppGuideInfo();
        App.AppGuideManager.GetMinGoldPaid();
        CheckRecordWindow();
        QuickStartNewMgr.Instance.reset(false);
        App.AlmsMgr.GetReliefInfo();
        // The pointing hand shows until "1" is stored under ClickQuickStart; a missing or
        // different value counts as not clicked yet.
        finger.SetActive(GameUtils.GetLocalStorage(LocalStorageKey.ClickQuickStart) != "1");
        Log.Debug(finger.ActiveSelf ? "显示手0" : "隐藏手0");
        // Elsewhere the plus would do nothing; without its own button it opens the shop like the rest of the counter.
        GetCoinBtn.SetActive(Android.GetChannel() == AndroidChannel.VIVO);
        KeepClearOfEdges();
        // Registered after the first KeepClearOfEdges, and FitScreen calls that again on each
        // resize, so the margin follows the window.
        this.WhenResized(FitScreen);
        ShowScrollerAction();
    }

    protected override void OnDestroy()
    {
        // Listeners builds new delegates on each read. They still match the ones added, since
        // delegates with the same target and method are equal.
        foreach (var (name, call) in Listeners)
            App.MessageCenter.RemoveListener(name, call);
        base.OnDestroy();
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        // Opening plays the slide again from its start. ShowScrollerAction first kills the one
        // that OnCreate may have begun.
        ShowScrollerAction();
    }

    // ---- the strip ----

    void UpdateDoubleGhostTag() =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppActivity,
            text =>
            {
                // The config can arrive after the lobby is destroyed, when the cards must not be
                // touched.
                if (!this.IsAlive() || Json.Parse(text).FirstItem("data") is not { } row)
                    return;
                // doubleGhost is JSON held as text inside the row, so its backslashes are removed
                // before it is parsed. Without a category, or with an empty list, the cards stay
                // as they are.
                if (Json.Parse(row.Text("doubleGhost").Replace("\\", "")).Items("category") is not { Count: > 0 } types)
                    return;
                int[] games = [.. types.Select(type => type.AsInt())];
                foreach (var card in HallSelectBtns)
                    card.UpdateFanShuangGui(games);
            }
        );

    /// <summary>Cards come in from the right, the column from the left.</summary>
    void ShowScrollerAction()
    {
        // A slide still running would go on moving the same objects and work against the new start
        // positions.
        scrollerSeq?.Kill();
        var bar = App.DeviceManager.GetLeftBarWidth();
        // Positions count from the middle of the screen. With a width of 1920 and a bar of 60,
        // edge is -960: the column slides from -1060 to -900, and the cards from 1460 to 60.
        var edge = -App.DeviceManager.GetScreenWidth() / 2;
        App.DisplayUtils.SetLocalPosX(hallSelectView, bar + Aside);
        App.DisplayUtils.SetLocalPosX(hallLeft, edge - Outside);
        AddSequence(
            scrollerSeq = Stage
                .Tweens.Sequence()
                .Append(Tween.MoveLocalX(hallSelectView, bar, SlideTime))
                .Join(Tween.MoveLocalX(hallLeft, edge + bar, SlideTime))
        );
    }

    /// <summary>Keeps the column at the left edge when the window changes its size.</summary>
    void FitScreen()
    {
        // Without this, a running slide would carry both objects on to the targets of the old
        // window size. The positions set below are the slide's end positions for the new size.
        scrollerSeq?.Kill();
        var bar = App.DeviceManager.GetLeftBarWidth();
        App.DisplayUtils.SetLocalPosX(hallSelectView, bar);
        App.DisplayUtils.SetLocalPosX(hallLeft, bar - App.DeviceManager.GetScreenWidth() / 2);
        KeepClearOfEdges();
    }

    void KeepClearOfEdges()
    {
        // Only the difference from the margin already applied is added, so repeated calls do not
        // add up. Going from 0 to 60 shifts by 60, the same margin again by 0, and a later 40 by
        // -20.
        var shift = new Vector2(App.DeviceManager.GetLeftBarWidth() - appliedMargin, 0);
        appliedMargin += shift.X;
        foreach (var thing in moveObjs)
            thing.Transform.AnchoredPosition += shift;
        // The quick-start button moves the opposite way from moveObjs, inwards from the right.
        quickStartBtn.Transform.AnchoredPosition -= shift;
    }

    /// <summary>First switches to a server that hosts the game, if needed.</summary>
    public void SetShowState(HallShowState state)
    {
        // No current server, or one that is not in the list, counts as having no friend rooms. The
        // level state ignores this flag, and otherwise it decides between FriendGame and GoldGame.
        var friends = App.ConnManager.GetServerInfoByAdrr(App.Socket.GetCurServer() ?? "")?.friendRoomOpen == true;
        GameUtils.EnterServerForType(
            () =>
            {
                // Entering a server can outlast this lobby, so the view is checked before it is
                // changed.
                if (this.IsAlive())
                    Show(state);
            },
            state == HallShowState.Level ? HomeType.Level
                : friends ? HomeType.FriendGame
                : HomeType.GoldGame
        );
    }

    void Show(HallShowState state)
    {
        var level = state == HallShowState.Level;
        if (level && hallMapScrollView == null)
        {
            // Built only on the first visit to the map, so players who stay with the cards do not
            // pay for it.
            hallMapScrollView = Templates.Instantiate("HallMapScrollView", HallLevel).GetComponent<HallMapScrollView>()!;
            hallMapScrollView.Transform.SetAsFirst();
        }
        hallMapScrollView?.Object.SetActive(level);
        hallSelectView.Object.SetActive(!level);
        if (level)
            BgRight.Object.SetActive(false);
        hallTopBg.SetHallShowState(state);
    }

    /// <summary>
    /// Does nothing until the map has been created.
    /// </summary>
    void OnUpdateLevel(object? payload) => hallMapScrollView?.UpdateContent();

    // ---- called by other features ----

    public override void UpdateOnlineNums()
    {
        // Without online data the cards keep their numbers, and so does a card whose game is not
        // in the map.
        if (HallModel.Current?.onlineAllData is not { } all)
            return;
        foreach (var card in HallSelectBtns)
            if (all.DeskTypePlayerNumMap.TryGetValue((int)card.gameType, out var count))
                card.UpdateNum(count);
    }

    public override void UpdateAppGuide() => hallTopBg.UpdateAppGuide(true);

    public override void UpdateRed() => NoticeBtn.Transform.Find("redPoint")?.Object.SetActive(App.NoticeManager.IsShowRed());

    public override void UpdateLeft()
    {
        BtnSign.SetActive(App.SignManager.IsOpen());
        BtnSignPoint.SetActive(App.SignManager.IsRed());
    }

    protected override Text? VideosLeft => coinVideoLabel;

    void CheckVideoRewardIcon() => coinVideo.SetActive(PaysVideos());

    void OnUpdateAvatar(object? body) => Avatar.SetAsyncUrl(Login.userInfo.avatarUrl);

    protected override void OnVideoReward(bool granted)
    {
        // Both outcomes are counted, but only a granted reward leads to a new check of whether the
        // icon still belongs there.
        Statistic.WelfareClaimed(Statistic.WelfareActivity.Video, granted);
        if (granted)
            CheckVideoRewardIcon();
    }

    void CheckRecordWindow()
    {
        // A replay that was opened from the records leaves its place behind. If there is one, the
        // records window reopens there after 0.2 seconds.
        if (App.HistoryRecordManager.TakeReplayReturn() is { } back)
            InvokeLater(() => App.WindowManager.Open(WindowConst.HistoryRecord, back), 0.2f);
    }
}

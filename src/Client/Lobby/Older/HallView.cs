using System.Numerics;

namespace Lumora.Client.Lobby;

public enum HallShowState
{
    Gold,
    Level,
}

/// <summary>
/// The older lobby: a strip of game cards, most recently played first, or the level map instead. Used for players who do not have the
/// new lobby enabled.
/// </summary>
public sealed class HallView : LobbyView
{
    const float FirstCard = 170,
        CardStep = 340,
        BehindLast = 250,
        Aside = 1400,
        Outside = 100,
        SlideTime = 0.25f,
        Slot = 130;
    const int CustomerServiceId = 166;

    static readonly GameType[] cards =
    [
        GameType.TypeCreateRoom,
        GameType.Type100,
        GameType.TypeTuiDaoHu,
        GameType.TypeTwo,
        GameType.TypeHongZhong,
        GameType.TypeXueLiuChengHe,
        GameType.TypeXueZhanDaoDi,
    ];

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

    HallMapScrollView? hallMapScrollView;
    Sequence? scrollerSeq;

    /// <summary>The safe margin by which the objects at the screen's edges are moved in now.</summary>
    float appliedMargin;

    (string Name, MessageDelegate Call)[] Listeners =>
        [
            (EventConst.UpdateLevelInfo, OnUpdateLevel),
            (HttpMsg.HttpServerInfo, OnServerInfo),
            (EventConst.UpdateNickName, OnUpdateNickName),
            (EventConst.UpdateAvatar, OnUpdateAvatar),
            (HttpMsg.VIDEO_AWARD, OnGetVideoReward),
            (HallMsg.QUICK_START_GAME, OnQuickStart),
        ];

    protected override void OnCreate()
    {
        if (Login.UseNewHall)
            return;
        base.OnCreate();
        App.AppGuideManager.SetIsRequstAward(false);
        OrderCards();
        UpdateLeft();
        UpdateDoubleGhostTag();
        PackRow();
        OnUpdateNickName(null);
        App.LevelManager.InitLevelInfo();
        foreach (var (name, call) in Listeners)
            App.MessageCenter.AddListener(name, call);
        var onAndroid = App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android;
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
        finger.SetActive(GameUtils.GetLocalStorage(LocalStorageKey.ClickQuickStart) != "1");
        Log.Debug(finger.ActiveSelf ? "显示手0" : "隐藏手0");
        // Elsewhere the plus would do nothing; without its own button it opens the shop like the rest of the counter.
        GetCoinBtn.SetActive(Android.GetChannel() == AndroidChannel.VIVO);
        KeepClearOfEdges();
        this.WhenResized(FitScreen);
        ShowScrollerAction();
    }

    protected override void OnDestroy()
    {
        foreach (var (name, call) in Listeners)
            App.MessageCenter.RemoveListener(name, call);
        base.OnDestroy();
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ShowScrollerAction();
    }

    // ---- the strip ----

    /// <summary>Friend rooms first, then the games played last, then the rest in list order.</summary>
    void OrderCards()
    {
        var order = cards
            .Select(
                (type, index) =>
                    (
                        type,
                        time: index == 0 ? long.MaxValue
                        : Login.goldSort.GetValueOrDefault((int)type) is > 0 and var last ? last
                        : 100 - index
                    )
            )
            .OrderByDescending(card => card.time)
            .ToArray();
        var hidden =
            Android.GetChannel() is var channel
            && (channel == AndroidChannel.OPPO || channel == AndroidChannel.YINGYONGBAO && !GameUtils.isFriendRoomOpen())
                ? 1
                : 0;
        for (var k = 0; k < order.Length; k++)
        {
            HallSelectBtns[k].SetGameType(order[k].type);
            App.DisplayUtils.SetLocalPosX(HallSelectBtns[k].Transform, FirstCard + CardStep * (k - hidden));
            if (k < hidden)
                HallSelectBtns[k].Object.SetActive(false);
        }
        App.DisplayUtils.SetRectWidth(Content, FirstCard + CardStep * (order.Length - 1 - hidden) + BehindLast);
    }

    void UpdateDoubleGhostTag() =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppActivity,
            text =>
            {
                if (!this.IsAlive() || Json.Parse(text).FirstItem("data") is not { } row)
                    return;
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
        scrollerSeq?.Kill();
        var bar = App.DeviceManager.GetLeftBarWidth();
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
        scrollerSeq?.Kill();
        var bar = App.DeviceManager.GetLeftBarWidth();
        App.DisplayUtils.SetLocalPosX(hallSelectView, bar);
        App.DisplayUtils.SetLocalPosX(hallLeft, bar - App.DeviceManager.GetScreenWidth() / 2);
        KeepClearOfEdges();
    }

    void KeepClearOfEdges()
    {
        var shift = new Vector2(App.DeviceManager.GetLeftBarWidth() - appliedMargin, 0);
        appliedMargin += shift.X;
        foreach (var thing in moveObjs)
            thing.Transform.AnchoredPosition += shift;
        quickStartBtn.Transform.AnchoredPosition -= shift;
    }

    /// <summary>First switches to a server that hosts the game, if needed.</summary>
    public void SetShowState(HallShowState state)
    {
        var friends = App.ConnManager.GetServerInfoByAdrr(App.Socket.GetCurServer() ?? "")?.friendRoomOpen == true;
        GameUtils.EnterServerForType(
            () =>
            {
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
            hallMapScrollView = Templates.Instantiate("HallMapScrollView", HallLevel).GetComponent<HallMapScrollView>()!;
            hallMapScrollView.Transform.SetAsFirst();
        }
        hallMapScrollView?.Object.SetActive(level);
        hallSelectView.Object.SetActive(!level);
        if (level)
            BgRight.Object.SetActive(false);
        hallTopBg.SetHallShowState(state);
    }

    void OnUpdateLevel(object? payload) => hallMapScrollView?.UpdateContent();

    // ---- the row at the bottom ----

    /// <summary>Lays out the buttons without gaps and sizes the bar behind them.</summary>
    void PackRow()
    {
        if (!GameUtils.isShareOpen())
            ShareBtn.SetActive(false);
        SceneObject[] row = [ShopBtn, RecordBtn, ShareBtn, GuideBtn, FeedBackBtn, NoticeBtn, SettingBtn];
        Vector3[] slots = [.. row.Select(button => button.Transform.LocalPosition)];
        var used = 0;
        foreach (var button in row)
            if (button.ActiveSelf)
                button.Transform.LocalPosition = slots[used++];
        var free = (slots.Length - used) * Slot;
        BgLeft.AnchoredPosition -= new Vector2(free, 0);
        BgRight.SizeDelta += new Vector2(free, 0);
        BgRight.AnchoredPosition -= new Vector2(free / 2, 0);
        foreach (var line in SplitLine.Skip(used - 1))
            line.SetActive(false);
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.CommonActivityConfig,
            _ =>
            {
                var service = Json.Parse(
                    ConfigCenter.Instance.GetConfigByNameId(ConfigConst.CommonActivityConfig, CustomerServiceId).Text("data")
                );
                if (this.IsAlive())
                    FeedBackBtn.SetActive(service.Text("closeKefu") == "false");
            }
        );
    }

    void OnShop()
    {
        GameUtils.OpenShop(ShopTabIndex.Gold);
        Statistic.ShopButton();
    }

    void OnClickCurrency(int type)
    {
        if (type is < 0 or > 2)
            return;
        GameUtils.OpenShop(type, -1);
        Statistic.CurrencyInLobby(type);
    }

    void OnGetDiamonds() => GameUtils.OpenShop(ShopTabIndex.Ticket);

    /// <summary>Only one channel sells coins from here.</summary>
    void OnGetCoin()
    {
        if (Android.GetChannel() == AndroidChannel.VIVO)
            GameUtils.OpenShop(ShopTabIndex.Gold);
        Statistic.CoinsButton();
    }

    void OnShare()
    {
        Statistic.OlderShareButton();
        Statistic.ShareInLobby();
        ShareUtils.share("hall", new() { ["avatar"] = Login.userInfo.avatarUrl }, 0);
    }

    void OnNotice()
    {
        GameUtils.OpenNoticeWindow("版本更新");
        Statistic.NoticesButton();
    }

    void OnRule()
    {
        App.WindowManager.Open(
            App.ConnManager.GetCurServerType() == ServerType.Level ? WindowConst.RuleWindow : WindowConst.GameRuleWindow
        );
        Statistic.RulesInLobby();
    }

    void OnFeedBack()
    {
        FeedBackMgr.Instance.CheckShowFeedback(true);
        Statistic.FeedbackButton();
    }

    void OnBackHall()
    {
        if (!GameUtils.CheckHasRoom())
            SetShowState(HallShowState.Gold);
    }

    void OnEnterGold()
    {
        SetShowState(HallShowState.Gold);
        Statistic.CoinGamesButton();
    }

    void OnSelectBarrier()
    {
        SetShowState(HallShowState.Level);
        Statistic.LevelsButton();
    }

    void OnQuickStart() => OnQuickStart(null);

    void OnQuickStart(object? payload)
    {
        QuickStartNewMgr.Instance.StartFrom(GoldEnterType.Hall, new CategoryInfo());
    }

    // ---- called by other features ----

    public override void UpdateOnlineNums()
    {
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

    void OnGetVideoReward(object? obj)
    {
        Statistic.WelfareClaimed(Statistic.WelfareActivity.Video, Json.Parse(obj).Int("code", -1) == 0);
        if (!TakeVideoReward(obj))
            return;
        CheckVideoRewardIcon();
    }

    void CheckRecordWindow()
    {
        if (GameUtils.selectReplayInfo == null)
            return;
        GameUtils.selectReplayInfo = null;
        InvokeLater(() => App.WindowManager.Open(WindowConst.HistoryRecord), 0.2f);
    }
}

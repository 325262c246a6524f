using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The root view of the table. The game controller calls it for every step of a round; it keeps a hand, a river, a meld area and a
/// side of the wall for each seat.
/// </summary>
public partial class GameView : BaseView
{
    public readonly Dictionary<Direction, BaseHandView> handCardViewMap = [];
    public readonly Dictionary<Direction, BaseCardRiverView> cardRiverViewMap = [];
    public readonly Dictionary<Direction, BaseFuuroView> fuuroViewMap = [];
    public readonly Dictionary<Direction, BaseCardWall> cardWallViewMap = [];

    public DashBoard? dashBoard;
    public GameMatchController? matchController;
    public ScmjHuCardView? scmjHuCardView;

    /// <summary>An object of the table for the seats' shields. The game shows them on the overlay; only code patches use this one.</summary>
    [SetByCode]
    public SceneObject JinZhongZhao = null!;

    /// <summary>The horse tiles of all seats. It is hidden until they are laid out.</summary>
    public SceneObject? KaimaCard;

    // ---- panels of the overlay ----

    public GameAniView? gameAniView;
    public ScmjChangeCardAniView? changeCardAniView;
    public ActionSelectView? actionSelectView;
    public ActionSelectViewOld? actionSelectViewOld;
    public CardsSelectView? cardSelectView;
    public ClockView? clockView;
    public GameTargetBoard? gameTargetBoard;
    public RunHintWindow? runHintWindow;

    readonly List<Sequence> delayedSteps = [];
    Routine? openingHands;
    BaseGameViewCompt? compt;
    bool marqueeStarted;

    /// <summary>The developer's panel, in debug runs.</summary>
    [SetByCode]
    public GameDebugView? gameDebugView;

    public override ViewConst GetViewKey() => ViewConst.Game;

    protected override void OnCreate()
    {
        base.OnCreate();
        App.AppGuideManager.SetIsRequstAward(false);
        InitView();
        LoadCompt(null);
        Listen(ComptMsg.LOAD_COMPT, LoadCompt);
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios || Android.GetChannel() == AndroidChannel.OFFICIAL)
            App.AdManager.LoadRewardAd();
        UpdateTypeLabel();
        Listen(EventConst.SelectCard, ShowSameInRiver);
        App.FanDesMgr.InitFanDes();
    }

    /// <summary>Finds the panels and puts them into their starting state.</summary>
    public virtual void InitView()
    {
        FindPanels();
        gameAniView?.Clear();
        gameAniView?.InitSpine();
        actionSelectView?.InitSpine();
        HideClockView();
    }

    /// <summary>The panels are on the scene's canvas, not children of the table.</summary>
    void FindPanels()
    {
        gameAniView ??= Panel<GameAniView>();
        changeCardAniView ??= Panel<ScmjChangeCardAniView>();
        actionSelectView ??= Panel<ActionSelectView>();
        actionSelectViewOld ??= Panel<ActionSelectViewOld>();
        cardSelectView ??= Panel<CardsSelectView>();
        clockView ??= Panel<ClockView>();
        gameTargetBoard ??= Panel<GameTargetBoard>();
        runHintWindow ??= Panel<RunHintWindow>();

        T? Panel<T>()
            where T : Component => Stage.FindComponents<T>(inactive: true).FirstOrDefault();
    }

    /// <summary>Keeps the view component in step with the play area of the current game.</summary>
    public void LoadCompt(object? ignored)
    {
        if (compt != null)
        {
            if (compt.IsAvailableForGame())
                return;
            BaseCompt.DestroyCompt(compt);
        }
        compt = GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType()) switch
        {
            PlayType.AreaSc => BaseCompt.CreateCompt<ScmjGameViewCompt>(Object),
            PlayType.AreaGd => BaseCompt.CreateCompt<GuangDongGameViewCompt>(Object),
            _ => null,
        };
    }

    public virtual BaseGameViewCompt? GetCompt() => compt;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        FindPanels();
        InitCardRiverPos();
        UpdateBaseScore();
        GameUtils.OnEnterGame();
        if (GameUtils.GetHomeType() is not (HomeType.None or HomeType.REPLAY))
            App.HistoryRecordManager.ForgetReplay();
        GameUtils.SetLastHomeType(GameUtils.GetHomeType());
        // Every rebuild opens the view again; a text that is running must survive that.
        if (!marqueeStarted)
            CheckBroad();
        marqueeStarted = true;
    }

    /// <summary>Restarts the marquee strip for the table.</summary>
    public void CheckBroad()
    {
        runHintWindow?.ShowWindow(false);
        var broadcasts = App.ControllerManager.GetController<BroadCastController>(ControllerConst.BroadCast);
        broadcasts?.Clear();
        broadcasts?.DelayInitData(3);
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        App.MessageCenter.RemoveListener(EventConst.SelectCard, ShowSameInRiver);
    }

    public virtual FrontHandViewAbility? GetFrontHandViewAbility() => GetIFrontHandView()?.GetViewAb();

    public virtual IFrontHandView? GetIFrontHandView() => handCardViewMap.GetValueOrDefault(Direction.Front) as IFrontHandView;

    // ---- clearing the table ----

    public void ClearHandCard()
    {
        foreach (var hand in handCardViewMap.Values)
            hand.Clear();
    }

    public void ClearCardWall()
    {
        foreach (var wall in cardWallViewMap.Values)
            wall.HideAll();
    }

    public void ClearCardRiver()
    {
        foreach (var river in cardRiverViewMap.Values)
            river.Clear();
    }

    /// <summary>Clears the table before the player's eyes, for the next round.</summary>
    public virtual void ClearAway() => Clear(false);

    /// <param name="isByUpdate">The table is rebuilt right afterwards; the horse tiles stay.</param>
    public virtual void Clear(bool isByUpdate)
    {
        using var sample = PerformanceUtils.StartSampler("GameView_Clear");
        CancelDelayedSteps();
        if (GameUtils.GetHomeType() != HomeType.REPLAY)
            ClearHorses(isByUpdate);
        // Do this before the hand returns its tiles, or the advised tile would get a new arrow while in the pool.
        HideTingMark();
        ClearHandCard();
        ClearCardWall();
        ClearFuuro(Direction.Unknown);
        ClearCardRiver();
        ClearPoint();
        HideActionSelectPanel();
        HideCardsSelectPanel();
        HideDisplayCard();
        HideCardsTingPanel();
        compt?.Clear(isByUpdate);
        Overlay?.wallCount.Hide();
        dashBoard?.ShowWallCount(null);
        CardManager.Instance.HideCards();
        gameAniView?.Clear();
        HideClockView();
    }

    /// <summary>Runs a step of the round later, unless the table is cleared first.</summary>
    void AfterDelay(float seconds, Action step)
    {
        var delay = Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(step);
        delayedSteps.Add(delay);
        AddSequence(delay);
    }

    void CancelDelayedSteps()
    {
        StopRoutine(openingHands);
        foreach (var delay in delayedSteps)
        {
            delay.Kill();
            RemoveSequence(delay);
        }
        delayedSteps.Clear();
    }

    /// <summary>After a rebuild, and after a draw.</summary>
    public virtual void OnUpdateView()
    {
        gameTargetBoard?.UpdateContent(App.LevelManager.reloadCondition);
        compt?.OnUpdateView();
    }

    // ---- labels on the cloth ----

    public string GameTypeName { get; private set; } = "";

    /// <summary>The base score, or the room number in a friend room.</summary>
    public string StakeText { get; private set; } = "";

    /// <summary>The full label: the stake and, after two spaces, the win cap.</summary>
    public string BaseScoreText { get; private set; } = "";

    /// <summary>The unlimited games follow Sichuan rules but carry the Guangdong badge.</summary>
    protected bool HasSichuanBadge { get; private set; }

    /// <summary>Redraws the labels on the cloth.</summary>
    protected virtual void ShowWords() { }

    public virtual void UpdateGameType() => UpdateTypeLabel();

    public virtual void UpdateTypeLabel()
    {
        var type = PlayerInfoMgr.Instance.GetGameType();
        if (type == 0)
            type = (GameType)(Model?.homeInfo?.Category ?? 0); // a level has no game type, but its room has one
        if (type == 0)
            type = (GameType)(PlayerInfoMgr.Instance.loginData?.lastGame ?? 0);
        if (type == 0)
            type = QuickStartNewMgr.Instance.GetQuickTypeByDefault();
        if (GameUtils.IsCrazyMjType(type))
            GameUtils.SetLocalStorage(LocalStorageKey.ShowCrazyMjGuide, "1");
        GameTypeName = GameUtils.GetCategroyDes(type);
        HasSichuanBadge = GameUtils.GetPlayType(type) == PlayType.AreaSc && !GameUtils.IsCrazyMjType(type);
        ShowWords();
    }

    public virtual void UpdateBaseScore()
    {
        StakeText = BaseScoreText = "";
        if (App.ConnManager.GetCurServerType() != ServerType.Level)
            FormatStake();
        UpdateGameType();
    }

    void FormatStake()
    {
        if (GameUtils.GetHomeType() is HomeType.FriendGame or HomeType.REPLAY && Model?.homeInfo is { } room)
        {
            StakeText = $"房间:{room.HomeId}";
            BaseScoreText = room is { GroupId: >= 1, NotOwnerCreate: false } ? "(自建房)" + StakeText : StakeText;
        }
        else if (Room is { } server)
        {
            StakeText = "底分:" + App.StringUtils.ConvertToChineseUnit(server.basePoint, 1);
            BaseScoreText = GameUtils.IsCrazyMjType(server.category)
                ? $"{StakeText}  {GameUtils.WinCap(server.goldRule?.maxWin ?? 0)}"
                : StakeText;
        }
    }

    // ---- specific to the flat or the 3D table ----

    /// <summary>The search for players has begun. The 3D table leaves that to its <see cref="matchController"/>.</summary>
    public virtual void StartMatch() { }

    public virtual void ShowStartEffect(Action action) => action();

    public virtual void StopAllHand() { }

    public virtual void InitCardRiverPos() { }

    public virtual void ShowGameTip() { }

    public virtual void HideGameTip() { }
}

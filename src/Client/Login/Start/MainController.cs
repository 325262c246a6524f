/*
 * Drives the application's frame and, on the first call of Init, connects its managers, messages,
 * scenes and controllers. OnStart sets up a loop that sends "LOOP"; OnFrame checks the back key,
 * then advances the timers, then checks the window. Init brings up the managers before it adds
 * listeners, and from then on HTTP and socket messages reach the handlers of this class. The back
 * key fields carry the state of one frame into the next.
 */
using Lumora.Engine.Platform;

namespace Lumora.Client.Login;

/// <summary>
/// The application's controller, which outlives every scene. This file drives the timers and the "LOOP" event, and initialises the managers
/// once.
/// </summary>
public sealed partial class MainController : MonoSingleton<MainController>
{
    const int Second = 1000;

    /// <summary>
    /// In order: the key was down in the last frame, the present press may quit the game, and a
    /// field had the focus at the end of the last check.
    /// </summary>
    bool backHeld,
        backIsOurs,
        wasWriting;

    /// <summary>All managers are initialised; host messages can be handled from now on.</summary>
    public bool hasInit { get; private set; }

    /// <summary>While set, it handles the back key instead of quitting the game.</summary>
    public Action? BackKeyHandler { get; set; }

    protected override void OnStart()
    {
        Log.Debug($"屏幕刷新率：{Stage.Host.Screen.RefreshRate}");
        Stage.Host.Screen.KeepAwake = true;
        _ = FeatureHooks.Current; // the features must hear the first press
        TimerManager.Instance.doLoop(Second, DispatchLoop);
    }

    protected override void OnFrame()
    {
        CheckBackKey();
        TimerManager.Instance.AdvanceTime();
        CheckWindow();
    }

    /// <summary>The back key quits the game, unless that press only ended the typing in a field.</summary>
    void CheckBackKey()
    {
        var input = Stage.Host.Input;
        var held = input.Held(Key.Escape) || input.Keys.Contains(Key.Escape); // a short press is over before the frame begins
        if (held && !backHeld)
        {
            // Decided once, when the press begins, and before the handler runs. A handler that
            // clears BackKeyHandler therefore cannot turn the same press into a quit.
            backIsOurs = !wasWriting && BackKeyHandler == null;
            if (!wasWriting)
                BackKeyHandler?.Invoke();
        }
        backHeld = held;
        // Read after the press is judged, so the check above uses the focus of the frame before;
        // the key may have ended the typing by now. With a field focused in frame 1 and the key
        // pressed in frame 2, neither the handler nor the quit runs.
        wasWriting = Stage.Single<FlatWorld>().Focused != null;
        if (held && backIsOurs)
            Stage.Host.System.Quit();
    }

    void DispatchLoop() => App.MessageCenter.Dispatch(EventConst.LOOP);

    public override void Init()
    {
        if (hasInit)
            return;
        Log.Debug("GameIniter init");
        // Set before the work, so a call that arrives during it returns at once and no listener is
        // added twice.
        hasInit = true;
        InitManagers();
        var events = App.MessageCenter;
        events.AddListener(HttpMsg.HttpGetServer, OnGetServerAddress);
        events.AddListener(HttpMsg.HttpServerInfoForReconnect, OnServerInfoReconnect);
        events.AddListener(HttpMsg.HttpError, OnHttpError);
        events.AddListener(HttpMsg.HttpCheckAccount, OnCheckAccount);
        events.AddListener(HttpMsg.HttpGetMyInfo, OnGetMyInfo);
        events.AddListener(SocketMsg.SocketPushPlayerInfoChange, OnPlayerInfoChange);
        ListenToPayments();
        InitSceneController();
        InitModule();
        events.AddListener(SocketMsg.SocketExitLevel, OnExitLevel);
        // A newHallBgm of 1 or more selects the new music, and 0 the old one.
        App.AudioManager.PlayMusic(PlayerInfoMgr.Instance.loginData.fc.newHallBgm >= 1 ? AudioPath.HallBgmNew : AudioPath.HallBgm);
    }

    /// <summary>
    /// Runs before Init adds its listeners, so what a manager dispatches meanwhile does not reach
    /// the handlers registered there.
    /// </summary>
    static void InitManagers()
    {
        App.AdManager.Init();
        AsyncImageManager.Instance.CleanFiles();
        App.WindowManager.Init();
        App.ConnManager.Init();
        AssetBundleMgr.Instance.Init();
        PurchaseManager.Instance.Init();
        RateManager.Instance.Init();
        ConfigCenter.Instance.Init();
        ExchangeMgr.Instance.Init();
        TimedOnlineRewardMgr.Instance.Init();
        NotificationMgr.Instance.Init();
        App.BagManager.Init();
        CarnivalMgr.Instance.Init();
        CarnivalTaskMgr.Instance.Init();
        ABDownloadManager.Instance.Init();
        AddressMgr.Instance.InitWithKey(GlobalConst.AddressKey);
        ProtectMgr.Instance.Init();
        Stage.Current.Single<ServerDay>().Init();
    }

    /// <summary>
    /// Ties scenes to controller names only; InitModule registers the classes under the same names,
    /// so both have to agree.
    /// </summary>
    void InitSceneController()
    {
        App.SceneController.Register(SceneConst.Hall, ControllerConst.Hall);
        App.SceneController.Register(SceneConst.Game, ControllerConst.Game);
    }

    void InitModule()
    {
        var controllers = App.ControllerManager;
        controllers.Register<HallController>(ControllerConst.Hall);
        controllers.Register<GameController>(ControllerConst.Game);
        controllers.Register<ResultController>(ControllerConst.Result);
        controllers.Register<PopUpController>(ControllerConst.PopUp);
        controllers.Register<FriendRoomController>(ControllerConst.FriendRoom);
        controllers.Register<BroadCastController>(ControllerConst.BroadCast);
    }

    /// <summary>
    /// Entering the hall is handed over as a callback, which leaves its moment to UnreadResult.
    /// </summary>
    void OnExitLevel(object? data)
    {
        Log.Debug("OnExitLevel");
        UnreadResult.Instance.Leave(() => App.SceneController.EnterHall());
    }

    /// <summary>Applies the local player's changed balances.</summary>
    void OnPlayerInfoChange(object? obj)
    {
        // Pushes about other players or without a coin change are ignored. A missing PlayerInfo
        // gives a null Uid, which differs from the player's own, so that push is dropped too.
        if (obj is not PbMessage { PushStagePlayerInfoChange: { CoinChanged: true } push } || push.PlayerInfo?.Uid != GameContext.Uid)
            return;
        Wallet.Current.SetFromPush(push);
    }
}

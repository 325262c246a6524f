using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The table's logic: applies each server push to <see cref="GameModel"/> and updates the table view, the overlay and windows. It
/// lives as long as the game and listens while the table is open. One file per phase of play.
/// </summary>
public sealed partial class GameController : BaseController
{
    readonly (string Event, MessageDelegate Listener)[] atTheTable,
        always;

    /// <summary>The rule component of the current play area, if it has one.</summary>
    public BaseGameControllerCompt? controllerCompt;

    /// <summary>The table is being reloaded to apply another skin.</summary>
    public bool leaveByChangeSkin;

    /// <summary>The location group of the overlay shows. Only code patches read it.</summary>
    public bool showGps;

    /// <summary>Values of <see cref="GameResult"/>.</summary>
    public const int WonOrEven = 1,
        Lost = 2;

    /// <summary>The last round's outcome, set by the result windows; 0 until then. Only code patches read it.</summary>
    public int GameResult;

    /// <summary>Between the first turn of a round and its end.</summary>
    bool canOprate;

    public GameController()
    {
        InitModel<GameModel>();
        atTheTable =
        [
            (SocketMsg.SocketNetDelay, OnNetDelay),
            (SocketMsg.SocketMatchStart, OnMatchStart),
            (SocketMsg.SocketReqGoldMatch, OnReqGoldMatch),
            (SocketMsg.SocketGameReadyGo, OnGameReadyGo),
            (SocketMsg.SocketDiceInfo, OnDiceInfo),
            (SocketMsg.SocketLicenceChange, OnLicenceChange),
            (SocketMsg.SocketHomePrePlay, OnGamePrePlay),
            (SocketMsg.SocketPutdownReady, OnPutdownReady),
            (SocketMsg.SocketGameStart, OnGameStart),
            (SocketMsg.SocketDeskRoundEndInfo, OnRoundEnd),
            (SocketMsg.SocketSelfPickUp, OnSelfPickup),
            (SocketMsg.SocketOtherPickUp, OnOtherPickup),
            (SocketMsg.SocketPutdown, onPutDown),
            (SocketMsg.SocketPickupActionSelect, OnPickupAction),
            (SocketMsg.SocketPutdownActionSelect, OnPutdownAction),
            (SocketMsg.SocketFuuroChanged, OnFuuroChanged),
            (SocketMsg.SocketSelectCardInfo, OnSelectCardInfo),
            (SocketMsg.SocketDeskMyInfo, OnUpdateMyInfo),
            (SocketMsg.SocketHomeExit, OnHomeExit),
            (HttpMsg.HttpServerInfo, OnServerInfo),
            (SocketMsg.SocketRoundConfirmOk, OnPlayerReady),
            (SocketMsg.SocketCoinUpdate, OnCoinUpdate),
            (SocketMsg.SocketChangeDesk, OnChangeDeskMsg),
            (SocketMsg.SocketDisassmbleRoom, OnDisassembleRoom),
            (SocketMsg.SocketHandCardTingList, OnTingList),
            (SocketMsg.SocketDissembleApply, OnDisassembleApply),
            (SocketMsg.SocketPlayerOffline, OnPlayerOffline),
            (SocketMsg.SocketPlayerOfflineTime, OnPlayerOfflineTime),
            (SocketMsg.SocketPushPlayerInfoChange, OnPlayerInfoChange),
            (SocketMsg.SocketChat, OnChat),
            (SocketMsg.SocketInput, OnInput),
            (SocketMsg.SocketInvitePlayAgain, OnShowInvitation),
            (SocketMsg.SocketInviteProcess, OnReplyInvitation),
            (SocketMsg.ApplyExtendRound, ShowExtendRoundApply),
            (SocketMsg.ApplyExtendRoundReply, ShowExtendRoundReply),
            (SocketMsg.GetHuScore, OnHuScore),
            (SocketMsg.OwnerChange, OnOwnerChange),
            (SocketMsg.LiuShuiInfo, OnLiushui),
            (HttpMsg.ACTIVITY_ID, OnActivityId),
            (SocketMsg.Push_PlayerGPS_Change, onPlayerGPSChange),
            (SocketMsg.VoiceChat, OnVoiceChat),
            (SocketMsg.HOME_TIPS, OnHomeTips),
            (SocketMsg.HOME_QUIT, OnHomeQuit),
            (SocketMsg.PUSH_APP_TASK_AWARD, OnAppTaskAward),
            (EventConst.ChangeSceneClear, ChangeSceneClear),
            (SocketMsg.SocketGuoHu, OnGuoHu),
        ];
        // Once added, these stay registered in the hall.
        always = [(SocketMsg.SocketPushStageUserItemsInfo, OnPushStageUserItemsInfo), (SocketMsg.PUSH_GPS_TEST_ANI, OnPlayGPSTest)];
    }

    GameModel Model => GetModel<GameModel>()!;

    [CalledByPatches]
    public GameModel? GetRealModel() => TableNow.Model;

    public BaseGameControllerCompt? GetCompt() => controllerCompt;

    public bool GetCanOperate() => canOprate;

    /// <summary>The player has come back into a round in which the turns have begun.</summary>
    public void ResumeTurns() => canOprate = true;

    [CalledByPatches]
    public int GetGameSubType() => Model.GetGameSubType();

    // ---- in and out of the table ----

    /// <summary>Runs at creation and each time the table opens.</summary>
    public override void Init()
    {
        base.Init();
        IsVoicing = false;
        VoiceList.Clear();
        RegisterFunc(GameConst.NextRound, OnNextRound);
        RegisterFunc(GameConst.NextRoundBeforEnd, OnNextRoundBeforEnd);
        RegisterFunc(GameConst.ChangeDesk, OnChangeDesk);
        RegisterFunc(GameConst.FriendNextRound, OnNextFriendRound);
        RegisterFunc(GameConst.FriendReplay, OnFriendRoomReplay);
        RegisterFunc(GameConst.CloseDisbandVote, CloseDisbandVoteView);
        RegisterFunc(GameConst.AutoPlay, ReqAutoPlay);
        RegisterFunc(GameConst.ShowGhostTip, ShowGhostTip);
        RegisterFunc(GameConst.ShowDealerTip, ShowDealerTip);
        RegisterFunc(GameConst.Chat, Chat);
        RegisterFunc(GameConst.UpgradeRound, UpgradeRound);
        RegisterFunc(GameConst.ClearResultData, ClearResultData);
        App.SocketMessageHandler.ActionLockTime = App.PartnerActionManager.GetActionLockTime;
        TableMessages.Register();
        Model.LeftMatch.Follow(App.SocketMessageHandler);
        LoadCompt();
        controllerCompt?.AddListener();
    }

    public void LoadCompt()
    {
        if (controllerCompt != null)
        {
            if (controllerCompt.IsAvailableForGame())
                return;
            BaseCompt.DestroyCompt(controllerCompt);
        }
        controllerCompt = GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType()) switch
        {
            PlayType.AreaSc => BaseCompt.CreateCompt<ScmjGameControllerCompt>(Object),
            PlayType.AreaGd => BaseCompt.CreateCompt<GdmjGameControllerCompt>(Object),
            _ => null,
        };
    }

    public override void AddListener()
    {
        foreach (var (name, listener) in atTheTable)
            App.MessageCenter.AddListener(name, listener);
        foreach (var (name, listener) in always)
            App.MessageCenter.AddListener(name, listener);
    }

    public override void RemoveListener()
    {
        controllerCompt?.RemoveListener();
        foreach (var (name, listener) in atTheTable)
            App.MessageCenter.RemoveListener(name, listener);
    }

    protected override void OnDestroy()
    {
        RemoveListener();
        foreach (var (name, listener) in always)
            App.MessageCenter.RemoveListener(name, listener);
        base.OnDestroy();
    }

    // ---- forwarded to the rule component ----

    /// <summary>Whether the rules let the local player discard this tile now.</summary>
    public bool CheckCanPutDownCard(Bean_Card_HandCardInfo card) => controllerCompt?.CheckCanPutDownCard(card) ?? true;

    public void EncodeLiushui(IReadOnlyList<Bean_Desk_JournalAccountInfo> journal) => controllerCompt?.EncodeLS(journal);

    public void GetLiushuiDuiju(Push_Desk_RoundEndInfo? roundEnd) => controllerCompt?.GetLiushuiDuiju(roundEnd);

    void OnLiushui(object? body)
    {
        if (body is PbMessage { PushDeskJournalAccountInfo: { } push })
            EncodeLiushui(push.JournalAccountInfoList);
    }

    void ResetLiushui() => Model.ClearScoreFlow();
}

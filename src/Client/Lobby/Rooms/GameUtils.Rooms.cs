using System.Collections;

namespace Lumora.Client.Helpers;

/// <summary>Entering, joining and leaving rooms, and logging out.</summary>
public static partial class GameUtils
{
    public static bool GetHasNetwork() => Stage.Current.Host.System.NetworkReachable;

    /// <summary>True while a match that the player left still runs; it then offers to return there.</summary>
    public static bool CheckHasRoom()
    {
        if (Table is not { isExitStatus: true })
            return false;
        PopInGameHint();
        return true;
    }

    /// <summary>Runs the action on a server that serves this kind of room; it changes server first if it must.</summary>
    public static void EnterServerForType(Action func, HomeType homeType)
    {
        if (connectFunc != null)
            return;
        connectFunc = func;
        switch (App.ConnManager.ChangeServerForEnter(homeType))
        {
            case ChangeServerRes.Unchanged:
                CheckConnectFunc();
                break;
            case ChangeServerRes.Error:
                DropConnectFunc();
                ToastTips($"服务器出错，{WhereToTurn}");
                break;
        }
    }

    public static bool CheckConnectFunc()
    {
        var func = connectFunc;
        connectFunc = null;
        func?.Invoke();
        return func != null;
    }

    /// <summary>Gives up an entry that waited for its server. Left pending, it would block every later one.</summary>
    public static void DropConnectFunc() => connectFunc = null;

    [CalledByPatches]
    public static bool CheckClubConnectFunc()
    {
        var func = ClubConnectFunc;
        ClubConnectFunc = null;
        func?.Invoke();
        return func != null;
    }

    public static void SetLastHomeType(HomeType homeType)
    {
        if (homeType is HomeType.GoldGame or HomeType.FriendGame)
            App.LocalStorage.SetInt(LocalStorageKey.LastPlayHomeType, (int)homeType);
    }

    public static void GetServerInfo()
    {
        ShowRequstMask();
        MahjongHttpCmd.ServerInfo(App.GlobalData.VerClient);
    }

    public static void HomeQuit(bool isChangeDesk)
    {
        Log.Debug($"血战退房间 发送退出房间消息 isChangeDesk{isChangeDesk}");
        MahjongSocketCmd.HomeQuit(isChangeDesk);
    }

    public static void ExitRoom() => MahjongSocketCmd.HomeExit();

    public static void StartGoldMatch(int serverId) => EnterServerForType(() => MahjongSocketCmd.StartMatch(serverId), HomeType.GoldGame);

    public static void OFRoom(GameType gameType, bool isSetPlayMode)
    {
        GameUtils.isSetPlayMode = isSetPlayMode;
        GetRuleConfig(() => ShowCreateRoom(gameType));
    }

    public static void SetEnterGameFunc(Action func) => enterGameFunc = func;

    public static void ClearEnterGameFunc() => enterGameFunc = null;

    public static void OnEnterGame()
    {
        var func = enterGameFunc;
        enterGameFunc = null;
        func?.Invoke();
    }

    // ---- joining ----

    public static string GetGameUUID() => "";

    /// <summary>An id below 1 repeats the last attempt, if there was one.</summary>
    public static void JoinRoom(int homeId, string uuid)
    {
        if (homeId <= 0 && roomId == 0)
            return;
        if (homeId > 0)
            roomId = homeId;
        MahjongSocketCmd.ReqJoinRoom(roomId, DeviceLocation.Instance.EnabledByUser, uuid);
    }

    public static void JoinRoomWithNumber(int number)
    {
        var server = App.ConnManager.GetServerByRoom(number);
        if (server.Length > 0)
        {
            if (!App.Socket.IsServerAvailable(server))
            {
                TellRoomIsElsewhere();
                return;
            }
            if (server != App.Socket.GetCurServer())
            {
                PlatformUtils.SetFriendRoomId(number);
                App.Socket.ChangeServer(server);
                return;
            }
        }
        JoinRoom(number, "");
    }

    /// <summary>The room is on a server that this login cannot use; offers to quit and try again.</summary>
    public static void TellRoomIsElsewhere() =>
        ShowSmallPop(
            PopUpType.NORMAL,
            "该房间同你不在一个服务器，是否退出游戏重试？",
            sureCallBack: Stage.Current.Host.System.Quit,
            cancelCallBack: () => { }
        );

    /// <summary>
    /// Tells why the server refused the last join, over whatever is open in the lobby. Once: a match that follows has nothing to do with
    /// it. False if there was none.
    /// </summary>
    public static bool TellRefusedJoin()
    {
        var session = PlayerInfoMgr.Instance;
        var code = (SocketErrno)session.errorCode;
        switch (code)
        {
            case SocketErrno.E_HOME_NOT_EXIST:
                _ = Visits.Current.Search(roomId, () => OfferNewRoom("该房间不存在，快去重新创建对局吧！"));
                break;
            case SocketErrno.E_HOME_STATUS_DISBAND:
                OfferNewRoom("该房间已解散！\n是否重新创建房间？");
                break;
            case SocketErrno.E_HOME_OUT_NUMBER:
                OfferNewRoom("该房间人数已满！\n是否重新创建房间？");
                break;
            case SocketErrno.E_HOME_IN_GAME:
                OfferNewRoom("该房间的对局已经开始！\n是否重新创建房间？");
                break;
            case SocketErrno.E_GROUP_NO_MEMBER_NO_JOIN:
                ToastTips("非亲友圈成员不可加入仅限亲友圈的房间", 2);
                break;
            case SocketErrno.E_HOME_NO_DINGWEI:
                JoinRoomWithLocation();
                break;
            default:
                return false;
        }
        session.errorCode = -1;
        return true;
    }

    static void OfferNewRoom(string text) =>
        ShowSmallPop(PopUpType.NORMAL, text, sureCallBack: () => OFRoom(GameType.TypeNone, false), cancelCallBack: () => { });

    /// <summary>The room requires the location permission: asks for it, then sends the join again.</summary>
    public static void JoinRoomWithLocation()
    {
        Log.Debug("进入该房间需开启游戏的位置权限,您尚未开启！");
        AuthLocation(granted =>
        {
            if (granted)
                JoinRoom(roomId, "");
            else
                ToastTips("请开通位置信息权限");
        });
    }

    /// <summary>
    /// Joins the room of a copied invitation, and takes it from the clipboard so that it is followed once. While the player sits at a
    /// table it waits there until he comes to the lobby. One from another server is first asked about.
    /// </summary>
    public static void JoinRoomByClipboard() => Stage.Current.Host.System.ReadClipboard(FollowCopiedInvitation);

    /// <summary>Offers a friend's invitation again that the player has declined: he may have changed his mind.</summary>
    public static void ReconsiderCopiedInvitation() =>
        Stage.Current.Host.System.ReadClipboard(text =>
        {
            if (Invitation.Read(text) is { } invitation && Visits.Current.IsElsewhere(invitation))
                Visits.Current.Offer(invitation, text);
        });

    static void FollowCopiedInvitation(string text)
    {
        if (App.SceneController.GetCurSceneKey() == SceneConst.Game || Table is { isExitStatus: true } || text == PlatformUtils.CopiedHere)
            return;
        if (Invitation.Read(text) is not { } invitation)
            return;
        if (Visits.Current.IsElsewhere(invitation))
        {
            Visits.Current.Offer(invitation, text);
            return;
        }
        JoinRoomWithNumber(invitation.Room);
        Stage.Current.Host.System.Clipboard = "";
        WaitForJoinRoom = false;
    }

    // ---- disbanding ----

    public static void OnDisassembleRoom(PbMessage data)
    {
        var push = data.PushHomeDisbanded;
        if (data.PushStagePlayerInfoChange != null)
            App.MessageCenter.Dispatch(SocketMsg.SocketPushPlayerInfoChange, data);
        switch ((DisbandReason?)push?.Type)
        {
            case DisbandReason.Silent:
                ToHall();
                return;
            case DisbandReason.ServerRestart:
                if (App.SceneController.GetCurSceneKey() == SceneConst.Game && GetHomeType() != HomeType.REPLAY)
                {
                    ToHall();
                    ToastTips("房间所在的服务器已重启，对局无法继续", 3);
                }
                return;
            case DisbandReason.ByClubOwner:
                ShowSmallPopTips(PopUpType.NORMAL, "圈主已强制解散该房间！", sureCallBack: ToHall);
                return;
        }
        App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)?.seatBadges.HideAbsence();
        App.WindowManager.Close(WindowConst.DisbandVote);
        if (push == null)
            return;
        if (Table is { } model)
        {
            if (model.LeftMatch.TakeEnd(data))
                return;
            model.roundStatus = ERoundStatus.RoundEnd;
        }
        if (push.FinalInfo is { ItemList.Count: > 0 } final)
        {
            Table?.roundInfo?.RoundStatus = (int)RoundStatus.Final;
            ShowSmallPopTips(
                PopUpType.NORMAL,
                DisbandText(push),
                sureCallBack: () => App.ControllerManager.ApplyFunc(ControllerConst.Result, ResultConst.OpenFinalResult, final)
            );
            return;
        }
        switch (GetHomeType())
        {
            case HomeType.FriendGame:
                LeaveFriendRoom(push);
                break;
            case HomeType.GoldGame:
                MatchAgain();
                break;
        }
    }

    static void ToHall() => App.SceneController.EnterHall();

    static string DisbandText(Push_Home_Disbanded push) =>
        (DisbandReason)push.Type switch
        {
            DisbandReason.AfterAbsence
                when push.TriggerUid != 0 && Table?.partnerList?.FirstOrDefault(p => p.Uid == push.TriggerUid) is { } late =>
                $"由于玩家 {Text.Literal(late.Nickname)} 离线时间过长，房间自动解散",
            DisbandReason.ByVote => "所有玩家已同意解散房间",
            _ => "房间已解散",
        };

    static void LeaveFriendRoom(Push_Home_Disbanded push)
    {
        if (Table is not { homeInfo: { } room } model)
            return;
        if (room.Status != (int)HomeStatus.Uninit)
        {
            // No summary will follow, so nothing else would take the player off the table. A finished match keeps its result open.
            if (App.SceneController.GetCurSceneKey() != SceneConst.Game || model.roundInfo is { RoundStatus: (int)RoundStatus.Final })
                return;
            DropRoom(model);
            ToHall();
            ToastTips("房间已解散");
            return;
        }
        DropRoom(model);
        if (QuickStartNewMgr.Instance.CheckEnterGold())
            return;
        ToHall();
        ToastTips(push.TriggerUid == GameContext.Uid ? "解散房间成功" : "房主已解散房间", 0.5f);
    }

    static void MatchAgain()
    {
        if (Table is not { } model || !model.readyList.Contains(GameContext.Uid))
            return;
        ToastTips("牌桌已解散，自动重新匹配");
        DropRoom(model);
        App.SceneController.StartRoutine(Next());

        static IEnumerator Next()
        {
            yield return Wait.Seconds(0.001f);
            if (PlayerInfoMgr.Instance.curServerConfigInfo is { } server)
                StartGoldMatch(server.serverId);
        }
    }

    static void DropRoom(GameModel model)
    {
        model.homeInfo = null;
        model.ResetPartnerListInfo(null);
    }

    // ---- logout ----

    /// <summary>
    /// Signs the player out and returns to the login. <paramref name="ResetGameLegalOn"/> is the new state of the legal consent.
    /// </summary>
    public static void Logout(bool ResetGameLegalOn)
    {
        App.ConnManager.ClearConnectTimeout(GameSocketType.Game);
        App.KillSocket();
        App.ConnManager.SetIsLogined(GameSocketType.Game, false);
        Table?.LeftMatch.Forget();
        DropConnectFunc();
        ClearEnterGameFunc();
        PlayerInfoMgr.ClearInstance();
        UserClothMgr.Instance.ClearData();
        CarnivalTaskMgr.Instance.ClearData();
        GameContext.loginSuccess = false;
        App.SceneController.RunSceneNext(SceneConst.Loading);
        App.LoginManager.loginStep = 0;
        App.MainController.hasGetServer = false;
        App.LocalStorage.SetBool(LocalStorageKey.GameLegalOn, ResetGameLegalOn);
        // Or the next player to sign in, by whatever way, would come to this account.
        App.LocalStorage.DeleteKey(LocalStorageKey.SessionKey);
        Statistic.Clear();
        UIModelManager.Instance.UserLogout();
        CarnivalMgr.Instance.Clear();
        NewSkinMgr.Instance.ClearData();
        ProtectMgr.Instance.Clear();
    }
}

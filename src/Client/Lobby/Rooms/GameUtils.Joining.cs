namespace Lumora.Client.Helpers;

/// <summary>Joining a friend room, by its number or by a copied invitation.</summary>
public static partial class GameUtils
{
    /// <summary>Goes with a join request. This client has none to give.</summary>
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
            "该房间和您不在一个服务器，是否退出游戏重试？",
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
                _ = Visits.Current.Search(roomId, TellUnknownRoom);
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
        session.errorCode = PlayerInfoMgr.NoRefusal;
        return true;
    }

    /// <summary>A friend who only tells the number may not have let anybody into his game yet. He reads the same words at his table.</summary>
    static void TellUnknownRoom() =>
        OfferNewRoom(
            Stage.Current.Single<ClientSettings>().IsRemote
                ? "该房间不存在，快去重新创建对局吧！"
                : $"没有找到房间 {roomId:000 000}，请核对房号\n好友要先在牌桌上点“让好友进来”",
            "创建房间"
        );

    static void OfferNewRoom(string text, string sureLabel = "") =>
        ShowSmallPop(
            PopUpType.NORMAL,
            text,
            sureCallBack: () => OFRoom(GameType.TypeNone, false),
            cancelCallBack: () => { },
            sureLabel: sureLabel
        );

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
    /// Joins the room of a copied invitation, once. While the player sits at a table it waits until he comes to the lobby. One from
    /// another server is first asked about.
    /// </summary>
    public static void JoinRoomByClipboard() => Stage.Current.Host.System.ReadClipboard(FollowCopiedInvitation);

    static void FollowCopiedInvitation(string text)
    {
        if (App.SceneController.GetCurSceneKey() == SceneConst.Game || Table is { isExitStatus: true })
            return;
        var isFresh = CopiedTexts.IsFresh(text);
        if (Invitation.Read(text) is not { } invitation)
            return;
        if (CopiedTexts.IsSettled(text))
        {
            // The same message is not asked about again.
            if (isFresh && Visits.Current.IsElsewhere(invitation))
                TellOtherWays();
            return;
        }
        if (Visits.Current.IsElsewhere(invitation))
        {
            if (Visits.Current.Offer(invitation, TellOtherWays))
                CopiedTexts.Settle(text);
            return;
        }
        CopiedTexts.Settle(text);
        JoinRoomWithNumber(invitation.Room);
        WaitForJoinRoom = false;
    }

    static void TellOtherWays() => ToastTips("想去时点“加入房间”");
}

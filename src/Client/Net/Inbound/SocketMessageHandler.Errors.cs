using static Lumora.Client.Net.SocketErrno;

namespace Lumora.Client.Net;

/// <summary>The server has refused a request: the player reads why, and the game returns to where the server sees him.</summary>
public sealed partial class SocketMessageHandler
{
    /// <summary>What a refusal changes besides the text that the player reads.</summary>
    static readonly (Action<PbMessage> React, SocketErrno[] Codes)[] reactions =
    [
        (
            RenewLogin,
            [
                E_GATE_VALID_INFO_IS_NIL,
                E_GATE_VALID_INFO_NOT_UID,
                E_GATE_VALID_INFO_NOT_VALID_INFO,
                E_GATE_VALID_FAILD,
                E_GATE_VALID_MD5_NOT_SAME,
            ]
        ),
        (FindSeat, [E_HOME_USER_EXISTS_HOME, E_HOME_HAS_IN_ROOM]),
        (
            LeaveClosedRoom,
            [E_HOME_NOT_EXIST, E_HOME_OUT_NUMBER, E_HOME_IN_GAME, E_HOME_STATUS_DISBAND, E_HOME_OUT_NUMBER2, E_GROUP_NO_MEMBER_NO_JOIN]
        ),
        (LeaveEndedMatch, [E_HOME_RELOAD_NOT_EXIST]),
        (LeaveRoomThatNeedsLocation, [E_HOME_NO_DINGWEI]),
        (LeaveUnknownGame, [E_HOME_GAME_TYPE_ERROR]),
        (_ => LeaveTable(), [E_HOME_NOT_IN_OPEN_TIME, E_HOME_LOCKED]),
        (LeaveForBalance, [E_HOME_MATCH_COIN_BEYOND_MAX_LIMIT, E_HOME_MATCH_COIN_BEYOND_MIN_LIMIT, E_HOME_MATCH_COIN_NOT_ENOUGH]),
        (_ => MahjongHttpCmd.GetMyInfo(), [E_PLAYER_COIN_BEYOUND_CANT_GET_RELIEF]),
        (
            _ => SmallPopWindow.ShowNotice("您当前对局的玩法App暂未支持，请返回小游戏继续对局", "", Stage.Current.Host.System.Quit),
            [E_RELOAD_GAME_TYPE_ERROR]
        ),
        // The room that was left is gone, so the next match is looked for at once, as after a granted change of table.
        (message => App.SocketMessageHandler.DispatchSocketMsg(SocketMsg.SocketChangeDesk, message), [E_HOME_NOT_EXIST_REMATCH]),
        (_ => ToHall(), [E_POWER_ERROR]),
        // At the end of the countdown, or on auto-play, a press can cross the server's own move.
        (
            message => Log.Warn($"SocketMessageHandler HandleError {message.ResCode}"),
            [
                E_HOME_READY_NEED_IN_RESULT,
                E_LICENCE_PUTDOWN_NOT_LICENCE,
                E_LICENCE_POLLING_ACT_IS_EMPTY,
                E_LICENCE_PUTDOWN_ACTION_TYPE_NOT_LICENCE,
                E_LICENCE_PICKUP_ACTION_TYPE_NOT_LICENCE,
            ]
        ),
        (_ => Log.Error("明牌功能关闭时发送了明牌请求"), [E_MINGPAI_ERROR_0]),
        (_ => Log.Error("多次发送明牌请求"), [E_MINGPAI_ERROR_1]),
        // The window that has asked deals with these.
        (_ => { }, [E_GROUP_REACH_JOIN_NUM_LIMIT, E_GROUP_PERM_DENIED, E_GROUP_NOT_IN_THIS_SERVER, E_NOT_FOUND_AWARD]),
    ];

    /// <summary>Acts on the result code alone; the message's other fields are ignored.</summary>
    /// <param name="type">All servers refuse alike, so it makes no difference.</param>
    public void HandleError(PbMessage message, GameSocketType type)
    {
        var code = (SocketErrno)message.ResCode;
        GameUtils.HideRequstMask();
        PlayerInfoMgr.Instance.errorCode = message.ResCode;
        SocketRepeatMgr.Instance.CheckHandleError(code);

        var text = RefusalTexts.Of(code);
        if (text != null)
            GameUtils.ToastTips(text);
        if (Array.Find(reactions, reaction => reaction.Codes.Contains(code)).React is { } react)
            react(message);
        else if (text == null)
            Log.Error($"SocketMessageHandler HandleError {message.ResCode}");
    }

    static void RenewLogin(PbMessage message)
    {
        Log.Warn($"The gate refused the login with {message.ResCode}.");
        App.ConnManager.RenewLogin();
    }

    /// <summary>The server knows of a seat that the player does not see: a match that he left. It is asked which.</summary>
    static void FindSeat(PbMessage message)
    {
        if (!IsAtTable && !GameUtils.CheckHasRoom())
            MahjongSocketCmd.PlayerInfo();
    }

    /// <summary>The room is gone or full, or plays without the player.</summary>
    static void LeaveClosedRoom(PbMessage message)
    {
        var code = (SocketErrno)message.ResCode;
        if (IsAtTable)
            CheckSeat(code);
        else if (!IsInLobby)
            ToHall();
        else if (RefusalTexts.Of(code) != null)
            ForgetRefusal();
        else
            GameUtils.TellRefusedJoin();
    }

    static void LeaveEndedMatch(PbMessage message)
    {
        TableNow.Model?.LeftMatch.Forget();
        ToHall();
    }

    static void LeaveRoomThatNeedsLocation(PbMessage message)
    {
        if (IsInLobby)
            GameUtils.TellRefusedJoin();
        else if (Visits.Current.Visit is { } visit)
            Visits.Current.GoHome(Setback.NeedsLocation(visit));
        else
        {
            Log.Debug("进入该房间需开启游戏的位置权限,您尚未开启！");
            ToHall();
        }
    }

    static void LeaveUnknownGame(PbMessage message)
    {
        ForgetRefusal();
        LeaveTable();
    }

    /// <summary>The player has too few coins for the room, or too many. The game may have shown another balance, so it is loaded.</summary>
    static void LeaveForBalance(PbMessage message)
    {
        Log.Debug($"SocketMessageHandler error is {message.ResCode}");
        LeaveTable();
        MahjongHttpCmd.GetMyInfo();
    }

    // ---- where the player is, and where he goes ----

    static bool IsAtTable =>
        App.SceneController.GetCurSceneKey() == SceneConst.Game
        && !GameMatchController.IsSearching
        && GameUtils.GetHomeType() != HomeType.REPLAY;

    static bool IsInLobby => App.SceneController is { IsChanging: false } scenes && scenes.GetCurSceneKey() == SceneConst.Hall;

    /// <summary>
    /// What was refused at an open table may concern another room, as one that the player was invited to. The answer to the reload tells
    /// whether he still sits here.
    /// </summary>
    static void CheckSeat(SocketErrno code)
    {
        ForgetRefusal();
        if (code is E_HOME_NOT_EXIST or E_HOME_STATUS_DISBAND)
        {
            // It may have closed with its last round, whose result is about to show.
            if (!UnreadResult.Instance.IsComing)
                GameUtils.ToastTips("该房间已解散");
        }
        else if (code == E_HOME_OUT_NUMBER)
            GameUtils.ToastTips("该房间人数已满");
        else if (code == E_HOME_IN_GAME)
            GameUtils.ToastTips("对局已经开始");
        MahjongSocketCmd.GameReload(TableNow.Model?.homeInfo?.HomeId ?? 0);
    }

    /// <summary>The player has read why, so that the lobby need not tell him again.</summary>
    static void ForgetRefusal() => PlayerInfoMgr.Instance.errorCode = PlayerInfoMgr.NoRefusal;

    /// <summary>A scene change in progress would ignore this one, so the hall is queued behind it.</summary>
    static void ToHall()
    {
        var scenes = App.SceneController;
        if (!scenes.IsChanging)
            UnreadResult.Instance.Leave(() => scenes.EnterHall());
        else if (scenes.GetCurSceneName() != SceneName.NewHallScene)
            scenes.RunSceneNext(SceneConst.Hall);
    }

    static void LeaveTable()
    {
        if (App.SceneController.GetCurSceneKey() is SceneConst.Game or SceneConst.Loading)
            ToHall();
    }
}

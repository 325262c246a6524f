namespace Lumora.Client.Net;

/// <summary>Handles the server's result codes: toasts, dialogs and returns to the hall.</summary>
public sealed partial class SocketMessageHandler
{
    public const string CannotSave = "游戏数据无法保存，请清理磁盘空间后继续";

    /// <summary>The toast of each result code that has one.</summary>
    static readonly Dictionary<SocketErrno, string> toasts = new()
    {
        [SocketErrno.E_LOGIC_PARAMS_ERROR] = "操作失败，请稍后再试",
        [SocketErrno.E_DB_CONNECT_FAIL] = CannotSave,
        [SocketErrno.E_HOME_USER_EXISTS_HOME] = "用户已经在房间内",
        [SocketErrno.E_HOME_NOT_ALLOW_JOIN] = "您已被请出该房间，不能再加入",
        [SocketErrno.E_HOME_NOT_ALLOW_EXIT] = "每局最多申请解散3次，有人离线5分钟后对局自动结束",
        [SocketErrno.E_HOME_RELOAD_NOT_EXIST] = "对局已结束",
        [SocketErrno.E_HOME_GAME_TYPE_ERROR] = "App尚未开放此玩法,敬请等待游戏更新",
        [SocketErrno.E_PLAYER_NOT_EXIST] = "玩家不存在",
        [SocketErrno.E_HANDCARD_CARD_NOT_EXIST] = "手牌错误，当前牌不在手牌中",
        [SocketErrno.E_FUURO_CANT_PON] = "当前网络不佳，请稍后再试",
        [SocketErrno.E_ACTION_NOT_EXISTS] = "本局已经申请过了",
        [SocketErrno.E_PLAYER_COIN_BEYOUND_CANT_GET_RELIEF] = "不符合领取救济金的条件！",
        [SocketErrno.E_HOME_NOT_IN_OPEN_TIME] = "该场次不在开放时间",
        [SocketErrno.E_HOME_LOCKED] = "该场次不在开放时间",
        [SocketErrno.E_HOME_HAS_IN_ROOM] = "已经在房间中",
        [SocketErrno.E_HOME_NOT_ALLOW_CHANGE_RULER] = "房间规则有误，请重置后再试",
        [SocketErrno.E_HOME_OUT_NUMBER1] = "该邀请已失效",
        [SocketErrno.E_HOME_OUT_NUMBER2] = "房间人数已满",
        [SocketErrno.E_GROUP_JOIN_FAILED] = "亲友圈加入失败",
        [SocketErrno.E_GROUP_CREATE_FAILED] = "亲友圈创建失败",
        [SocketErrno.E_GROUP_NOT_EXISTS] = "亲友圈不存在或已解散",
        [SocketErrno.E_GROUP_NUM_APPLYER_EXCEED] = "超出申请数量",
        [SocketErrno.E_GROUP_NUM_MEMBER_EXCEED] = "超出成员数量",
        [SocketErrno.E_GROUP_NAME_LEN_LIMIT] = "亲友圈名称长度不合法",
        [SocketErrno.E_GROUP_NAME_INVALID] = "亲友圈名称不合法，请修改名称",
        [SocketErrno.E_GROUP_ANNOUNCEMENT_LEN_LIMIT] = "亲友圈公告长度不合法",
        [SocketErrno.E_GROUP_PLAY_MODE_LIMIT] = "亲友圈玩法设置条数限制",
        [SocketErrno.E_GROUP_PLAY_MODE_SAME] = "保存失败，已经有相同的玩法",
        [SocketErrno.E_GROUP_PLAY_MODE_NOT_EXISTS] = "当前玩法不存在，请稍后再试",
        [SocketErrno.E_GROUP_PLAY_MODE_NOT_SET] = "当前玩法不存在，请稍后再试",
        [SocketErrno.E_GROUP_APPLY_EXISTS] = "您已经申请加入该亲友圈",
        [SocketErrno.E_GROUP_APPLY_NOT_EXISTS] = "没有申请",
        [SocketErrno.E_GROUP_MEMBER_EXISTS] = "已是成员",
        [SocketErrno.E_GROUP_MEMBER_NOT_EXISTS] = "成员不存在",
        [SocketErrno.E_GROUP_REMOVE_MEMBER_FAILED] = "删除成员失败",
        [SocketErrno.E_GROUP_OWNER_CANT_EXIT] = "圈主不能退出自己的亲友圈",
        [SocketErrno.E_GROUP_MEMBER_REACH_JOIN_NUM_LIMIT] = "该玩家超过亲友圈加入数量限制",
        [SocketErrno.E_GROUP_ADMIN_EXISTS] = "已经是管理员",
        [SocketErrno.E_GROUP_ADMIN_NOT_EXISTS] = "不是管理员",
        [SocketErrno.E_GROUP_ADMIN_MAX] = "管理员数量达到上限",
        [SocketErrno.E_GROUP_NO_OWNER_NO_CREATE] = "非圈主不可创建房间",
        [SocketErrno.E_GROUP_NO_MEMBER_NO_CREATE] = "非亲友圈成员不可创建房间",
        [SocketErrno.E_GROUP_NO_MEMBER_NO_JOIN] = "非亲友圈成员不可加入仅限亲友圈的房间",
        [SocketErrno.E_GROUP_BATTLE_RANK_LIMIT] = "没有权限查看战绩排行",
        [SocketErrno.E_NICKNAME_NAME_LEN_LIMIT] = "昵称长度不合法",
        [SocketErrno.E_NICKNAME_NAME_INVALID] = "包含敏感词，修改失败",
        [SocketErrno.E_NICKNAME_MODIFY_LIMIT] = "修改昵称限制",
    };

    /// <summary>Acts on the result code alone; the message's other fields are ignored.</summary>
    public void HandleError(PbMessage message, GameSocketType type)
    {
        GameUtils.HideRequstMask();
        var code = (SocketErrno)message.ResCode;
        PlayerInfoMgr.Instance.errorCode = message.ResCode;
        SocketRepeatMgr.Instance.CheckHandleError(code);
        var told = toasts.TryGetValue(code, out var text);
        if (told)
            GameUtils.ToastTips(text!);
        switch (code)
        {
            case >= SocketErrno.E_GATE_VALID_INFO_IS_NIL and <= SocketErrno.E_GATE_VALID_MD5_NOT_SAME:
                Log.Warn($"The gate refused the login with {message.ResCode}.");
                App.ConnManager.RenewLogin();
                break;
            case SocketErrno.E_HOME_RELOAD_NOT_EXIST:
                TableNow.Model?.LeftMatch.Forget();
                ToHall();
                break;
            case SocketErrno.E_HOME_NOT_EXIST
            or SocketErrno.E_HOME_OUT_NUMBER
            or SocketErrno.E_HOME_IN_GAME
            or SocketErrno.E_HOME_STATUS_DISBAND
            or SocketErrno.E_HOME_OUT_NUMBER2
            or SocketErrno.E_GROUP_NO_MEMBER_NO_JOIN:
                if (IsAtTable)
                    CheckSeat(code);
                else if (!IsInLobby)
                    ToHall();
                else if (told)
                    PlayerInfoMgr.Instance.errorCode = -1;
                else
                    GameUtils.TellRefusedJoin();
                break;
            case SocketErrno.E_HOME_USER_EXISTS_HOME or SocketErrno.E_HOME_HAS_IN_ROOM:
                // The server knows of a seat that the player does not see: a match that he left, or it is asked which.
                if (!IsAtTable && !GameUtils.CheckHasRoom())
                    MahjongSocketCmd.PlayerInfo();
                break;
            case SocketErrno.E_HOME_NO_DINGWEI:
                if (IsInLobby)
                    GameUtils.TellRefusedJoin();
                else if (Visits.Current.Visit is { } visit)
                    Visits.Current.GoHome(Setback.NeedsLocation(visit));
                else
                {
                    Log.Debug("进入该房间需开启游戏的位置权限,您尚未开启！");
                    ToHall();
                }
                break;
            case SocketErrno.E_HOME_GAME_TYPE_ERROR:
                PlayerInfoMgr.Instance.errorCode = -1;
                LeaveTable();
                break;
            case SocketErrno.E_RELOAD_GAME_TYPE_ERROR:
                SmallPopWindow.ShowNotice("您当前对局的玩法App暂未支持，请返回小游戏继续对局", "", Stage.Host.System.Quit);
                break;
            case SocketErrno.E_HOME_MATCH_COIN_BEYOND_MAX_LIMIT
            or SocketErrno.E_HOME_MATCH_COIN_BEYOND_MIN_LIMIT
            or SocketErrno.E_HOME_MATCH_COIN_NOT_ENOUGH:
                Log.Debug($"SocketMessageHandler error is {message.ResCode}");
                LeaveTable();
                MahjongHttpCmd.GetMyInfo();
                break;
            case SocketErrno.E_PLAYER_COIN_BEYOUND_CANT_GET_RELIEF:
                MahjongHttpCmd.GetMyInfo();
                break;
            case SocketErrno.E_HOME_NOT_IN_OPEN_TIME or SocketErrno.E_HOME_LOCKED:
                LeaveTable();
                break;
            case SocketErrno.E_HOME_NOT_EXIST_REMATCH:
                DispatchSocketMsg(SocketMsg.SocketChangeDesk, message);
                break;
            case SocketErrno.E_GROUP_REACH_JOIN_NUM_LIMIT
            or SocketErrno.E_GROUP_PERM_DENIED
            or SocketErrno.E_GROUP_NOT_IN_THIS_SERVER
            or SocketErrno.E_NOT_FOUND_AWARD:
                break;
            case SocketErrno.E_HOME_READY_NEED_IN_RESULT
            or (>= SocketErrno.E_LICENCE_PUTDOWN_NOT_LICENCE and <= SocketErrno.E_LICENCE_PICKUP_ACTION_TYPE_NOT_LICENCE):
                // At the end of the countdown, or on auto-play, a press can cross the server's own move.
                Log.Warn($"SocketMessageHandler HandleError {message.ResCode}");
                break;
            case SocketErrno.E_POWER_ERROR:
                ToHall(() => App.SceneController.EnterHall());
                break;
            case SocketErrno.E_MINGPAI_ERROR_0:
                Log.Error("明牌功能关闭时发送了明牌请求");
                break;
            case SocketErrno.E_MINGPAI_ERROR_1:
                Log.Error("多次发送明牌请求");
                break;
            default:
                if (!told)
                    Log.Error($"SocketMessageHandler HandleError {message.ResCode}");
                break;
        }
    }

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
        PlayerInfoMgr.Instance.errorCode = -1;
        if (code is SocketErrno.E_HOME_NOT_EXIST or SocketErrno.E_HOME_STATUS_DISBAND)
            GameUtils.ToastTips("该房间已解散");
        else if (code == SocketErrno.E_HOME_OUT_NUMBER)
            GameUtils.ToastTips("该房间人数已满");
        else if (code == SocketErrno.E_HOME_IN_GAME)
            GameUtils.ToastTips("对局已经开始");
        MahjongSocketCmd.GameReload(TableNow.Model?.homeInfo?.HomeId ?? 0);
    }

    static void ToHall() => ToHall(() => PlayerInfoMgr.Instance.EnterHall());

    /// <summary>A scene change in progress would ignore this one, so the hall is queued behind it.</summary>
    static void ToHall(Action enter)
    {
        var scenes = App.SceneController;
        if (!scenes.IsChanging)
            enter();
        else if (scenes.GetCurSceneName() != SceneName.NewHallScene)
            scenes.RunSceneNext(SceneConst.Hall);
    }

    static void LeaveTable()
    {
        if (App.SceneController.GetCurSceneKey() is SceneConst.Game or SceneConst.Loading)
            ToHall(() => App.SceneController.EnterHall());
    }
}

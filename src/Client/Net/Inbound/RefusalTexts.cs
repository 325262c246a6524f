/*
 * Finds the words for a refused socket request, trying three sources in order: the table by code
 * alone, CannotSave for a failed database connection, then the answers that also need the matching
 * route to have just been asked. The first hit wins, so a code in the first table never reaches
 * the route check. When nothing matches, Array.Find yields a default tuple whose Text is null, and
 * Of returns null. SocketMessageHandler toasts a non-null result, and logs an error when a code
 * has neither text nor reaction.
 */
namespace Lumora.Client.Net;

/// <summary>What the player reads when the server refuses a request.</summary>
public static class RefusalTexts
{
    /// <summary>The disk is the player's own only when the server is.</summary>
    public static string CannotSave =>
        Stage.Current.Single<ClientSettings>().IsRemote ? "服务器暂时无法保存数据，请稍后再试" : "游戏数据无法保存，请清理磁盘空间后继续";

    /// <summary>
    /// Holds codes that read the same whichever request was refused. An entry also steers
    /// SocketMessageHandler.LeaveClosedRoom: in the lobby, E_HOME_OUT_NUMBER2 has text here, so the
    /// stored refusal is forgotten, while E_HOME_NOT_EXIST has none and goes to TellRefusedJoin.
    /// CheckSeat toasts its own words for codes such as E_HOME_OUT_NUMBER, so adding one of those
    /// here would make the player read two messages at an open table. The indexer form means that a
    /// repeated code overwrites the earlier text instead of throwing.
    /// </summary>
    static readonly Dictionary<SocketErrno, string> texts = new()
    {
        [SocketErrno.E_HOME_USER_EXISTS_HOME] = "用户已经在房间内",
        [SocketErrno.E_HOME_RELOAD_NOT_EXIST] = "对局已结束",
        [SocketErrno.E_HOME_GAME_TYPE_ERROR] = "App尚未开放此玩法,敬请等待游戏更新",
        [SocketErrno.E_PLAYER_NOT_EXIST] = "玩家不存在",
        [SocketErrno.E_HANDCARD_CARD_NOT_EXIST] = "手牌错误，当前牌不在手牌中",
        [SocketErrno.E_FUURO_CANT_PON] = "当前网络不佳，请稍后再试",
        [SocketErrno.E_PLAYER_COIN_BEYOUND_CANT_GET_RELIEF] = "不符合领取救济金的条件！",
        [SocketErrno.E_HOME_NOT_IN_OPEN_TIME] = "该场次不在开放时间",
        [SocketErrno.E_HOME_LOCKED] = "该场次不在开放时间",
        [SocketErrno.E_HOME_HAS_IN_ROOM] = "已经在房间中",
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

    /// <summary>What a general code means when it answers this request.</summary>
    static readonly (SocketErrno Code, string Route, string Text)[] answers =
    [
        (SocketErrno.E_LOGIC_PARAMS_ERROR, MahjongSocketCmd.JoinRoute, "操作失败，请稍后再试"),
        (SocketErrno.E_HOME_NOT_ALLOW_JOIN, MahjongSocketCmd.JoinRoute, "您已被请出该房间，不能再加入"),
        (SocketErrno.E_HOME_NOT_ALLOW_CHANGE_RULER, MahjongSocketCmd.CreateRoute, "房间规则有误，请重置后再试"),
        (SocketErrno.E_HOME_NOT_ALLOW_EXIT, MahjongSocketCmd.DisbandRoute, "您已多次申请解散，不能再申请了"),
        (SocketErrno.E_ACTION_NOT_EXISTS, MahjongSocketCmd.ExtendRoute, "本局已经申请过了"),
    ];

    /// <summary>Null for a refusal that the game does not put into words, or for which the window that asked has its own.</summary>
    public static string? Of(SocketErrno code) =>
        texts.GetValueOrDefault(code)
        ?? (code == SocketErrno.E_DB_CONNECT_FAIL ? CannotSave : null)
        ?? Array.Find(answers, answer => answer.Code == code && App.Socket.HasJustAsked(answer.Route)).Text;
}

/*
 * Names the client's events as constant texts, so that the code which raises an event and the code
 * which listens for it agree on one spelling. GetResRepondMsg links an outgoing request to its
 * answering event by looking at which body is set. A message with ReqStageSystemPaid or
 * ReqStageShareDouble gives SocketCoinUpdate, and any other gives null, which means that there is
 * no answer to wait for. SendUntilPaid in MahjongSocketCmd registers its repeats with the same
 * event, so the two must stay in step. An event can also start in the client: StartMatch
 * dispatches SocketReqGoldMatch before it sends its request.
 */
namespace Lumora.Client.Net;

/// <summary>The events that the server's messages become. The body is the whole message, unless its row in the pipeline says otherwise.</summary>
public static class SocketMsg
{
    /// <summary>
    /// The text identifies an event, not the constant's name, and three of them differ:
    /// ApplyExtendRound is "SocketApplyExtendRound", ApplyExtendRoundReply is
    /// "SocketApplyExtendRoundReply" and PushBoardMsg is "PushNoticeMsg". Search for both forms
    /// when tracing one of these, and use the constant instead of a literal. Two constants with the
    /// same text would be one event to whoever compares the texts, so a new entry needs a text of
    /// its own. The compiler copies constants into the assemblies that use them, so after a change
    /// of text those have to be rebuilt too, or they keep the old one.
    /// </summary>
    public const string
        SocketGameGateLogin = "SocketGameGateLogin", SocketStagePlayerInfo = "SocketStagePlayerInfo",
        SocketReqGoldMatch = "SocketReqGoldMatch", SocketMatchStart = "SocketMatchStart", SocketGameReadyGo = "SocketGameReadyGo",
        SocketDiceInfo = "SocketDiceInfo", SocketLicenceChange = "SocketLicenceChange", SocketHomePrePlay = "SocketHomePrePlay",
        SocketPutdownReady = "SocketPutdownReady", SocketTimerNotice = "SocketTimerNotice", SocketGameStart = "SocketGameStart",
        SocketDisassmbleRoom = "SocketDisassmbleRoom", SocketDeskRoundEndInfo = "SocketDeskRoundEndInfo",
        SocketSelfPickUp = "SocketSelfPickUp", SocketOtherPickUp = "SocketOtherPickUp", SocketPutdown = "SocketPutdown",
        SocketPickupActionSelect = "SocketPickupActionSelect", SocketPutdownActionSelect = "SocketPutdownActionSelect",
        SocketFuuroChanged = "SocketFuuroChanged", SocketHomeReload = "SocketHomeReload", SocketSelectCardInfo = "SocketSelectCardInfo",
        SocketDeskMyInfo = "SocketDeskMyInfo", SocketExitLevel = "SocketExitLevel", SocketHomeExit = "SocketHomeExit",
        SocketLevelInfo = "SocketLevelInfo", SocketLevelProgress = "SocketLevelProgress", SocketGameGateTick = "SocketGameGateTick",
        SocketPowerAward = "SocketPowerAward", SocketRoundConfirmOk = "SocketRoundConfirmOk", SocketCoinUpdate = "SocketCoinUpdate",
        SocketChangeDesk = "SocketChangeDesk", SocketNetDelay = "SocketNetDelay", SocketHandCardTingList = "SocketHandCardTingList",
        SocketCreateFriendRoom = "SocketCreateFriendRoom", SocketJoinFriendRoom = "SocketJoinFriendRoom",
        SocketReadyFriendRoom = "SocketReadyFriendRoom", SocketDissembleApply = "SocketDissembleApply",
        SocketPlayerOffline = "SocketPlayerOffline", SocketPlayerOfflineTime = "SocketPlayerOfflineTime", SocketRoundEnd = "SocketRoundEnd",
        SocketPushPlayerInfoChange = "SocketPushPlayerInfoChange", ResHttpRequest = "ResHttpRequest", SocketChat = "SocketChat",
        SocketInput = "SocketInput", SocketPushStageUserItemsInfo = "SocketPushStageUserItemsInfo",
        SocketConfigChange = "SocketConfigChange", SocketHttpMarquee = "SocketHttpMarquee", SocketInvitePlayAgain = "SocketInvitePlayAgain",
        SocketInviteProcess = "SocketInviteProcess", SocketHistoryRecord = "SocketHistoryRecord",
        SocketHistoryRecordDetail = "SocketHistoryRecordDetail", SocketHistoryRecordLiuShui = "SocketHistoryRecordLiuShui",
        OwnerChange = "OwnerChange", ApplyExtendRound = "SocketApplyExtendRound", ApplyExtendRoundReply = "SocketApplyExtendRoundReply",
        GetHuScore = "GetHuScore", LiuShuiInfo = "LiuShuiInfo", SocketGroupGateTick = "SocketGroupGateTick",
        RES_PLAYER_HAS_GROUP_INFO = "RES_PLAYER_HAS_GROUP_INFO", RES_CLUB_INVITE = "RES_CLUB_INVITE",
        Push_PlayerGPS_Change = "Push_PlayerGPS_Change", VoiceChat = "VoiceChat", SET_NICKNAME_SUCCESS = "SET_NICKNAME_SUCCESS",
        HOME_TIPS = "HOME_TIPS", CHANGE_CARD = "CHANGE_CARD", CHANGE_CARD_RESULT = "CHANGE_CARD_RESULT", SHORT_CARD = "SHORT_CARD",
        SHORT_CARD_RESULT = "SHORT_CARD_RESULT", SHORT_CARD_MY_RESULT = "SHORT_CARD_MY_RESULT",
        CHANGE_CARD_ACTION_END = "CHANGE_CARD_ACTION_END", SHORT_CARD_ACTION_END = "SHORT_CARD_ACTION_END", XUELIU_HU = "XUELIU_HU",
        PRE_BANKRUPT = "PRE_BANKRUPT", HOME_QUIT = "HOME_QUIT", SocketGuoHu = "SocketGuoHu", PUSH_APP_TASK_AWARD = "PUSH_APP_TASK_AWARD",
        Res_AppTask2_GetAward = "Res_AppTask2_GetAward", REQ_ROBO_RECORD_INFO = "REQ_ROBO_RECORD_INFO",
        PushAppTask2Info = "PushAppTask2Info", PushOnlineActivityData = "PushOnlineActivityData",
        ResOnlineActivityGetAward = "ResOnlineActivityGetAward", ResMoreItems = "ResMoreItems", SyncHomeInfo = "SyncHomeInfo",
        ResExchangeMoreItem = "ResExchangeMoreItem", ResDeskJiPaiQi = "ResDeskJiPaiQi", ResChaTing = "ResChaTing",
        PushChaTingInfo = "PushChaTingInfo", PushJinZhongZhaoInfo = "PushJinZhongZhaoInfo", PushFireRecharge = "PushFireRecharge",
        ResFireSupplyCoin = "ResFireSupplyCoin", PushCleanLianhu = "PushCleanLianhu", PushDeskFestivalGameInfo = "PushDeskFestivalGameInfo",
        PushBoardMsg = "PushNoticeMsg", PushPrayInfo = "PushPrayInfo", Push_Stage_Play_More_List = "Push_Stage_Play_More_List",
        PUSH_GPS_TEST_ANI = "PUSH_GPS_TEST_ANI";

    /// <summary>The event that answers a request which must not be lost, or none.</summary>
    public static string? GetResRepondMsg(PbMessage request) =>
        request.ReqStageSystemPaid != null || request.ReqStageShareDouble != null ? SocketCoinUpdate : null;
}

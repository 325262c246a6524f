/*
 * Maps the fields of a server message to the events they raise, in order of priority. Deal walks
 * the rows from the top and stops at the first that fits, so a message with several fields set
 * gets the event and hooks of one row only. For example, one that carries both PushHomeDisbanded
 * and PushDeskCoinUpdate raises SocketDisassmbleRoom, and the coin row is not reached. Moving a
 * row can therefore change what such messages do. A message that fits no row is logged as unknown,
 * and WorkOn refuses hooks for a field without a row.
 */
namespace Lumora.Client.Net;

/// <summary>Which event each message raises.</summary>
public sealed partial class SocketMessageHandler
{
    /// <summary>The first field that is set in a message selects its row. A row without an event only runs its hooks.</summary>
    static readonly Row[] rows =
    [
        new(PbMessage.ResGateLoginFieldNumber, SocketMsg.SocketGameGateLogin),
        new(PbMessage.PushStageGlobalInfoFieldNumber, SocketMsg.SocketStagePlayerInfo),
        new(PbMessage.ResHomeMatchFieldNumber, SocketMsg.SocketMatchStart),
        new(PbMessage.ResGateTickFieldNumber, SocketMsg.SocketGameGateTick, note: "心跳 11"),
        // Before the balances, which it may bring along.
        new(PbMessage.PushHomeDisbandedFieldNumber, SocketMsg.SocketDisassmbleRoom),
        new(PbMessage.PushDeskGuoHuFieldNumber, SocketMsg.SocketGuoHu, busOnly: true),
        new(PbMessage.PushStageHomeGoFieldNumber, SocketMsg.SocketGameReadyGo),
        new(PbMessage.PushDeskDiceInfoFieldNumber, SocketMsg.SocketDiceInfo),
        new(PbMessage.PushDeskDoingInfoFieldNumber, SocketMsg.SocketLicenceChange),
        new(PbMessage.PushHomeHomePrePlayFieldNumber, SocketMsg.SocketHomePrePlay),
        new(PbMessage.PushDeskPutdownReadyFieldNumber, SocketMsg.SocketPutdownReady),
        new(PbMessage.ResHomeHomePlayFieldNumber, SocketMsg.SocketGameStart),
        new(PbMessage.PushStageTimerNoticeFieldNumber, SocketMsg.SocketTimerNotice),
        new(PbMessage.PushDeskRoundEndInfoFieldNumber, SocketMsg.SocketDeskRoundEndInfo, note: "对局结束"),
        new(PbMessage.PushDeskNewPickupCardInfoFieldNumber, SocketMsg.SocketSelfPickUp),
        new(PbMessage.PushStageConfigChangeFieldNumber, SocketMsg.SocketConfigChange),
        new(PbMessage.PushDeskNewPickupCardOthersInfoFieldNumber, SocketMsg.SocketOtherPickUp),
        new(PbMessage.PushDeskNewPutdownCardInfoFieldNumber, SocketMsg.SocketPutdown),
        new(PbMessage.PushDeskActionPickupInfoFieldNumber, SocketMsg.SocketPickupActionSelect),
        new(PbMessage.PushDeskActionPollingInfoFieldNumber, SocketMsg.SocketPutdownActionSelect),
        new(PbMessage.PushStagePlayMoreListFieldNumber, SocketMsg.Push_Stage_Play_More_List),
        new(PbMessage.PushDeskFuuroCardInfoFieldNumber, SocketMsg.SocketFuuroChanged, busOnly: true),
        new(PbMessage.ResHomeReloadFieldNumber, SocketMsg.SocketHomeReload),
        new(PbMessage.PushDeskDoingSelectCardListInfoFieldNumber, SocketMsg.SocketSelectCardInfo),
        new(PbMessage.PushDeskPlayerInfoFieldNumber, SocketMsg.SocketDeskMyInfo),
        new(PbMessage.ResStagePowerInfoFieldNumber, null),
        new(PbMessage.ResHomeUserRecordInfoFieldNumber, SocketMsg.REQ_ROBO_RECORD_INFO),
        new(PbMessage.ResStageLevelExitFieldNumber, SocketMsg.SocketExitLevel),
        new(PbMessage.ResStageHomeExitFieldNumber, SocketMsg.SocketHomeExit),
        new(PbMessage.ResStageLevelInfoFieldNumber, SocketMsg.SocketLevelInfo),
        new(PbMessage.PushLevelProgressFieldNumber, SocketMsg.SocketLevelProgress),
        new(PbMessage.ResPowerAwardFieldNumber, SocketMsg.SocketPowerAward),
        new(PbMessage.PushDeskRoundCloseSettleFieldNumber, SocketMsg.SocketRoundConfirmOk),
        new(PbMessage.PushDeskCoinUpdateFieldNumber, SocketMsg.SocketCoinUpdate, note: "处理飘分消息"),
        new(PbMessage.ResStageChangeDeskFieldNumber, SocketMsg.SocketChangeDesk),
        new(PbMessage.ResStageFriendRoomRecordFieldNumber, SocketMsg.SocketHistoryRecord),
        new(PbMessage.ResStageFriendRoomRecordSplitFieldNumber, SocketMsg.SocketHistoryRecordDetail),
        new(PbMessage.ResStageGoldRoomRecordFieldNumber, SocketMsg.SocketHistoryRecordLiuShui),
        new(PbMessage.ResHomeShortcutTextFieldNumber, SocketMsg.SocketChat),
        new(PbMessage.PushStageUserItemsInfoFieldNumber, SocketMsg.SocketPushStageUserItemsInfo),
        new(PbMessage.ResHomeInputChatFieldNumber, SocketMsg.SocketInput),
        new(PbMessage.PushDeskHandCardTingInfoFieldNumber, SocketMsg.SocketHandCardTingList),
        new(PbMessage.PushStagePlayerInfoChangeFieldNumber, SocketMsg.SocketPushPlayerInfoChange),
        new(PbMessage.ResHttpRequestFieldNumber, null),
        new(PbMessage.ResStageHomeCreateFieldNumber, SocketMsg.SocketCreateFriendRoom, note: "好友房 创建成功"),
        new(PbMessage.ResStageHomeJoinFieldNumber, SocketMsg.SocketJoinFriendRoom, note: "好友房 加入成功"),
        new(PbMessage.ResStageHomeReadyFieldNumber, SocketMsg.SocketReadyFriendRoom),
        new(PbMessage.PushHomeDisbandApplyFieldNumber, SocketMsg.SocketDissembleApply),
        new(PbMessage.PushHomePlayerOfflineFieldNumber, SocketMsg.SocketPlayerOffline),
        new(PbMessage.PushHomeOfflineDisbandInfoFieldNumber, SocketMsg.SocketPlayerOfflineTime),
        new(PbMessage.PushStageInvitePlayAgainFieldNumber, SocketMsg.SocketInvitePlayAgain),
        new(PbMessage.PushStageInviteProcessFieldNumber, SocketMsg.SocketInviteProcess),
        new(PbMessage.PushStageHomeOwnerChangeFieldNumber, SocketMsg.OwnerChange),
        new(PbMessage.PushHomeApplyExtendMatchFieldNumber, SocketMsg.ApplyExtendRound),
        new(PbMessage.PushHomeApplyExtendMatchProcessFieldNumber, SocketMsg.ApplyExtendRoundReply),
        new(PbMessage.PushDeskHuMultiInfoFieldNumber, SocketMsg.GetHuScore),
        new(PbMessage.PushDeskJournalAccountInfoFieldNumber, SocketMsg.LiuShuiInfo),
        new(PbMessage.ResStageFriendRoomReplayFieldNumber, null),
        new(PbMessage.ResStageUseItemCardFieldNumber, SocketMsg.ResStageUseItemCard),
        new(PbMessage.ResGroupGateTickFieldNumber, SocketMsg.SocketGroupGateTick),
        new(PbMessage.ResStagePlayerHasGroupInfoFieldNumber, SocketMsg.RES_PLAYER_HAS_GROUP_INFO),
        new(PbMessage.ResRelationAcceptJoinGroupInvitationFieldNumber, SocketMsg.RES_CLUB_INVITE),
        new(PbMessage.PushStagePlayerPositionFieldNumber, SocketMsg.Push_PlayerGPS_Change),
        new(PbMessage.PushStageVoiceChatFieldNumber, SocketMsg.VoiceChat),
        new(PbMessage.ResStageModifyNicknameFieldNumber, SocketMsg.SET_NICKNAME_SUCCESS),
        new(PbMessage.PushDeskChangeCardFieldNumber, SocketMsg.CHANGE_CARD),
        new(PbMessage.PushDeskChangeCardResultFieldNumber, SocketMsg.CHANGE_CARD_RESULT),
        new(PbMessage.PushDeskHuInfoFieldNumber, SocketMsg.XUELIU_HU),
        new(PbMessage.PushDeskBrokenStatusFieldNumber, SocketMsg.PRE_BANKRUPT),
        new(PbMessage.PushDeskShortCardFieldNumber, SocketMsg.SHORT_CARD),
        new(PbMessage.PushDeskShortCardResultFieldNumber, SocketMsg.SHORT_CARD_RESULT),
        new(PbMessage.ResDeskShortCardFieldNumber, SocketMsg.SHORT_CARD_MY_RESULT),
        new(PbMessage.PushDeskShortCardOperateFieldNumber, SocketMsg.SHORT_CARD_ACTION_END),
        new(PbMessage.PushDeskChangeCardOperateFieldNumber, SocketMsg.CHANGE_CARD_ACTION_END),
        new(PbMessage.ResStageHomeQuitFieldNumber, SocketMsg.HOME_QUIT, note: "血战退房间 收到服务器消息..."),
        new(PbMessage.PushAppTask2InfoFieldNumber, SocketMsg.PushAppTask2Info, note: "对局活动信息"),
        new(PbMessage.ResAppTask2GetAwardFieldNumber, SocketMsg.Res_AppTask2_GetAward, note: "对局活动奖励"),
        new(PbMessage.PushStageHomePlayCountFieldNumber, null),
        new(PbMessage.PushJinZhongZhaoInfoFieldNumber, SocketMsg.PushJinZhongZhaoInfo),
        new(PbMessage.PushGateKickUserFieldNumber, null),
        new(PbMessage.PushHomeTipsFieldNumber, SocketMsg.HOME_TIPS),
        new(PbMessage.PushAppTaskAwardFieldNumber, SocketMsg.PUSH_APP_TASK_AWARD),
        new(PbMessage.PushOnlineActivityDataFieldNumber, SocketMsg.PushOnlineActivityData),
        new(PbMessage.ResOnlineActivityGetAwardFieldNumber, SocketMsg.ResOnlineActivityGetAward),
        new(PbMessage.ResDeskJiPaiQiFieldNumber, SocketMsg.ResDeskJiPaiQi),
        new(PbMessage.ResMoreItemsFieldNumber, SocketMsg.ResMoreItems),
        new(PbMessage.ResExchangeMoreItemFieldNumber, SocketMsg.ResExchangeMoreItem),
        new(PbMessage.ResChaTingFieldNumber, SocketMsg.ResChaTing),
        new(PbMessage.SyncHomeInfoFieldNumber, SocketMsg.SyncHomeInfo),
        new(PbMessage.PushChaTingInfoFieldNumber, SocketMsg.PushChaTingInfo),
        new(PbMessage.PushFireRechargeFieldNumber, SocketMsg.PushFireRecharge),
        new(PbMessage.ResFireSupplyCoinFieldNumber, SocketMsg.ResFireSupplyCoin),
        new(PbMessage.PushCleanLianhuFieldNumber, SocketMsg.PushCleanLianhu),
        new(PbMessage.PushDeskFestivalGameInfoFieldNumber, SocketMsg.PushDeskFestivalGameInfo),
        new(PbMessage.PushMessageFieldNumber, SocketMsg.PushBoardMsg),
        new(PbMessage.SyncRechargeDoneFieldNumber, null),
        new(PbMessage.PushStageAntiCheatInfoFieldNumber, SocketMsg.PUSH_GPS_TEST_ANI, busOnly: true),
        new(PbMessage.PushDeskMingPaiResultFieldNumber, null),
        new(PbMessage.ResHomePlayerPrayInfoFieldNumber, SocketMsg.PushPrayInfo),
        new(PbMessage.PushShowMessageFieldNumber, null),
    ];

    /// <param name="busOnly">The resend registry is not told of the event.</param>
    /// <param name="note">Written to the debug log when the message is dealt with.</param>
    sealed class Row(int number, string? name, string? note = null, bool busOnly = false)
    {
        /// <summary>
        /// Looked up once, when the row is built, so that matching a message needs no search by
        /// number. First throws if PbMessage has no field with that number. Since the rows are
        /// built in a static initializer, such a mistake surfaces as a TypeInitializationException
        /// that makes the whole handler unusable, rather than as a row that silently never fits.
        /// The lookup relies on the number alone; the row's event name plays no part in it, so a
        /// wrong pairing of field and event is not noticed here.
        /// </summary>
        readonly MessageField part = MessageField.All(typeof(PbMessage)).First(field => field.Number == number);

        /// <summary>
        /// Also the key under which hooks are kept: WorkOn checks it when a hook is registered, and
        /// Deal uses it to find the hooks of the row that fits. The number should stand in one row
        /// only, because a second row with the same number would fit the same messages and never be
        /// reached.
        /// </summary>
        public int Field => number;
        /// <summary>
        /// With null, Deal skips Raise but still runs the Before and After hooks. That suits
        /// messages whose hook does everything, such as PushGateKickUser, or dispatches by itself,
        /// such as ResStagePowerInfo and ResHttpRequest. Giving such a row a name would raise a
        /// further event between its hooks.
        /// </summary>
        public string? Name => name;
        /// <summary>
        /// Deal writes it before the hooks run, so it appears in the log even if a hook fails. The
        /// heartbeat row has one too, although Deal leaves heartbeats out of its own start line.
        /// </summary>
        public string? Note => note;
        /// <summary>
        /// Raise reads this to choose between the message centre alone and DispatchSocketMsg, which
        /// calls SocketRepeatMgr after the listeners. It has no effect on a row without a name,
        /// since Raise is not called for it.
        /// </summary>
        public bool BusOnly => busOnly;

        /// <summary>
        /// Only null counts as absent, so a part that is present but holds nothing except default
        /// values still selects the row. A row therefore needs a field that is null when the server
        /// leaves it out. If its value were never null, the row would fit each message that gets
        /// that far, and the rows below it would be cut off.
        /// </summary>
        public bool Fits(PbMessage message) => part.GetValue(message) != null;
    }
}

/*
 * Sends what a player does at the table: discards, action choices, helper queries, settlement and
 * chat. Discards and choices run through Move, which adds the server time of what was last shown,
 * sends, and then has the connection watch the move. Choices pass through Act first, which needs a
 * table and sets the round idle afterwards. The other requests go to Send without that time and
 * without the watch, except for a recording, which is built at once and handed to the connection
 * after a delay.
 */
using Google.Protobuf;

namespace Lumora.Client.Net;

/// <summary>Requests for table actions and chat.</summary>
public static partial class MahjongSocketCmd
{
    /// <summary>Milliseconds a recording waits before it goes out.</summary>
    const int VoiceDelay = 500;

    // ---- tiles ----

    public static void Putdown(int sid, int homeId)
    {
        // Goes to Move directly, so unlike the choices it needs no loaded table and leaves
        // roundStatus alone.
        Move("home.desk.putdown", new() { ReqDeskPutdown = new() { Sid = sid } }, homeId);
        // The buttons are hidden after the send, without waiting for an answer. If the view is not
        // there, nothing happens.
        App.ViewManager.GetView<BaseActionSelectView>(ViewConst.ActionSelect)?.HideAllBtns();
    }

    public static void ActionSelect(int action, bool pickupAction)
    {
        // The same action number is valid on either path. What differs is the route and the body,
        // so the flag must match the offer that is on screen.
        if (pickupAction)
            DoPickupLicenceAction(action);
        else
            DoPutdownLicenceAction(action);
    }

    public static void DoPickupLicenceAction(int action) =>
        Act("home.desk.licence_pickup_action_do", new() { ReqDeskLicencePickupActionDo = new() { LicenceType = action } });

    public static void DoPutdownLicenceAction(int action) =>
        Act("home.desk.licence_putdown_action_do", new() { ReqDeskLicencePutdownActionDo = new() { LicenceType = action } });

    /// <summary>
    /// Sends a whole set of tiles as one choice. The sequence is copied into the message while it
    /// is being built.
    /// </summary>
    public static void DoLicenceAction(IEnumerable<int> sids) =>
        Act("home.desk.licence_select", new() { ReqDeskLicenceSelect = new() { SidList = { sids } } });

    /// <summary>Sends an action choice and marks the round idle. Without a table the state is reloaded instead.</summary>
    static void Act(string route, PbMessage message)
    {
        // Both the model and its desk must be there. Otherwise nothing is sent, and the choice is
        // lost rather than kept for later.
        if (Table is not { deskInfo: { } desk } model)
        {
            GameUtils.OnDataError();
            return;
        }
        Move(route, message, desk.HomeId);
        // Set after the send and not on the server's answer, so the client already counts the
        // choice as made.
        model.roundStatus = ERoundStatus.Idle;
    }

    /// <summary>
    /// Sends a move with the server's time of what the player has seen last. One that comes late then answers no offer that he has not seen.
    /// </summary>
    static void Move(string route, PbMessage message, int homeId)
    {
        // Has to be set before the send. If the screen has shown events up to time 1000 and an
        // offer of time 1200 is still waiting behind an animation, the move carries 1000.
        message.ResServerTime = App.SocketMessageHandler.ShownUntil;
        Send(route, message, homeId);
        // Comes after the send, so the watch starts with a move that is already on its way.
        App.ConnManager.WatchMove();
    }

    /// <summary>
    /// Without a loaded desk the room argument is 0, and the request is still sent.
    /// </summary>
    public static void SetMyShortCard(int type) =>
        Send("home.desk.short_card", new() { ReqDeskShortCard = new() { ShortCardType = type } }, Table?.deskInfo?.HomeId ?? 0);

    public static void SetAutoPlay(int homeId, bool isAuto)
    {
        // Without a positive Uid the request is dropped silently, so the caller should not show
        // the new mode as settled.
        if (Uid > 0)
            Send("home.desk.trusteeShip", new() { ReqDeskTrusteeShip = new() { IsTrust = isAuto } }, homeId);
    }

    public static void JiPaiQi(int homeId) => Send("home.desk.ji_pai_qi", new() { ReqDeskJiPaiQi = new() }, homeId);

    public static void ChaTing(int homeId, string cards, int useCard, int outCid) =>
        Send(
            "home.desk.cha_ting",
            new()
            {
                ReqChaTing = new()
                {
                    Key = cards,
                    UseCard = useCard,
                    OutCid = outCid,
                },
            },
            homeId
        );

    public static void ReqMingPai(int homeId, bool canCancel)
    {
        // The field is a number, so true is sent as 1 and false as 0.
        Send("home.desk.ming_pai", new() { ReqDeskMingPai = new() { CanCancel = canCancel ? 1 : 0 } }, homeId);
        Log.Debug("发送明牌消息");
    }

    public static void ReqCancelMingPai(int homeId)
    {
        Send("home.desk.cancel_mingpai", new() { ReqDeskCancelMingPai = new() }, homeId);
        Log.Debug("发送取消明牌消息");
    }

    public static void Concede(int homeid) => Send("home.desk.giveup", new() { ReqDeskSCMJGiveUp = new() }, homeid);

    /// <summary>
    /// Both the room and the server are named in the body, and the room is given to Send as well.
    /// </summary>
    public static void SettleConfirm(int homeId, int serverId) =>
        Send(
            "stage.home.round_ok",
            new()
            {
                ReqDeskRoundCloseSettle = new() { HomeId = homeId, ServerId = serverId },
            },
            homeId
        );

    public static void ScmjDelayPayTime() => Send("home.player.ready_pay", new(), Room);

    // ---- chat ----

    public static void SendChat(int homeId, string str) =>
        Send(
            "home.home.input_chat",
            new()
            {
                ReqHomeInputChat = new() { InputText = str, ClBubbleId = Login?.userInfo.bu ?? 0 },
            },
            homeId
        );

    /// <summary>
    /// Only the route depends on the type: ChatTypePrayEmotion goes to the stage, anything else to
    /// the room. Without a login the session is empty, and price type and bubble are 0. With a
    /// login, userInfo must be filled, because only the login itself is tested for null.
    /// </summary>
    public static void ReqQuickTxt(int homeId, ChatType type, int id, long targetUid, int num) =>
        Send(
            type == ChatType.ChatTypePrayEmotion ? "stage.player.shortcut" : "home.home.shortcut",
            new()
            {
                ReqHomeShortcutText = new()
                {
                    Type = (int)type,
                    Id = id,
                    TargetUid = targetUid,
                    SendNum = num,
                    IsNew = true,
                    Session = Login?.session ?? "",
                    PriceType = Login?.sw?.emConsumeType ?? 0,
                    ClBubbleId = Login?.userInfo.bu ?? 0,
                },
            },
            homeId
        );

    public static void VoiceChat(int homeId, byte[] vdata, int duration)
    {
        Log.Debug("向服务器发送语音信息");
        // Bypasses Send, so route, player and room are set by hand. They are fixed now, so a
        // recording still goes to this room if the player leaves during the delay. The bytes are
        // copied, so the caller may reuse its buffer at once. The duration must not be negative,
        // as the field is unsigned.
        var message = new PbMessage
        {
            ReqCmd = "stage.home.voice_chat",
            ReqUid = Uid,
            ReqHomeId = homeId,
            ReqStageVoiceChat = new()
            {
                HomeId = homeId,
                ClBubbleId = Login?.userInfo.bu ?? 0,
                Msg = new() { Data = ByteString.CopyFrom(vdata), Duration = (uint)duration },
            },
        };
        // The call returns before anything is sent, so its return does not mean that the recording
        // went out.
        TimerManager.Instance.doOnce(VoiceDelay, () => App.ConnManager.SendPbMsg(message, GameSocketType.Game));
    }

    public static void PlayerUpdateGPS(int homeId, string gps)
    {
        // Never log a player's location.
        Log.Debug("通知服务器更新定位信息：");
        Send("stage.player.update_position", new() { ReqStagePlayerPositionUpdate = new() { Position = gps } }, homeId);
    }

    /// <summary>
    /// The room comes from the loaded table and is 0 without one, as in ReqPrayInfo. The uid is the
    /// player asked about, not the one asking.
    /// </summary>
    public static void ReqRobotRecordInfo(long uid) =>
        Send("home.home.record_info", new() { ReqHomeUserRecordInfo = new() { TargetUid = uid } }, Table?.homeInfo?.HomeId ?? 0);

    public static void ReqPrayInfo() =>
        Send("stage.player.prayinfo", new() { ReqHomePlayerPrayInfo = new() { Uid = Uid } }, Table?.homeInfo?.HomeId ?? 0);
}

/*
 * Handles pushes about the room itself and builds the invitation that shares it. The push handlers
 * take an untyped body and do nothing unless it matches the payload they expect. What they learn
 * goes into the shared Model or the player's wallet, and views that draw from it are refreshed
 * afterwards; the overlay may be absent and is then skipped. The share path starts with an
 * activity id from the server, or with a direct call, and ends in one dictionary handed to
 * GameUtils.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Room notices (disbanding, offline players, owner, items, locations) and the room share.</summary>
public sealed partial class GameController
{
    /// <summary>A room invitation's code for each game type.</summary>
    static readonly Dictionary<GameType, string> channels = new()
    {
        [GameType.Type100] = "FR00",
        [GameType.TypeTuiDaoHu] = "FR01",
        [GameType.TypeHongZhong] = "FR02",
        [GameType.TypeTwo] = "FR17",
        [GameType.TypeChaoShan] = "FR04",
        [GameType.TypeZhanJiang] = "FR05",
        [GameType.TypeJiHu] = "FR06",
        [GameType.TypeBaiDaJiHu] = "FR07",
        [GameType.TypeZhuoJi] = "FR50",
        [GameType.TypeThreeDingGuai] = "FR52",
        [GameType.TypeTwoDingGuai] = "FR51",
        [GameType.TypeZhuoPaiTuiDaoHu] = "FR03",
        [GameType.TypeXueLiuChengHe] = "FR100",
        [GameType.TypeXueZhanDaoDi] = "FR101",
        [GameType.TypeZhuanZhuan] = "FR08",
        [GameType.TypeHuiZhouZhuangGuiPai] = "FR09",
        [GameType.TypeHuiZhouZhuangBuHua] = "FR10",
        [GameType.TypeShaoGuan] = "FR11",
        [GameType.TypeQingYuan100] = "FR12",
        [GameType.TypeHongZhongMj] = "FR13",
        [GameType.TypePuNing] = "FR14",
        [GameType.TypeJieYang] = "FR15",
        [GameType.TypeHongZhongBao] = "FR16",
        [GameType.TYPE_CRAZYMJ] = "FR22",
        [GameType.TYPE_GUOHU100] = "FR23",
    };

    /// <summary>
    /// The voting flag drops whatever the round status, but the table is cleared only when the
    /// status is RoundEnd, which OnRoundEnd sets.
    /// </summary>
    void OnDisassembleRoom(object? body)
    {
        if (body is not PbMessage message)
            return;
        Model.IsVoting = false;
        GameUtils.OnDisassembleRoom(message);
        // Otherwise it was a match that the player had left for this one.
        if (Model.roundStatus == ERoundStatus.RoundEnd)
            ClearGameEnd();
    }

    void OnDisassembleApply(object? body)
    {
        if (body is not PbMessage { PushHomeDisbandApply.DisbandApplyInfo: { } vote })
            return;
        // One refusal turns the flag off: answers true, true give true, and true, false give
        // false. An empty list also gives true, since All holds for no elements. The window opens
        // in either case.
        Model.IsVoting = vote.Feedback.Values.All(agrees => agrees);
        App.WindowManager.Open(WindowConst.DisbandVote, vote);
    }

    void OnPlayerOffline(object? body)
    {
        if (body is PbMessage { PushHomePlayerOffline.PlayerInfo: { } player })
            Overlay?.seatBadges.ShowStatus(player, true);
    }

    void OnPlayerOfflineTime(object? body)
    {
        if (body is not PbMessage { PushHomeOfflineDisbandInfo: { } push })
            return;
        // Stored first, because ShowCountdown is called without the data.
        Model.offlineDisbandInfo = push.DisbandCountdownInfo;
        Overlay?.seatBadges.ShowCountdown();
    }

    void OnOwnerChange(object? body)
    {
        if (body is not PbMessage { PushStageHomeOwnerChange: { } push } || Model.homeInfo is not { } room)
            return;
        // The former owner is set before the new one, so if both ids are equal the player ends as
        // Ready. A uid without player info is skipped.
        if (Model.GetPlayerInfoByUid(push.UidOrigin) is { } before)
            before.Status = (int)PlayerStatus.PlayerStatusJoin;
        var owner = Model.GetPlayerInfoByUid(push.UidNew);
        if (owner != null)
            owner.Status = (int)PlayerStatus.PlayerStatusReady;
        room.OwnerUid = push.UidNew;
        // Without player info for the new owner the toast has no subject, only the words after it.
        GameUtils.ToastTips(
            (
                push.UidNew == GameContext.Uid ? "您"
                : owner != null ? $"[{Text.Literal(owner.Nickname)}]"
                : ""
            ) + "已被设置为房主"
        );
        Overlay?.UpdateUI();
    }

    /// <summary>Stays registered in the hall.</summary>
    void OnPushStageUserItemsInfo(object? body)
    {
        if (body is not PbMessage { PushStageUserItemsInfo: { } push } || Session.loginData is not { } login)
            return;
        // The count is set, not added to the old one; if tickets are listed twice, the last entry
        // is the last one set.
        foreach (var item in push.Items.Where(item => item.Id == (int)RewardType.Ticket))
            login.wallet.Set(RewardType.Ticket, item.Num);
    }

    void onPlayerGPSChange(object? body)
    {
        if (body is not PbMessage { PushStagePlayerPosition: { } push })
            return;
        Log.Debug("收到服务器推送定位信息");
        // The model takes the position before the GPS window, if open, and the map are redrawn.
        Model.UpdatePlayerGPS(push);
        App.WindowManager.GetWindow<GPSMapWindow>(WindowConst.GPSMapWindow)?.UpdateView();
        RefreshMap();
    }

    // ---- the invitation ----

    void OnActivityId(object? body)
    {
        if (Json.Parse<ActivityResult>(body) is { code: 0, data: { homeId: not 0 } activity })
            ShareWithActivity(activity.homeId, activity.activityId, IsCopy: false);
    }

    /// <summary>Shares the room, if it is still this one.</summary>
    public void ShareWithActivity(int dataHomeId, string dataActivityId, bool IsCopy)
    {
        // An answer for room 12 that arrives while the player is in room 15 ends here.
        if (Model.homeInfo is not { } room || room.HomeId != dataHomeId)
            return;
        var invitation = new Dictionary<string, object?>();
        // The key is left out, not set to false, when nothing is to be copied.
        if (IsCopy)
            invitation["IsCopy"] = true;
        invitation["type"] = ShareKind.Room;
        invitation["homeId"] = room.HomeId;
        invitation["activityId"] = dataActivityId;
        invitation["playerList"] = WaitingRoom.GetPlayerList();
        invitation["roomLimit"] = Model.homeConfig.Int("playerNum").ToString();
        // A game type missing from the table, such as TYPE_CRAZYMJ_BUXIPAI, yields an empty
        // channel instead of an exception.
        invitation["channel"] = channels.GetValueOrDefault((GameType)room.Category, "");
        invitation["roundNum"] = Model.homeConfig.Int("roundNum");
        invitation["gameUUID"] = room.UUID;
        invitation["ownerName"] = WaitingRoom.GetOwnerName();
        GameUtils.share(invitation);
    }
}

namespace Lumora.Client.Net;

/// <summary>What some messages change in every scene, also where nothing listens to their events.</summary>
public sealed partial class SocketMessageHandler
{
    /// <summary>How long the clients of the crazy games animate a kong, in seconds.</summary>
    const float KongTime = 0.7f;

    void RegisterHooks()
    {
        // The account and its belongings.
        Before(PbMessage.PushGateKickUserFieldNumber, message => OnKickUser(message.PushGateKickUser));
        Before(PbMessage.ResStageModifyNicknameFieldNumber, _ => GameUtils.ToastTips("改名成功"));
        Before(PbMessage.SyncRechargeDoneFieldNumber, NoteRecharge);
        Before(PbMessage.PushStageUserItemsInfoFieldNumber, message => GameUtils.UpdateUserItems(message.PushStageUserItemsInfo));
        Before(PbMessage.ResStageUseItemCardFieldNumber, message => ItemCards.Credit(message.ResStageUseItemCard));
        After(PbMessage.ResStagePowerInfoFieldNumber, TakePower);
        Before(
            PbMessage.PushStageHomePlayCountFieldNumber,
            message => PlayerInfoMgr.Instance.hasPlayChaoShanNum = message.PushStageHomePlayCount.Count
        );

        // Rounds.
        After(PbMessage.ResHomeHomePlayFieldNumber, _ => CountRoundStart());
        Before(PbMessage.PushDeskFuuroCardInfoFieldNumber, HoldForKong);
        Before(PbMessage.PushDeskMingPaiResultFieldNumber, _ => App.ConnManager.ResetTryMingpai());
        Before(PbMessage.PushDeskRoundEndInfoFieldNumber, NoteRoundEnd);
        After(PbMessage.PushDeskRoundEndInfoFieldNumber, CountRoundEnd);
        Before(PbMessage.ResHomeReloadFieldNumber, NoteRoundEnd);
        Before(PbMessage.PushHomeDisbandedFieldNumber, _ => GoOnToCoinMatch());
        Before(
            PbMessage.ResStageFriendRoomReplayFieldNumber,
            message => ReplayLoader.OpenPlain(message.ResStageFriendRoomReplay.ReplayData)
        );

        // What the server tells.
        Before(PbMessage.ResHttpRequestFieldNumber, HandRelayed);
        Before(PbMessage.PushShowMessageFieldNumber, ShowMessage);

        // Lines of the log that show a part of the message. Those without one stand in the message's row.
        Before(PbMessage.ResHomeHomePlayFieldNumber, message => Log.Debug($"接收推送的开局消息：{LogText.Of(message.ResHomeHomePlay)}"));
        Before(
            PbMessage.PushDeskActionPollingInfoFieldNumber,
            message => Log.Debug($"hu-action ::  PushDeskActionPollingInfo = {LogText.Of(message)}")
        );
        Before(PbMessage.PushDeskHuInfoFieldNumber, message => Log.Debug($"处理胡牌消息{LogText.Of(message)}"));
        Before(PbMessage.PushJinZhongZhaoInfoFieldNumber, message => Log.Debug($"同步金钟罩数量：{message.PushJinZhongZhaoInfo.Count}"));
    }

    static void NoteRecharge(PbMessage message)
    {
        if (PlayerInfoMgr.Instance.loginData is { } login)
            login.tr = message.SyncRechargeDone.TotalRecharge;
    }

    static void TakePower(PbMessage message)
    {
        App.LevelManager.powerInfo.SetData(message.ResStagePowerInfo.Info);
        App.MessageCenter.Dispatch(EventConst.UpdatePower);
    }

    /// <summary>The coin room being played; rooms of other kinds are not counted.</summary>
    static BeanHomeDetail? CoinRoom =>
        PlayerInfoMgr.Instance.curServerConfigInfo is { subCategory: BeanHomeDetail.ForCoins } room ? room : null;

    static void CountRoundStart()
    {
        if (CoinRoom is { } room)
            Statistic.GoldStart(room.category.ToString(), room.serverId.ToString());
    }

    static void CountRoundEnd(PbMessage message)
    {
        if (CoinRoom is { } room)
            Statistic.GoldEnd(room.category.ToString(), room.serverId.ToString());
        Statistic.RoundEnd(message.PushDeskRoundEndInfo);
    }

    /// <summary>The countdown on a round's result runs from now, also on one that a reload brings.</summary>
    static void NoteRoundEnd(PbMessage message) => GameUtils.roundEndTime = PlayerInfoMgr.Instance.GetServerTime();

    /// <summary>Holds later actions back while a kong is animated.</summary>
    void HoldForKong(PbMessage message)
    {
        var meld = (FuuroType)(message.PushDeskFuuroCardInfo.FuuroCardInfo?.Type ?? 0);
        if (meld is FuuroType.MinKong or FuuroType.AnKong or FuuroType.KaKong && GameUtils.IsCrazyMj())
            LockByTime(KongTime);
    }

    /// <summary>A player who has ended his friend room for a coin match may start that now.</summary>
    static void GoOnToCoinMatch()
    {
        if (QuickStartNewMgr.Instance is { isToGoldState: AfterFriendRoom.GoldWanted } quick)
            quick.isToGoldState = AfterFriendRoom.RoomGone;
    }

    /// <summary>Dispatches an HTTP answer that was relayed over the socket.</summary>
    void HandRelayed(PbMessage message)
    {
        if (message.ResHttpRequest.Cmd == UrlData.HTTP_RUN_MSG_GET)
            App.MessageCenter.Dispatch(SocketMsg.SocketHttpMarquee, message.ResHttpRequest.JsonData);
        else
            DispatchSocketMsg(SocketMsg.ResHttpRequest, message);
    }

    static void ShowMessage(PbMessage message)
    {
        App.PopWindowManager.pushMsg = message.PushShowMessage;
        App.PopWindowManager.HandlePushMessage();
    }
}

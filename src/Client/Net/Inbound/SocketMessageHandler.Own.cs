/*
 * Registers hooks that keep client state, statistics and logs in step with the server's messages.
 * Deal runs a Before hook ahead of the message's event, so listeners find the state already
 * updated, and an After hook once they have finished. For a message whose row has no event, the
 * hooks are all that happens, and some of them dispatch an event themselves. Each field used here
 * needs a row, or WorkOn throws an ArgumentException. The item card hook finishes in a callback,
 * when the item configuration arrives.
 */
namespace Lumora.Client.Net;

/// <summary>The pipeline's own hooks: statistics, session state, replays, item cards and the kick.</summary>
public sealed partial class SocketMessageHandler
{
    /// <summary>
    /// LockByTime adds LockMargin, so a kong holds later actions for 0.7 + 0.1 = 0.8 seconds,
    /// unless a longer lock is already running.
    /// </summary>
    const float KongTime = 0.7f;

    void RegisterOwnWork()
    {
        Before(PbMessage.ResHomeHomePlayFieldNumber, message => Log.Debug($"接收推送的开局消息：{message.ResHomeHomePlay}"));
        After(
            PbMessage.ResHomeHomePlayFieldNumber,
            _ =>
            {
                // CoinRoom is read when the hook runs, after the listeners of the start event, so
                // it reflects any room change they made.
                if (CoinRoom is { } room)
                    Statistic.GoldStart(room.category.ToString(), room.serverId.ToString());
            }
        );
        Before(PbMessage.PushDeskRoundEndInfoFieldNumber, KeepRoundEnd);
        After(
            PbMessage.PushDeskRoundEndInfoFieldNumber,
            message =>
            {
                if (CoinRoom is { } room)
                    Statistic.GoldEnd(room.category.ToString(), room.serverId.ToString());
                Statistic.RoundEnd(message.PushDeskRoundEndInfo);
            }
        );
        Before(PbMessage.ResHomeReloadFieldNumber, KeepRoundEnd);
        Before(
            PbMessage.PushDeskActionPollingInfoFieldNumber,
            message => Log.Debug($"hu-action ::  PushDeskActionPollingInfo = {LogText.Of(message)}")
        );
        // Set before the event, the lock does not delay this meld, which is already being dealt
        // with; CheckDealMsg sees it before taking the next queued action.
        Before(PbMessage.PushDeskFuuroCardInfoFieldNumber, HoldForKong);
        After(
            PbMessage.ResStagePowerInfoFieldNumber,
            message =>
            {
                // The data must be stored before the dispatch, so that listeners of UpdatePower
                // read the new values. The row itself raises no event.
                App.LevelManager.powerInfo.SetData(message.ResStagePowerInfo.Info);
                App.MessageCenter.Dispatch(EventConst.UpdatePower);
            }
        );
        Before(
            PbMessage.ResStageFriendRoomReplayFieldNumber,
            message => ReplayLoader.OpenPlain(message.ResStageFriendRoomReplay.ReplayData)
        );
        Before(PbMessage.ResStageUseItemCardFieldNumber, message => UseItemCard(message.ResStageUseItemCard));
        Before(PbMessage.PushStageUserItemsInfoFieldNumber, message => GameUtils.UpdateUserItems(message.PushStageUserItemsInfo));
        Before(PbMessage.ResHttpRequestFieldNumber, HandRelayed);
        Before(PbMessage.ResStageModifyNicknameFieldNumber, _ => GameUtils.ToastTips("改名成功"));
        Before(PbMessage.PushDeskHuInfoFieldNumber, message => Log.Debug($"处理胡牌消息{LogText.Of(message)}"));
        Before(
            PbMessage.PushStageHomePlayCountFieldNumber,
            message => PlayerInfoMgr.Instance.hasPlayChaoShanNum = message.PushStageHomePlayCount.Count
        );
        Before(PbMessage.PushJinZhongZhaoInfoFieldNumber, message => Log.Debug($"同步金钟罩数量：{message.PushJinZhongZhaoInfo.Count}"));
        Before(PbMessage.PushGateKickUserFieldNumber, message => OnKickUser(message.PushGateKickUser));
        Before(
            PbMessage.SyncRechargeDoneFieldNumber,
            message =>
            {
                if (PlayerInfoMgr.Instance.loginData is { } login)
                    login.tr = message.SyncRechargeDone.TotalRecharge;
            }
        );
        Before(
            PbMessage.PushHomeDisbandedFieldNumber,
            _ =>
            {
                // Only a player in the GoldWanted state moves on; other states stay as they are.
                // This runs before the disband event, so its listeners already see RoomGone.
                if (QuickStartNewMgr.Instance is { isToGoldState: AfterFriendRoom.GoldWanted } quick)
                    quick.isToGoldState = AfterFriendRoom.RoomGone;
            }
        );
        Before(PbMessage.PushDeskMingPaiResultFieldNumber, _ => App.ConnManager.ResetTryMingpai());
        Before(
            PbMessage.PushShowMessageFieldNumber,
            message =>
            {
                // HandlePushMessage takes no argument, so the message has to be stored first.
                App.PopWindowManager.pushMsg = message.PushShowMessage;
                App.PopWindowManager.HandlePushMessage();
            }
        );
    }

    /// <summary>The coin room being played; rooms of other kinds are not counted.</summary>
    static BeanHomeDetail? CoinRoom =>
        PlayerInfoMgr.Instance.curServerConfigInfo is { subCategory: BeanHomeDetail.ForCoins } room ? room : null;

    static void KeepRoundEnd(PbMessage message) => GameUtils.roundEndTime = PlayerInfoMgr.Instance.GetServerTime();

    /// <summary>Holds later actions back while a kong is animated.</summary>
    void HoldForKong(PbMessage message)
    {
        // A missing FuuroCardInfo counts as type 0 instead of throwing.
        var meld = (FuuroType)(message.PushDeskFuuroCardInfo.FuuroCardInfo?.Type ?? 0);
        // The "or" parts form one pattern and bind tighter than &&, so the crazy game condition
        // applies to all three kinds of kong, not just to KaKong.
        if (meld is FuuroType.MinKong or FuuroType.AnKong or FuuroType.KaKong && GameUtils.IsCrazyMj())
            LockByTime(KongTime);
    }

    /// <summary>Dispatches an HTTP answer that was relayed over the socket.</summary>
    void HandRelayed(PbMessage message)
    {
        // The marquee answer goes out as bare JSON on the message centre only. Other answers go
        // through DispatchSocketMsg, which also informs SocketRepeatMgr.
        if (message.ResHttpRequest.Cmd == UrlData.HTTP_RUN_MSG_GET)
            App.MessageCenter.Dispatch(SocketMsg.SocketHttpMarquee, message.ResHttpRequest.JsonData);
        else
            DispatchSocketMsg(SocketMsg.ResHttpRequest, message);
    }

    /// <summary>Credits the coins of an item card that was used.</summary>
    static void UseItemCard(Res_Stage_UseItemCard answer) =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ItemConfig,
            text =>
            {
                // The configuration is stored first, because GetItemCfgById below looks the card
                // up by id. It stays stored even if the answer is then rejected.
                App.BagManager.SetLocalItemCfg(new JsonObject { ["itemConfig"] = Json.Parse(text).Get("data")?.DeepClone() });
                if (
                    answer.Item == null
                    || App.BagManager.GetItemCfgById(answer.ItemId) is not { } card
                    || PlayerInfoMgr.Instance.loginData is not { } login
                )
                {
                    Log.Warn($"The answer about item card {answer.ItemId} fits no card.");
                    return;
                }
                // The item's number is set to the server's figure, not reduced by Count, so it
                // does not depend on what the client held before.
                App.BagManager.SetItemNum(answer.ItemId, answer.Item.Data);
                // The cast makes the product 64-bit: 3 cards of 1,000,000,000 coins give
                // 3,000,000,000, which would overflow an int.
                var coins = (long)answer.Count * card.Int("awardCoin");
                login.wallet.Add(RewardType.Coin, coins);
                GameUtils.ShowReward(RewardType.Coin, coins);
            }
        );
}

/*
 * Asks the server for rewards, item exchanges and item data, along three paths that differ in how
 * they treat a lost answer. The two rewards granted once go through SendUntilPaid, which registers
 * the message for repetition before sending it. Requests that move money go through Claim, which
 * gives MoneyRequests the answer's event, a copy of the message, the way to send it and, for some,
 * a reload. Plain queries go straight to Send.
 */
namespace Lumora.Client.Net;

/// <summary>Requests for rewards and items.</summary>
public static partial class MahjongSocketCmd
{
    /// <summary>Which kind of coin push pays a reward.</summary>
    const int PaidBySystem = 9,
        DoubledByShare = 10;

    // ---- rewards that the server grants once ----

    public static void ReqSystemPaid(int battleId, int roundId) =>
        SendUntilPaid(
            "stage.player.system_paid2",
            new()
            {
                ReqStageSystemPaid = new() { BattleId = battleId, RoundId = roundId },
            },
            PaidBySystem
        );

    /// <summary>
    /// Waits for the same event as ReqSystemPaid. What keeps the two apart is the type of the push:
    /// 10 here, 9 there.
    /// </summary>
    public static void ReqShareDouble(int battleId, int roundId) =>
        SendUntilPaid(
            "stage.player.share_double2",
            new()
            {
                ReqStageShareDouble = new() { BattleId = battleId, RoundId = roundId },
            },
            DoubledByShare
        );

    static void SendUntilPaid(string route, PbMessage message, int payment)
    {
        // This path bypasses Send, so the route and the player are filled in here. That has to
        // come before the registration, which is given the same message.
        App.AppGuideManager.SetIsRequstAward(true);
        (message.ReqCmd, message.ReqUid) = (route, Uid);
        // Registered before sending, so that even a quick answer finds the entry. A coin push for
        // another reason does not count: with payment 9, a push of type 10 gives false, and so
        // does an answer without PushDeskCoinUpdate.
        SocketRepeatMgr.Instance.RegisterRepeatRequest(
            message,
            SocketMsg.SocketCoinUpdate,
            SocketErrno.E_NOT_FOUND_AWARD,
            answer => answer.PushDeskCoinUpdate?.Type == payment
        );
        App.ConnManager.SendPbMsg(message, GameSocketType.Game);
    }

    /// <summary>
    /// Uses the body of ReqSystemPaid with no ids in it, and a plain Send, so this method registers
    /// no repeat.
    /// </summary>
    public static void ReqSharePaidApp() => Send("stage.player.union_share_paid_app", new() { ReqStageSystemPaid = new() });

    /// <summary>Sends a request that moves money, see <see cref="MoneyRequests"/>.</summary>
    static void Claim(string answer, string route, PbMessage message, Action? reload = null) =>
        MoneyRequests.SendBySocket(answer, message.Clone(), () => Send(route, message), reload);

    /// <summary>
    /// No reload is passed, unlike the claims below that change the item list.
    /// </summary>
    public static void Get_MatchTaskReward(int taskId) =>
        Claim(
            SocketMsg.Res_AppTask2_GetAward,
            "stage.player.get_apptask2_awards",
            new()
            {
                ReqAppTask2GetAward = new() { Uid = Uid, Tid = taskId },
            }
        );

    /// <summary>
    /// PullData is handed over as the reload and is not called here. The log line after it tells
    /// that the claim was made, not that it was granted.
    /// </summary>
    public static void ReqOnlineActivityGetAward(int tid)
    {
        Claim(
            SocketMsg.ResOnlineActivityGetAward,
            "stage.player.get_online_activity_awards",
            new()
            {
                ReqOnlineActivityGetAward = new()
                {
                    Uid = Uid,
                    Tid = tid,
                    More = 1,
                },
            },
            TimedOnlineRewardMgr.Instance.PullData
        );
        Log.Debug($"TimedOnlineRewardMgr data Req_OnlineActivity_GetAward {tid}");
    }

    public static void ReqOnlineData()
    {
        // The message has no body, so the route alone says what is wanted.
        Send("stage.player.get_online_activity_data", new());
        Log.Debug("TimedOnlineRewardMgr data getonlinedata ");
    }

    public static void CarnivalTaskInfo() => Send("stage.player.festival_gameinfo", new());

    // ---- items ----

    public static void ReqMoreItems() => Send("stage.player.get_more_items", new() { ReqMoreItems = new() });

    /// <summary>
    /// Without a login the session is sent as an empty text instead of failing here. ReqMoreItems
    /// goes along as the reload, because an exchange changes the items that it fetches.
    /// </summary>
    public static void ReqExchangeMoreItems(int id, int itemId, int count) =>
        Claim(
            SocketMsg.ResExchangeMoreItem,
            "stage.player.exchange_more_item",
            new()
            {
                ReqExchangeMoreItem = new()
                {
                    Id = id,
                    ItemId = itemId,
                    Count = count,
                    Session = Login?.session ?? "",
                },
            },
            ReqMoreItems
        );

    /// <summary>
    /// The item is named by id and itemId, the round by battleId and roundId. Using an item changes
    /// the stock, hence the same reload as for an exchange.
    /// </summary>
    public static void ReqUseNoLoseOrDouble(int battleId, int roundId, int id, int itemId, int count) =>
        Claim(
            SocketMsg.ResStageUseItemCard,
            "stage.player.use_item_card",
            new()
            {
                ReqStageUseItemCard = new()
                {
                    BattleId = battleId,
                    RoundId = roundId,
                    Id = id,
                    ItemId = itemId,
                    Count = count,
                },
            },
            ReqMoreItems
        );

    public static void FireSupplyCoin() =>
        Claim(SocketMsg.ResFireSupplyCoin, "stage.player.fire_supply_coin", new() { ReqFireSupplyCoin = new() });
}

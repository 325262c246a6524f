namespace Lumora.Client.Net;

/// <summary>Records of past rounds, rewards, items.</summary>
public static partial class MahjongSocketCmd
{
    /// <summary>Which kind of coin push pays a reward.</summary>
    const int PaidBySystem = 9,
        DoubledByShare = 10;

    // ---- records ----

    static bool IsOther(long uid) => uid != 0 && uid != Uid;

    public static void ReqRecordList(int start, int len, int days, int category, long uid)
    {
        var request = new Req_Stage_FriendRoomRecord
        {
            Offset = start,
            Count = len,
            Days = days,
            Category = category,
        };
        if (IsOther(uid))
            request.TargetUid = uid;
        Send(
            IsOther(uid) ? "stage.player.friend_room_record_ex" : "stage.player.friend_room_record_new",
            new() { ReqStageFriendRoomRecord = request }
        );
    }

    public static void ReqGoldRecordLiuShui(long battleId, long timeStamp, long uid)
    {
        // The field is only 32 bits wide.
        var request = new Req_Stage_GoldRoom_Record { BattleId = unchecked((int)battleId), TimeStamp = timeStamp };
        if (IsOther(uid))
            request.TargetUid = uid;
        Send("stage.player.Coin_record", new() { ReqStageGoldRoomRecord = request });
    }

    public static void LookHistoryRecordDetail(int battleId, IEnumerable<long> uids, int reqType) =>
        Send(
            "stage.player.friend_room_record_splite",
            new()
            {
                ReqStageFriendRoomRecordSplit = new()
                {
                    BattleId = battleId,
                    Uids = { uids },
                    ReqType = reqType,
                },
            }
        );

    public static void PullReplay(long playCode, long battleId)
    {
        if (Uid > 0)
            Send(
                "stage.player.replay",
                new()
                {
                    ReqStageFriendRoomReplay = new() { PlayCode = playCode, BattleId = battleId },
                }
            );
    }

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
        App.AppGuideManager.SetIsRequstAward(true);
        (message.ReqCmd, message.ReqUid) = (route, Uid);
        SocketRepeatMgr.Instance.RegisterRepeatRequest(
            message,
            SocketMsg.SocketCoinUpdate,
            SocketErrno.E_NOT_FOUND_AWARD,
            answer => answer.PushDeskCoinUpdate?.Type == payment
        );
        App.ConnManager.SendPbMsg(message, GameSocketType.Game);
    }

    public static void ReqSharePaidApp() => Send("stage.player.union_share_paid_app", new() { ReqStageSystemPaid = new() });

    /// <summary>Sends a request that moves money, see <see cref="MoneyRequests"/>.</summary>
    static void Claim(string answer, string route, PbMessage message, Action? reload = null) =>
        MoneyRequests.SendBySocket(answer, message.Clone(), () => Send(route, message), reload);

    public static void Get_MatchTaskReward(int taskId) =>
        Claim(
            SocketMsg.Res_AppTask2_GetAward,
            "stage.player.get_apptask2_awards",
            new()
            {
                ReqAppTask2GetAward = new() { Uid = Uid, Tid = taskId },
            }
        );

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
        Send("stage.player.get_online_activity_data", new());
        Log.Debug("TimedOnlineRewardMgr data getonlinedata ");
    }

    public static void CarnivalTaskInfo() => Send("stage.player.festival_gameinfo", new());

    // ---- items ----

    public static void ReqMoreItems() => Send("stage.player.get_more_items", new() { ReqMoreItems = new() });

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

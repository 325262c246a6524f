/*
 * Builds the requests for record lists, coin records, details and replays, and hands them to the
 * shared Send with their route. The list and the coin record can concern another player: IsOther
 * decides whether TargetUid is filled in, and for the list also which route is taken.
 */
namespace Lumora.Client.Net;

/// <summary>Requests for the records of past rounds.</summary>
public static partial class MahjongSocketCmd
{
    /// <summary>
    /// Zero stands for no particular player. With an own Uid of 7, both 0 and 7 give false, and 8
    /// gives true.
    /// </summary>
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
        // Left unset for the player's own records. The route below rests on the same test, so the
        // field and the "_ex" route go together.
        if (IsOther(uid))
            request.TargetUid = uid;
        Send(
            IsOther(uid) ? "stage.player.friend_room_record_ex" : "stage.player.friend_room_record_new",
            new() { ReqStageFriendRoomRecord = request }
        );
    }

    /// <summary>
    /// The cast keeps the low 32 bits and does not throw: 4294967301 is sent as 5.
    /// </summary>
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
        // Without a positive Uid the call ends silently, and no replay will arrive.
        if (Uid > 0)
            Send(
                "stage.player.replay",
                new()
                {
                    ReqStageFriendRoomReplay = new() { PlayCode = playCode, BattleId = battleId },
                }
            );
    }
}

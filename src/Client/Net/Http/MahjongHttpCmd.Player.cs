/*
 * Asks for profiles, scores, match records and places, and changes a few settings of the player.
 * Most methods pass an event name and fields to Ask and return at once. GetFriendScoreInfo
 * differs: its answer goes straight to a callback in RoleInfoManager. Where both "uid" and another
 * id are sent, "uid" is the signed-in player and the other is the player asked about.
 */
namespace Lumora.Client.Net;

/// <summary>Commands for the player's profile, match records and location.</summary>
public static partial class MahjongHttpCmd
{
    /// <summary>The server's number of these tables among the kinds of table.</summary>
    const int FriendRooms = 2;

    public static void GetMyInfo() => Ask(HttpMsg.HttpGetMyInfo, UrlData.HttpGetMyInfo);

    /// <summary>
    /// The ids must already be joined into one text; it is sent as given.
    /// </summary>
    public static void GetUserInfoList(string uids) => Ask(HttpMsg.HttpGetUserInfoList, UrlData.HttpGetUserInfoList, ("uids", uids));

    public static void SelectAvatar(int type, string index) =>
        SelectAvatarWindow.Portrait.Ask(("uid", Uid), ("htype", type), ("header", index));

    /// <summary>
    /// Uses the same address as GetFriendScoreInfo, but sends neither table kind nor category and
    /// raises an event.
    /// </summary>
    public static void GetScoreInfo(long scoreUid) => Ask(HttpMsg.SCOREINFO, UrlData.HTTP_SCORE_INFO, ("uid", Uid), ("scoreUid", scoreUid));

    /// <summary>A player's figures of all games in friend rooms. The answer raises no event.</summary>
    public static void GetFriendScoreInfo(long scoreUid) =>
        App.Http.Send(
            "",
            UrlData.HTTP_SCORE_INFO,
            Map([("uid", Uid), ("scoreUid", scoreUid), ("deskType", FriendRooms), ("category", 0)]),
            true,
            HttpPriority.Default,
            App.RoleInfoManager.UpdateFriendScoreInfo
        );

    public static void SeeMyRecord(int see) => RoleHistoryRecordComponent.Privacy.Ask(("uid", Uid), ("see", see));

    public static void GeytActivityId(int homeId) => Ask(HttpMsg.ACTIVITY_ID, UrlData.ACTIVITY_ID, ("uid", Uid), ("homeId", homeId));

    public static void GetGroupInfo(int id) => Ask(HttpMsg.GetGroupInfo, UrlData.GetGroupInfo, ("groupid", id));

    /// <summary>Stores a shared room's data on the server, which answers with their key.</summary>
    /// <param name="info">The data.</param>
    /// <param name="type">1 for a club's room; -1 is not sent.</param>
    public static void SaveCache(string info, int type)
    {
        // Only -1 leaves the key out; 0 is sent like any other type.
        if (type == -1)
            Ask(HttpMsg.SaveCache, UrlData.SaveCache, ("uid", Uid), ("info", info));
        else
            Ask(HttpMsg.SaveCache, UrlData.SaveCache, ("uid", Uid), ("info", info), ("type", type));
    }

    public static void GetUserItems() => Ask(HttpMsg.GET_USER_ITEMS, UrlData.GET_USER_ITEMS);

    // ---- records ----

    /// <param name="timeStart">In Unix seconds.</param>
    /// <param name="timeEnd">In Unix seconds.</param>
    /// <param name="uid">Whose records; 0 for the player's own.</param>
    public static void GetLongRecord(long timeStart, long timeEnd, long uid)
    {
        // Without "targetUid" the server answers for the player himself, so 0 must not be sent as
        // an id.
        if (uid == 0)
            Ask(HttpMsg.LONG_RECORD, UrlData.LONG_RECORD, ("timeStart", timeStart), ("timeEnd", timeEnd));
        else
            Ask(HttpMsg.LONG_RECORD, UrlData.LONG_RECORD, ("timeStart", timeStart), ("timeEnd", timeEnd), ("targetUid", uid));
    }

    public static void GetLongRecordDetail(long startTime, int homeId) =>
        Ask(HttpMsg.LONG_RECORD_DETAIL, UrlData.LONG_RECORD_DETAIL, ("startTime", startTime), ("homeId", homeId));

    public static void GetLongRecordReplay(long startTime, int homeId)
    {
        // Stored before the request goes out, so it is already in place when the answer comes. It
        // holds the start time of the latest replay asked for.
        RecordManager.Instance.recordTime = startTime;
        Ask(HttpMsg.LONG_RECORD_REPLAY, UrlData.LONG_RECORD_REPLAY, ("startTime", startTime), ("homeId", homeId));
    }

    public static void GetLongRecordReplayInfo() => Ask(HttpMsg.LONG_RECORD_UNLOCK_INFO, UrlData.LONG_RECORD_UNLOCK_INFO);

    public static void ReqTotalScore() => Ask(HttpMsg.REQ_TOTAL_SCORE_INFO, UrlData.HTTP_GET_TOTAL_SCORE_INFO);

    /// <summary>
    /// The caller supplies "expire" here, whereas UnlockLongRecordLockTotalScore works it out from
    /// the login data.
    /// </summary>
    public static void UnlockTotalScore(string date, float expire, long productId) =>
        AskAloud(
            HttpMsg.REQ_UNLOCK_TOTAL_SCORE_INFO,
            UrlData.HTTP_UNLOCK_TOTAL_SCORE_INFO,
            ("date", date),
            ("expire", expire),
            ("productId", productId)
        );

    /// <summary>
    /// A score_showtime of 2 is sent as 7200; if the login data or its "sw" part is missing, 0 is
    /// sent.
    /// </summary>
    [CalledByPatches]
    public static void UnlockLongRecordLockTotalScore(long productId, string date) =>
        Ask(
            HttpMsg.LONG_RECORD_TOTAL_SCORE,
            UrlData.LONG_RECORD_TOTAL_SCORE,
            ("productId", productId),
            ("expire", (PlayerInfoMgr.Instance.loginData?.sw?.score_showtime ?? 0) * 3600), // hours in seconds
            ("date", date)
        );

    /// <summary>
    /// The id is sent as "tid", not as "uid".
    /// </summary>
    public static void GoldHistoryRecord(long uid) => Ask(HttpMsg.HttpGoldHistoryRecord, UrlData.HttpGoldHistoryRecord, ("tid", uid));

    // ---- location ----

    [CalledByPatches]
    public static void GetCityFromSvr(float lat, float lon) =>
        Ask(HttpMsg.GET_CITY_FROM_SVR, UrlData.GET_CITY_FROM_SVR, ("lat", lat), ("lon", lon));

    /// <summary>
    /// Takes longitude first, while GetCityFromSvr takes latitude first. Both are floats, so the
    /// compiler won't notice swapped arguments.
    /// </summary>
    public static void ReqGeoLocation(float lon, float lat) =>
        Ask(HttpMsg.REQ_GEO_LOCATION, UrlData.HTTP_GET_GEO_LOCATION, ("lon", lon), ("lat", lat));
}

/*
 * Sends the carnival's commands, mostly by handing Ask an event name, an address and the fields to
 * send. The lookups of users all pass through AskUsers, which writes the list of ids in the form
 * the server needs; they differ in priority and in the event that brings the answer. Prizes and
 * exchanges go through the claim objects of CarnivalMgr and CarnivalWindow instead. Some commands
 * first test the login state and return without sending anything, so a caller can't count on an
 * answer.
 */
namespace Lumora.Client.Net;

/// <summary>Commands of the carnival and of the mini-program account.</summary>
public static partial class MahjongHttpCmd
{
    public static void GetCarnivalInfo() => Ask(HttpPriority.Game, HttpMsg.GetCarnivalInfo, UrlData.GetCarnivalInfo);

    public static void CarnivalSign(string code) => Ask(HttpMsg.CarnivalSign, UrlData.CarnivalSign, ("code", code));

    /// <summary>
    /// The receiver's details travel under the key "data"; CarnivalMgr.Prize, not this method,
    /// settles the event and the address.
    /// </summary>
    public static void CarnivalGetReward(string phone, string code, string receiverInfo) =>
        CarnivalMgr.Prize.Ask(("phone", phone), ("code", code), ("data", receiverInfo));

    public static void CarnivalRecord(int fid, int offset) =>
        Ask(HttpPriority.Click, HttpMsg.CarnivalRecord, UrlData.CarnivalRecord, ("fid", fid), ("fs", offset), ("client", "app"));

    /// <summary>A page of the player's own prizes, newest first.</summary>
    public static void CarnivalRewardHistory(int offset) =>
        Ask(HttpMsg.CarnivalRewardHistory, UrlData.CarnivalRewardHistory, ("fs", offset));

    /// <summary>
    /// The server expects the code as "sign_code" here, but as "code" in CarnivalSign.
    /// </summary>
    public static void CarnivalExchangeInfo(string code) =>
        Ask(HttpPriority.Game, HttpMsg.CarnivalExchangeInfo, UrlData.CarnivalExchangeInfo, ("sign_code", code));

    /// <summary>
    /// The ids 7 and 9 are sent as "[7,9]"; an empty sequence is still sent, as "[]".
    /// </summary>
    public static void CarnivalGetUserInfo(IEnumerable<long> uids) => AskUsers(HttpPriority.Click, HttpMsg.CarnivalGetUserInfo, uids);

    /// <param name="httpMsgName">The event that brings the answer.</param>
    [CalledByPatches]
    public static void CarnivalGetOneUserInfo(string httpMsgName, long uid) => AskUsers(HttpPriority.Default, httpMsgName, [uid]);

    /// <summary>
    /// Shares its address with CarnivalGetUserInfo; only the separate event lets listeners tell the
    /// two answers apart.
    /// </summary>
    public static void CarnivalCombineUserInfo(long uid) => AskUsers(HttpPriority.Click, HttpMsg.CarnivalCombineUserInfo, [uid]);

    /// <summary>The server needs the list's brackets and commas unescaped.</summary>
    static void AskUsers(HttpPriority priority, string msg, IEnumerable<long> uids) =>
        Ask(
            priority,
            msg,
            UrlData.CarnivalGetUserInfo,
            ("uids", $"[{string.Join(',', uids)}]"),
            (HttpManager.IgnoreEscapeLongDataStringKey, true)
        );

    /// <summary>
    /// The flag changes only the place in the queue: Click (1) goes before Default (0).
    /// </summary>
    public static void CarnivalDrawDone(bool byOpen)
    {
        if (SignedIn)
            Ask(byOpen ? HttpPriority.Click : HttpPriority.Default, HttpMsg.CarnivalDrawDone, UrlData.CarnivalDrawDone);
    }

    public static void CarnivalGetTaskInfo()
    {
        if (SignedIn)
            Ask(HttpMsg.CarnivalGetTaskInfo, UrlData.CarnivalGetTaskInfo);
    }

    public static void CarnivalCombine()
    {
        // login() sets this type before its request goes out, so it tells which login was last
        // tried, not which one succeeded.
        if (App.ConnManager.LastLoginType != LoginRequestType.Weixin)
            Ask(
                HttpPriority.Click,
                HttpMsg.CarnivalCombine,
                UrlData.CarnivalCombine,
                ("uid", Uid),
                ("wx", 0),
                ("channel", Android.GetChannel())
            );
    }

    public static void Get_mini_uid()
    {
        if (SignedIn)
            Ask(HttpMsg.GET_MINI_UID, UrlData.GET_MINI_UID, ("uid", Uid));
    }

    public static void Exchange_carning_reward(string code, int tuid, string deviceId)
    {
        if (SignedIn)
            CarnivalWindow.Exchange.Ask(("uid", Uid), ("code", code), ("deviceId", deviceId), ("type", "1"), ("tuid", tuid));
    }
}

/*
 * Holds requests in memory by route and player, and sends them again on each ReSend until an
 * answer, an error code or too many tries ends them. Registering sends nothing itself. Messages
 * and codes are checked against the signed-in player's entries only, so another player's stay
 * untouched.
 */
namespace Lumora.Client.Net;

/// <summary>Resends requests for one-time rewards after each login, until they are answered.</summary>
public sealed class SocketRepeatMgr : MonoSingleton<SocketRepeatMgr>
{
    public const int MaxRetryCount = 5;

    readonly Dictionary<(string Route, long Uid), SocketRepeatRequest> reqDic = [];

    public int Count => reqDic.Count;

    /// <summary>Keeps one request per player and route; a newer one replaces it.</summary>
    public void RegisterRepeatRequest(PbMessage reqMsg, string targetMsg, SocketErrno errorCode, SocketRepeatCompFuc? completeFuc)
    {
        var key = (reqMsg.ReqCmd, reqMsg.ReqUid);
        if (!reqDic.TryGetValue(key, out var request))
            reqDic[key] = request = new() { reqMsg = reqMsg };
        // A replaced request gets its full number of tries back.
        request.Reset();
        (request.reqMsg, request.targetMsg, request.errorCode, request.completeFuc) = (reqMsg, targetMsg, errorCode, completeFuc);
    }

    public void CheckHandleSocketMsg(string name, PbMessage message) =>
        RemoveWhere(request => request.targetMsg == name && (request.completeFuc == null || request.completeFuc(message)));

    /// <summary>
    /// A code names no request, so it ends each of the player's requests registered with it;
    /// E_DEFAULT ends none.
    /// </summary>
    public void CheckHandleError(SocketErrno code)
    {
        if (code != SocketErrno.E_DEFAULT)
            RemoveWhere(request => request.errorCode == code);
    }

    public void ReSend()
    {
        if (reqDic.Count == 0)
            return;
        Log.Debug($"SocketRepeatMgr ReSend {reqDic.Count}");
        // Checked before the increment: a request goes out six times, at retryTimes 0 to 5, and
        // the next call removes it.
        RemoveWhere(request => request.retryTimes > MaxRetryCount);
        foreach (var request in reqDic.Values.Where(IsOwn).ToArray())
        {
            request.retryTimes++;
            Log.Debug($"SocketRepeatMgr resend {request.reqMsg.ReqCmd} {request.retryTimes}");
            App.ConnManager.SendPbMsg(request.reqMsg, GameSocketType.Game);
        }
    }

    /// <summary>True for the current player's requests; another player's wait until that player signs in again.</summary>
    static bool IsOwn(SocketRepeatRequest request) => request.reqMsg.ReqUid == GameContext.Uid;

    void RemoveWhere(Predicate<SocketRepeatRequest> ended)
    {
        if (reqDic.Count == 0)
            return;
        // Over a copy, since the loop removes entries and a completeFuc might register new ones.
        foreach (var (key, request) in reqDic.ToArray())
            if (IsOwn(request) && ended(request))
                reqDic.Remove(key);
    }
}

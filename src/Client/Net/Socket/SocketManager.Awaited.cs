/*
 * Resends a request over the open connection until its answer arrives or its tries run out. Await
 * queues a request that has a known answer and keeps one polling routine going; arriving messages
 * take entries out, and the routine removes the listener once the queue is empty.
 */
using System.Collections;

namespace Lumora.Client.Net;

/// <summary>Sends some requests again while the connection stands, until their answers come. After a new login <see cref="SocketRepeatMgr"/> does.</summary>
public sealed partial class SocketManager
{
    const int MaxRetries = 6;
    const float RetryStep = 0.5f;

    readonly List<SocketRequst> needRetryRequst = [];
    Routine? retryCor;

    void Await(PbMessage message)
    {
        if (SocketMsg.GetResRepondMsg(message) is not { } answer)
            return;
        if (!App.MessageCenter.ContainsMsgListener(this))
            App.MessageCenter.AddMsgListenr(this, CheckClearRetryRequst);
        var awaited = new SocketRequst(message, answer);
        awaited.RefreshRetryTime(GameUtils.GetTimestamp());
        needRetryRequst.Add(awaited);
        if (retryCor is not { Done: false })
            retryCor = StartRoutine(CheckRetry());
    }

    /// <summary>
    /// One answer clears one entry, the oldest of that type: two equal requests need two answers.
    /// </summary>
    void CheckClearRetryRequst(string messageType)
    {
        if (needRetryRequst.Find(awaited => awaited.respondType == messageType) is { } answered)
            needRetryRequst.Remove(answered);
    }

    IEnumerator CheckRetry()
    {
        while (needRetryRequst.Count > 0)
        {
            yield return GetWaitForSeconds(RetryStep);
            var now = GameUtils.GetTimestamp();
            // Backwards, because SendAgain may remove the entry at i.
            for (var i = needRetryRequst.Count - 1; i >= 0; i--)
            {
                var awaited = needRetryRequst[i];
                // Nothing is resent while sending is impossible.
                if (!IsConnected())
                    awaited.RefreshRetryTime(now);
                else if (awaited.nextRetryTime < now)
                    SendAgain(awaited, now);
            }
        }
        App.MessageCenter.RemoveMsgListenr(this);
    }

    void SendAgain(SocketRequst awaited, long now)
    {
        // Five resends, after waits of at least 1, 2, 3, 4 and 5 seconds; the sixth time drops the
        // request.
        if (++awaited.failTimes >= MaxRetries)
        {
            needRetryRequst.Remove(awaited);
            return;
        }
        awaited.RefreshRetryTime(now);
        // Straight to the socket: Send would queue it again through Await.
        socket!.Send(ProtobufUtils.Serialize(awaited.msg));
    }
}

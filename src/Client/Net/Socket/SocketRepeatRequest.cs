namespace Lumora.Client.Net;

/// <summary>Tells whether a message is the answer that a request waits for.</summary>
public delegate bool SocketRepeatCompFuc(PbMessage answer);

/// <summary>A request that is sent again after each login until it is answered.</summary>
public sealed class SocketRepeatRequest
{
    public required PbMessage reqMsg;

    /// <summary>The event that brings the answer.</summary>
    public string targetMsg = "";

    /// <summary>Which of the messages behind that event is the answer; null when each is.</summary>
    public SocketRepeatCompFuc? completeFuc;

    /// <summary>The result code that also ends the resending.</summary>
    public SocketErrno errorCode;
    public int retryTimes;

    public void Reset() => retryTimes = 0;
}

namespace Lumora.Client.Economy;

/// <summary>
/// Requests that move money: a double click sends once, and the answer is handled even when its window has closed meanwhile.
/// </summary>
public sealed class SingleRequest
{
    /// <summary>Milliseconds without an answer after which the player may try again.</summary>
    const int Patience = 5000;

    readonly Dictionary<string, MessageDelegate> handlers = [];
    readonly Dictionary<string, long> sentAt = [];

    /// <summary>Does nothing while an earlier request with the same answer event is pending.</summary>
    public static void Send(string answerEvent, Action send, MessageDelegate onAnswer)
    {
        var requests = Stage.Current.Single<SingleRequest>();
        var now = PlayerInfoMgr.Instance.GetServerTime(true);
        if (requests.sentAt.TryGetValue(answerEvent, out var sent) && Math.Abs(now - sent) < Patience)
            return;
        if (!requests.handlers.ContainsKey(answerEvent))
            App.MessageCenter.AddListener(answerEvent, body => requests.Answer(answerEvent, body));
        (requests.handlers[answerEvent], requests.sentAt[answerEvent]) = (onAnswer, now);
        send();
    }

    void Answer(string answerEvent, object? body)
    {
        sentAt.Remove(answerEvent);
        handlers[answerEvent](body);
    }
}

namespace Lumora.Client.Net;

/// <summary>
/// Sends the requests that move money. A double click sends once. After the answer, and also when none comes, the balances are loaded
/// from the server: it may have paid although its answer was lost.
/// </summary>
public sealed class MoneyRequests
{
    /// <summary>Seconds after which a socket answer counts as lost, and between attempts to load the balances.</summary>
    const float Patience = 5;

    readonly HashSet<string> heard = [];
    readonly Dictionary<string, MessageDelegate> handlers = [];

    /// <summary>The answers under way, with what ends the wait for those that come over the socket.</summary>
    readonly Dictionary<string, Sequence?> awaited = [];
    bool willReload;

    public MoneyRequests() => App.MessageCenter.AddListener(HttpMsg.HttpError, OnHttpError);

    static MoneyRequests Current => Stage.Current.Single<MoneyRequests>();

    /// <summary>Sends an HTTP request, unless one with the same answer is on its way.</summary>
    /// <param name="answer">The event that brings the answer.</param>
    public static void Send(string answer, Action send) => Current.Send(answer, send, null);

    /// <summary>The same for the socket, which does not report a lost answer, nor which request was refused.</summary>
    public static void SendBySocket(string answer, Action send) => Current.Send(answer, send, Later(() => Current.OnLost(answer)));

    /// <summary>Has the next answer handled even if the window that asked has closed by then.</summary>
    public static void Handle(string answer, MessageDelegate handler) => Current.handlers[answer] = handler;

    /// <summary>Loads all balances from the server, and tries again until it has answered.</summary>
    public static void ReloadBalances() => Current.Reload();

    void Send(string answer, Action send, Sequence? limit)
    {
        if (!awaited.TryAdd(answer, limit))
        {
            limit?.Kill();
            return;
        }
        if (heard.Add(answer))
            App.MessageCenter.AddListener(answer, body => OnAnswer(answer, body));
        send();
    }

    void OnAnswer(string answer, object? body)
    {
        End(answer);
        if (handlers.Remove(answer, out var handler))
            handler(body);
    }

    void End(string answer)
    {
        if (awaited.Remove(answer, out var limit))
            limit?.Kill();
        Reload();
    }

    void OnLost(string answer)
    {
        End(answer);
        FeatureHooks.Current.RaiseAnswerLost(answer);
    }

    void Reload()
    {
        willReload = false;
        if (GameContext.Uid != 0)
            MahjongHttpCmd.GetMyInfo();
    }

    void OnHttpError(object? command)
    {
        if (command is string answer && awaited.ContainsKey(answer))
            OnLost(answer);
        else if (command is HttpMsg.HttpGetMyInfo && !willReload)
        {
            willReload = true;
            Later(Reload);
        }
    }

    static Sequence Later(Action action) => Stage.Current.Tweens.Sequence().AppendInterval(Patience).AppendCallback(action);
}

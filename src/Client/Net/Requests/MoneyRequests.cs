namespace Lumora.Client.Net;

/// <summary>
/// Sends the requests that move money, each kind one at a time: a double click sends once, and who asks for another is told to wait.
/// After the answer, and also when none comes, the balances are loaded from the server: it may have paid although its answer was lost.
/// Then follows what else the request changes.
/// </summary>
public sealed class MoneyRequests
{
    /// <summary>Seconds after which a socket answer counts as lost, and between attempts to load the balances.</summary>
    const float Patience = 5;

    /// <summary>The same request again within so many seconds is a double click.</summary>
    const float DoubleClick = 1.5f;

    readonly HashSet<string> heard = [];
    readonly Dictionary<string, MessageDelegate> handlers = [];

    /// <summary>The requests under way, by the event that brings the answer.</summary>
    readonly Dictionary<string, Request> awaited = [];

    /// <summary>Loads what else has changed, by the event that would have told it.</summary>
    readonly Dictionary<string, Action> stale = [];
    bool willReload;

    public MoneyRequests()
    {
        App.MessageCenter.AddListener(HttpMsg.HttpError, OnHttpError);
        App.MessageCenter.AddListener(HttpMsg.HttpGetMyInfo, OnBalances);
    }

    static MoneyRequests Current => Stage.Current.Single<MoneyRequests>();

    /// <summary>Sends an HTTP request, unless one with the same answer is on its way.</summary>
    /// <param name="answer">The event that brings the answer.</param>
    /// <param name="content">What is asked for; equal to that of a double click.</param>
    /// <param name="reload">Loads what the request changes besides the balances.</param>
    public static void Send(string answer, object content, Action send, Action? reload = null) =>
        Current.Send(answer, content, send, reload, null);

    /// <summary>The same for the socket, which does not report a lost answer, nor which request was refused.</summary>
    public static void SendBySocket(string answer, object content, Action send, Action? reload = null) =>
        Current.Send(answer, content, send, reload, Later(() => Current.End(answer)));

    /// <summary>
    /// Call before sending: the answer is then handled even if the window that asked has closed by then. One that is under way keeps its
    /// own handler.
    /// </summary>
    public static void Handle(string answer, MessageDelegate handler)
    {
        if (!Current.awaited.ContainsKey(answer))
            Current.handlers[answer] = handler;
    }

    /// <summary>Loads all balances from the server, and tries again until it has answered.</summary>
    public static void ReloadBalances() => Current.Reload();

    void Send(string answer, object content, Action send, Action? reload, Sequence? limit)
    {
        var now = Stage.Current.Clock.Time;
        if (awaited.TryGetValue(answer, out var open))
        {
            limit?.Kill();
            if (now - open.Time > DoubleClick || !content.Equals(open.Content))
                GameUtils.ToastTips("上一笔还在处理，请稍后再试");
            return;
        }
        awaited.Add(answer, new(content, now, reload, limit));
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
        if (awaited.Remove(answer, out var open))
        {
            open.Limit?.Kill();
            if (open.Reload != null)
                stale[answer] = open.Reload;
        }
        Reload();
    }

    /// <summary>The server answers again.</summary>
    void OnBalances(object? body)
    {
        Action[] reloads = [.. stale.Values];
        stale.Clear();
        foreach (var reload in reloads)
            reload();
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
            End(answer);
        else if (command is HttpMsg.HttpGetMyInfo && !willReload)
        {
            willReload = true;
            Later(Reload);
        }
    }

    /// <param name="Limit">Ends the wait for an answer that comes over the socket.</param>
    sealed record Request(object Content, double Time, Action? Reload, Sequence? Limit);

    static Sequence Later(Action action) => Stage.Current.Tweens.Sequence().AppendInterval(Patience).AppendCallback(action);
}

using System.Collections;
using System.Globalization;
using System.Text;
using HttpStatusCode = System.Net.HttpStatusCode;

namespace Lumora.Client.Net;

/// <summary>
/// The HTTP request queue: sends one GET at a time and raises its answer as an event named after the command.
/// A failure or time-out raises <see cref="HttpMsg.HttpError"/> with that name.
/// </summary>
public sealed class HttpManager : MonoSingleton<HttpManager>
{
    /// <summary>A request without an answer after so many seconds is given up, and told to the player.</summary>
    const float AnswerTimeOut = 5;

    /// <summary>The connection's own time-out, for requests that nobody watches any more.</summary>
    const float TransportTimeOut = 10;

    /// <summary>So many seconds after a click all requests are made for the player, also by the window that the click has opened.</summary>
    const float AfterClick = 0.5f;
    const int LargestAnswer = 32 * 1024 * 1024;
    const int MaxResends = 10;

    /// <summary>A request with this parameter is sent without URL encoding.</summary>
    public const string IgnoreEscapeLongDataStringKey = "IgnoreEscapeLongDataString";

    readonly List<RequstData> cacheRequst = [],
        needRetryRequst = [];
    bool isRequesting,
        isSendRetryReq;
    string requstingType = "";
    WebRequest? request;
    RequstData? answered;
    Routine? postRoutine,
        timeoutRoutine;

    /// <summary>Sorts the queue by priority; enabled by the first login.</summary>
    public bool usePriority;

    public string serverUrl { get; private set; } = "";

    /// <summary>Whether an answer is awaited that decides which windows greet the player.</summary>
    public bool AwaitsGreetings => isRequesting && HttpMsg.IsForGreeting(requstingType) || cacheRequst.Exists(data => data.isForGreeting);

    /// <summary>The number of the request whose answer is being raised. What has changed since that request is newer than the answer.</summary>
    public int AnsweredRequest => answered?.postId ?? int.MaxValue;

    protected override void OnCreate()
    {
        // Downloaded code may add another one, whose queue would send requests beside this one's.
        if (Stage.FindComponents<HttpManager>().Any(other => other != this))
            Object.Destroy();
    }

    public void initServer(string server) => serverUrl = server;

    public void Send(
        string type,
        string httpSubUrl,
        Dictionary<string, object?>? gameParams,
        bool isAddParams,
        HttpPriority priority = HttpPriority.Default,
        Action<string>? onFinished = null
    )
    {
        if (isAddParams)
        {
            gameParams ??= [];
            gameParams.TryAdd("uid", GameContext.Uid);
            gameParams.TryAdd("session", PlayerInfoMgr.Instance.loginData?.session);
            gameParams.TryAdd("game_platform", "1");
        }
        if (priority == HttpPriority.Default && IsForPlayer)
            priority = HttpPriority.Click;
        Enqueue(new(MessageOrder.Current.Next(), type, httpSubUrl, gameParams, priority, onFinished));
        if (usePriority)
            Sort(cacheRequst);
        CheckPost();
    }

    /// <summary>Base address of the thirty-day record server; a server address in the settings replaces it.</summary>
    public string GetRecordServer()
    {
        var settings = Stage.Single<ClientSettings>();
        if (App.GlobalData.env == EnvName.GameOuter)
            return RecordServerOf(settings.OuterTestHost);
        return settings.ServerAddress.Length > 0 ? settings.ServerAddress : RecordServerOf(settings.ProductionHost);
    }

    /// <summary>The records have a port of their own.</summary>
    static string RecordServerOf(string host) => $"https://{host}:7788/";

    // ---- the queue ----

    /// <summary>True just after a click, and while the answer to what the player has asked for leads to more requests.</summary>
    bool IsForPlayer =>
        answered?.priority == HttpPriority.Click || Stage.Clock.Time - Stage.Single<Engine.Ui.FlatWorld>().ClickedAt < AfterClick;

    /// <summary>A request that already waits is not queued again. It moves to the end, since it may ask what those before it change.</summary>
    void Enqueue(RequstData data)
    {
        if (cacheRequst.Find(data.AsksTheSameAs) is { } waiting)
        {
            cacheRequst.Remove(waiting);
            data = waiting.With(data);
        }
        cacheRequst.Add(data);
    }

    void CheckPost()
    {
        if (isRequesting)
            return;
        Stop();
        if (GetNextRequst() is not { } next)
            return;
        postRoutine = StartRoutine(Post(next));
        timeoutRoutine = StartRoutine(CheckTimeout(next));
    }

    /// <summary>Alternates between resends and pending requests. A resend stays on its list until it is answered.</summary>
    RequstData? GetNextRequst()
    {
        Sort(needRetryRequst);
        var again = isSendRetryReq && cacheRequst.Count > 0 ? null : needRetryRequst.FirstOrDefault();
        if (again != null)
        {
            isSendRetryReq = true;
            Log.Debug($"重新发送 {again.failTimes} postId {again.postId} type {again.type}");
        }
        if (cacheRequst.Count == 0)
            return again;
        var first = cacheRequst[0];
        if (again != null && again.priority >= first.priority)
            return again;
        isSendRetryReq = false;
        cacheRequst.RemoveAt(0);
        if (first.needRetry)
            needRetryRequst.Add(first);
        return first;
    }

    IEnumerator Post(RequstData data)
    {
        requstingType = data.type;
        var server = data.type is HttpMsg.LONG_RECORD or HttpMsg.LONG_RECORD_DETAIL or HttpMsg.LONG_RECORD_REPLAY
            ? GetRecordServer()
            : serverUrl;
        isRequesting = true;
        var sent = request = WebRequest
            .Get(server + data.httpSubUrl + "?" + SerializeSimpleForm(data.gameParams))
            .WithTimeOut(TransportTimeOut)
            .WithLimit(LargestAnswer)
            .Send();
        yield return sent;
        timeoutRoutine?.Stop();
        OnLoaderComplete(sent, data);
    }

    IEnumerator CheckTimeout(RequstData data)
    {
        yield return GetWaitForSeconds(AnswerTimeOut);
        GameUtils.ToastTips("当前网络不佳");
        if (needRetryRequst.Find(waiting => waiting.postId == data.postId) is { } waiting)
        {
            if (waiting.failTimes > MaxResends)
                needRetryRequst.Remove(waiting);
            else
                waiting.failTimes++;
        }
        // A late answer must not be dispatched.
        postRoutine?.Stop();
        request?.Abort();
        EndWait(data);
        OnHttpError(data, "no answer in time");
    }

    void OnLoaderComplete(WebRequest sent, RequstData data)
    {
        EndWait(data);
        needRetryRequst.RemoveAll(waiting => waiting.postId == data.postId);
        if (sent.Fault != WebFault.None)
        {
            // A server that cannot store says so over the socket.
            if (data.priority == HttpPriority.Click && sent.Status != (int)HttpStatusCode.InsufficientStorage)
                GameUtils.ToastTips("当前网络不佳");
            OnHttpError(data, sent.Error);
            return;
        }
        var text = sent.Text;
        answered = data;
        App.MessageCenter.Dispatch(data.type, text);
        try
        {
            data.onFinishedAction?.Invoke(text);
        }
        catch (Exception e)
        {
            Log.Error($"The answer to {data.type} could not be used: {e}");
        }
        answered = null;
        NextPost();
    }

    void OnHttpError(RequstData data, string error)
    {
        Log.Debug($"{data.type}: {error}");
        App.MessageCenter.Dispatch(HttpMsg.HttpError, data.type);
        NextPost();
    }

    /// <summary>What loads in the background while more is to come does not end the player's wait.</summary>
    void EndWait(RequstData data)
    {
        if (data.priority > HttpPriority.Default || cacheRequst.Count == 0)
            GameUtils.HideRequstMask();
    }

    void NextPost()
    {
        isRequesting = false;
        CheckPost();
    }

    void Stop()
    {
        postRoutine?.Stop();
        timeoutRoutine?.Stop();
        postRoutine = timeoutRoutine = null;
    }

    /// <summary>Stable sort: equal requests keep their order of arrival.</summary>
    static void Sort(List<RequstData> list)
    {
        if (list.Count < 2)
            return;
        RequstData[] sorted = [.. list.Order()];
        list.Clear();
        list.AddRange(sorted);
    }

    // ---- serialisation ----

    /// <summary>Each parameter as "&amp;key=value", the first one too.</summary>
    public static string SerializeSimpleForm(Dictionary<string, object?>? formFields)
    {
        if (formFields == null)
            return "";
        var plain = formFields.ContainsKey(IgnoreEscapeLongDataStringKey);
        var query = new StringBuilder();
        foreach (var (key, value) in formFields)
        {
            if (key.Length == 0)
                continue;
            var text = TextOf(value);
            query.Append('&').Append(Uri.EscapeDataString(key)).Append('=').Append(plain ? text : EscapeLongDataString(text));
        }
        return query.ToString();
    }

    /// <summary>The server expects plain decimals, so a very small or large float is written without an exponent.</summary>
    static string TextOf(object? value)
    {
        var text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        return value is float && decimal.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number.ToString(CultureInfo.InvariantCulture)
            : text;
    }

    /// <summary>Percent-encodes a text of any length.</summary>
    public static string EscapeLongDataString(string text) => Uri.EscapeDataString(text);

    /// <summary>Parses an answer into a record; null when it does not match.</summary>
    public static T? ConvertResData<T>(object? msg)
        where T : class => Json.Parse<T>(msg);
}

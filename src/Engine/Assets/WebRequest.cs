using System.Runtime.CompilerServices;
using System.Text;

namespace Lumora.Engine;

/// <summary>
/// An HTTP request: <c>WebRequest.Get(url).Send()</c>. It completes on the stage's thread at the start of a frame. Yield it in a
/// coroutine, await it, or add a callback with <see cref="Then"/>.
/// </summary>
public sealed class WebRequest : IOperation
{
    readonly Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
    readonly List<Action<WebRequest>> callbacks = [];
    readonly CancellationTokenSource cancelling = new();

    /// <summary>Guards the answer's headers, which come on another thread.</summary>
    readonly Lock gate = new();
    Dictionary<string, string> answerHeaders = new(StringComparer.OrdinalIgnoreCase);
    long received;

    WebRequest(string method, string url, byte[]? body)
    {
        Method = method;
        Url = url;
        Body = body;
    }

    public static WebRequest Get(string url) => new("GET", url, null);

    public static WebRequest Post(string url, byte[] body, string contentType = "application/octet-stream") =>
        new WebRequest("POST", url, body).With("Content-Type", contentType);

    public static WebRequest Post(string url, string body, string contentType = "application/json; charset=utf-8") =>
        Post(url, Encoding.UTF8.GetBytes(body), contentType);

    public string Method { get; }
    public string Url { get; }
    public byte[]? Body { get; }

    /// <summary>The timeout in seconds; 0 for none.</summary>
    public float TimeOut { get; set; }

    /// <summary>The maximum size of the answer in bytes; 0 for no limit.</summary>
    public int Limit { get; set; }

    internal IReadOnlyDictionary<string, string> Headers => headers;

    public bool Done { get; private set; }
    public WebFault Fault { get; private set; }

    /// <summary>The server's status, or 0 when none came.</summary>
    public int Status { get; private set; }

    /// <summary>What went wrong, for the log; empty when nothing did.</summary>
    public string Error { get; private set; } = "";

    public byte[] Data { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Data);

    /// <summary>Bytes so far; it grows while the request runs.</summary>
    public long ReceivedBytes => Interlocked.Read(ref received);

    public WebRequest With(string header, string value)
    {
        headers[header] = value;
        return this;
    }

    public WebRequest WithTimeOut(float seconds)
    {
        TimeOut = seconds;
        return this;
    }

    public WebRequest WithLimit(int bytes)
    {
        Limit = bytes;
        return this;
    }

    /// <summary>A header of the answer, such as "Content-Length", or null. It may be there before the data is.</summary>
    public string? Header(string name)
    {
        lock (gate)
            return answerHeaders.GetValueOrDefault(name);
    }

    public WebRequest Send()
    {
        Stage.Current.Single<Web>().Send(this, cancelling.Token);
        return this;
    }

    /// <summary>Calls back on the stage's thread; at once when it is done already.</summary>
    public WebRequest Then(Action<WebRequest> call)
    {
        if (Done)
            call(this);
        else
            callbacks.Add(call);
        return this;
    }

    public void Abort() => cancelling.Cancel();

    public TaskAwaiter<WebRequest> GetAwaiter()
    {
        var ended = new TaskCompletionSource<WebRequest>();
        Then(ended.SetResult);
        return ended.Task.GetAwaiter();
    }

    internal void Answered(Dictionary<string, string> with)
    {
        lock (gate)
            answerHeaders = with;
    }

    internal void Received(int bytes) => Interlocked.Add(ref received, bytes);

    /// <summary>Ends the request with its first answer. A later one, such as a timeout after all, changes nothing.</summary>
    internal void End(WebAnswer answer, Stage stage)
    {
        if (Done)
            return;
        Status = answer.Status;
        Data = answer.Data;
        Fault = answer.Fault;
        Error = answer.Error;
        if (answer.Headers != null)
            Answered(answer.Headers);
        Interlocked.Exchange(ref received, Data.Length);
        Done = true;
        foreach (var call in callbacks)
        {
            try
            {
                call(this);
            }
            catch (Exception e)
            {
                stage.Log.Error($"A callback of {Shown} failed: {e}");
            }
        }
    }

    /// <summary>The address without its parameters, which may hold secrets.</summary>
    internal string Shown => Url.Split('?')[0];
}

using System.Net;
using System.Net.WebSockets;

namespace Lumora.Engine;

/// <summary>
/// The stage's HTTP client. It follows no redirects. Tests can stub it: <c>stage.Single&lt;Web&gt;().Answer = …</c>.
/// </summary>
public sealed class Web : IDisposable
{
    readonly Stage stage = Stage.Current;
    readonly CancellationTokenSource ended = new();

    /// <summary>
    /// Known servers have a client of their own, so that nothing goes to them over a connection from before their key was known. It goes
    /// past proxies, which would see what is sent and may not reach a neighbour.
    /// </summary>
    readonly Lazy<HttpClient> toKnown,
        toOthers;

    public Web() =>
        (toKnown, toOthers) = (
            new(() => NewClient(new() { ConnectCallback = Known.Connect, UseProxy = false })),
            new(() => NewClient(new()))
        );

    /// <summary>The servers that are known by their key.</summary>
    public KnownServers Known { get; } = new();

    /// <summary>
    /// Hosts and ports that may be asked beside the known servers; null for all. A friend's game names the addresses of pictures and
    /// files, and could have its guest's computer ask his router.
    /// </summary>
    public IReadOnlyList<string>? Others { get; set; }

    /// <summary>A stub for tests; returning null sends the request on. The answer arrives with the next frame.</summary>
    public Func<WebRequest, WebAnswer?>? Answer { get; set; }

    /// <summary>An in-process server; when set, requests and sockets go to it.</summary>
    public IWebServer? Server { get; set; }

    /// <summary>The number of requests, bundle reads and image decodes in progress. A driver that fast-forwards the clock waits for them.</summary>
    public int Pending { get; internal set; }

    /// <summary>
    /// Resolves a host name in the background, since DNS can take seconds. The result comes in a later frame and is null for an unknown
    /// name. With an in-process <see cref="Server"/> the result is always null.
    /// </summary>
    public void Resolve(string host, Action<IPAddress?> found)
    {
        if (Server != null)
        {
            stage.Post(() => found(null));
            return;
        }
        // Without the token a look-up that hangs would keep the whole stage in memory.
        Dns.GetHostAddressesAsync(host)
            .ContinueWith(
                look => stage.Post(() => found(look.IsCompletedSuccessfully ? look.Result.FirstOrDefault() : null)),
                ended.Token,
                TaskContinuationOptions.None,
                TaskScheduler.Default
            );
    }

    public void Dispose()
    {
        ended.Cancel();
        foreach (var client in (Lazy<HttpClient>[])[toKnown, toOthers])
            if (client.IsValueCreated)
                client.Value.Dispose();
    }

    /// <summary>Connects a socket as the requests are connected.</summary>
    internal Task Connect(ClientWebSocket socket, Uri address, CancellationToken end) =>
        socket.ConnectAsync(address, ClientFor(address), end);

    /// <inheritdoc cref="KnownServers.AskForKey"/>
    /// <param name="patience">In seconds.</param>
    public async Task<string?> KeyOf(Uri server, float patience)
    {
        Pending++;
        try
        {
            return await KnownServers.AskForKey(server, TimeSpan.FromSeconds(patience));
        }
        finally
        {
            Pending--;
        }
    }

    static HttpClient NewClient(SocketsHttpHandler handler)
    {
        handler.AllowAutoRedirect = false;
        handler.AutomaticDecompression = DecompressionMethods.GZip | DecompressionMethods.Deflate;
        handler.UseCookies = false;
        handler.PooledConnectionLifetime = TimeSpan.FromMinutes(5);
        return new(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }

    HttpClient ClientFor(Uri address) =>
        Known.Has(address) ? toKnown.Value
        : Others?.Contains(address.Authority) != false ? toOthers.Value
        : throw new HttpRequestException("this server may not be asked here");

    internal void Send(WebRequest request, CancellationToken aborted)
    {
        if (Answer?.Invoke(request) is { } made)
            stage.Post(() => request.End(made, stage));
        else if (Server != null && Server.Ask(request, answer => stage.Post(() => request.End(answer, stage))))
            WatchTime(request, aborted);
        else
        {
            Pending++;
            Task.Run(
                async () =>
                {
                    var answer = await Fetch(request, aborted).ConfigureAwait(false);
                    stage.Post(() =>
                    {
                        Pending--;
                        request.End(answer, stage);
                    });
                },
                CancellationToken.None
            );
        }
    }

    /// <summary>Times out an in-process request on the stage's clock, which that server also follows.</summary>
    void WatchTime(WebRequest request, CancellationToken aborted)
    {
        aborted.Register(() => stage.Post(() => request.End(WebAnswer.Aborted, stage)));
        if (request.TimeOut > 0)
            stage.Tweens.Sequence().AppendInterval(request.TimeOut).AppendCallback(() => request.End(WebAnswer.Late, stage));
    }

    async Task<WebAnswer> Fetch(WebRequest request, CancellationToken aborted)
    {
        using var late = request.TimeOut > 0 ? new CancellationTokenSource(TimeSpan.FromSeconds(request.TimeOut)) : new();
        using var either = CancellationTokenSource.CreateLinkedTokenSource(aborted, late.Token);
        try
        {
            if (!Uri.TryCreate(request.Url, UriKind.Absolute, out var url))
                return new(0, [], WebFault.Network, "no address");
            if (url.IsFile)
                return await FromOwnFolder(url, either.Token).ConfigureAwait(false);
            if (url.Scheme is not ("http" or "https"))
                return new(0, [], WebFault.Network, $"\"{url.Scheme}\" is no way to the web");
            using var message = Message(request, url);
            using var reply = await ClientFor(url)
                .SendAsync(message, HttpCompletionOption.ResponseHeadersRead, either.Token)
                .ConfigureAwait(false);
            request.Answered(HeadersOf(reply));
            var data = await Read(reply, request, either.Token).ConfigureAwait(false);
            return WebAnswer.Of(data, (int)reply.StatusCode) with { Headers = HeadersOf(reply) };
        }
        catch (OperationCanceledException) when (aborted.IsCancellationRequested)
        {
            return WebAnswer.Aborted;
        }
        catch (OperationCanceledException)
        {
            return WebAnswer.Late;
        }
        catch (Exception e)
            when (e is HttpRequestException or IOException or InvalidOperationException or FormatException or UnauthorizedAccessException)
        {
            return new(0, [], WebFault.Network, e.Message);
        }
    }

    static HttpRequestMessage Message(WebRequest request, Uri url)
    {
        var message = new HttpRequestMessage(new(request.Method), url);
        if (request.Body != null)
            message.Content = new ByteArrayContent(request.Body);
        foreach (var (name, value) in request.Headers)
        {
            if (name.Equals("Content-Type", StringComparison.OrdinalIgnoreCase) && message.Content != null)
                message.Content.Headers.TryAddWithoutValidation(name, value);
            else if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    static async Task<byte[]> Read(HttpResponseMessage reply, WebRequest request, CancellationToken end)
    {
        using var stream = await reply.Content.ReadAsStreamAsync(end).ConfigureAwait(false);
        using var all = new MemoryStream();
        var part = new byte[32 * 1024];
        for (int count; (count = await stream.ReadAsync(part, end).ConfigureAwait(false)) > 0; )
        {
            if (request.Limit > 0 && all.Length + count > request.Limit)
                throw new IOException("an answer without an end");
            all.Write(part, 0, count);
            request.Received(count);
        }
        return all.ToArray();
    }

    static Dictionary<string, string> HeadersOf(HttpResponseMessage reply)
    {
        var all = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in reply.Headers.Concat(reply.Content.Headers))
            all[name] = string.Join(", ", values);
        return all;
    }

    /// <summary>Serves a file URL from the game's data folder only, so that an untrusted URL cannot read the player's other files.</summary>
    async Task<WebAnswer> FromOwnFolder(Uri url, CancellationToken end)
    {
        var file = Path.GetFullPath(url.LocalPath);
        var own = Path.GetFullPath(stage.Host.DataFolder) + Path.DirectorySeparatorChar;
        if (!file.StartsWith(own, StringComparison.Ordinal) || !File.Exists(file))
            return WebAnswer.Of("", 404);
        return WebAnswer.Of(await File.ReadAllBytesAsync(file, end).ConfigureAwait(false));
    }
}

using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Lumora.TableServer.Gate;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.AspNetCore.WebSockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Lumora.TableServer.Web;

/// <summary>
/// One set of network ports: one for HTTP and one for each game server. The owner has a set of his own, friends another one with
/// limits. This is transport only; <see cref="GameServer"/> handles the requests.
/// </summary>
sealed class KestrelHost : IHttpApplication<HttpContext>, IAsyncDisposable
{
    const int LargestBody = 256 * 1024;
    const int PieceSize = 16 * 1024;

    /// <summary>
    /// So many connections from elsewhere at a time. When somebody takes all addresses of a home network, its 254, there are still enough
    /// for a player to come in by: one for his socket, and some for what he loads.
    /// </summary>
    internal const int MostConnections = 3000;

    /// <summary>So much is read from a client before the server has got to it.</summary>
    const int MostRead = 64 * 1024;

    readonly GameServer server;
    readonly Inbox inbox;
    readonly Entrance entrance;
    readonly KestrelHost? own;
    readonly OpenNetworks? networks;
    readonly Places? places;
    readonly AddressLimits? limits;
    readonly Greetings? greetings;
    readonly Encryption? encryption;
    readonly KestrelServer kestrel;
    readonly WebSocketMiddleware webSockets;
    readonly CancellationTokenSource stopping = new();
    readonly ConcurrentDictionary<ClientSocket, bool> clients = new();
    readonly List<(GameEndpoint Endpoint, ListenOptions Listen)> sockets = [];
    ListenOptions? web;
    RoomListener? rooms;

    KestrelHost(GameServer server, IPEndPoint first, Entrance entrance, KestrelHost? own, OpenNetworks? networks)
    {
        (this.server, this.entrance, this.own, this.networks, inbox) = (server, entrance, own, networks, new(server.Loop.Post));
        if (own != null)
        {
            (places, limits, greetings) = (new(MostConnections), new(), new());
            encryption = new(server.Key.Certificate(), limits, greetings);
        }
        var options = new KestrelServerOptions { AddServerHeader = false };
        options.Limits.KeepAliveTimeout = TimeSpan.FromSeconds(30);
        options.Limits.RequestHeadersTimeout = TimeSpan.FromSeconds(10);
        // A client that stops reading is disconnected.
        options.Limits.MinResponseDataRate = new(bytesPerSecond: 8 * 1024, gracePeriod: TimeSpan.FromSeconds(5));
        options.Limits.MaxRequestBodySize = LargestBody;
        options.Limits.MaxRequestLineSize = 32 * 1024;
        options.Limits.MaxRequestBufferSize = MostRead;
        var port = first.Port;
        options.Listen(first, listen => web = Limit(listen));
        foreach (var endpoint in server.Endpoints.All)
            options.Listen(first.Address, port == 0 ? 0 : ++port, listen => sockets.Add((endpoint, Limit(listen))));

        // No WebApplication: it is slow to start, and watches every folder below the working directory for its settings.
        var noLog = NullLoggerFactory.Instance;
        var transport = new SocketTransportOptions { MaxReadBufferSize = MostRead };
        kestrel = new(Options.Create(options), new SocketTransportFactory(Options.Create(transport), noLog), noLog);
        webSockets = new(Serve, Options.Create(new WebSocketOptions { KeepAliveInterval = TimeSpan.Zero }), noLog);
    }

    public Uri BaseAddress => PublicAddress.BaseOf($"{web!.IPEndPoint}");

    /// <summary>The port of HTTP.</summary>
    public int FirstPort => web!.IPEndPoint!.Port;

    /// <summary>The port of HTTP and those of the game servers, in the order of <see cref="Endpoints.All"/>.</summary>
    IEnumerable<int> Ports => [FirstPort, .. sockets.Select(socket => socket.Listen.IPEndPoint!.Port)];

    /// <summary>Opens the ports that only this computer reaches, for the owner.</summary>
    public static Task<KestrelHost> StartPrivate(GameServer server) =>
        Start(server, new(IPAddress.Loopback, 0), Entrance.Private, null, null);

    /// <summary>Opens ports for others.</summary>
    /// <param name="own">The owner's.</param>
    /// <param name="networks">Whom to let in.</param>
    public static Task<KestrelHost> StartOpen(
        GameServer server,
        IPEndPoint first,
        Entrance entrance,
        KestrelHost own,
        OpenNetworks networks
    ) => Start(server, first, entrance, own, networks);

    static async Task<KestrelHost> Start(GameServer server, IPEndPoint first, Entrance entrance, KestrelHost? own, OpenNetworks? networks)
    {
        var host = new KestrelHost(server, first, entrance, own, networks);
        try
        {
            await host.kestrel.StartAsync(host, CancellationToken.None);
        }
        catch (Exception fault) when (fault is IOException or SocketException)
        {
            await host.DisposeAsync();
            var reason = fault.InnerException is AddressInUseException ? "one of them is in use" : fault.Message;
            throw new IOException(
                $"Cannot serve on {first.Address}, ports {first.Port} to {first.Port + host.sockets.Count}: {reason}.",
                fault
            );
        }
        if (own == null)
            foreach (var (endpoint, listen) in host.sockets)
                endpoint.Address = $"ws://{listen.IPEndPoint}/";
        else
        {
            host.rooms = RoomListener.Start(server, host.limits!, networks!, host.web!.IPEndPoint!);
            server.Loop.Post(() => server.Tables.FriendSeated += host.greetings!.Know);
        }
        return host;
    }

    /// <summary>Closes connections that are not admitted or have no place. It encrypts the others.</summary>
    ListenOptions Limit(ListenOptions listen)
    {
        if (places != null)
            listen.Use(next =>
                async connection =>
                {
                    var peer = AddressOf(connection.RemoteEndPoint);
                    if (!networks!.Admits(peer, AddressOf(connection.LocalEndPoint)))
                        return;
                    using var place = places.Take(peer, connection.Abort);
                    if (place != null)
                        await encryption!.Serve(connection, peer, next);
                }
            );
        return listen;
    }

    static IPAddress AddressOf(EndPoint? peer) => (peer as IPEndPoint)?.Address ?? IPAddress.None;

    public async ValueTask DisposeAsync()
    {
        rooms?.Dispose();
        if (greetings != null)
            server.Loop.Post(() => server.Tables.FriendSeated -= greetings.Know);
        // Whoever still reads gets what waits for him, such as the result of a round that has just been played to its end.
        foreach (var client in clients.Keys)
            client.Close((int)WebSocketCloseStatus.EndpointUnavailable, "the server closes");
        using (var patience = new CancellationTokenSource(TimeSpan.FromSeconds(1)))
            await kestrel.StopAsync(patience.Token);
        await stopping.CancelAsync();
        kestrel.Dispose();
        limits?.Dispose();
        encryption?.Dispose();
        greetings?.Dispose();
        stopping.Dispose();
    }

    public HttpContext CreateContext(IFeatureCollection contextFeatures) => new DefaultHttpContext(contextFeatures);

    public Task ProcessRequestAsync(HttpContext context) => webSockets.Invoke(context);

    public void DisposeContext(HttpContext context, Exception? exception) { } // a context holds nothing to release

    Task Serve(HttpContext context)
    {
        // A page in the owner's browser could give a name of its own to this computer, and then read what the server answers.
        if (own == null && context.Request.Host.Host != BaseAddress.Host)
        {
            context.Response.StatusCode = StatusCodes.Status421MisdirectedRequest;
            return Task.CompletedTask;
        }
        if (sockets.Find(socket => socket.Listen.IPEndPoint!.Port == context.Connection.LocalPort).Endpoint is not { } endpoint)
            return Answer(context);
        if (context.WebSockets.IsWebSocketRequest)
            return Connect(context, endpoint);
        context.Response.StatusCode = StatusCodes.Status400BadRequest;
        return Task.CompletedTask;
    }

    async Task Answer(HttpContext context)
    {
        // The raw URL, because ASP.NET's decoding would alter characters that the client leaves unescaped.
        var target = context.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget;
        var request = new WebRequest(target)
        {
            Address = context.Connection.RemoteIpAddress!,
            Entrance = entrance,
            Limits = limits,
        };
        // Nothing else uses a body, and those of strangers could fill the memory.
        if (HttpMethods.IsPost(context.Request.Method) && (server.TestControls is not null || request["token"] == server.PaymentToken))
        {
            using var reader = new StreamReader(context.Request.Body);
            request.Body = await reader.ReadToEndAsync(context.RequestAborted);
        }
        if (request.Path is LoginPaths.First or LoginPaths.Again && !await MaySignIn(context))
            return;
        var done = new TaskCompletionSource<WebAnswer>(TaskCreationOptions.RunContinuationsAsynchronously);
        WebAnswer answer;
        try
        {
            // Even if the client has gone, so that he cannot ask again before.
            await inbox.Add(request.Address, () => server.Answer(request, done.SetResult));
            answer = await done.Task.WaitAsync(context.RequestAborted);
            answer = NamesFor(context)?.Name(answer) ?? answer;
        }
        catch (OperationCanceledException)
        {
            return;
        }
        context.Response.StatusCode = answer.Status;
        context.Response.ContentType = answer.ContentType;
        context.Response.ContentLength = answer.Parts.Sum(part => (long)part.Length);
        foreach (var part in answer.Parts)
            await InPieces(part, (piece, _) => context.Response.Body.WriteAsync(piece, context.RequestAborted));
    }

    async Task<bool> MaySignIn(HttpContext context)
    {
        if (limits == null || await limits.SignIn(context.Connection.RemoteIpAddress!, context.RequestAborted))
            return true;
        context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
        return false;
    }

    /// <summary>Writes in pieces: the web server copies what it is given, but takes no more while the client does not read.</summary>
    /// <param name="write">Gets each piece, and whether it is the last one.</param>
    public static async Task InPieces(ReadOnlyMemory<byte> content, Func<ReadOnlyMemory<byte>, bool, ValueTask> write)
    {
        for (; content.Length > PieceSize; content = content[PieceSize..])
            await write(content[..PieceSize], false);
        await write(content, true);
    }

    async Task Connect(HttpContext context, GameEndpoint endpoint)
    {
        if (server.RefusedUpgrade is { } status)
        {
            context.Response.StatusCode = status;
            return;
        }
        if (!await MaySignIn(context))
            return;
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        using var end = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, stopping.Token);
        var guest = context.Connection.RemoteIpAddress!;
        var client = new ClientSocket(server, inbox, guest, entrance, limits, NamesFor(context), socket, end);
        clients.TryAdd(client, true);
        try
        {
            await client.Run(endpoint);
        }
        finally
        {
            clients.TryRemove(client, out _);
        }
    }

    /// <summary>How the guest reaches this server: a router or a private network may lead here from another address and port.</summary>
    AskedAddress? NamesFor(HttpContext context)
    {
        if (own == null)
            return null;
        // As he has written it: Request.Host would turn the ASCII form of a name into its own letters.
        var asked = new HostString(context.Request.Headers.Host.ToString());
        var (host, port) = (asked.Host, asked.Port);
        var isPlain = Uri.CheckHostName(host) != UriHostNameType.Unknown && port != null;
        var name = isPlain ? host : $"{context.Connection.LocalIpAddress}";
        // Each port keeps its distance from the others on the way.
        var shift = isPlain ? port!.Value - context.Connection.LocalPort : 0;
        return new([.. own.Ports.Zip(Ports, (mine, theirs) => ($"{own.BaseAddress.Host}:{mine}", $"{name}:{theirs + shift}"))]);
    }
}

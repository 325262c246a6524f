using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Protocol;

namespace Lumora.Rounds;

/// <summary>A client of an open server, with a loopback address of its own.</summary>
sealed class Caller : IDisposable
{
    readonly Uri server;
    readonly HttpMessageInvoker wire;
    readonly HttpClient web;

    /// <param name="receiveBuffer">How many bytes the system takes for a client that does not read; null for as many as usual.</param>
    /// <param name="encrypts">As the game does when it visits a friend's.</param>
    public Caller(Uri server, string from, int? receiveBuffer = null, bool encrypts = false)
    {
        this.server = server;
        var handler = new SocketsHttpHandler
        {
            ConnectCallback = async (target, end) =>
            {
                var plain = await Open(target.DnsEndPoint, from, receiveBuffer, end);
                return encrypts ? await Encrypt(plain, end) : plain;
            },
        };
        wire = new(handler);
        web = new(handler) { Timeout = TimeSpan.FromSeconds(100) };
    }

    public static async Task<Stream> Open(EndPoint server, string from, int? receiveBuffer = null, CancellationToken end = default)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        socket.ReceiveBufferSize = receiveBuffer ?? socket.ReceiveBufferSize;
        socket.Bind(new IPEndPoint(IPAddress.Parse(from), 0));
        await socket.ConnectAsync(server, end);
        return new NetworkStream(socket, ownsSocket: true);
    }

    public static async Task<Stream> Encrypt(Stream plain, CancellationToken end = default)
    {
        var secure = new SslStream(plain);
        await secure.AuthenticateAsClientAsync(new() { RemoteCertificateValidationCallback = (_, _, _, _) => true }, end);
        return secure;
    }

    public async Task<JsonNode> Get(string pathAndQuery) => JsonNode.Parse(await web.GetStringAsync(new Uri(server, pathAndQuery)))!;

    public async Task<SignedIn> SignIn(string code) =>
        new((await Get(LoginOf(code)))["data"] ?? throw new InvalidOperationException("The login was refused."));

    public static string LoginOf(string code) => $"login/game-login?_t=22&code={code}";

    /// <summary>Opens a socket; with a login, as that player.</summary>
    public async Task<Line> Connect(SignedIn? player, int endpoint = 0)
    {
        var servers = (await Get("server/ios-info"))["data"]!["gameServers"]!;
        var socket = new ClientWebSocket();
        await socket.ConnectAsync(new((string)servers[endpoint]!["addr"]!), wire, CancellationToken.None);
        var line = new Line(socket);
        if (player is not null)
            await line.Send(
                new()
                {
                    ReqCmd = "gate.gate.login",
                    ApiGateLogin = new() { ValidInfo = player.SocketSecret, Uid = player.Uid },
                }
            );
        return line;
    }

    public void Dispose()
    {
        web.Dispose();
        wire.Dispose();
    }
}

/// <param name="Data">The login's answer.</param>
sealed record SignedIn(JsonNode Data)
{
    public long Uid => (long)Data["userInfo"]!["uid"]!;
    public string SocketSecret => (string)Data["socketSecret"]!;
    public string Query => $"uid={Uid}&session={Data["session"]}";
}

/// <summary>A game socket.</summary>
sealed class Line(ClientWebSocket socket) : IDisposable
{
    byte[] buffer = new byte[16 * 1024];

    public Task Send(PbMessage message) =>
        socket.SendAsync(message.ToByteArray(), WebSocketMessageType.Binary, true, CancellationToken.None);

    /// <summary>Sends a message that never ends.</summary>
    public Task SendHalf(byte[] part) => socket.SendAsync(part, WebSocketMessageType.Binary, false, CancellationToken.None);

    public async Task<PbMessage> Read()
    {
        var length = 0;
        while (true)
        {
            if (length == buffer.Length)
                Array.Resize(ref buffer, 2 * length);
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), CancellationToken.None);
            if (part.MessageType == WebSocketMessageType.Close)
                throw new WebSocketException("The server has closed the connection.");
            length += part.Count;
            if (part.EndOfMessage)
                return PbMessage.Parser.ParseFrom(buffer, 0, length);
        }
    }

    public async Task<T> Read<T>(Func<PbMessage, T?> part)
        where T : class
    {
        while (true)
            if (part(await Read()) is { } found)
                return found;
    }

    public void Dispose() => socket.Dispose();
}

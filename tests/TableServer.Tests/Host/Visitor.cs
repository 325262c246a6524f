using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>A minimal client: it logs in over the server's ports and talks to its socket.</summary>
/// <param name="wire">Opens the socket's connection; null for an ordinary one.</param>
sealed class Visitor(Uri address, string identity, HttpMessageInvoker? wire = null) : IAsyncDisposable
{
    static readonly HttpClient web = new();

    readonly ClientWebSocket socket = new();
    readonly byte[] buffer = new byte[64 * 1024];

    public JsonNode Login { get; private set; } = null!;
    public JsonNode Servers { get; private set; } = null!;
    public long Uid => (long)Login["userInfo"]!["uid"]!;
    public long Coins => (long)Login["userInfo"]!["coin"]!;

    public async Task<JsonNode> Get(string path, string query = "") =>
        JsonNode.Parse(await web.GetStringAsync(new Uri(address, $"{path}?{query}")))!;

    /// <summary>A path that only signed-in players may ask.</summary>
    public Task<JsonNode> GetOwn(string path, string query = "") =>
        Get(path, $"&uid={Uid}&session={Login["session"]}&game_platform=1{query}");

    public async Task SignIn(string path = "login/game-login", string? code = null)
    {
        Servers = (await Get("server/ios-info", "&clientVer=3.3.5&channelid=official"))["data"]!;
        var answer = await Get(path, $"&_t=22&code={Uri.EscapeDataString(code ?? identity)}&clientData={identity}&ds=1");
        Assert.Equal(0, (int)answer["code"]!);
        Login = answer["data"]!;
    }

    public async Task Connect(int server = 0)
    {
        await socket.ConnectAsync(new Uri((string)Servers["gameServers"]![server]!["addr"]!), wire, default);
        await Send(
            new PbMessage
            {
                ReqCmd = "gate.gate.login",
                ApiGateLogin = new()
                {
                    ValidInfo = (string)Login["socketSecret"]!,
                    Uid = Uid,
                    UserType = 1,
                },
            }
        );
        Assert.Equal(Uid, (await Next(message => message.ResGateLogin is not null)).ResGateLogin.Uid);
    }

    public Task Send(PbMessage message) => socket.SendAsync(message.ToByteArray(), WebSocketMessageType.Binary, true, default);

    /// <summary>The next message of this kind; others before it are passed over.</summary>
    public async Task<PbMessage> Next(Func<PbMessage, bool> wanted)
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(60));
        while (true)
        {
            var length = 0;
            ValueWebSocketReceiveResult part;
            do
            {
                part = await socket.ReceiveAsync(buffer.AsMemory(length), patience.Token);
                if (part.MessageType == WebSocketMessageType.Close)
                    throw new EndOfStreamException("The server closed the connection.");
                length += part.Count;
            } while (!part.EndOfMessage);
            var message = PbMessage.Parser.ParseFrom(buffer, 0, length);
            if (wanted(message))
                return message;
        }
    }

    public ValueTask DisposeAsync()
    {
        socket.Dispose();
        return ValueTask.CompletedTask;
    }
}

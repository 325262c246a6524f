using System.Text.Json.Nodes;
using Lumora.Rounds;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>A player who comes in over the server's ports. The test fails when he is refused or gets no answer.</summary>
sealed class Visitor(Uri address, string identity, int? receiveBuffer = null) : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    readonly Caller caller = new(address, "127.0.0.1", receiveBuffer);
    SignedIn player = null!;
    Line? line;

    public JsonNode Login => player.Data;
    public long Uid => player.Uid;
    public long Coins => (long)Login["userInfo"]!["coin"]!;

    /// <summary>Asks for a path that only signed-in players may ask for.</summary>
    public Task<JsonNode> Get(string path, string query) => caller.Get($"{path}?{player.Query}&game_platform=1{query}");

    public async Task SignIn(string path = "login/game-login", string? code = null)
    {
        var answer = await caller.Get($"{path}?&_t=22&code={Uri.EscapeDataString(code ?? identity)}&clientData={identity}&ds=1");
        Assert.Equal(0, (int)answer["code"]!);
        player = new(answer["data"]!);
    }

    public async Task Connect(int server = 0)
    {
        line = await caller.Connect(player, server);
        Assert.Equal(Uid, (await Next(message => message.ResGateLogin)).Uid);
    }

    public Task Send(PbMessage message) => line!.Send(message);

    /// <summary>The next message with this part; others before it are passed over.</summary>
    public Task<T> Next<T>(Func<PbMessage, T?> part)
        where T : class => line!.Read(part).WaitAsync(patience);

    public void Dispose()
    {
        line?.Dispose();
        caller.Dispose();
    }
}

/*
 * Runs the client against a server that listens on real ports: the login goes to its HTTP address
 * and the socket to the address in the server list. Until keeps the game's clock moving while real
 * time passes, because nothing else advances it.
 */
using Lumora.TableServer;

namespace Lumora.Client.Tests.Net;

/// <summary>Login and reconnection over real ports, in real time. Runs alone, since other tests would starve the thread pool.</summary>
[Collection("alone")]
public sealed class RealWireTests : IDisposable
{
    readonly Game game = new();
    readonly GameServer server = GameServer.Start(new() { Debug = true }).Result;

    public void Dispose()
    {
        game.Dispose();
        server.DisposeAsync().AsTask().Wait();
    }

    [Fact]
    public void A_player_signs_in_is_refused_and_comes_back()
    {
        // The server's tokens expire in real time.
        game.Host.System.Now = DateTimeOffset.UtcNow;
        EmptyScenes.Register(game.Stage);
        App.ConnManager.Init();
        ConfigCenter.Instance.Init();
        App.Http.initServer(server.BaseAddress.ToString());
        App.ConnManager.SetServerList([
            new()
            {
                serverStatus = 1,
                playerLimit = 10,
                addr = server.Endpoints.Normal[0].Address,
            },
        ]);
        MahjongHttpCmd.login(new() { type = LoginRequestType.Doz, code = "0123456789abcdef" });
        Until(() => App.ConnManager.GetIsLogined(GameSocketType.Game) && ConfigCenter.Instance.HasConfig(ConfigConst.HomeConfig));

        server.TestControls!.RefuseConnections(503);
        // The refusal is in force before the connection is closed; in the other order the first
        // attempt to reconnect could succeed.
        server.TestControls.Close(GameContext.Uid);
        // A second attempt in the log shows that the first one failed, so the last wait really
        // covers a recovery.
        Until(() => game.Lines.Any(line => line.Contains("Socket 重连次数:2")));
        server.TestControls.RefuseConnections(null);
        Until(() => App.ConnManager.GetIsLogined(GameSocketType.Game));
    }

    /// <summary>
    /// Each round sleeps 5 ms and advances the game by as much, so the client's timers run no
    /// faster than real time. After 60 seconds the test fails instead of hanging.
    /// </summary>
    void Until(Func<bool> reached)
    {
        var patience = System.Diagnostics.Stopwatch.StartNew();
        while (!reached())
        {
            Assert.True(patience.Elapsed.TotalSeconds < 60, "the server did not answer in time");
            Thread.Sleep(5);
            game.Advance(0.005f);
        }
    }
}

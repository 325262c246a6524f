/*
 * Runs a real server on a port with its accounts in a temporary folder, and reaches it over the
 * network through Visitor or HttpClient. This covers what the tests in memory leave out: accounts
 * that survive a restart, damaged files, file permissions and requests over HTTP. A test that
 * restarts the server disposes of the old one first and puts the new one in the shared field, so
 * that the cleanup stops the one still running.
 */
using System.Text.Json.Nodes;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed class LoginTests : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("players").FullName;
    /// <summary>
    /// Set by InitializeAsync, which xUnit awaits before it runs the test.
    /// </summary>
    GameServer server = null!;

    public async Task InitializeAsync() => server = await GameServer.Start(new ServerOptions { DataFolder = folder });

    public async Task DisposeAsync()
    {
        // The server has to stop before its folder goes, since it may still write there, and
        // Windows does not delete open files.
        await server.DisposeAsync();
        Directory.Delete(folder, true);
    }

    [Fact]
    public async Task A_new_player_logs_in_and_comes_back_to_the_same_account()
    {
        long first;
        using (var visitor = new Visitor(server.BaseAddress, "0123456789abcdef"))
        {
            await visitor.SignIn();
            Assert.True((bool)visitor.Login["isNew"]!);
            first = visitor.Uid;
            Assert.InRange(first, 178_360, 999_999);
            await visitor.Connect();
            await visitor.Send(
                new PbMessage
                {
                    ReqCmd = "gate.gate.tick",
                    ReqGateTick = new() { ReqClientTime = 77, UserType = 1 },
                }
            );
            // Next passes over messages for which the function returns null. The whole message is
            // returned here because the server's time stands beside the tick and not inside it.
            var tick = await visitor.Next(message => message.ResGateTick is null ? null : message);
            Assert.Equal(77, tick.ResGateTick.ReqClientTime);
            Assert.InRange(tick.ResServerTime, 1, long.MaxValue);
            await visitor.Send(
                new PbMessage
                {
                    ReqCmd = "stage.player.info",
                    ReqUid = visitor.Uid,
                    ResGroupId = 2,
                }
            );
            var info = await visitor.Next(message => message.PushStageGlobalInfo);
            Assert.Equal(visitor.Uid, info.PlayerInfo.Uid);
            // A player who sits in no room gets no information about one.
            Assert.Null(info.HomeInfo);
            // Changes the balance directly in the bank. The odd amount makes it certain that the
            // 28,766 coins read after the restart come from the stored account and not from a new
            // one.
            server.Bank.Settle(Currency.Coin, new Dictionary<long, long> { [visitor.Uid] = -1234 }, "test");
        }
        // The files of accounts may be readable and writable by their owner only. Windows has no
        // such modes, and GetUnixFileMode throws there.
        if (!OperatingSystem.IsWindows())
        {
            foreach (var file in Directory.GetFiles(folder))
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
        await server.DisposeAsync();
        server = await GameServer.Start(new ServerOptions { DataFolder = folder });
        using (var visitor = new Visitor(server.BaseAddress, "0123456789abcdef"))
        {
            await visitor.SignIn();
            Assert.False((bool)visitor.Login["isNew"]!, "Only the login that creates an account calls it new.");
            Assert.Equal(first, visitor.Uid);
            Assert.Equal(30_000 - 1234, visitor.Coins);
            // A stored session from an earlier login allows the short login.
            await visitor.SignIn("login/game-session-login", (string)visitor.Login["gameSession"]!);
            Assert.Equal(first, visitor.Uid);
        }
    }

    [Fact]
    public async Task A_damaged_file_of_accounts_is_put_aside_and_the_game_opens()
    {
        await server.DisposeAsync();
        var file = Path.Combine(folder, "players.db");
        File.WriteAllText(file, "no database at all");
        // The copy is spoilt too, so that the server can restore nothing and has to begin with an
        // empty set of accounts.
        File.WriteAllText(file + ".good", "nor is its copy");
        server = await GameServer.Start(new ServerOptions { DataFolder = folder });
        using var visitor = new Visitor(server.BaseAddress, "0123456789abcdef");
        await visitor.SignIn();
        Assert.True((bool)visitor.Login["isNew"]!);
        Assert.Equal(new Recovery(null), server.Recovery);
        // The unreadable file must be kept under another name with its content unchanged, so that
        // starting afresh destroys nothing.
        Assert.Equal("no database at all", File.ReadAllText(file + ".damaged"));
    }

    [Fact]
    public async Task The_cashier_reaches_its_ledger_over_the_port()
    {
        using var visitor = new Visitor(server.BaseAddress, "0123456789abcdef");
        await visitor.SignIn();
        using var cashier = new HttpClient();
        // The uid has to belong to an existing account, hence the sign-in before it. Code 0 shows
        // that the body and the token both arrive through the HTTP layer.
        using var order = new StringContent(
            $$$"""{"order":{"orderId":"order-0001","uid":{{{visitor.Uid}}},"price":6,"pType":"10_10001____"}}"""
        );
        var answer = await cashier.PostAsync(new Uri(server.BaseAddress, $"sandbox/pay/open?token={server.PaymentToken}"), order);
        Assert.Equal(0, (int)JsonNode.Parse(await answer.Content.ReadAsStringAsync())!["code"]!);
    }

    [Fact]
    public async Task Every_configuration_comes_in_one_answer()
    {
        using var visitor = new Visitor(server.BaseAddress, "0123456789abcdef");
        await visitor.SignIn();
        var answer = await visitor.Get("vmr/config/get", "&name=" + string.Join(',', Configurations.Names));
        // The number is written out on purpose of the comparison: a name left out of the list or
        // of the answer changes the count. Whoever adds a configuration has to raise it.
        Assert.Equal(24, answer["data"]!.AsObject().Count);
        Assert.All(answer["data"]!.AsObject(), entry => Assert.IsType<JsonArray>(entry.Value!["data"]));
    }
}

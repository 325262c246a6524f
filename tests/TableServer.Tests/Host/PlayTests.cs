using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed class PlayTests
{
    [Fact]
    public async Task A_player_finds_a_table_and_is_there_after_a_lost_connection()
    {
        await using var server = await GameServer.Start(new ServerOptions());
        using var first = new Visitor(server.BaseAddress, "0123456789abcdef");
        await first.SignIn();
        await first.Connect();
        await first.Send(
            new PbMessage
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 10101 },
            }
        );
        var room = (await first.Next(message => message.PushStageHomeGo)).HomeInfo;
        Assert.Equal(4, room.JoinPlayerMap.Count);
        Assert.All(room.JoinPlayerMap.Values, player => Assert.Contains("pictures/face-", player.AvtarUrl));
        first.Dispose();

        using var again = new Visitor(server.BaseAddress, "0123456789abcdef");
        await again.SignIn();
        Assert.Equal(room.HomeId, (int)again.Login["homeId"]!);
        await again.Connect();
        await again.Send(new PbMessage { ReqCmd = "stage.player.info" });
        Assert.Equal(room.HomeId, (await again.Next(message => message.PushStageGlobalInfo)).HomeInfo.HomeId);
        await again.Send(new PbMessage { ReqCmd = "stage.home.sync", ReqStageHomeSyncPlayerNum = new() });
        Assert.Equal(4, (await again.Next(message => message.PushStageTimerNotice)).DeskTypePlayerNumMap[1]);
    }

    /// <summary>A killed program restarts with whatever was on disk, so the balances there must be right at every moment.</summary>
    [Fact]
    public async Task Whatever_happens_to_the_program_the_coins_on_the_disk_are_right()
    {
        var folder = Directory.CreateTempSubdirectory("players");
        var loop = new ManualLoop();
        await using var server = await GameServer.Start(
            new ServerOptions
            {
                DataFolder = Path.Combine(folder.FullName, "live"),
                Loop = loop,
                Listen = false,
                Chance = new Random(3),
            }
        );
        var uid = server.Accounts.Enter("somebody", out _).Uid;
        server.Routes.Handle(
            new Absent(uid),
            new PbMessage
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 13501 },
            }
        );
        var seen = new HashSet<long>();
        for (var moment = 0; moment < 60; moment++)
        {
            loop.Advance(10_000);
            if (!seen.Add(server.Bank.Balance(uid, Currency.Coin)))
                continue;
            var copy = folder.CreateSubdirectory($"copy{moment}");
            foreach (var file in Directory.GetFiles(Path.Combine(folder.FullName, "live")))
                File.Copy(file, Path.Combine(copy.FullName, Path.GetFileName(file)));
            await using var restarted = await GameServer.Start(
                new ServerOptions
                {
                    DataFolder = copy.FullName,
                    Loop = new ManualLoop(),
                    Listen = false,
                }
            );
            var refund = server.Database.Number("SELECT sum(fee) FROM open_fees");
            Assert.Equal(server.Bank.Balance(uid, Currency.Coin) + refund, restarted.Bank.Balance(uid, Currency.Coin));
        }
        Assert.True(seen.Count > 2, "nobody won or lost anything");
        await server.DisposeAsync();
        folder.Delete(true);
    }

    sealed record Absent(long Uid) : IPlayerLink
    {
        public bool Online => false;

        public void Send(PbMessage message) { }
    }
}

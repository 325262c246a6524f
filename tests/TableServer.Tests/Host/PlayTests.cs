/*
 * Plays against a running server as one player who comes twice. The first visitor signs in, is
 * matched to a table and drops the connection. The second signs in with the same identity and must
 * be led back to that room, first by the login answer and then by what the socket pushes.
 */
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
        // Closed here, ahead of the using, so that the connection is lost before the same player
        // signs in again.
        first.Dispose();

        using var again = new Visitor(server.BaseAddress, "0123456789abcdef");
        await again.SignIn();
        // The login answer names the room even before the new socket is connected.
        Assert.Equal(room.HomeId, (int)again.Login["homeId"]!);
        await again.Connect();
        await again.Send(new PbMessage { ReqCmd = "stage.player.info" });
        Assert.Equal(room.HomeId, (await again.Next(message => message.PushStageGlobalInfo)).HomeInfo.HomeId);
        await again.Send(new PbMessage { ReqCmd = "stage.home.sync", ReqStageHomeSyncPlayerNum = new() });
        Assert.Equal(4, (await again.Next(message => message.PushStageTimerNotice)).DeskTypePlayerNumMap[1]);
    }
}

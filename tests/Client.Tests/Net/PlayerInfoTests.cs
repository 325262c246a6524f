/*
 * Checks where the client goes when the server reports the player's state after a sign-in. Tell
 * pushes that report through the test controls, and the tests then read from the recorded traffic
 * which room requests the client sent in reply.
 */
namespace Lumora.Client.Tests.Net;

public sealed class PlayerInfoTests : IDisposable
{
    readonly OnlineGame game = new();

    public PlayerInfoTests()
    {
        game.SignIn();
        game.GoToHall();
        game.Advance(1);
    }

    public void Dispose() => game.Dispose();

    /// <summary>What the server says after a sign-in.</summary>
    void Tell(int status, int room)
    {
        var info = new Push_Stage_GlobalInfo
        {
            PlayerInfo = new()
            {
                Uid = GameContext.Uid,
                Status = status,
                Area = "广东",
            },
        };
        // With room 0 the report carries no HomeInfo at all.
        if (room > 0)
            info.HomeInfo = new() { HomeId = room, HomeType = 2 };
        game.TestControls.Push(GameContext.Uid, new PbMessage { PushStageGlobalInfo = info });
        game.Advance(0.1f);
    }

    [Theory]
    [InlineData(5, 1)]
    [InlineData(7, 0)]
    public void A_player_with_a_room_goes_back_there_unless_it_was_left(int status, int reloads)
    {
        // Only messages with code 0 pass, so the refusal of the reload cannot reach the client and
        // move it to another scene.
        game.Road.Lets = message => message.ResCode == 0; // the server knows no such room
        var before = App.SceneController.GetCurScene();
        Tell(status, 123456);
        game.Advance(0.5f);
        Assert.Equal(reloads, game.Road.SentOn("stage.home.reload").Count());
        Assert.Same(before, App.SceneController.GetCurScene());
        Assert.Equal("广东", PlayerInfoMgr.Instance.loginData!.IPAddress);
    }

    [Fact]
    public void An_invitation_leads_to_its_room()
    {
        PlatformUtils.SetFriendRoomId(234567);
        Tell(1, 0);
        Assert.Equal(234567, game.Road.SentOn("stage.home.join").Single().What.ReqStageHomeJoin.HomeId);
        // The invitation is used up once it is followed, so a later report does not join the same
        // room again.
        Assert.Equal(-1, PlatformUtils.GetFriendRoomId());

        PlatformUtils.SetFriendRoomId(654321); // another server's
        Tell(1, 0);
        game.Until(() => game.Road.SentOn("stage.home.join").Count() == 2, "the room on the other server");
        // The join goes out only after the client has connected to the second normal server.
        Assert.Equal(game.Server.Endpoints.Normal[1].Address, game.Road.Tried[^1].What);
    }
}

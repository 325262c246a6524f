/*
 * Hands the client three kinds of room message whose home info has a category but no room number,
 * and checks after each that the hall is still the current scene.
 */
namespace Lumora.Client.Tests.Net;

/// <summary>Well-formed messages with impossible values.</summary>
public sealed class BadValueTests
{
    [Fact]
    public void A_room_without_a_number_opens_no_table()
    {
        using var game = new OnlineGame();
        game.EnterLobby();
        var room = new Bean_Home_HomeInfo { Category = 2 };
        PbMessage[] messages =
        [
            new() { ResStageHomeCreate = new() { HomeInfo = room } },
            new() { ResStageHomeJoin = new() { HomeInfo = room } },
            new() { ResHomeReload = new() { HomeInfo = room } },
        ];
        foreach (var message in messages)
        {
            App.SocketMessageHandler.Handle(message, GameSocketType.Game);
            // The wait lets a scene change that starts late show itself.
            game.Advance(2);
            Assert.Equal(SceneConst.Hall, App.SceneController.GetCurSceneKey());
        }
    }
}

/*
 * Follows a sign-in to its end in two ways: EnterLobby goes through the real start and login
 * screen, while SignIn sends the login request directly and waits for the gate.
 */
namespace Lumora.Client.Tests.Net;

public sealed class SignInTests : IDisposable
{
    readonly OnlineGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_whole_game_comes_to_the_lobby()
    {
        game.EnterLobby();
        game.Until(() => ConfigCenter.Instance.serverConfig.All(ConfigCenter.Instance.HasConfig), "the configurations");
        Assert.True(App.ConnManager.GetIsLogined(GameSocketType.Game));
    }

    [Fact]
    public void A_login_leads_to_the_gate_the_player_and_all_configurations()
    {
        game.SignIn();
        game.Until(() => ConfigCenter.Instance.serverConfig.All(ConfigCenter.Instance.HasConfig), "the configurations");
        Assert.True(GameContext.Uid >= 178359);
        // The list is exact, so any further route sent during sign-in breaks this test.
        Assert.Equal(["gate.gate.login", "gate.gate.tick", "stage.player.info", "stage.player.prayinfo"], game.Road.Routes);
        Assert.Equal(GameContext.Uid, game.Road.Sent[0].What.ApiGateLogin.Uid);
        Assert.Equal("3.3.5", game.Road.Sent[0].What.Version);
    }
}

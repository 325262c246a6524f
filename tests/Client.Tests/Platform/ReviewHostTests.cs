/*
 * Counts the server-list requests made while a game enters the lobby: three when the configured
 * review host is the server's own host, two when it is another address.
 */
namespace Lumora.Client.Tests.Platform;

public sealed class ReviewHostTests
{
    // The start and the login ask once each.
    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 2)]
    public void A_server_list_that_names_the_review_host_is_asked_for_once_more(bool named, int requests)
    {
        using var game = new OnlineGame();
        game.Stage.Single<ClientSettings>().ReviewHost = named ? game.Server.BaseAddress.Host : "127.0.0.9";
        game.EnterLobby();
        Assert.Equal(requests, game.Road.Asked.Count(asked => asked.What.Contains(UrlData.HttpServerInfo)));
    }
}

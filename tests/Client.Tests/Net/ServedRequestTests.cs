using System.Text.RegularExpressions;

namespace Lumora.Client.Tests.Net;

/// <summary>The local server has a handler for every HTTP path and socket route that the client can send.</summary>
public sealed class ServedRequestTests
{
    static readonly string source = string.Concat(
        Directory
            .EnumerateFiles(Path.Combine(Game.Assets, "..", "src", "Client"), "*.cs", SearchOption.AllDirectories)
            .Select(File.ReadAllText)
    );

    [Fact]
    public void Every_path_and_route_that_the_client_sends_is_served()
    {
        using var game = new OnlineGame();
        var paths = typeof(UrlData).GetFields().Select(field => (string)field.GetRawConstantValue()!).ToList();
        // The map service and the analytics have addresses of their own.
        paths.AddRange(Regex.Matches(source, """(?<="/)(ws|statistic)(/\w+)+""").Select(match => match.Value));
        // The gate answers the logins and the heartbeat itself, before the router; other tests cover those.
        var routes = Regex.Matches(source, """(?<=")(stage|home)\.\w+\.\w+(?=")""").Select(match => match.Value).ToList();
        Assert.Contains("stage.home.match", routes);

        Assert.Empty(
            paths
                .Where(path => !game.Server.Serves(path.TrimStart('/')))
                .Concat(routes.Where(route => !game.Server.Routes.Serves(route)))
                .ToList()
        );
    }
}

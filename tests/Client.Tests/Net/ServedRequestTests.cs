using System.Text.RegularExpressions;

namespace Lumora.Client.Tests.Net;

/// <summary>The local server has a handler for every HTTP path and socket route that the client can send.</summary>
public sealed class ServedRequestTests
{
    /// <summary>Requests that the client can build but never sends, each with the one name in the code that would send it.</summary>
    static readonly Dictionary<string, string> neverSent = new()
    {
        [UrlData.GetGroupInfo] = "Cmd.GetGroupInfo",
        [UrlData.APP_BOARD_AWARD] = "Cmd.AppBoardAward",
        [UrlData.GetCommonActivity] = "Cmd.GetCommonActivity",
        [UrlData.GetBlessInfo] = "Cmd.GetBlessInfo",
        [UrlData.TicketExchangeGold] = "Cmd.TicketExchangeGold",
        [UrlData.TicketExchangeBean] = "Cmd.TicketExchangeBean",
        [UrlData.COIN_FREE_EXCHANGE_BEAN] = "Cmd.CoinFreeExchangeBean",
        [UrlData.BUY_GPS_USE_TICKET] = "Cmd.BuyGpsUseTicket",
        [UrlData.CarnivalSign] = "Cmd.CarnivalSign",
        [UrlData.GET_CITY_FROM_SVR] = "Cmd.GetCityFromSvr",
        [UrlData.HTTP_REQ_UNLOCK_REPLAY] = "UrlData.HTTP_REQ_UNLOCK_REPLAY",
        ["home.player.apply_change_seat"] = "Cmd.ApplyChangeSeat",
        ["home.player.get_self_change_seat_info"] = "Cmd.GetChangeSeatInfo",
        ["home.player.manage_change_seat_apply"] = "Cmd.ManageChangeSeatApply",
    };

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
        // The gate answers its own two routes, login and heartbeat, before the router; no game could sign in without them.
        var routes = Regex.Matches(source, """(?<=")(stage|home)\.\w+\.\w+(?=")""").Select(match => match.Value).ToList();
        Assert.Contains("stage.home.match", routes);

        var unserved = paths.Where(path => !game.Server.Serves(path)).Concat(routes.Where(route => !game.Server.Routes.Serves(route)));
        var missing = unserved.Except(neverSent.Keys).ToList();
        Assert.True(missing.Count == 0, $"not served: {string.Join(", ", missing)}");
        Assert.All(neverSent.Values, sender => Assert.False(Regex.IsMatch(source, Regex.Escape(sender) + @"\b"), $"{sender} is used now"));
    }
}

/*
 * Pays for watched videos over two paths that count separately. The window path has a fixed limit
 * and amount and counts through DailyCounters. The lobby path takes its switch, limit and goods
 * from the login configuration and keeps its count in two account notes, the number and the time
 * of the last payment.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Coins for videos that a player watches in the lobby, or in the window of their own, some each day.</summary>
sealed class VideoRewards(AccountStore accounts, Configurations configurations, Cashier cashier, DailyCounters days) : IFeature
{
    const int TimesInWindow = 5;
    const long CoinsInWindow = 5000;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("login/award", PayInWindow);
        paths.On("vmr/game/video-reward", PayInLobby);
    }

    JsonNode PayInWindow(WebRequest request)
    {
        if (!days.Use(request.Player!, "videoWindow", TimesInWindow))
            return Paths.Refuse(DailyCounters.UsedUp);
        cashier.Give(request.Uid, Cashier.Coins, CoinsInWindow, "video");
        return Paths.Ok(new JsonObject { ["userInfo"] = UserInfo(request.Uid) });
    }

    JsonNode PayInLobby(WebRequest request)
    {
        var player = request.Player!;
        var rules = configurations.Login["sw"]!;
        var now = accounts.Now / 1000;
        // The note holds seconds, but LocalDay.Of takes milliseconds. A count from an earlier day
        // reads as 0, so nothing has to reset it at midnight.
        var seen = LocalDay.Of(player.Note("lastHomeVideoTime", 0L) * 1000) == days.Today ? player.Note("homeVideoNum", 0L) : 0;
        // The client repeats a request whose answer was late; that video has been paid.
        if (request["seen"] != "" && request.Number("seen") < seen)
            return Balances(player);
        // With a limit of 5, a count of 4 still pays and becomes 5; the next request is refused.
        if ((int)rules["homeVideoSwitch"]! != 1 || seen >= (int)rules["homeVideoDailyLimit"]!)
            return Paths.Refuse(DailyCounters.UsedUp);
        // Both notes belong together: beside a time from an earlier day, the new count would read
        // as 0.
        accounts.SetNote(player.Uid, "homeVideoNum", seen + 1);
        accounts.SetNote(player.Uid, "lastHomeVideoTime", now);
        foreach (var (goods, amount) in rules["homeVideoAward"]!.AsObject())
            cashier.Give(player.Uid, int.Parse(goods), (long)amount!, "video");
        return Balances(accounts.Find(player.Uid)!);
    }

    JsonObject Balances(Account player) =>
        Paths.Ok(new JsonObject { ["userBaseModel"] = UserInfo(player.Uid), ["profileModel"] = Answers.ProfileInfo(player) });

    JsonObject UserInfo(long uid) => Answers.UserInfo(accounts.Find(uid)!, configurations);
}

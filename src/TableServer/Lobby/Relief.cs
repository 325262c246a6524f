using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Bankruptcy relief in coins or beans, and the daily free grants.</summary>
sealed class Relief(
    AccountStore accounts,
    Configurations configurations,
    Cashier cashier,
    Nobles nobles,
    DailyCounters days,
    RoomCatalogue rooms,
    LobbyRoutes lobby
) : IFeature
{
    const int NotPoorEnough = 2406,
        NothingLeft = 1;
    const string UsedUp = "今天的次数已经用完，明天再来吧";
    const int FreeTimes = 2,
        VideoTimes = 3,
        Revivals = 1,
        VideoWindowTimes = 5;
    const long FreeCoins = 3000,
        VideoCoins = 5000,
        FreeBeans = 3_000_000,
        VideoBeans = 5_000_000,
        RevivalCoins = 20_000,
        RevivalBeans = 20_000_000;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("login/get-relief-count", request => Paths.Ok(Counts(request.Player!)));
        paths.On("login/get-relief-award", request => Help(request, Cashier.Coins, "relief"));
        paths.On("vmr/relief/get-bean-relief-award", request => Help(request, Cashier.Beans, "beanRelief"));
        paths.On("vmr/relief/get-free-life-award", Revive);
        paths.On("login/award", request => Video(request, "videoWindow", VideoWindowTimes, VideoCoins));
        paths.On(
            "vmr/relief/info",
            request =>
                Paths.Ok(
                    new JsonObject
                    {
                        ["reliefConfig"] = new JsonObject { ["itemList"] = configurations["relief_item_config"].DeepClone() },
                        ["reliefInfo"] = PacksBought(request.Player!),
                        ["freeCoin"] = days.Count(request.Player!, "freeCoins"),
                        ["freeBean"] = days.Count(request.Player!, "freeBeans"),
                    }
                )
        );
        paths.On("vmr/relief/free-coin", request => Free(request, 7, Cashier.Coins, "freeCoins"));
        paths.On("vmr/relief/free-bean", request => Free(request, 8, Cashier.Beans, "freeBeans"));
        paths.On("vmr/game/video-reward", LobbyVideo);
    }

    /// <summary>Today's purchases of the daily packs, one decimal digit for each.</summary>
    JsonObject PacksBought(Account player)
    {
        var record = configurations["relief_item_config"]
            .Where(row => (int)row!["slotIndex"]! > 0)
            .Sum(row => Math.Min(9, days.Count(player, "pack" + row!["id"])) * (long)Math.Pow(10, (int)row["slotIndex"]! - 1));
        return new() { ["lastRechargeTime"] = record > 0 ? accounts.Now / 1000 : 0, ["rechargeRecordNew"] = record };
    }

    /// <summary>The player cannot enter any room of this currency.</summary>
    bool IsPoor(Account player, bool beans) =>
        (beans ? player.Bean : player.Coin)
        < rooms
            .CoinRooms.Where(room => room.Currency == (beans ? Currency.Bean : Currency.Coin) && room.MinCoins > 0)
            .Min(room => room.MinCoins);

    JsonObject Counts(Account player) =>
        new()
        {
            ["freeCount"] = days.Count(player, "relief0"),
            ["videoCount"] = days.Count(player, "relief1"),
            ["freeBeanCount"] = days.Count(player, "beanRelief0"),
            ["videoBeanCount"] = days.Count(player, "beanRelief1"),
            ["freeLifeCount"] = days.Count(player, "revival"),
            ["reliefInfo"] = new JsonObject
            {
                ["freeCount"] = FreeTimes,
                ["freeAwardType"] = Cashier.Coins,
                ["freeAwardNum"] = FreeCoins,
                ["videoCount"] = VideoTimes,
                ["videoAwardType"] = Cashier.Coins,
                ["videoAwardNum"] = VideoCoins,
                ["freeBeanCount"] = FreeTimes,
                ["freeBeanNum"] = FreeBeans,
                ["videoBeanCount"] = VideoTimes,
                ["videoBeanNum"] = VideoBeans,
                ["freeLifeCount"] = Revivals,
                ["freeLifeCoin"] = RevivalCoins,
                ["freeLifeBean"] = RevivalBeans,
            },
        };

    /// <summary>Grants relief, directly ("gettype" 0) or after a video (1), to a player who is too poor for every room.</summary>
    JsonNode Help(WebRequest request, int goods, string what)
    {
        var player = request.Player!;
        var beans = goods == Cashier.Beans;
        var video = request["gettype"] == "1";
        if (!IsPoor(player, beans))
            return Paths.Refuse(NotPoorEnough, "余额还够用，用完再来领取");
        var times = video ? VideoTimes : FreeTimes + nobles.Value(player, Privilege.ReliefTimes);
        if (!days.Use(player, what + (video ? 1 : 0), times))
            return Paths.Refuse(NothingLeft, UsedUp);
        var amount = (beans, video) switch
        {
            (false, false) => FreeCoins,
            (false, true) => VideoCoins,
            (true, false) => FreeBeans,
            _ => VideoBeans,
        };
        amount *= nobles.Value(player, Privilege.Relief);
        cashier.Give(player.Uid, goods, amount, "relief");
        // The client takes coins from the answer, beans only from the push.
        if (beans)
            lobby.TellBalance(player.Uid);
        var answer = new JsonObject { ["awardNum"] = amount, ["awardType"] = goods };
        if (!beans)
            answer["userInfo"] = UserInfo(player.Uid);
        return Paths.Ok(answer);
    }

    JsonNode Revive(WebRequest request)
    {
        var beans = request["gettype"] == "1";
        if (!IsPoor(request.Player!, beans))
            return Paths.Refuse(NotPoorEnough, "余额还够用，用完再来领取");
        if (!days.Use(request.Player!, "revival", Revivals))
            return Paths.Refuse(NothingLeft, UsedUp);
        var amount = (beans ? RevivalBeans : RevivalCoins) * nobles.Value(request.Player!, Privilege.Revival);
        cashier.Give(request.Uid, beans ? Cashier.Beans : Cashier.Coins, amount, "revival");
        lobby.TellBalance(request.Uid);
        return Paths.Ok(new JsonObject { ["awardNum"] = amount });
    }

    JsonNode Video(WebRequest request, string what, int times, long coins)
    {
        if (!days.Use(request.Player!, what, times))
            return Paths.Refuse(NothingLeft, UsedUp);
        cashier.Give(request.Uid, Cashier.Coins, coins, "video");
        return Paths.Ok(new JsonObject { ["userInfo"] = UserInfo(request.Uid) });
    }

    JsonNode Free(WebRequest request, int type, int goods, string what)
    {
        var offer = configurations["relief_item_config"].First(row => (int)row!["type"]! == type)!;
        if (!days.Use(request.Player!, what, (int)offer["appDailyLimit"]!))
            return Paths.Ok(new JsonObject { ["isGet"] = false, ["awardNum"] = 0 });
        var amount = (long)offer["awardNum"]! * nobles.Value(request.Player!, Privilege.FreeCoins);
        cashier.Give(request.Uid, goods, amount, "free every day");
        var answer = new JsonObject { ["isGet"] = true, ["awardNum"] = amount };
        // A bean balance in the answer marks the bean offer as taken.
        if (goods == Cashier.Beans)
            answer["bean"] = accounts.Balance(request.Uid, Currency.Bean);
        else
            answer["userInfo"] = UserInfo(request.Uid);
        return Paths.Ok(answer);
    }

    /// <summary>Grants coins for a lobby video.</summary>
    JsonNode LobbyVideo(WebRequest request)
    {
        var player = request.Player!;
        var rules = configurations.Login["sw"]!;
        var now = accounts.Now / 1000;
        var seen = LocalDay.Of(player.Note("lastHomeVideoTime", 0L) * 1000) == days.Today ? player.Note("homeVideoNum", 0L) : 0;
        // The client repeats a request whose answer was late; that video has been paid.
        if (request["seen"] != "" && request.Number("seen") < seen)
            return Balances(player);
        if ((int)rules["homeVideoSwitch"]! != 1 || seen >= (int)rules["homeVideoDailyLimit"]!)
            return Paths.Refuse(NothingLeft, UsedUp);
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

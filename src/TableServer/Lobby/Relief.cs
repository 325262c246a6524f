/*
 * Pays coins or beans to players whose balance is below the lowest entry minimum of the rooms that
 * have one in that currency. Help and Revive both check poverty first, then use up one of the
 * day's claims, and only then pay through the cashier and note the payment with the unfinished
 * rounds. A noble rank can raise the number of free claims and multiplies each amount. The daily
 * counters are what limits repeated requests, and Counts reports them to the client.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Help for players who are too poor for every room: coins or beans, some more for a video, and a revival.</summary>
sealed class Relief(
    AccountStore accounts,
    Configurations configurations,
    Cashier cashier,
    Nobles nobles,
    DailyCounters days,
    RoomCatalogue rooms,
    LobbyRoutes lobby,
    UnfinishedRounds unfinished
) : IFeature
{
    const int NotPoorEnough = 2406;
    const string RevivalCounter = "revival";
    /// <summary>
    /// Claims a day. Coins and beans have separate relief counters, so a player can get 2 free and
    /// 3 video claims in each; a noble rank adds to the free ones only.
    /// </summary>
    const int FreeTimes = 2,
        VideoTimes = 3,
        Revivals = 1;
    /// <summary>
    /// Base amounts, before the factor of the noble rank.
    /// </summary>
    const long FreeCoins = 3000,
        VideoCoins = 5000,
        FreeBeans = 3_000_000,
        VideoBeans = 5_000_000,
        RevivalCoins = 20_000,
        RevivalBeans = 20_000_000;

    /// <summary>
    /// Only the counts are open to guests; the three paths that pay are not.
    /// </summary>
    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("login/get-relief-count", request => Paths.Ok(Counts(request.Player!)), forGuests: true);
        paths.On("login/get-relief-award", request => Help(request, Cashier.Coins));
        paths.On("vmr/relief/get-bean-relief-award", request => Help(request, Cashier.Beans));
        paths.On("vmr/relief/get-free-life-award", Revive);
    }

    /// <summary>The player has too little for every room of this currency. The sure-win room, which takes everybody, does not count.</summary>
    bool IsPoor(Account player, bool beans) =>
        (beans ? player.Bean : player.Coin)
        < rooms
            .CoinRooms.Where(room => room.Currency == (beans ? Currency.Bean : Currency.Coin) && room.MinCoins > 0)
            .Min(room => room.MinCoins);

    static JsonObject RefuseSolvent() => Paths.Refuse(NotPoorEnough, "余额还够用，用完再来领取");

    /// <summary>The name under which the claims of a day are counted.</summary>
    static string Counter(int goods, bool video) => (goods == Cashier.Beans ? "beanRelief" : "relief") + (video ? 1 : 0);

    /// <summary>
    /// The outer numbers are the claims already used today, while "reliefInfo" holds the base
    /// limits and amounts without noble extras.
    /// </summary>
    JsonObject Counts(Account player) =>
        new()
        {
            ["freeCount"] = days.Count(player, Counter(Cashier.Coins, video: false)),
            ["videoCount"] = days.Count(player, Counter(Cashier.Coins, video: true)),
            ["freeBeanCount"] = days.Count(player, Counter(Cashier.Beans, video: false)),
            ["videoBeanCount"] = days.Count(player, Counter(Cashier.Beans, video: true)),
            ["freeLifeCount"] = days.Count(player, RevivalCounter),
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
    JsonNode Help(WebRequest request, int goods)
    {
        var player = request.Player!;
        var beans = goods == Cashier.Beans;
        var video = request["gettype"] == "1";
        // Comes before the claim is counted, so a refusal here costs the player none of the day's
        // claims.
        if (!IsPoor(player, beans))
            return RefuseSolvent();
        var times = video ? VideoTimes : FreeTimes + nobles.Value(player, Privilege.ReliefTimes);
        // Counts the claim as well as checking it: a coin video goes under "relief1", a free bean
        // claim under "beanRelief0".
        if (!days.Use(player, Counter(goods, video), times))
            return Paths.Refuse(DailyCounters.UsedUp);
        var amount = (beans, video) switch
        {
            (false, false) => FreeCoins,
            (false, true) => VideoCoins,
            (true, false) => FreeBeans,
            _ => VideoBeans,
        };
        // The privilege is a factor, not an addition: with a value of 2, 3000 free coins become
        // 6000, and 0 would pay nothing.
        amount *= nobles.Value(player, Privilege.Relief);
        cashier.Give(player.Uid, goods, amount, "relief");
        unfinished.NoteHelp(player.Uid, goods, amount, Counter(goods, video));
        // The client takes coins from the answer, beans only from the push.
        if (beans)
            lobby.TellBalance(player.Uid);
        var answer = new JsonObject { ["awardNum"] = amount, ["awardType"] = goods };
        // Built after the payment, so that it carries the new balance.
        if (!beans)
            answer["userInfo"] = Answers.UserInfo(accounts.Find(player.Uid)!, configurations);
        return Paths.Ok(answer);
    }

    /// <summary>Lets a bankrupt player go on, with coins ("gettype" 0) or beans (1).</summary>
    JsonNode Revive(WebRequest request)
    {
        // Here "gettype" picks the currency, whereas in Help it tells a video from a direct claim.
        var beans = request["gettype"] == "1";
        if (!IsPoor(request.Player!, beans))
            return RefuseSolvent();
        // One counter serves both currencies, so a revival with coins also uses up the day's
        // revival with beans.
        if (!days.Use(request.Player!, RevivalCounter, Revivals))
            return Paths.Refuse(DailyCounters.UsedUp);
        var amount = (beans ? RevivalBeans : RevivalCoins) * nobles.Value(request.Player!, Privilege.Revival);
        var goods = beans ? Cashier.Beans : Cashier.Coins;
        cashier.Give(request.Uid, goods, amount, "revival");
        unfinished.NoteHelp(request.Uid, goods, amount, RevivalCounter);
        // Needed for coins too, as this answer holds only the amount and no balance.
        lobby.TellBalance(request.Uid);
        return Paths.Ok(new JsonObject { ["awardNum"] = amount });
    }
}

using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// The sandbox's payment ledger. An order is paid only by the button of the payment window, which must send this run's
/// <see cref="Token"/>. Unpaid orders can time out; nothing else ever pays one.
/// </summary>
sealed partial class Orders(
    AccountStore accounts,
    Database database,
    Configurations configurations,
    Cashier cashier,
    Nobles nobles,
    DailyCounters days,
    LobbyRoutes lobby,
    Gateway gate,
    GiftPacks giftPacks,
    Bag bag,
    FirePower firePower
) : IFeature
{
    const int WrongToken = 13,
        WrongOrder = 1400,
        LimitReached = 1401;
    const long OpenFor = 15 * 60_000;

    /// <summary>The account note that counts the purchases of each product.</summary>
    const string BoughtNote = "bought";

    /// <summary>For tests of slow channels: how many more queries of an order answer "not yet".</summary>
    readonly Dictionary<string, long> unpaidQueries = [];

    /// <summary>Proves that a request comes from the cashier's window of this program.</summary>
    public string Token { get; } = Convert.ToHexStringLower(System.Security.Cryptography.RandomNumberGenerator.GetBytes(16));

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        // "IF NOT EXISTS" adopts files from before schema versions.
        database.Migrate(
            "payments",
            """
            CREATE TABLE IF NOT EXISTS orders (
                id TEXT PRIMARY KEY, uid INTEGER NOT NULL, kind INTEGER NOT NULL, product INTEGER NOT NULL, yuan INTEGER NOT NULL,
                grants TEXT NOT NULL, state TEXT NOT NULL, opened INTEGER NOT NULL);
            """,
            "CREATE INDEX orders_uid ON orders (uid)"
        );
        OnCashier("open", Open);
        OnCashier("settle", Settle);
        OnCashier("state", State);
        OnCashier("delivered", Delivered);
        paths.On("vmr/charge/prepay", Prepay);
        paths.On("payment/ios/charge-callback", VerifyReceipt);
        paths.On("vmr/doz/query", Query);
        paths.On(
            "vmr/ticket/info",
            request => Paths.Ok(new JsonObject { ["count"] = request.Player!.Notes[BoughtNote]?.DeepClone() ?? new JsonObject() }),
            forGuests: true
        );

        void OnCashier(string step, Func<string, JsonNode> answer) =>
            paths.OnAnybody("sandbox/pay/" + step, request => request["token"] == Token ? answer(request.Body) : Paths.Refuse(WrongToken));
    }

    public static int TimesBought(Account player, int product) =>
        (int?)player.Notes[BoughtNote]?[product.ToString(CultureInfo.InvariantCulture)] ?? 0;

    JsonNode Open(string body)
    {
        if (Parse(body)?["order"] is not JsonObject order || Text(order, "orderId") is not { Length: >= 8 and <= 64 } id)
            return Paths.Refuse(WrongOrder);
        if (accounts.Find(Whole(order, "uid")) is not { IsRobot: false } player || Find(id) is not null)
            return Paths.Refuse(WrongOrder);
        if (Offer(player, Text(order, "pType").Split('_')) is not { } offer || offer.Yuan != Whole(order, "price"))
            return Paths.Refuse(WrongOrder);
        if (offer.DailyLimit > 0 && days.Count(player, DailyGifts.PackCounter(offer.Product)) >= offer.DailyLimit)
            return Paths.Refuse(LimitReached);
        if (offer.Kind is PayKind.GiftPack or PayKind.OneYuanPack && (int?)giftPacks.Current(player)?["productId"] != offer.Product)
            return Paths.Refuse(LimitReached);
        // Bonuses and limits were checked just now, so an older open order could collect them a second time.
        database.Run("UPDATE orders SET state = 'cancelled' WHERE state = 'open' AND uid = $1 AND product = $2", player.Uid, offer.Product);
        database.Run(
            "INSERT INTO orders VALUES ($1, $2, $3, $4, $5, $6, 'open', $7)",
            id,
            player.Uid,
            offer.Kind,
            offer.Product,
            offer.Yuan,
            JsonSerializer.Serialize(offer.Grants),
            accounts.Now
        );
        return Paths.Ok(
            new JsonObject
            {
                ["grants"] = new JsonObject(
                    offer.Grants.Select(grant =>
                        KeyValuePair.Create(grant.Key.ToString(CultureInfo.InvariantCulture), (JsonNode?)grant.Value)
                    )
                ),
            }
        );
    }

    JsonNode Settle(string body)
    {
        var request = Parse(body);
        if (request is null || Find(Text(request, "orderId")) is not { } order)
            return Paths.Refuse(WrongOrder);
        if (order.State == "open")
        {
            var id = order.Id;
            var pays = Text(request, "act") == "pay";
            database.Run("UPDATE orders SET state = $2 WHERE id = $1", id, pays ? "paid" : "cancelled");
            if (pays)
                Book(order);
            if (Whole(request, "unpaidQueries") is > 0 and var count)
                accounts.AfterCommit(() => unpaidQueries[id] = count);
            order = Find(id)!;
        }
        return Paths.Ok(new JsonObject { ["state"] = order.State });
    }

    /// <summary>Reports an order's state, for a payment window whose settle request got no answer.</summary>
    JsonNode State(string body) =>
        Parse(body) is { } request && Find(Text(request, "orderId")) is { } order
            ? Paths.Ok(new JsonObject { ["state"] = order.State })
            : Paths.Refuse(WrongOrder);

    void Book(Order order)
    {
        foreach (var (goods, amount) in order.Grants)
            cashier.Give(order.Uid, goods, amount, "payment " + order.Id);
        var player = accounts.Find(order.Uid)!;
        var bought = player.Notes[BoughtNote]?.DeepClone().AsObject() ?? [];
        bought[order.Product.ToString(CultureInfo.InvariantCulture)] = TimesBought(player, order.Product) + 1;
        accounts.SetNote(order.Uid, BoughtNote, bought);
        accounts.SetNote(order.Uid, Account.RechargedNote, player.Recharged + order.Yuan);
        nobles.Paid(order.Uid, order.Yuan * 100);
        if (order.Kind == PayKind.RechargeAndExchange && Row("app_recharge_items", order.Product) is { } pack)
            cashier.GiveShields(order.Uid, Amount(pack, "ticket") - order.Grants[Cashier.Tickets]);
        if (order.Kind is PayKind.FreeCoinPack or PayKind.FreeGoldPack)
            days.Add(player, DailyGifts.PackCounter(order.Product));
        if (order.Kind == PayKind.FirePower)
            firePower.Begin(order.Uid, (long)Row("app_shop_config", order.Product)!["checkValue"]!);
    }

    /// <summary>The client acknowledges a payment. Totals are pushed only now, after it has added the purchase locally.</summary>
    JsonNode Delivered(string body)
    {
        var request = Parse(body);
        if (request is null || Find(Text(request, "orderId")) is not { IsPaid: true } order)
            return Paths.Refuse(WrongOrder);
        Deliver(order);
        return Paths.Ok(new JsonObject { ["state"] = "delivered" });
    }

    /// <summary>Pushes a paid order's result only once, because the client adds the diamonds that it is told of.</summary>
    void Deliver(Order order)
    {
        if (order.State != "paid")
            return;
        database.Run("UPDATE orders SET state = 'delivered' WHERE id = $1", order.Id);
        lobby.TellBalance(order.Uid);
        var link = gate.Find(order.Uid);
        link.Send(new PbMessage { SyncRechargeDone = new() { TotalRecharge = accounts.Find(order.Uid)!.Recharged } });
        if (order.Grants.TryGetValue(Cashier.Diamonds, out var diamonds))
            link.Send(Cashier.ItemPush(Cashier.Diamonds, diamonds));
        if (order.Grants.ContainsKey(Cashier.RoundCard))
            link.Send(Cashier.ItemPush(Cashier.RoundCard, accounts.Item(order.Uid, Cashier.RoundCard)));
        if (order.Grants.Keys.Any(goods => Cashier.CurrencyOf(goods) is null))
            bag.SendItems(link);
        if (order.Kind == PayKind.FirePower)
            firePower.Tell(link, PushFileRechargeReason.Recharge);
    }

    JsonNode Query(WebRequest request)
    {
        if (Find(request["orderid"]) is not { } order || order.Uid != request.Uid)
            return Paths.Refuse(WrongOrder);
        var delayed = unpaidQueries.Remove(order.Id, out var left);
        if (left > 1)
            unpaidQueries[order.Id] = left - 1;
        var data = Balances(request.Player!);
        data["status"] = !delayed && order.IsPaid ? 1 : 0;
        return Paths.Ok(data);
    }

    /// <summary>Describes a product of the shop for a payment app. It books nothing.</summary>
    JsonNode Prepay(WebRequest request) =>
        Offer(request.Player!, [$"{PayKind.Tickets}", request["productId"]]) is { } offer
            ? Paths.Ok(
                new JsonObject
                {
                    ["orderInfo"] = new JsonObject { ["productId"] = offer.Product, ["price"] = offer.Yuan },
                }
            )
            : Paths.Refuse(WrongOrder);

    /// <summary>In the sandbox a store's receipt is the id of an order that this ledger has as paid; a receipt alone grants nothing.</summary>
    JsonNode VerifyReceipt(WebRequest request)
    {
        if (Find(request["receipt"]) is not { IsPaid: true } order || order.Uid != request.Uid)
            return Paths.Refuse(WrongOrder);
        // The answer carries the diamonds as a total.
        Deliver(order with { Grants = order.Grants.Where(grant => grant.Key != Cashier.Diamonds).ToDictionary() });
        var data = Balances(request.Player!);
        // The state is the one from before: a receipt that is sent again brings nothing more.
        data["payret"] = new JsonArray(order.State == "paid" ? new JsonObject { ["productId"] = order.Product } : []);
        return Paths.Ok(data);
    }

    JsonObject Balances(Account player) =>
        new()
        {
            ["bean"] = player.Bean,
            ["userInfo"] = Answers.UserInfo(player, configurations),
            ["userBag"] = Answers.UserBag(player),
        };

    sealed record Order(string Id, long Uid, int Kind, int Product, int Yuan, Dictionary<int, long> Grants, string State)
    {
        /// <summary>Whether it is paid, also when the client has acknowledged that.</summary>
        public bool IsPaid => State is "paid" or "delivered";
    }

    Order? Find(string id)
    {
        database.Run(
            "UPDATE orders SET state = 'cancelled' WHERE state = 'open' AND opened NOT BETWEEN $1 AND $2",
            accounts.Now - OpenFor,
            accounts.Now
        );
        return database
            .All(
                "SELECT id, uid, kind, product, yuan, grants, state FROM orders WHERE id = $1",
                row => new Order(
                    row.GetString(0),
                    row.GetInt64(1),
                    row.GetInt32(2),
                    row.GetInt32(3),
                    row.GetInt32(4),
                    JsonSerializer.Deserialize<Dictionary<int, long>>(row.GetString(5))!,
                    row.GetString(6)
                ),
                id
            )
            .FirstOrDefault();
    }

    static JsonObject? Parse(string body)
    {
        try
        {
            return JsonNode.Parse(body) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static string Text(JsonObject source, string key) => source[key]?.ToString() ?? "";

    static long Whole(JsonObject source, string key) =>
        long.TryParse(Text(source, key), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : -1;

    static long Amount(JsonNode row, string key) => (long?)row[key] ?? 0;
}

/*
 * Sells coins, beans, tickets and round cards from the player's balances, and answers each
 * purchase with the new ones. Buy takes its price and goods from a row of shop_config, while
 * Exchange computes them from a ticket count at the fixed rates. FreeExchange only turns a scene
 * into arguments for Exchange. These paths and BuyRoundCards check the request first and then
 * leave the payment to cashier.Sell, where 0 means sold and any other result becomes the refusal.
 * The voucher paths only read configuration.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Currency exchange: shop products, or any amount at the same rate.</summary>
sealed class Shop(AccountStore accounts, Configurations configurations, Cashier cashier, Nobles nobles) : IFeature
{
    const string Vouchers = "exchange_config";
    /// <summary>
    /// UnknownProduct also answers a ticket count out of range, and WrongCurrency a scene outside 6
    /// to 9.
    /// </summary>
    const int UnknownProduct = 1400,
        WrongCurrency = 1402;
    /// <summary>
    /// A larger count in Buy is cut down to this, whereas Exchange refuses more than MostTickets
    /// outright.
    /// </summary>
    const int MostAtOnce = 100_000;
    const int MostTickets = 1_000_000;

    /// <summary>What a ticket is worth in either currency.</summary>
    public const long CoinsOfTicket = 10_000,
        BeansOfTicket = 10_000_000;

    /// <summary>
    /// The path fixes which type of product Buy accepts, so a product id sent to the wrong path is
    /// refused.
    /// </summary>
    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/shop/coin-exchange", request => Buy(request, ShopItemType.Coin));
        paths.On("vmr/shop/ticket-exchange-coin", request => Buy(request, ShopItemType.GoldTicket));
        paths.On("vmr/shop/ticket-exchange-bean", request => Buy(request, ShopItemType.GoldenBeanFromClb));
        paths.On("vmr/shop/coin-exchange-bean", request => Buy(request, ShopItemType.GoldenBeanFromGold));
        paths.On("vmr/shop/ticket-free-exchange", FreeExchange);
        paths.On(
            "vmr/shop/ticket-free-exchange-coin",
            request => Exchange(request, request.Number("count"), beans: false, Privilege.EntryCoins)
        );
        paths.On(
            "vmr/shop/ticket-free-exchange-bean",
            request => Exchange(request, request.Number("count"), beans: true, Privilege.EntryCoins)
        );
        paths.On("vmr/shop-ticket/purchase", BuyRoundCards);
        // Vouchers cannot be earned on this server, so the catalogue is read-only and all its counts stay 0.
        configurations.Load(Vouchers);
        // A JSON node can have only one parent, so each answer needs its own copy of the
        // catalogue.
        paths.On("vmr/exchange/exchange-config", _ => Paths.Ok(new JsonObject { ["exchangeInfo"] = configurations[Vouchers].DeepClone() }));
        paths.On("vmr/exchange/get-exchange", _ => VoucherCounts());
        paths.On(
            "vmr/user-items/get",
            request => Paths.Ok(new JsonObject { ["res"] = new JsonArray(RoundCards(request.Uid)) }),
            forGuests: true
        );
    }

    /// <summary>
    /// Pairs each product id of the catalogue with a count of 0, for example [12, 0].
    /// </summary>
    JsonObject VoucherCounts() =>
        Paths.Ok(
            new JsonObject
            {
                ["userExchangeInfo"] = new JsonArray(),
                ["exchangeInfo"] = new JsonArray([.. configurations[Vouchers].Select(row => new JsonArray((int)row!["productId"]!, 0))]),
            }
        );

    JsonNode Buy(WebRequest request, ShopItemType type)
    {
        if (configurations["shop_config"].FirstOrDefault(row => (int)row!["productId"]! == request.Number("productId")) is not { } row)
            return Paths.Refuse(UnknownProduct);
        // Without this check the payment and goods of one type would be combined with the price
        // and number of another.
        if ((int)row["type"]! != (int)type)
            return Paths.Refuse(WrongCurrency);
        var offer = ShopOffer.Of((int)type)!;
        var payment = offer.Payment switch
        {
            ShopItemCostType.Diamond => Currency.Diamond,
            ShopItemCostType.Ticket => Currency.Ticket,
            _ => Currency.Coin,
        };
        var beans = offer.Goods == RewardType.Bean;
        // A count of 0 or less buys one. Cost and goods are both multiplied by this clamped value,
        // so they stay in proportion.
        var times = Math.Clamp(request.Number("count"), 1, MostAtOnce);
        // With num 100, extra 20 and a count of 3 this gives 360, before any noble multiplier. The
        // price is not affected by that multiplier.
        var amount = ((long)row["num"]! + (long)row["extra"]!) * times;
        if (offer.IsMultipliedByNobles)
            amount *= nobles.Value(request.Player!, beans ? Privilege.ShopBeans : Privilege.ShopCoins);
        // Only bean purchases report a gain; for other goods upBean is 0.
        return cashier.Sell(request.Uid, payment, (long)row["cost"]! * times, (int)offer.Goods, amount, "shop") is not 0 and var refusal
            ? Cashier.Refuse(refusal, payment)
            : Paths.Ok(Balances(request.Uid, beans ? amount : 0, (int)row["productId"]!));
    }

    /// <summary>
    /// Exchanges any number of tickets, at a table (scenes 6, 7) or when entering one (8, 9). Odd scenes buy beans, even ones coins.
    /// </summary>
    JsonNode FreeExchange(WebRequest request) =>
        request.Number("scene") is >= 6 and <= 9 and var scene
            ? Exchange(request, request.Number("exVal"), beans: scene % 2 == 1, scene < 8 ? Privilege.Revival : Privilege.EntryCoins)
            : Paths.Refuse(WrongCurrency);

    /// <summary>
    /// The privilege selects the noble multiplier, and Revival also brings shields.
    /// </summary>
    JsonNode Exchange(WebRequest request, long tickets, bool beans, Privilege privilege)
    {
        // The upper bound also keeps the product below in range: 1,000,000 tickets are
        // 10,000,000,000,000 beans before the multiplier, far less than a long holds.
        if (tickets is < 1 or > MostTickets)
            return Paths.Refuse(UnknownProduct);
        // Three tickets give 30,000 coins or 30,000,000 beans, times the noble value.
        var amount = tickets * (beans ? BeansOfTicket : CoinsOfTicket) * nobles.Value(request.Player!, privilege);
        var sold = cashier.Sell(request.Uid, Currency.Ticket, tickets, beans ? Cashier.Beans : Cashier.Coins, amount, "exchange");
        if (sold != 0)
            return Cashier.Refuse(sold, Currency.Ticket);
        // Reached only after a successful sale. The number passed on is that of the tickets paid,
        // not the multiplied amount.
        if (privilege == Privilege.Revival)
            cashier.GiveShields(request.Uid, tickets);
        // Looked up after the sale, so that the answer shows the balances it left.
        var player = accounts.Find(request.Uid)!;
        return Paths.Ok(
            new JsonObject
            {
                ["ticket"] = player.Ticket,
                [beans ? "bean" : "coin"] = beans ? player.Bean : player.Coin,
                ["update"] = amount,
            }
        );
    }

    /// <summary>
    /// Sells one row of its own price list per request; neither a count nor a noble multiplier
    /// applies.
    /// </summary>
    JsonNode BuyRoundCards(WebRequest request)
    {
        if (
            configurations["shop_anti_cheat_config"].FirstOrDefault(row => (int)row!["productId"]! == request.Number("productId"))
            is not { } row
        )
            return Paths.Refuse(UnknownProduct);
        var sold = cashier.Sell(request.Uid, Currency.Ticket, (long)row["price"]!, Cashier.RoundCard, (long)row["num"]!, "round cards");
        if (sold != 0)
            return Cashier.Refuse(sold, Currency.Ticket);
        return Paths.Ok(
            new JsonObject
            {
                ["userItems"] = new JsonArray(RoundCards(request.Uid)),
                ["userBag"] = Answers.UserBag(accounts.Find(request.Uid)!),
            }
        );
    }

    JsonObject RoundCards(long uid) => new() { ["itemId"] = Cashier.RoundCard, ["itemNum"] = accounts.Item(uid, Cashier.RoundCard) };

    JsonObject Balances(long uid, long beansGained, int product)
    {
        var player = accounts.Find(uid)!;
        return new JsonObject
        {
            ["productId"] = product,
            ["userInfo"] = Answers.UserInfo(player, configurations),
            ["chargeInfo"] = Answers.ChargeInfo(player),
            ["ticket"] = player.Ticket,
            ["bean"] = player.Bean,
            ["upBean"] = beansGained,
        };
    }
}

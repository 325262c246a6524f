using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>The goods that an order buys. Only the product id, and the purpose of a recharge with an exchange, come from the client.</summary>
sealed partial class Orders
{
    /// <param name="Kind">One of <see cref="PayKind"/>.</param>
    sealed record Bargain(int Kind, int Product, int Yuan, Dictionary<int, long> Grants, int DailyLimit = 0);

    /// <summary>Which privilege raises the amount of a recharge with an exchange, by the client's number for its purpose.</summary>
    static readonly Privilege[] privileges =
    [
        // In the shop, to enter a room, and to play on after going bankrupt; each first for coins and then for beans.
        Privilege.ShopCoins,
        Privilege.ShopBeans,
        Privilege.EntryCoins,
        Privilege.EntryCoins,
        Privilege.Revival,
        Privilege.Revival,
    ];

    /// <summary>What the player can order by these numbers, which are joined by "_" in the request; null when it is not for sale.</summary>
    /// <param name="parts">The kind and the product; for a recharge with an exchange also its purpose and the tickets to exchange.</param>
    Bargain? Offer(Account player, string[] parts)
    {
        if (parts.Length < 2 || !int.TryParse(parts[0], out var kind) || !int.TryParse(parts[1], out var product))
            return null;
        return kind switch
        {
            PayKind.Tickets => OfferTickets(player, product),
            PayKind.FreeCoinPack or PayKind.FreeGoldPack => OfferDailyPack(player, kind, product),
            PayKind.RechargeAndExchange => OfferExchange(player, product, parts[2..]),
            PayKind.NoLoseOrDouble or >= PayKind.NoLose and <= PayKind.BeanRevive => OfferPack(kind, product),
            _ => null,
        };
    }

    Bargain? OfferTickets(Account player, int product)
    {
        if (Row("shop_config", product) is not { } row || (int)row["type"]! != (int)ShopItemType.Ticket)
            return null;
        var id = (int)row["productId"]!;
        var isFirst = TimesBought(player, id) == 0;
        var tickets = Amount(row, "num") + Amount(row, isFirst ? "firstExtra" : "extra");
        return new(PayKind.Tickets, id, (int)row["cost"]!, new() { [Cashier.Tickets] = tickets });
    }

    Bargain? OfferDailyPack(Account player, int kind, int product)
    {
        var row = configurations["relief_item_config"].FirstOrDefault(row => (int)row!["id"]! == product);
        if (row is null || (int)row["price"]! <= 0)
            return null;
        var goods = kind == PayKind.FreeCoinPack ? Cashier.Coins : Cashier.Beans;
        var amount = Amount(row, "awardNum") * nobles.Value(player, Privilege.FreeCoins);
        return new(kind, product, (int)row["price"]!, new() { [goods] = amount }, (int)row["appDailyLimit"]!);
    }

    Bargain? OfferExchange(Account player, int product, string[] details)
    {
        if (
            Row("app_recharge_items", product) is not { } row
            || details.Length < 2
            || !int.TryParse(details[0], out var purpose)
            || purpose < 0
            || purpose >= privileges.Length
            || !long.TryParse(details[1], out var spent)
            || spent < 0
            || spent > Amount(row, "ticket")
        )
            return null;
        var (goods, worth) = purpose % 2 == 0 ? (Cashier.Coins, Shop.CoinsOfTicket) : (Cashier.Beans, Shop.BeansOfTicket);
        return new(
            PayKind.RechargeAndExchange,
            product,
            (int)row["cost"]!,
            new() { [Cashier.Tickets] = Amount(row, "ticket") - spent, [goods] = spent * worth * nobles.Value(player, privileges[purpose]) }
        );
    }

    Bargain? OfferPack(int kind, int product)
    {
        if (Row("app_shop_config", product) is not { } row)
            return null;
        var type = (int)row["type"]!;
        var fits = kind == PayKind.NoLoseOrDouble ? type is PayKind.NoLose or PayKind.Double : type == kind;
        return fits ? new(kind, product, (int)row["cost"]!, Pack(kind, row)) : null;
    }

    static Dictionary<int, long> Pack(int kind, JsonNode row)
    {
        var grants = new Dictionary<int, long>
        {
            [kind is PayKind.BeanPack or PayKind.BeanRevive ? Cashier.Beans : Cashier.Coins] = Amount(row, "num"),
        };
        if (kind is >= PayKind.CoinRevive and <= PayKind.BeanRevive)
            grants[Cashier.Tickets] = Amount(row, "extra");
        if (kind is not (PayKind.GiftPack or PayKind.OneYuanPack))
            return grants;
        if (Amount(row, "firstExtra") > 0)
            grants[Cashier.Beans] = Amount(row, "firstExtra");
        else
            grants[Cashier.Diamonds] = Amount(row, "extra");
        foreach (var pair in ((string?)row["getItems"] ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).Chunk(2))
            grants[pair[0]] = pair[1];
        return grants;
    }

    JsonNode? Row(string configuration, int product) =>
        configurations[configuration]
            .FirstOrDefault(row =>
                (int)row!["productId"]! == product || configuration == "shop_config" && (int)row["appProductid"]! == product
            );
}

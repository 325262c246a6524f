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

    Bargain? Offer(Account player, string[] parts)
    {
        if (parts.Length < 2 || !int.TryParse(parts[0], out var kind) || !int.TryParse(parts[1], out var product))
            return null;
        switch (kind)
        {
            case PayKind.Tickets when Row("shop_config", product) is { } row && (int)row["type"]! == (int)ShopItemType.Ticket:
                var first = player.Notes["bought"]?[((int)row["productId"]!).ToString(CultureInfo.InvariantCulture)] is null;
                return new Bargain(
                    kind,
                    (int)row["productId"]!,
                    (int)row["cost"]!,
                    new() { [Cashier.Tickets] = Amount(row, "num") + Amount(row, first ? "firstExtra" : "extra") }
                );
            case PayKind.FreeCoinPack
            or PayKind.FreeGoldPack
                when configurations["relief_item_config"].FirstOrDefault(row => (int)row!["id"]! == product) is { } row
                    && (int)row["price"]! > 0:
                return new Bargain(
                    kind,
                    product,
                    (int)row["price"]!,
                    new()
                    {
                        [kind == PayKind.FreeCoinPack ? Cashier.Coins : Cashier.Beans] =
                            Amount(row, "awardNum") * nobles.Value(player, Privilege.FreeCoins),
                    },
                    (int)row["appDailyLimit"]!
                );
            case PayKind.RechargeAndExchange
                when Row("app_recharge_items", product) is { } row
                    && parts.Length >= 4
                    && int.TryParse(parts[2], out var scene)
                    && scene is >= 0 and <= 5
                    && long.TryParse(parts[3], out var spent)
                    && spent >= 0
                    && spent <= Amount(row, "ticket"):
                Privilege[] better =
                [
                    Privilege.ShopCoins,
                    Privilege.ShopBeans,
                    Privilege.EntryCoins,
                    Privilege.EntryCoins,
                    Privilege.Revival,
                    Privilege.Revival,
                ];
                return new Bargain(
                    kind,
                    product,
                    (int)row["cost"]!,
                    new()
                    {
                        [Cashier.Tickets] = Amount(row, "ticket") - spent,
                        [scene % 2 == 0 ? Cashier.Coins : Cashier.Beans] =
                            spent * (scene % 2 == 0 ? Shop.CoinsOfTicket : Shop.BeansOfTicket) * nobles.Value(player, better[scene]),
                    }
                );
            case PayKind.NoLoseOrDouble
            or >= PayKind.NoLose
            and <= PayKind.BeanRevive
                when Row("app_shop_config", product) is { } row
                    && (int)row["type"]! is var type
                    && (kind == PayKind.NoLoseOrDouble ? type is PayKind.NoLose or PayKind.Double : type == kind):
                return new Bargain(kind, product, (int)row["cost"]!, Pack(kind, row));
            default:
                return null;
        }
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

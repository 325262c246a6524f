/*
 * Holds the shipped configuration tables against one another, so that a price changed in one of
 * them cannot leave a wrong promise in another. The tests take a stated figure, such as a discount
 * or a badge, and work it out again from the goods. PriceOf does this by recursion: goods are
 * priced in the currency they cost, down to tickets, whose price is in yuan. The sums are done in
 * decimal and compared exactly, without tolerance.
 */
using System.Text.Json.Nodes;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>What the packs say about their price follows from what the shop asks for the same goods.</summary>
public sealed class PriceTests
{
    const int Coins = (int)RewardType.Coin,
        Diamonds = (int)RewardType.Diamond,
        Tickets = (int)RewardType.Ticket,
        Beans = (int)RewardType.Bean,
        RoundCard = 100021;

    static readonly Configurations configurations = Configurations.Read(new ServerOptions().Assets);

    /// <summary>
    /// Makes a test case of each product id, so a failure names the pack. The ids must be unique,
    /// as the test takes the first row that has the id.
    /// </summary>
    public static TheoryData<int> Packs => [.. configurations["app_shop_config"].Select(row => (int)row!["productId"]!)];

    [Theory]
    [MemberData(nameof(Packs))]
    public void A_packs_badge_original_price_and_discount_are_true(int product)
    {
        var row = configurations["app_shop_config"].First(row => (int)row!["productId"]! == product)!;
        var (cost, amount, extra, tip) = (Number(row, "cost"), Number(row, "num"), Number(row, "extra"), Number(row, "appTips"));
        switch ((int)row["type"]!)
        {
            // "原价:￥20" and "3折".
            case PayKind.GiftPack or PayKind.OneYuanPack:
                var bonus = Number(row, "firstExtra");
                var goods = ((string)row["getItems"]!).Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).Chunk(2);
                // A first-purchase bonus counts as beans and then replaces the extra diamonds. The
                // goods come as pairs of item and count, so "5,2" adds two of item 5. With a worth
                // of 20 and a cost of 6, the row must state 20 and 6 / 20 * 10 = 3.
                var price =
                    amount * PriceOf(Coins)
                    + (bonus > 0 ? bonus * PriceOf(Beans) : extra * PriceOf(Diamonds))
                    + goods.Sum(pair => pair[1] * PriceOf(pair[0]));
                Assert.Equal((price, cost / price * 10), (Number(row, "oriCost"), Number(row, "discount")));
                break;
            // "多送10%".
            case PayKind.NoLose or PayKind.Double:
                // At a cost of 10 and a tip of 10, the coins must be worth 11.
                Assert.Equal(cost * (1 + tip / 100), amount * PriceOf(Coins));
                break;
            // "是否充值125翠岭币", of which the pack's coins or beans are bought and the rest is kept.
            case PayKind.CoinPack or PayKind.BeanPack:
                var currency = (int)row["type"]! == PayKind.CoinPack ? Coins : Beans;
                // Coins worth 100 tickets and an extra of 25 make 125.
                Assert.Equal(amount * PriceOf(currency) / PriceOf(Tickets) + extra, tip);
                break;
            default:
                // Any other type must promise nothing; a missing tip reads as 0.
                Assert.Equal(0, tip);
                Assert.Null(row["oriCost"]);
                break;
        }
    }

    [Fact]
    public void Every_product_is_listed_in_a_tab_and_paid_as_its_type_says()
    {
        foreach (var row in configurations["shop_config"])
            Assert.True(
                ShopOffer.Of((int)row!["type"]!) is { Tab: not null } offer && offer.Payment == (ShopItemCostType)(int)row["costType"]!,
                $"ShopOffer does not fit {row.ToJsonString()}"
            );
    }

    [Fact]
    public void The_badge_of_a_first_purchase_says_what_its_amount_includes()
    {
        foreach (var row in configurations["shop_config"].Where(row => (int)row!["type"]! == (int)ShopItemType.Ticket))
            Assert.Equal($"含首充赠{Number(row!, "firstExtra")}", (string?)row!["tips"]);
    }

    [Fact]
    public void A_cards_description_names_its_worth()
    {
        // An award of 125,000 must appear as 12.5, and one of 20,000 as 2 without a decimal.
        foreach (var row in configurations["item_config"].Where(row => (int)row!["awardCoin"]! > 0))
            Assert.Contains($"{Number(row!, "awardCoin") / 10_000:0.#}万金币", (string)row!["info"]!, StringComparison.Ordinal);
    }

    /// <summary>In yuan, for one.</summary>
    static decimal PriceOf(int goods) =>
        goods switch
        {
            Tickets => Each("app_recharge_items", row => true, "ticket"),
            Coins => PriceOf(Tickets) * InShop(ShopItemType.GoldTicket),
            Beans => PriceOf(Tickets) * InShop(ShopItemType.GoldenBeanFromClb),
            Diamonds => PriceOf(Coins) / InShop(ShopItemType.Coin),
            RoundCard => PriceOf(Tickets) * Each("shop_anti_cheat_config", row => true, "num", "price"),
            _ => OfItem(configurations["item_config"].First(row => (int)row!["itemId"]! == goods)!),
        };

    /// <summary>
    /// The costType has to lead to a currency that PriceOf knows, or the recursion finds no end.
    /// </summary>
    static decimal OfItem(JsonNode item) => Number(item, "costNum") * PriceOf((int)item["costType"]!);

    /// <summary>
    /// The result is in the currency that the shop takes. Coins are sold for diamonds, so PriceOf
    /// divides by this rate to get from a coin to a diamond.
    /// </summary>
    static decimal InShop(ShopItemType type) => Each("shop_config", row => (int)row["type"]! == (int)type, "num");

    /// <summary>What one costs in the first row of a configuration, whose later rows may be cheaper.</summary>
    static decimal Each(string configuration, Func<JsonNode, bool> isMeant, string amount, string price = "cost")
    {
        var row = configurations[configuration].First(row => isMeant(row!))!;
        // The amount must be there and not zero, as Number turns a missing one into 0 and the
        // division would throw.
        return Number(row, price) / Number(row, amount);
    }

    /// <summary>
    /// Reads by way of text, so a JSON number and a number in quotes both work.
    /// </summary>
    static decimal Number(JsonNode row, string key) => row[key] is { } value ? decimal.Parse(value.ToString()) : 0;
}

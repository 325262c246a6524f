using System.Text.Json.Nodes;
using Lumora.Client.Samples;
using Lumora.Engine.Art;

namespace Lumora.Client.Tests.Shop;

public sealed class MoneyPictureTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Amounts_that_players_see_beside_each_other_have_different_pictures()
    {
        var shop = ShopSamples.Rows("shop_config").Items().GroupBy(row => (row.Int("type"), Sold(row), "num"));
        var relief = ShopSamples.Rows("relief_item_config").Items().GroupBy(row => (0, (RewardType)row.Int("awardType"), "awardNum"));
        var welfare = ShopSamples.Rows("app_activity").Items().First();
        var weeks = new[] { "loginAwardNew", "newUserloginAward" }.SelectMany(
            (key, i) =>
                Json.Parse(welfare.Text(key))
                    .Items("awards")
                    .SelectMany(day => day.Items())
                    .GroupBy(row => (i, (RewardType)row.Int("type"), "num"))
        );
        foreach (var page in shop.Concat(relief).Concat(weeks))
        {
            var (_, currency, key) = page.Key;
            var amounts = page.Select(row => row.Long(key)).Distinct().ToList();
            var pictures = amounts.Select(amount => MoneyPicture.Of(currency, amount) ?? $"{amount}");
            Assert.True(pictures.Distinct().Count() == amounts.Count, $"{currency}: {string.Join(", ", amounts.Zip(pictures))}");
        }

        static RewardType Sold(JsonNode? row) =>
            row.Int("type") switch
            {
                5 => RewardType.Ticket,
                14 or 15 => RewardType.Bean,
                _ => RewardType.Coin,
            };
    }

    [Theory]
    [InlineData(RewardType.Coin, 100, 1_000_000_000)]
    [InlineData(RewardType.Bean, 100_000, 100_000_000_000)]
    [InlineData(RewardType.Diamond, 1, 10_000)]
    [InlineData(RewardType.Ticket, 1, 100_000)]
    public void A_heap_only_grows_and_each_power_of_ten_begins_a_new_one(RewardType currency, long from, long end)
    {
        using var art = new ArtLibrary(Game.Assets, Assert.Fail);
        var (seen, last) = (new HashSet<string>(), "");
        for (var power = from; power < end; power *= 10)
        for (var tenths = 10; tenths < 100; tenths++)
        {
            var picture = MoneyPicture.Of(currency, (long)(power / 10m * tenths))!;
            Assert.True(art.Has(picture), picture);
            if (tenths == 10 || picture != last)
                Assert.True(seen.Add(picture), $"{power} x {tenths / 10m} shows {picture} again");
            last = picture;
        }
        Assert.Equal(last, MoneyPicture.Of(currency, long.MaxValue));
    }

    [Fact]
    public void No_template_fixes_the_picture_of_an_amount()
    {
        string[] heaps = ["\"heap-", "\"app_jinbi", "\"app_zuanshi", "\"app_clb", "\"app_goldenbean"];
        var files = Directory.GetFiles(Path.Combine(Game.Assets, "ui"), "*.xml", SearchOption.AllDirectories);
        Assert.DoesNotContain(files, file => heaps.Any(File.ReadAllText(file).Contains));
    }
}

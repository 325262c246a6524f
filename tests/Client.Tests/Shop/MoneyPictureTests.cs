/*
 * Checks the picture that MoneyPicture.Of picks for an amount of a currency. One test reads the
 * sample configurations and demands different pictures for amounts shown together, one walks
 * through the amounts of a currency to see the heaps grow, and one searches the interface
 * templates for pictures written in by hand. A Game lives as long as the test that uses it.
 */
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
        var shop = Rows("shop_config", "num").Select(good => ($"shop {good.Type}", Sold(good.Type), good.Amount));
        var relief = Rows("relief_item_config", "awardNum", "awardType").Select(award => ("relief", (RewardType)award.Type, award.Amount));
        var weeks = new[] { "loginAwardNew", "newUserloginAward" }.SelectMany(week =>
            SignData
                .ReadDays($$"""{"data":{{SampleConfigs.Rows("app_activity")!.ToJsonString()}}}""", week)
                .SelectMany(day => day)
                .Select(award => (week, (RewardType)award.type, (long)award.num))
        );
        List<(string Page, RewardType Currency, long Amount)> shown = [.. shop, .. relief, .. weeks];
        // Repeated rows are dropped first, since the same amount may well show the same picture
        // twice. A clash counts only within one page and one currency.
        foreach (var page in shown.Distinct().GroupBy(each => (each.Page, each.Currency)))
        {
            // An amount without a picture is represented by its number, so two such amounts still
            // count as different.
            var pictures = page.Select(each => MoneyPicture.Of(each.Currency, each.Amount) ?? $"{each.Amount}").ToList();
            Assert.True(pictures.Distinct().Count() == pictures.Count, $"{page.Key}: {string.Join(", ", pictures)}");
        }

        static IEnumerable<(int Type, long Amount)> Rows(string configuration, string amount, string type = "type") =>
            SampleConfigs.Rows(configuration).Items().Select(row => (row.Int(type), row.Long(amount)));

        // Shop rows carry a type of goods and not a RewardType, so it is translated here; a type
        // not listed counts as coins.
        static RewardType Sold(int type) =>
            type switch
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
        // Visits 1.0 to 9.9 times each power of ten, so from 100 it goes 100, 110 and on to 990,
        // then 1000. The decimal division keeps the tenths when power is 1; the cast then cuts 1.1
        // down to 1.
        for (var power = from; power < end; power *= 10)
        for (var tenths = 10; tenths < 100; tenths++)
        {
            var picture = MoneyPicture.Of(currency, (long)(power / 10m * tenths))!;
            Assert.True(art.Has(picture), picture);
            // At a new power of ten the picture must be one not seen before, even if it has not
            // changed. In between it may stay, but a change must not return to an earlier heap.
            if (tenths == 10 || picture != last)
                Assert.True(seen.Add(picture), $"{power} x {tenths / 10m} shows {picture} again");
            last = picture;
        }
        // Amounts beyond the range keep the largest heap.
        Assert.Equal(last, MoneyPicture.Of(currency, long.MaxValue));
    }

    [Fact]
    public void No_template_fixes_the_picture_of_an_amount()
    {
        // The leading quote limits the search to values that begin with these names.
        string[] heaps = ["\"heap-", "\"app_jinbi", "\"app_zuanshi", "\"app_clb", "\"app_goldenbean"];
        var files = Directory.GetFiles(Path.Combine(Game.Assets, "ui"), "*.xml", SearchOption.AllDirectories);
        Assert.DoesNotContain(files, file => heaps.Any(File.ReadAllText(file).Contains));
    }
}

/*
 * Checks the map requests: the name of the place at a point, and the three-level list of
 * provinces, cities and districts that a picker walks through. The list links its levels by index
 * ranges, so a wrong range would show areas under the wrong parent.
 */
namespace Lumora.TableServer.Tests.Host;

public sealed class MapServiceTests
{
    /// <summary>
    /// Three outcomes are kept apart: a named place, "未知" for a valid point outside the country,
    /// and no location at all for a latitude beyond 90 or one that is not a number. Shanghai and
    /// Hong Kong have a single name, so the other parts add nothing to the text.
    /// </summary>
    [Theory]
    [InlineData("23.13", "113.26", "广东省广州市")]
    [InlineData("30.66", "104.07", "四川省成都市")]
    [InlineData("31.23", "121.47", "上海市")]
    [InlineData("22.28", "114.16", "香港特别行政区")]
    [InlineData("21.03", "105.85", "未知")]
    [InlineData("-33.9", "151.2", "未知")]
    [InlineData("NaN", "113", null)]
    [InlineData("91", "113", null)]
    public async Task A_point_gets_the_name_of_its_city(string lat, string lon, string? name)
    {
        await using var desk = new Desk();
        var place = desk.Ask("vmr/geo-location/get", $"&lat={lat}&lon={lon}")["data"]?["location"];
        Assert.Equal(name, place is null ? null : $"{place["province"]}{place["city"]}{place["district"]}");
    }

    /// <summary>Anybody may ask for it without an end, and the owner's game goes on beside it.</summary>
    [Fact]
    public async Task The_long_list_of_areas_is_written_once()
    {
        await using var desk = new Desk();
        var answers = new List<Web.WebAnswer>();
        // The answers come through the callback, so the loop has to advance before the list is
        // read.
        for (var time = 0; time < 2; time++)
            desk.Server.Ask("ws/district/v1/list?key=any", answers.Add);
        desk.Loop.Advance();
        Assert.True(answers[0].Content.Equals(answers[1].Content)); // the same memory
    }

    [Fact]
    public async Task Every_area_hangs_below_exactly_one_area_of_its_own_province()
    {
        await using var desk = new Desk();
        var levels = desk.Raw("ws/district/v1/list?key=any")["result"]!.AsArray().Select(level => level!.AsArray()).ToArray();
        Assert.Equal(34, levels[0].Count);
        for (var level = 0; level < 2; level++)
        {
            // The index of the first child not yet claimed. A parent's cidx holds the first and
            // last index of its children in the next level, both inclusive: after [0, 15] the next
            // parent must begin at 16. Starting at 0 and ending at the level's count proves that
            // there is neither a gap nor an overlap.
            var next = 0;
            foreach (var parent in levels[level].Where(area => area!["cidx"] is not null))
            {
                var (first, last) = ((int)parent!["cidx"]![0]!, (int)parent["cidx"]![1]!);
                Assert.Equal(next, first);
                // The picker would stop at an area with only one child.
                Assert.True(last > first, $"{parent["fullname"]} has one sub-area");
                // The first two digits of an id denote the province, so parent and child must
                // share them.
                for (; next <= last; next++)
                    Assert.StartsWith(((string)parent["id"]!)[..2], (string)levels[level + 1][next]!["id"]!);
            }
            Assert.Equal(levels[level + 1].Count, next);
        }
        // The first character is usually read "dan" but "shan" in this county's name, so a
        // conversion character by character would get it wrong.
        Assert.Equal("shan", (string?)levels[2].First(area => (string?)area!["fullname"] == "单县")!["pinyin"]![0]);
    }
}

/*
 * Checks GameUtils helpers that turn one value into another: game numbers, roll-out rules,
 * distances, server answers, versions, packed data, multipliers and tile ids. The tests do not
 * build on one another; they give inputs at the edges of a rule and compare the result.
 */
using System.IO.Compression;
using System.Text;

namespace Lumora.Client.Tests.Helpers;

public sealed class RuleTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Game_types_know_their_family_and_name()
    {
        Assert.Equal(
            (PlayType.AreaGd, PlayType.AreaGz, PlayType.AreaSc),
            (GameUtils.GetPlayType((GameType)984), GameUtils.GetPlayType((GameType)12), GameUtils.GetPlayType((GameType)35))
        );
        Assert.Equal([32, 36], Enumerable.Range(0, 40).Where(GameUtils.IsBeanType));
        Assert.Equal(
            (15, 0, ""),
            ((int)GameUtils.GetCategoryByDes("血流麻将"), (int)GameUtils.GetCategoryByDes(""), GameUtils.GetCategroyDes((GameType)10))
        );
        // A sub type is the game × 100,000 plus a variant, so 3600002 gives 36 and 100001 gives 1.
        // Exactly 100000 is the exception and stays as it is.
        Assert.Equal(
            (100000, 1, 36),
            (GameUtils.ConvertGameType(100000), GameUtils.ConvertGameType(100001), GameUtils.ConvertGameType(3600002))
        );
        var variant = CategoryInfo.CreateWithSubType(2900001);
        Assert.Equal((29, 2900001, 15), (variant.category, variant.subType, CategoryInfo.CreateWithCategory(15).subType));
    }

    /// <summary>
    /// Percent 3 admits the last digits below 3, so 2 passes and 3 does not. Range takes the digits
    /// between its two numbers and admits nobody if one is missing. Enums lists the digits
    /// themselves: 70 ends in 0 and passes.
    /// </summary>
    [Theory]
    [InlineData(GameUtils.TestModeType.Percent, new[] { 3 }, 1232, true)]
    [InlineData(GameUtils.TestModeType.Percent, new[] { 3 }, 1233, false)]
    [InlineData(GameUtils.TestModeType.Range, new[] { 3, 5 }, 1234, true)]
    [InlineData(GameUtils.TestModeType.Range, new[] { 3, 5 }, 1236, false)]
    [InlineData(GameUtils.TestModeType.Range, new[] { 3 }, 1233, false)]
    [InlineData(GameUtils.TestModeType.Enums, new[] { 0, 9 }, 70, true)]
    [InlineData(GameUtils.TestModeType.Percent, new int[0], 70, false)]
    public void A_roll_out_goes_by_the_last_digit(GameUtils.TestModeType mode, int[] numbers, long uid, bool admitted) =>
        Assert.Equal(admitted, GameUtils.IsTestMode(mode, numbers, false, uid));

    /// <summary>
    /// Results are in metres and the last argument is the tolerance. A hundredth of a degree of
    /// latitude is about 1,113 metres, south of the equator too.
    /// </summary>
    [Fact]
    public void Places_are_as_far_apart_as_on_the_earth()
    {
        Assert.Equal(104319.7, GameUtils.GetDistance(new(23.1291f, 113.2644f), new(22.5431f, 114.0579f)), 0.5);
        Assert.Equal(11.1, GameUtils.GetDistance(new(0, 10), new(0.0001f, 10)), 0.1);
        Assert.Equal(1113.2, GameUtils.GetDistance(new(-10, 10), new(-10.01f, 10)), 1);
        Assert.Equal(0, GameUtils.GetDistance(new(23, 113), new(23, 113)));
    }

    /// <summary>
    /// An answer counts only with code 0 and a data field, and data of 0 is enough. A JSON number
    /// loses its fraction, 12.7 to 12, while the same number as text keeps it. Versions are
    /// compared part by part, and a missing part ranks below a 0.
    /// </summary>
    [Fact]
    public void Answers_are_read_with_care()
    {
        static JsonNode Json(string text) => JsonNode.Parse(text)!;
        Assert.False(GameUtils.CheckHttpResData(Json("""{"code":0}""")));
        Assert.False(GameUtils.CheckHttpResData(Json("""{"code":1,"data":{}}""")));
        Assert.True(GameUtils.CheckHttpResData(Json("""{"code":0,"data":0}""")));
        Assert.Equal(
            (12f, 12.7f, 0f),
            (
                GameUtils.GetNumberFromJson(Json("""{"a":12.7}"""), "a"),
                GameUtils.GetNumberFromJson(Json("""{"a":"12.7"}"""), "a"),
                GameUtils.GetNumberFromJson(null, "a")
            )
        );
        Assert.Equal(
            (0, -1, 1, -1),
            (
                GameUtils.CompareVersion("3.3.5", "3.3.5"),
                GameUtils.CompareVersion("3.3.5", "3.4"),
                GameUtils.CompareVersion("4", "3.9.9"),
                GameUtils.CompareVersion("3.3", "3.3.0")
            )
        );
        using var packed = new MemoryStream();
        using (var zlib = new ZLibStream(packed, CompressionMode.Compress, leaveOpen: true))
            zlib.Write(Encoding.UTF8.GetBytes("一局"));
        // Taken after the inner using has closed the compressor, which writes the last bytes only
        // then.
        var bytes = packed.ToArray();
        bytes[^1] ^= 1; // the checksum is not looked at
        // Starting at 2 skips the two-byte zlib header, so only the deflate data behind it is
        // read.
        Assert.Equal("一局", Encoding.UTF8.GetString(GameUtils.UnZipData(bytes, 2, bytes.Length)));
    }

    [Fact]
    public void A_rounds_multipliers_become_rows()
    {
        var rows = GameUtils.ParseBaseMulti(
            1,
            new()
            {
                BaseMulti = 20000,
                Tumo = 1,
                GuoHuPoint = 1,
                NoGhost = 2,
            }
        );
        Assert.Equal(["抢杠胡 2万倍", "无鬼加倍 x2倍", "自摸加倍 x2倍"], rows.Select(row => $"{row.key} {row.value}"));
        var item = new Bean_Desk_ResultItemInfo { FollowDealerMulti = -2 };
        foreach (var multi in new[] { 2, 3 })
            item.OpenHorseResult.Add(
                new Bean_Desk_HorseWinInfo
                {
                    SourceUid = 1,
                    TargetUid = 2,
                    Win = true,
                    Multi = multi,
                }
            );
        // Wins between the same two seats are added up, 2 + 3 = 5. The entry without Win gets a
        // row of its own, and the dealer's -2 makes the third.
        item.OpenHorseResult.Add(
            new Bean_Desk_HorseWinInfo
            {
                SourceUid = 1,
                TargetUid = 2,
                Multi = -1,
            }
        );
        Assert.Equal(["+5倍", "-1倍", "-2倍"], GameUtils.ParseExtralMulti(item, 0, 1).Select(row => row.value));
    }

    /// <summary>
    /// Low ids come in fours, so 5 to 8 are the same kind. From 165 to 172 both id and kind rise by
    /// seven, one piece to a kind.
    /// </summary>
    [Fact]
    public void Tiles_and_seats_convert()
    {
        var tiles = App.CommonUtils;
        Assert.Equal(
            (1, 1, 37, 41, 48),
            (tiles.SidToCid(5), tiles.SidToCid(8), tiles.SidToCid(152), tiles.SidToCid(165), tiles.SidToCid(172))
        );
        // For the right-hand seat the second number becomes x and the first z.
        Assert.Equal(new System.Numerics.Vector3(2, 0, 1), GameUtils.GetDirctionDelta(Direction.Right, 1, 2));
    }
}

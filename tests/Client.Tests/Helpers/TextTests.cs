/*
 * Pins the helpers for text, dates, digests and ciphers to exact outputs, mostly as input and
 * expected string side by side. xUnit builds a new instance for every test case, so a case starts
 * with its own Game and disposes it at the end. Texts is a property, not a field, and so reads
 * App.StringUtils at the moment of use. The two date tests that say "today" depend on a clock: one
 * takes its reference from GameUtils.GetTimestamp, the other pins the stage's WallClock.
 */
namespace Lumora.Client.Tests.Helpers;

public sealed class TextTests : IDisposable
{
    readonly Game game = new();

    static StringUtils Texts => App.StringUtils;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// 19999 is 1.9999万 and is cut to 1.9万, where rounding would give 2万. A zero fraction is
    /// dropped, so 10000 gives 1万 and not 1.0万. 京 is the largest unit used, so 10 to the 20th stays
    /// 10000京. That value is beyond a long, which is why the cases are strings parsed as decimal.
    /// </summary>
    [Theory]
    [InlineData("0", 1, "0")]
    [InlineData("9999", 1, "9999")]
    [InlineData("10000", 1, "1万")]
    [InlineData("19999", 1, "1.9万")]
    [InlineData("99999999", 1, "9999.9万")]
    [InlineData("123456789", 1, "1.2亿")]
    [InlineData("-15000", 1, "-1.5万")]
    [InlineData("100000000000000000000", 1, "10000京")]
    [InlineData("15000", 0, "1万")]
    [InlineData("2.5", 0, "2")]
    [InlineData("120", 1, "120")]
    public void Numbers_take_Chinese_units_and_are_cut_never_rounded(string value, int digits, string text) =>
        Assert.Equal(text, Texts.ConvertToChineseUnit(decimal.Parse(value), digits));

    [Fact]
    public void Words_fit_their_width()
    {
        // A Chinese character counts as two columns and a Latin letter as one: three characters
        // fill 6 exactly and stay whole, a fourth brings the dots. The dots are not counted in the
        // width.
        Assert.Equal("荔湾阿", Texts.NameReplace("荔湾阿", 6));
        Assert.Equal("荔湾阿...", Texts.NameReplace("荔湾阿梅", 6));
        Assert.Equal("abcdef...", Texts.NameReplace("abcdefg", 6));
        // The emoji would pass column 5 and is dropped whole; a cut between its two UTF-16 halves
        // would leave a broken character.
        Assert.Equal("荔湾...", Texts.NameReplace("荔湾😀梅", 5));
        // This helper breaks after the character that passes the limit: 荔湾 is exactly 4, the emoji
        // goes beyond it, and the break follows.
        Assert.Equal("荔湾😀\n梅", Texts.CheckStrChangeLine("荔湾😀梅", 4));
        Assert.Equal("荔湾阿\n梅", Texts.CheckStrChangeLine("荔湾阿梅", 5));
        // Here the break comes before the character that would pass the limit, so the same text
        // and width 5 split one character earlier than above.
        Assert.Equal("荔湾\n阿梅", Texts.FormatStringByLength("荔湾阿梅", 5));
        var pieces = new List<string>();
        Texts.GetSubStringList("荔湾阿梅abcd好", 4, pieces);
        Assert.Equal("荔湾阿梅abcd好", string.Concat(pieces));
        pieces.Clear();
        // A limit narrower than one character must still come to an end and lose no text.
        Texts.GetSubStringList("荔湾", 1, pieces);
        Assert.Equal(["荔湾"], pieces);
    }

    /// <summary>
    /// Asserts the Kind alone, so the result does not depend on the time zone of the machine.
    /// </summary>
    [Fact]
    public void A_stamp_becomes_a_local_date() =>
        // Marked as UTC, it would be converted back with the zone's offset added.
        Assert.Equal(DateTimeKind.Local, GameUtils.ConvertTimestampToDate(1_700_000_000_000).Kind);

    [Fact]
    public void The_servers_texts_are_filled_and_cleaned()
    {
        // Announced ahead of the lookup of 9 further down, the ID that the dictionary lacks.
        game.Expect("缺少游戏文本ID：9");
        // Has to run before the dictionary is set: a lookup with no texts loaded gives an empty
        // string.
        Assert.Equal("", Texts.ReplaceStr(1));
        Texts.gameStringDic = new() { ["1"] = "获得{0}个{1}" };
        Assert.Equal("获得3个金豆", Texts.ReplaceStr(1, "3", "金豆"));
        Assert.Equal("", Texts.ReplaceStr(9));
        // The Replace turns three backslashes before a quote into two, so the helper receives
        // doubly escaped JSON and must strip both.
        Assert.Equal("""{"a":"b"}""", Texts.ReplaceJsonStr("""{\\\"a\\\":\\\"b\\\"}""".Replace("\\\\", "\\")));
        Assert.Equal("line\n", Texts.UnescapeStr("line\\n"));
        // An escape with two hex digits instead of four is left as it stands.
        Assert.Equal("broken \\u12", Texts.UnescapeStr("broken \\u12"));
        Assert.Equal("山西", Texts.FormatIPAddress("中国陕西省山西路"));
    }

    [Fact]
    public void Patterns_have_their_names()
    {
        Assert.Equal(
            ("鸡胡", "平胡", "杠上开花", "暂无数据"),
            (Texts.GetFanDes(1), Texts.GetFanDes(33), Texts.GetFanDes(100003), Texts.GetFanDes(32))
        );
        // The flag picks between two names for one id: 3 is 明杠 with true and 刮风 with false.
        Assert.Equal(
            ("明杠", "刮风", "查花猪"),
            (Texts.WinDesByWinId(3, true), Texts.WinDesByWinId(3, false), Texts.WinDesByWinId(6, false))
        );
    }

    [Fact]
    public void Digests_and_ciphers_match_what_others_made()
    {
        Assert.Equal("697B38158AFA896B48D8B605112771F6", MD5Utils.CalcMD5("麻将"));
        Assert.Equal("SPjdrAgKBpg=", StringUtils.EncryptDES("hello", "abcdefgh"));
        Assert.Equal("hello", StringUtils.DecryptDES("SPjdrAgKBpg=", "abcdefgh"));
        // Input that is not base64, or a key of nine characters where DES takes eight, gives the
        // text back unchanged instead of throwing.
        Assert.Equal(
            ("no base64", "SPjdrAgKBpg="),
            (StringUtils.DecryptDES("no base64", "abcdefgh"), StringUtils.DecryptDES("SPjdrAgKBpg=", "abcdefghi"))
        );
        // Writing uses lower-case hex and leaves ASCII alone; reading accepts either case, in the
        // digits and in the u.
        Assert.Equal(@"a\u9ebb\u5c06", App.UnicodeUtils.ToUnicode("a麻将"));
        Assert.Equal("a麻将", App.UnicodeUtils.ToChinese(@"a\u9EBB\U5c06"));
    }

    /// <summary>
    /// The style number selects the format. Style 17 rounds minutes up, so 3599 seconds are 60分,
    /// and from 3600 it counts hours. Style 16 is a clock below one day and whole days from there.
    /// Style 19 keeps a zero hour; 90061 in style 20 is one day, hour, minute and second. An
    /// unknown style returns the bare number.
    /// </summary>
    [Theory]
    [InlineData(0, 17, "")]
    [InlineData(59, 17, "1分")]
    [InlineData(3599, 17, "60分")]
    [InlineData(3600, 17, "1小时")]
    [InlineData(86399, 16, "23:59:59")]
    [InlineData(86400, 16, "1天")]
    [InlineData(65, 19, "0小时1分5秒")]
    [InlineData(90061, 20, "1天01时01分01秒")]
    [InlineData(7, 99, "7")]
    public void Lengths_of_time_in_words(long seconds, int style, string text) =>
        Assert.Equal(text, App.DateUtils.GetFormatBySecond(seconds, style));

    [Fact]
    public void Days_begin_at_the_games_home()
    {
        long Utc(int day, int hour, int minute, int second = 0) =>
            new DateTimeOffset(2026, 1, day, hour, minute, second, TimeSpan.Zero).ToUnixTimeSeconds();
        // The day turns at 16:00 UTC, which is midnight at UTC+8. The next pair lies on two UTC
        // dates but on one home date, 01:00 and 09:00 on the 5th.
        Assert.True(GameUtils.CheckIsAnotherDay(Utc(5, 15, 59, 59), Utc(5, 16, 0)));
        Assert.False(GameUtils.CheckIsAnotherDay(Utc(4, 17, 0), Utc(5, 1, 0)));
        // With splitHour 5 the day turns at 05:00 home time, which is 21:00 UTC.
        Assert.True(GameUtils.CheckIsAnotherDay(Utc(5, 20, 59), Utc(5, 21, 0), splitHour: 5));
        var now = GameUtils.GetTimestamp() / 1000;
        Assert.Equal(
            ("今天", "昨天", "前天"),
            (
                App.DateUtils.GetFormatBySecond10(now),
                App.DateUtils.GetFormatBySecond10(now - 86400),
                App.DateUtils.GetFormatBySecond10(now - 2 * 86400)
            )
        );
        Assert.Equal(("00:59", "01:00:00"), (TimeUtils.ConvertTime1(59), TimeUtils.ConvertTime1(3600)));
    }

    /// <summary>
    /// The zone is UTC+1 with one summer hour, so 21:30 UTC is 23:30 on 1 July and 22:30 UTC is
    /// 00:30 on 2 July. Without the summer hour both would fall on 1 July.
    /// </summary>
    [Theory]
    [InlineData(21, 30, "昨天")]
    [InlineData(22, 30, "今天")]
    public void Today_begins_at_midnight_in_summer_time_too(int utcHour, int minute, string text)
    {
        static TimeZoneInfo.TransitionTime FirstOf(int month) =>
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new(1, 1, 1, 2, 0, 0), month, 1);
        var summer = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(
            new(2000, 1, 1),
            new(2099, 1, 1),
            TimeSpan.FromHours(1),
            FirstOf(4),
            FirstOf(10)
        );
        var zone = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(1), "", "", "", [summer]);
        // Pins the present to 14:00 local time on 2 July, so the words do not depend on when the
        // test runs.
        game.Stage.Clock.WallClock = () => new(2026, 7, 2, 12, 0, 0, TimeSpan.Zero);
        var time = new DateTimeOffset(2026, 7, 1, utcHour, minute, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        Assert.Equal(text, App.DateUtils.GetFormatBySecond10(time, zone));
    }
}

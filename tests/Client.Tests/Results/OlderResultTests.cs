/*
 * Checks sprites, signs, amounts and multiples in the older coin result windows against hand-made
 * round ends. Most tests build a record with SampleResults, adjust it and pass it to Open, which
 * deals a table, opens the window and lets it settle. Look and Header then squeeze a row or a
 * window's heading into one string, so a single comparison covers picture, font and number. The
 * Sichuan test skips the window and calls the functions that turn a result into lines of text.
 */
using Lumora.Client.Samples;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Results;

/// <summary>How the older coin result windows draw each outcome.</summary>
public sealed class OlderResultTests : IDisposable
{
    const long Right = 1002,
        Top = 1003;
    /// <summary>
    /// The base point that marks the sure-win room in these tests; cases with 1000 stand for an
    /// ordinary room.
    /// </summary>
    const int SureWinStake = 500;

    readonly ScriptedTable table = new(results: true);
    static long Own => GameContext.Uid;

    public void Dispose() => table.Dispose();

    T Open<T>(GameType game, Push_Desk_RoundEndInfo end)
        where T : BaseWindow
    {
        // A window draws from the dealt table as well as from its record, so the deal comes first.
        // The window is opened under the name of its type, which therefore has to be the name it
        // is registered by.
        table.Deal(game, HomeType.GoldGame, 1, 2, 3);
        App.WindowManager.Open(typeof(T).Name, end, false);
        table.Advance(1);
        return App.WindowManager.GetWindow<T>(typeof(T).Name)!;
    }

    /// <summary>
    /// A row without a multiple would leave a blank at the end, which Trim removes so that
    /// expectations can end with the amount.
    /// </summary>
    static string Look(ResultRow row) => $"{row.bg.Sprite} {row.money.prefix} {row.money.text} {row.labBeishu.Value}".Trim();

    static string Header(VideoResultWindow window) => $"{window.winTxtImg.Sprite} {window.fanLab.text} {window.fanTxtImg.Sprite}";

    [Theory]
    [InlineData(GameType.TypeZhuoPaiTuiDaoHu, SureWinStake, "dadikuang-lan zj_result_coin_s_lose_fnt -0")]
    [InlineData(GameType.TypeTuiDaoHu, SureWinStake, "dadikuang-huang zj_result_coin_s_win_fnt +0")]
    [InlineData(GameType.TypeZhuoPaiTuiDaoHu, 1000, "dadikuang-huang zj_result_coin_s_win_fnt +0")]
    public void A_discarder_who_paid_nothing_has_lost_in_the_sure_win_room(GameType game, int stake, string discarder)
    {
        // The discarder has a multiple of -8 but paid 0 coins, so the coins alone cannot tell
        // whether he lost. He is drawn as a loser with -0 only when both the game is
        // TypeZhuoPaiTuiDaoHu and the base point is 500. If either differs, the same record gives
        // the winning colours and +0.
        var end = SampleResults.Guangdong(EndType.Ron, (Own, 8, 4000), (Right, -8, 0), (Top, 0, 0));
        end.BasePoint = stake;
        var window = Open<ResultWindow>(game, end);
        Assert.Equal(
            ["dadiban01 zj_result_coin_b_win_fnt +4000", discarder, "dadikuang-huang zj_result_coin_s_win_fnt +0"],
            window.rows.Take(3).Select(Look)
        );
        Assert.Equal("zj_ying 8 huangbei", Header(window));
    }

    [Theory]
    [InlineData(SureWinStake, 0, "-0", "zj_shu 0 lanbei")]
    [InlineData(1000, -8000, "-8000", "zj_shu 8 lanbei")]
    public void An_own_loss_shows_as_one_also_when_the_house_paid(int stake, int coins, string amount, string header)
    {
        // The winner gets 8000 in both cases. At 1000 the loser pays it himself, 8 times 1000, and
        // the heading shows 8. At 500 he pays nothing: the row still shows a loss, the heading
        // shows 0 and BaoyingGrp appears.
        var end = SampleResults.Guangdong(EndType.Ron, (Own, -8, coins), (Right, 8, 8000), (Top, 0, 0));
        end.BasePoint = stake;
        var window = Open<ResultWindow>(GameType.TypeZhuoPaiTuiDaoHu, end);
        Assert.Equal(
            ["dadiban02 zj_result_coin_b_lose_fnt " + amount, "dadikuang-huang zj_result_coin_s_win_fnt +8000 赢8倍"],
            window.rows.Take(2).Select(Look)
        );
        Assert.Equal((header, coins == 0), (Header(window), window.BaoyingGrp.ActiveSelf));
    }

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, "赢 输 - -")]
    [InlineData(GameType.TypeZhuanZhuan, "")]
    [InlineData(GameType.TypeHongZhongMj, "")]
    public void Horses_are_marked_where_they_concern_the_player_and_birds_are_not_laid(GameType game, string marks)
    {
        var end = SampleResults.Guangdong(EndType.Tumo, (Own, -4, -4000), (Right, 8, 8000), (Top, -4, -4000));
        var round = end.BeanDeskRoundItemInfo;
        // The same list is entered as birds too, so the games that expect no marks have both kinds
        // of data at hand and must still lay nothing in the row.
        round.BirdInfo[Right] = round.HorseInfo[Right];
        // Two of the winner's four horses get an entry, one with Win and one without, and these
        // make the marks 赢 and 输. Horses without an entry keep their mark hidden, which the check
        // reads as a dash.
        round.ResultList[0].OpenHorseResult.Add(new Bean_Desk_HorseWinInfo { SourceUid = Right, Cid = 26 });
        round
            .ResultList[1]
            .OpenHorseResult.Add(
                new Bean_Desk_HorseWinInfo
                {
                    SourceUid = Right,
                    Cid = 8,
                    Win = true,
                }
            );
        var horses = Open<ResultWindow>(game, end).rows[1].Object.GetComponentsInChildren<RowHorse>();
        Assert.Equal(marks, string.Join(' ', horses.Select(horse => horse.mark.Object.ActiveSelf ? horse.markText.Value : "-")));
        // The frames overlap to different degrees, so sprite and width are checked in order: 100,
        // 82, then 64 twice. Games without horses must give an empty list, not hidden cards.
        Assert.Equal(
            marks.Length > 0 ? [("CardFrame_01", 100f), ("CardFrame_02", 82f), ("CardFrame_03", 64f), ("CardFrame_03", 64f)] : [],
            horses.Select(horse => (horse.card.imageFrame.Sprite, horse.card.imageFrame.Transform.Width))
        );
    }

    [Fact]
    public void The_older_Sichuan_lines_keep_all_digits_and_do_not_name_an_open_hand()
    {
        table.Deal(GameType.TypeXueZhanDaoDi, HomeType.GoldGame, 1, 2, 3);
        var paid = new Bean_Desk_Result_Point_Info_XL
        {
            WinType = 2,
            Score = 12,
            FanNum = 24576,
            Others = { Right, Top },
            OtherSOverOrBreak = { 1, 2 },
            MutiInfo = new()
            {
                FanName = "清一色",
                RootNum = 1,
                MingPaiPoint = 2,
            },
        };
        var line = Assert.Single(ScmjResultWindow.ParseExtralMulti(new() { ResultPointInfo = { paid } }, 0));
        // The multiple stays 24576 in full instead of being shortened to 万, and the open hand's
        // points appear nowhere in the words.
        Assert.Equal(new("自摸(两家)(清一色,1根)(下家破产,对家封顶)", "+24576倍"), line);
        // The first bracket, which tells how many paid, stays with the words; what stands in the
        // later brackets is cut at the commas into notes.
        var split = ScmjScoreLines.Split(line, paid);
        Assert.Equal("自摸(两家)", split.Words);
        Assert.Equal(["清一色", "1根", "下家破产", "对家封顶"], split.Notes);
    }

    [Fact]
    public void The_window_for_two_has_its_own_header_and_deals_the_lines_into_two_columns()
    {
        var end = SampleResults.Guangdong(EndType.Tumo, (Own, -4, -4000), (Right, 4, 4000));
        end.BeanDeskRoundItemInfo.ResultList[0].FollowDealerMulti = 1;
        var window = Open<Result2PlayerWindow>(GameType.TypeTwo, end);
        Assert.Equal(
            ("erren_shu", "erren_shubanzi", "-4000", "erren_shuzi 4 lanbei"),
            (window.topBg.Sprite, window.bg1.Sprite, window.bigMoney.text, Header(window))
        );
        var at = Enumerable.Range(0, 3).Select(i => window.contentTfs[0].Child(i).LocalPosition).ToArray();
        Assert.True(at[1].X > at[0].X && at[1].Y == at[0].Y, "the second line stands beside the first");
        Assert.True(at[2].X == at[0].X && at[2].Y < at[0].Y, "the third line stands below the first");
    }
}

/*
 * Shows finished coin rounds in the newer and older result windows, the detail window and the
 * views that come before a result. A scene builds a round end with Guangdong or SichuanRound, may
 * alter it, and passes it to Coin, which seats the matching number of players and opens the window
 * named. The detail scenes go through OpenDetail instead, which seats four and passes a single
 * result. The tuples give a player, a multiple and a sum, and their order becomes the order of the
 * result list.
 */
using static Lumora.Client.Samples.SampleResults;
using static Lumora.Client.Samples.SampleTable;

namespace Lumora.Client.Samples;

/// <summary>Finished rounds, small and great.</summary>
static class ResultSamples
{
    // ---- coin rounds of the Guangdong family ----

    [WindowSample("NewResultWindow")]
    static void SelfDrawn() =>
        Coin(GameType.TypeTuiDaoHu, Guangdong(EndType.Tumo, (Own, 12, 12000), (Right, -4, -4000), (Top, -4, -4000), (Left, -4, -4000)));

    /// <summary>
    /// The winner's gain equals the loser's loss, 987,654,321, and the two idle players stay at
    /// zero. The true argument picks the long names in SitDown, so wide names and wide sums meet in
    /// one window.
    /// </summary>
    [WindowSample("NewResultWindow", "lost, long names, large sums")]
    static void Lost() =>
        Coin(
            GameType.TypeTuiDaoHu,
            Guangdong(EndType.Ron, 600_000, (Own, -2048, -987_654_321), (Right, 2048, 987_654_321), (Top, 0, 0), (Left, 0, 0)),
            true
        );

    [WindowSample("NewResultWindow", "two players")]
    static void Two() => Coin(GameType.TypeTwo, Guangdong(EndType.Ron, (Own, 8, 8000), (Right, -8, -8000)));

    [WindowSample("NewResultWindow", "nothing won")]
    static void Even() => Coin(GameType.TypeTuiDaoHu, Guangdong(EndType.WallEmpty, (Own, 0, 0), (Right, 0, 0), (Top, 0, 0), (Left, 0, 0)));

    // ---- of the Sichuan family ----

    [WindowSample("NewResultWindow", "Sichuan")]
    static void Sichuan() => Coin(GameType.TypeXueZhanDaoDi, SichuanRound());

    [WindowSample("ScmjResultWindow", "long names")]
    static void SichuanOlder() => Coin(GameType.TypeXueZhanDaoDi, SichuanRound(), true, WindowConst.ScmjResult);

    [WindowSample("NewResultWindow", "Sichuan, many wins")]
    static void ManyWins() => Coin(GameType.TYPE_HONGZHONGXUELIU, SichuanRound(13, 18, 18, 4, 25, 25, 25, 9, 13, 35));

    [WindowSample("ResultWindow")]
    static void Older() =>
        Coin(
            GameType.TypeTuiDaoHu,
            Guangdong(EndType.Ron, (Own, 8, 8000), (Right, -8, -8000), (Top, 0, 0), (Left, 0, 0)),
            window: WindowConst.Result
        );

    [WindowSample("Result2PlayerWindow")]
    static void OlderOfTwo() =>
        Coin(GameType.TypeTwo, Guangdong(EndType.Tumo, (Own, -4, -4000), (Right, 4, 4000)), window: WindowConst.Result2Player);

    [WindowSample("ResultWindow", "lost, long names, large sums")]
    static void OlderLost() =>
        Coin(
            GameType.TypeZhuoPaiTuiDaoHu,
            Guangdong(EndType.Ron, 600_000, (Own, -2048, -987_654_321), (Right, 2048, 987_654_321), (Top, 0, 0), (Left, 0, 0)),
            true,
            WindowConst.Result
        );

    [WindowSample("Result2PlayerWindow", "a capped win of many lines")]
    static void OlderOfTwoCapped()
    {
        // The round end is changed in place before Coin receives it. Index 0 is the local player
        // because that tuple comes first.
        var end = Guangdong(EndType.Tumo, (Own, 16, 9000), (Right, -16, -9000));
        var own = end.BeanDeskRoundItemInfo.ResultList[0];
        own.WinOverHoldCoin = true;
        // Adds eight kong lines: the first four concealed, the last four added to a pong. Even
        // lines come from the local player with 2 and odd ones from the right player with -2, so
        // together they cancel out.
        for (var i = 0; i < 8; i++)
            own.KongResult.Add(
                new Bean_Desk_KongWinInfo
                {
                    KongType = (int)(i < 4 ? FuuroType.AnKong : FuuroType.KaKong),
                    SourceUid = i % 2 == 0 ? Own : Right,
                    Multi = i % 2 == 0 ? 2 : -2,
                }
            );
        Coin(GameType.TypeTwo, end, window: WindowConst.Result2Player);
    }

    [WindowSample("ResultDetailWindow")]
    static void Detail() => OpenDetail(fan: 8, kongs: 0);

    [WindowSample("ResultDetailWindow", "many lines, a large multiple")]
    static void LongDetail() => OpenDetail(fan: 2048, kongs: 10);

    /// <summary>
    /// A larger fan widens the figures and more kongs lengthen the list. A fan of 2048 gives 2048 ×
    /// 1000 = 2,048,000 for the winner and the same as a loss for the local player.
    /// </summary>
    static void OpenDetail(int fan, int kongs)
    {
        SitDown(GameType.TypeTuiDaoHu, 4, true);
        var round = Guangdong(EndType.Ron, (Own, -fan, -fan * 1000), (Right, fan, fan * 1000)).BeanDeskRoundItemInfo;
        // The lines go to result 1, the winner on the right. Signs follow that player's view: even
        // lines are Right's own with 2, odd ones come from the local player with -2, the reverse
        // of OlderOfTwoCapped.
        for (var i = 0; i < kongs; i++)
            round
                .ResultList[1]
                .KongResult.Add(
                    new Bean_Desk_KongWinInfo
                    {
                        KongType = (int)(i % 2 == 0 ? FuuroType.AnKong : FuuroType.KaKong),
                        SourceUid = i % 2 == 0 ? Right : Own,
                        Multi = i % 2 == 0 ? 2 : -2,
                    }
                );
        // The partner is looked up by uid at the table, so SitDown must have seated that player
        // beforehand.
        App.WindowManager.Open(WindowConst.ResultDetailWindow, TableNow.Model!.GetPartnerInfo(Right), round.ResultList[1], round);
    }

    [WindowSample("BigWinShareWindow")]
    static void BigWin() => App.WindowManager.Open(WindowConst.BigWinShareWindow);

    // ---- before the result ----

    [WindowSample("ScmjRoundChaJiaoWindow", At = 0.7f)]
    static void NotReady()
    {
        var end = SichuanRound();
        // Turns the first line of each result into the not-ready settlement. It relies on each
        // result having at least one line; an empty list would throw here.
        foreach (var result in end.BeanDeskSCMJRoundItemInfo.ResultList)
            result.ResultPointInfo[0].WinType = (int)SettlementLine.NotReady;
        Coin(GameType.TypeXueZhanDaoDi, end, window: WindowConst.ScmjRoundChaJiao);
    }

    [WindowSample("LiuJuWindow", At = 1)]
    static void NobodyWon() =>
        Coin(
            GameType.TypeTuiDaoHu,
            Guangdong(EndType.WallEmpty, (Own, 0, 0), (Right, 0, 0), (Top, 0, 0), (Left, 0, 0)),
            window: WindowConst.LiuJuWindow
        );

    [WindowSample("LiuJuWindow", "kongs are given back", At = 3.5f)]
    static void KongsBack()
    {
        var end = Guangdong(EndType.WallEmpty, (Own, 0, 0), (Right, 0, 0), (Top, 0, 0), (Left, 0, 0));
        // The cast gives the list its type, which a bare collection expression in a foreach lacks.
        // The amounts are stored by uid and range from -1200 to 40,000,000, so a short and a very
        // wide figure appear side by side.
        foreach (var (uid, score) in ((long, int)[])[(Own, -1200), (Right, 400), (Top, 400), (Left, 40_000_000)])
            end.BeanDeskRoundItemInfo.DrawGameKongRestoreInfo[uid] = score;
        Coin(GameType.TypeTuiDaoHu, end, window: WindowConst.LiuJuWindow);
    }

    [WindowSample("KaimaView")]
    static void Horses() =>
        Coin(
            GameType.TypeTuiDaoHu,
            Guangdong(EndType.Tumo, (Own, 12, 12000), (Right, -4, -4000), (Top, -4, -4000), (Left, -4, -4000)),
            window: WindowConst.Kaima
        );

    /// <summary>
    /// Seats one player per result, so a round with two tuples gives a table of two. A round end
    /// without BeanDeskRoundItemInfo, as when the results are in the Sichuan field, falls back to
    /// four. The table must be ready before the window opens.
    /// </summary>
    static void Coin(GameType game, Push_Desk_RoundEndInfo end, bool great = false, string window = WindowConst.NewResult)
    {
        SitDown(game, end.BeanDeskRoundItemInfo?.ResultList.Count ?? 4, great);
        App.WindowManager.Open(window, end, false);
    }

    /// <summary>Seats the players at a table late in the round, which shows through the windows.</summary>
    static void SitDown(GameType game, int players, bool great)
    {
        // The class name is needed here: a plain SitDown would find this class's own method before
        // the one brought in by the static using.
        var table = SampleTable.SitDown(game, HomeType.GoldGame);
        // The controller is registered before Coin or OpenDetail opens a window, so it is there
        // when the result is shown.
        App.ControllerManager.Register<ResultController>(ControllerConst.Result);
        table.homeInfo!.HomeConfig = $$"""{"playerNum":{{players}}}""";
        // Both sets have four names and are read by seat index, so players must not exceed four.
        string[] names = great
            ? ["荔湾阿梅不打烊茶楼", "东山口最会打麻将的老街坊陈伯", "Mahjong_Master_2024", "龙"]
            : ["荔湾阿梅", "东山兰姐", "西关陈叔", "阿豪"];
        // Replaces the seats that the sample table came with. Uids count up from the local player
        // and winds start at 1, so seat 0 has wind 1.
        table.ResetPartnerListInfo(
            Enumerable
                .Range(0, players)
                .Select(i => new Bean_Desk_PartnerInfo
                {
                    Uid = Own + i,
                    DoorWind = i + 1,
                    Nickname = names[i],
                    AvtarUrl = SamplePictures.Face(i),
                    Coin = 128_600,
                })
        );
        table.diceInfo!.DealerUid = Right;
        // Deals last, when the new seats and the dealer are set: twelve discards and one meld make
        // the table look well into the round.
        SampleTable.Deal(SampleTable.Build(), discards: 12, melds: 1);
    }
}

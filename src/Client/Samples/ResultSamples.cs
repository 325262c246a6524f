namespace Lumora.Client.Samples;

/// <summary>Finished rounds, small and great.</summary>
static class ResultSamples
{
    const long Own = SampleTable.Own,
        Right = Own + 1,
        Top = Own + 2,
        Left = Own + 3;

    // ---- coin rounds of the Guangdong family ----

    [WindowSample("NewResultWindow")]
    static void SelfDrawn() =>
        Coin(GameType.TypeTuiDaoHu, Guangdong(EndType.Tumo, (Own, 12, 12000), (Right, -4, -4000), (Top, -4, -4000), (Left, -4, -4000)));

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
        var end = Guangdong(EndType.Tumo, (Own, 16, 9000), (Right, -16, -9000));
        var own = end.BeanDeskRoundItemInfo.ResultList[0];
        own.WinOverHoldCoin = true;
        for (var i = 0; i < 8; i++)
            own.KongResult.Add(
                new Bean_Desk_KongWinInfo
                {
                    KongType = 4 + i / 4,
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

    static void OpenDetail(int fan, int kongs)
    {
        SitDown(GameType.TypeTuiDaoHu, 4, true);
        var round = Guangdong(EndType.Ron, (Own, -fan, -fan * 1000), (Right, fan, fan * 1000)).BeanDeskRoundItemInfo;
        for (var i = 0; i < kongs; i++)
            round
                .ResultList[1]
                .KongResult.Add(
                    new Bean_Desk_KongWinInfo
                    {
                        KongType = 4 + i % 2,
                        SourceUid = i % 2 == 0 ? Right : Own,
                        Multi = i % 2 == 0 ? 2 : -2,
                    }
                );
        App.WindowManager.Open(WindowConst.ResultDetailWindow, TableNow.Model!.GetPartnerInfo(Right), round.ResultList[1], round);
    }

    [WindowSample("BigWinShareWindow")]
    static void BigWin() => App.WindowManager.Open(WindowConst.BigWinShareWindow);

    // ---- before the result ----

    [WindowSample("ScmjRoundChaJiaoWindow", At = 0.7f)]
    static void NotReady()
    {
        var end = SichuanRound();
        foreach (var result in end.BeanDeskSCMJRoundItemInfo.ResultList)
            result.ResultPointInfo[0].WinType = 5;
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

    static void Coin(GameType game, Push_Desk_RoundEndInfo end, bool great = false, string window = WindowConst.NewResult)
    {
        SitDown(game, end.BeanDeskRoundItemInfo?.ResultList.Count ?? 4, great);
        App.WindowManager.Open(window, end, false);
    }

    /// <summary>Seats the players at a table late in the round, which shows through the windows.</summary>
    static void SitDown(GameType game, int players, bool great)
    {
        var table = SampleTable.SitDown(game, HomeType.GoldGame);
        App.ControllerManager.Register<ResultController>(ControllerConst.Result);
        table.homeInfo!.HomeConfig = $$"""{"playerNum":{{players}}}""";
        string[] names = great
            ? ["荔湾阿梅不打烊茶楼", "东山口最会打麻将的老街坊陈伯", "Mahjong_Master_2024", "龙"]
            : ["荔湾阿梅", "东山兰姐", "西关陈叔", "阿豪"];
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
        SampleTable.Deal(SampleTable.Build(), discards: 12, melds: 1);
    }

    public static Push_Desk_RoundEndInfo Guangdong(EndType how, params (long Uid, int Fan, int Coins)[] seats) =>
        Guangdong(how, 1000, seats);

    static Push_Desk_RoundEndInfo Guangdong(EndType how, int stake, params (long Uid, int Fan, int Coins)[] seats)
    {
        var round = new Bean_Desk_RoundItemInfo { EndType = (int)how, DealerUid = Right };
        var winner = seats.MaxBy(seat => seat.Fan).Uid;
        var each = -seats.Min(seat => seat.Fan) / 2;
        foreach (var (uid, fan, coins) in seats)
        {
            var result = new Bean_Desk_ResultItemInfo
            {
                Uid = uid,
                FanNum = fan,
                ActualCoinIncome = coins,
                LoseOverHoldCoin = coins < 0 && coins > (long)fan * stake,
            };
            var wins = fan > 0 && how != EndType.WallEmpty;
            if (wins)
            {
                result.WinCardInfo = new()
                {
                    Cid = 25,
                    Sid = 14,
                    Uid = how == EndType.Tumo ? uid : seats.First(seat => seat.Fan < 0).Uid,
                };
                result.BaseMultiResult = new()
                {
                    BaseMulti = each / 2,
                    TotalBaseMulti = each,
                    FanName = each > 2 ? "混一色" : "平胡",
                    NoGhost = 2,
                };
                round.HorseInfo[uid] = new();
                foreach (var (cid, hit) in ((int, int)[])[(11, 1), (26, 0), (8, 0), (33, 0)])
                    round.HorseInfo[uid].HorseList.Add(new Bean_Desk_HorseItemInfo { Cid = cid, Hit = hit });
            }
            if (fan != 0)
            {
                // Half of each sum is the win, the other half the winner's horse.
                result.BaseIncomeResult.Add(
                    new Bean_Desk_BaseIncomeInfo
                    {
                        EndType = (int)how,
                        WinnerUid = winner,
                        GunnerUid = seats.First(seat => seat.Fan < 0).Uid,
                        Multi = fan / 2,
                    }
                );
                result.OpenHorseResult.Add(
                    new Bean_Desk_HorseWinInfo
                    {
                        SourceUid = winner,
                        TargetUid = winner,
                        Cid = 11,
                        Multi = fan / 2,
                        Win = true,
                    }
                );
            }
            round.ResultList.Add(result);
            round.HandCardInfoList[uid] = Hand(
                wins ? [2, 3, 4, 5, 5, 12, 13, 14, 23, 24] : [1, 4, 7, 12, 15, 18, 21, 24, 27, 31, 32, 33, 34]
            );
            if (wins)
                round.FuuroList[uid] = new() { FuuroCardInfo = { Meld(FuuroType.Pong, 35, 3) } };
        }
        return new() { BeanDeskRoundItemInfo = round, BasePoint = stake };
    }

    /// <param name="won">The kinds of tile that the local player won on; two by default.</param>
    public static Push_Desk_RoundEndInfo SichuanRound(params int[] won)
    {
        var worth = new Bean_Desk_BaseMultiInfo
        {
            FanName = "清一色",
            Tumo = 1,
            DuanYaojiu = 1,
            MenQing = 1,
            RootNum = 2,
        };
        var round = new Bean_Desk_SCMJ_RoundItemInfo { EndType = (int)EndType.Tumo, DealerUid = Own };
        // Kind, receiver, payers, multiple of each; the left player can pay only half of the last one.
        (int Kind, long To, long[] From, int Fan)[] payments =
        [
            (3, Own, [Top], 2),
            (4, Own, [Right, Top, Left], 2),
            (1, Top, [Own], 16),
            (8, Right, [Own, Top, Left], 1),
            (1, Own, [Right], 16),
            (2, Own, [Right, Top, Left], 32),
        ];
        const int Stake = 500;
        foreach (var uid in (long[])[Own, Right, Top, Left])
        {
            var result = new Bean_Desk_SCMJ_ResultItemInfo
            {
                Uid = uid,
                LoseOverHoldCoin = uid == Left,
                ExtraCoin = uid == Own ? 800 : 0,
            };
            if (uid == Own)
                foreach (var cid in won.Length > 0 ? won : [13, 18])
                    result.WinCardInfo.Add(
                        new Bean_Card_HandCardInfo
                        {
                            Cid = cid,
                            Sid = 100 + cid,
                            Uid = Left,
                        }
                    );
            foreach (var (kind, to, from, each) in payments.Where(payment => payment.To == uid || payment.From.Contains(uid)))
            {
                var fan = uid == to ? each * from.Length : -each;
                var unpaid = kind == 2 && uid is Own or Left ? each * Stake / 2 : 0;
                long[] others = uid == to ? from : [to];
                result.ResultPointInfo.Add(
                    new Bean_Desk_Result_Point_Info_XL
                    {
                        FanNum = fan,
                        Score = fan * Stake - Math.Sign(fan) * unpaid,
                        WinType = kind,
                        MutiInfo = kind <= 2 ? new(worth) { Tumo = kind - 1, TotalBaseMulti = each } : null,
                        Others = { others },
                        OverOrBreak = unpaid > 0 && uid == Left ? 1 : 0,
                        OtherSOverOrBreak = { others.Select(other => unpaid > 0 && other == Left ? 1 : 0) },
                    }
                );
            }
            result.FanNum = result.ResultPointInfo.Sum(line => line.FanNum);
            result.ActualCoinIncome = result.ResultPointInfo.Sum(line => line.Score);
            round.ResultList.Add(result);
            round.HandCardInfoList[uid] = Hand([11, 12, 13, 14, 15, 16, 17]);
            round.FuuroList[uid] = new() { FuuroCardInfo = { Meld(FuuroType.AnKong, 11, 4), Meld(FuuroType.MinKong, 19, 4) } };
        }
        return new() { BeanDeskSCMJRoundItemInfo = round, BasePoint = Stake };
    }

    public static Bean_Card_HandCardLineInfo Hand(int[] tiles)
    {
        var line = new Bean_Card_HandCardLineInfo();
        foreach (var cid in tiles)
            line.HandCardMap[line.HandCardMap.Count + 1] = new() { Cid = cid, Sid = line.HandCardMap.Count + 1 };
        return line;
    }

    public static Bean_Card_FuuroCardInfo Meld(FuuroType type, int cid, int tiles) =>
        new()
        {
            Type = (int)type,
            CardList = { Enumerable.Range(50, tiles).Select(sid => new Bean_Card_HandCardInfo { Cid = cid, Sid = sid }) },
        };
}

/*
 * Shows the result windows, horse reveals, invitations and offers of more rounds that belong to a
 * friend room. Result samples build a message with SampleResults, SelfDrawn or Match and give it
 * to Show, which seats the players, deals a table and opens the window above it. The samples about
 * more rounds use only an overlay and change its parts or the room data. Seats are numbered
 * upwards from Own, which comes from SampleTable, as do the unqualified SitDown and Overlay.
 */
using static Lumora.Client.Samples.SampleTable;

namespace Lumora.Client.Samples;

/// <summary>Results and questions of a friend room.</summary>
static class FriendResultSamples
{
    [WindowSample("RoundResultWindow")]
    static void Round() => Show(WindowConst.RoundResult, GameType.TypeTuiDaoHu, SelfDrawn(4));

    [WindowSample("RoundResultWindow", "last round, a robbed kong, long details")]
    static void LastRound()
    {
        // Own pays the 128 points that Own + 1 wins and the other two stay at zero, so the round
        // adds up to zero.
        var end = SampleResults.Guangdong(EndType.Ron, (Own, -1, -128), (Own + 1, 1, 128), (Own + 2, 0, 0), (Own + 3, 0, 0));
        end.IsFinal = true;
        var round = end.BeanDeskRoundItemInfo;
        // Index 1 stands for Own + 1, the second seat passed above; reordering those seats would
        // mark the wrong player as winner.
        var winner = round.ResultList[1];
        winner.RobKongWin = true;
        // Merging adds these values to what the result already holds instead of replacing the
        // object, so values not named here survive.
        winner.BaseMultiResult.MergeFrom(
            new Bean_Desk_BaseMultiInfo
            {
                FanName = "清三龙七对",
                TotalBaseMulti = 128,
                SevenPair = 2,
                LastTileWin = 2,
                FlowerWin = 1,
                JieJieGaoPoint = 6,
                FlowerScore = 4,
                ExtRedDragon = 1,
            }
        );
        // One tile in hand goes with the four melds below, a hand that waits for the second half
        // of its pair.
        round.HandCardInfoList[Own] = SampleResults.Hand([35]);
        round.FuuroList[Own] = new()
        {
            FuuroCardInfo =
            {
                SampleResults.Meld(FuuroType.KaKong, 25, 4),
                SampleResults.Meld(FuuroType.AnKong, 1, 4),
                SampleResults.Meld(FuuroType.MinKong, 19, 4),
                SampleResults.Meld(FuuroType.Pong, 31, 3),
            },
        };
        round.HorseInfo[Own + 1] = Horses(12);
        Show(WindowConst.RoundResult, GameType.TypeTuiDaoHu, end, """{"maxWinFen":128}""");
    }

    [WindowSample("ScmjRoundResultWindow")]
    static void SichuanRound() => Show(WindowConst.ScmjRoundResult, GameType.TypeXueZhanDaoDi, SampleResults.SichuanRound());

    [WindowSample("ScmjRoundResultWindow", "many wins and payments")]
    static void LongSichuanRound()
    {
        // Ten payment rows would hide less than these nine: even types add 160 points and odd
        // types take 160. Type 3 gives -160 points, -16 fan and pattern 3 % 3 = 0; type 4 gives
        // 160, 16 and pattern 1.
        var end = SampleResults.SichuanRound(13, 18, 18, 4, 25, 25, 25, 9, 13);
        string[] patterns = ["清一色", "对对胡", "金钩钓"];
        for (var type = 1; type <= 9; type++)
        {
            var sign = type % 2 == 0 ? 1 : -1;
            end.BeanDeskSCMJRoundItemInfo.ResultList[0]
                .ResultPointInfo.Add(
                    new Bean_Desk_Result_Point_Info_XL
                    {
                        WinType = type,
                        Score = sign * 160,
                        FanNum = sign * 16,
                        MutiInfo = new() { FanName = patterns[type % 3] },
                    }
                );
        }
        Show(WindowConst.ScmjRoundResult, GameType.TypeXueZhanDaoDi, end);
    }

    [WindowSample("RoundKaiMaWindow")]
    static void Reveal() => Show(WindowConst.RoundKaiMa, GameType.TypeTuiDaoHu, SelfDrawn(4));

    [WindowSample("JihuKaima", "three owners, many horses", At = 4.5f)]
    static void ManyHorses()
    {
        // Own gets twelve horses from SelfDrawn. The chained assignment below gives the next two
        // seats one and the same object, so a change for one would show for both.
        var end = SelfDrawn(12);
        end.BeanDeskRoundItemInfo.HorseInfo[Own + 1] = end.BeanDeskRoundItemInfo.HorseInfo[Own + 2] = Horses(2);
        Show(WindowConst.JihuKaima, GameType.TypeJiHu, end);
    }

    [WindowSample("KaimaView", "every seat has horses")]
    static void CoinReveal()
    {
        var end = SelfDrawn(2);
        var round = end.BeanDeskRoundItemInfo;
        // Replaces the horses SelfDrawn gave and adds one horse result per seat. Seats have
        // consecutive ids, so parity makes two of the four win: an odd id aims at Own with 12, an
        // even one at Own + 2 with -4. Tile 1 is used because it is the horse that hits in
        // Horses(2).
        foreach (var result in round.ResultList)
        {
            round.HorseInfo[result.Uid] = Horses(2);
            var wins = result.Uid % 2 == 1;
            result.OpenHorseResult.Add(
                new Bean_Desk_HorseWinInfo
                {
                    SourceUid = result.Uid,
                    TargetUid = wins ? Own : Own + 2,
                    Cid = 1,
                    Multi = wins ? 12 : -4,
                    Win = wins,
                }
            );
        }
        Show(WindowConst.Kaima, GameType.TypeTuiDaoHu, end);
    }

    /// <summary>
    /// The points add up to zero, as in the other final results; keep that when changing one of
    /// them.
    /// </summary>
    [WindowSample("FinalResultWindow")]
    static void Final() => Show(WindowConst.FinalResult, GameType.TypeTuiDaoHu, Match(46, 12, -20, -38));

    [WindowSample("FinalResultWindow", "long scores")]
    static void HighFinal() => Show(WindowConst.FinalResult, GameType.TypeTuiDaoHu, Match(-102_400, 0, 128_000, -25_600));

    [WindowSample("ScmjFinalResultWindow", "three players, two share the lead")]
    static void SichuanFinal() => Show(WindowConst.ScmjFinalResult, GameType.TypeXueZhanDaoDi, Match(-2560, 1280, 1280));

    [WindowSample("InvitationWindow", "long name")]
    static void Invitation() =>
        Show(
            WindowConst.Invitation,
            GameType.TypeTuiDaoHu,
            new Push_Stage_InvitePlayAgain { Sender = new() { Nickname = "东山口最会打麻将的老街坊陈伯" } }
        );

    [WindowSample("ExtendRoundApplyWindow")]
    static void AskedToExtend() => AskToExtend("东山兰姐");

    [WindowSample("ExtendRoundApplyWindow", "long name")]
    static void AskedByLongName() => AskToExtend("东山口最会打麻将的老街坊陈伯");

    /// <summary>
    /// The application carries only the sender's id, so the player is entered in the room's map
    /// with a name before the window opens.
    /// </summary>
    static void AskToExtend(string name)
    {
        Overlay(GameType.TypeTuiDaoHu, HomeType.FriendGame);
        TableNow.Model!.homeInfo!.JoinPlayerMap[Own + 1] = new() { Uid = Own + 1, Nickname = name };
        App.WindowManager.Open(WindowConst.ExtendRoundApply, new Bean_Home_ExtendMatchApplyInfo { Sender = Own + 1, MatchNum = 4 });
    }

    [WindowSample("GameUIView", "the offer of more rounds")]
    static void Extension()
    {
        var overlay = Overlay(GameType.TypeTuiDaoHu, HomeType.FriendGame);
        // The server id and the key of the configuration below must be the same number, and both
        // are set before the offer is shown.
        PlayerInfoMgr.Instance.curServerConfigInfo = new() { serverId = 20001 };
        GameUtils.extendRoundCfg["20001"] = [2, 4, 8];
        overlay.extendMatch.extendRoundBtn.SetActive(true);
        overlay.extendMatch.ShowExtendRoundPop();
        overlay.extendMatch.StartExtendRoundCd(59_999);
    }

    [WindowSample("GameUIView", "the last round")]
    static void MoreRounds() => Overlay(GameType.TypeTuiDaoHu, HomeType.FriendGame).extendMatch.extendRoundBtn.SetActive(true);

    [WindowSample("GameUIView", "the last round, a guest's view")]
    static void MoreRoundsForGuest()
    {
        // The visit is shared state and is set before MoreRounds builds the overlay, so the
        // overlay is created with a guest already in place.
        Visits.Current.Visit = new(new("http://192.168.1.5:9100/server1/"), 123456, "阿明");
        MoreRounds();
    }

    /// <summary>
    /// Common path of the result windows. The rules go into the room as JSON before the table is
    /// built, the end of the round is set to the present server time, and the window opens last,
    /// over a finished table. Without rules an empty JSON object is used, which still parses.
    /// </summary>
    static void Show(string window, GameType game, object data, string rules = "{}")
    {
        SitDown(game, HomeType.FriendGame).homeInfo!.HomeConfig = rules;
        SampleTable.Deal(SampleTable.Build(), discards: 12, melds: 1);
        GameUtils.roundEndTime = PlayerInfoMgr.Instance.GetServerTime();
        App.WindowManager.Open(window, data);
    }

    /// <summary>
    /// Own draws the winning tile and takes 12 points from each of the other three, 36 in all. The
    /// horse count sets only Own's horses; callers add those of other seats afterwards.
    /// </summary>
    static Push_Desk_RoundEndInfo SelfDrawn(int horses)
    {
        var end = SampleResults.Guangdong(EndType.Tumo, (Own, 3, 36), (Own + 1, -1, -12), (Own + 2, -1, -12), (Own + 3, -1, -12));
        end.BalanceCountdown = 15_000;
        end.BeanDeskRoundItemInfo.HorseInfo[Own] = Horses(horses);
        return end;
    }

    /// <summary>
    /// Spreads the tiles over three groups of ten: i = 0, 1, 2, 3 gives 1, 12, 23, 4. Every third
    /// horse hits, starting with the first, so four horses contain two hits. From i = 10 on they
    /// count as extra ones, which only a count above ten reaches. Tiles repeat from i = 9, where 1
    /// comes again. A count of zero gives an empty list.
    /// </summary>
    static Bean_Desk_HorseInfo Horses(int count) =>
        new()
        {
            HorseList =
            {
                Enumerable
                    .Range(0, count)
                    .Select(i => new Bean_Desk_HorseItemInfo
                    {
                        Cid = i % 3 * 10 + i % 9 + 1,
                        Hit = i % 3 == 0 ? 1 : 0,
                        Reason = i > 9 ? HorseAddType.HtwoExtra : HorseAddType.Hnormal,
                    }),
            },
        };

    /// <summary>
    /// Makes one item per score, with ids rising from Own. The other counts fall or rise with the
    /// seat: self-drawn wins go 4, 3, 2, 1 and horses 12, 8, 4, 0. Pass at most four scores, as a
    /// fifth would get negative counts.
    /// </summary>
    static Bean_Desk_FinalInfo Match(params int[] points) =>
        new()
        {
            HomeId = 208631,
            CurRound = 8,
            TotalRound = 8,
            BeginTime = 1_768_738_447,
            EndTime = 1_768_741_111,
            ItemList =
            {
                points.Select(
                    (point, i) =>
                        new Bean_Desk_FinalItemInfo
                        {
                            SerialNumber = i + 1,
                            Uid = Own + i,
                            Point = point,
                            TumoCount = 4 - i,
                            RonCount = 3 - i,
                            FireCount = i + 1,
                            HorseCount = 12 - 4 * i,
                        }
                ),
            },
        };
}

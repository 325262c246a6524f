/*
 * Feeds single server pushes to a dealt table and checks what they leave in the model, on the
 * paper view and in the wallet. Small builders such as Clock, Offer, Claim, Meld and Pay make the
 * messages, and ScriptedTable.Tell delivers them. Where the order of events matters, LockByTime
 * holds a message in the queue while the test changes something else or lets time pass. The groups
 * cover countdowns, turns and melds, coins, reloads and the seat order; the last test needs only a
 * bare model.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>What single pushes do to the table.</summary>
public sealed class RoundTests : IDisposable
{
    /// <summary>
    /// Fourteen tile sids for the local player. Some tests lean on single ones: 21 has to leave the
    /// hand with a meld, and 149 is the first discard.
    /// </summary>
    static readonly int[] hand = [21, 22, 45, 49, 53, 57, 61, 65, 109, 113, 125, 126, 149, 145];

    readonly ScriptedTable table = new();

    public void Dispose() => table.Dispose();

    /// <summary>
    /// The server counts in milliseconds, while the board is read in seconds.
    /// </summary>
    static Bean_Desk_CountdownTimeInfo Clock(int milliseconds) => new() { TotalCountdownTime = milliseconds };

    static PbMessage MustDiscard(long uid, int time = 15000) =>
        new()
        {
            PushDeskPutdownReady = new() { Uid = uid, CountdownTime = Clock(time) },
        };

    static PbMessage Offer(int time = 10000) =>
        new()
        {
            PushDeskActionPickupInfo = new() { ActionMap = { [8] = true }, CountdownTime = Clock(time) },
        };

    /// <summary>
    /// Offers the local player a discard of 1002. The clock sits in a field with another name than
    /// in the two prompts above.
    /// </summary>
    static PbMessage Claim(int time) =>
        new()
        {
            PushDeskActionPollingInfo = new()
            {
                ActionMap = { [2] = true },
                CountdownTimeInfo = Clock(time),
                RiverCardInfo = ScriptedTable.Discard(23, 1002),
            },
        };

    [Fact]
    public void Prompts_drop_the_second_that_has_begun_and_offers_round_it()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        table.Tell(MustDiscard(ScriptedTable.Own, 9999));
        // The same 9999 ms give 9 on the discard prompt and 10 on a claim: the one cuts, the other
        // rounds.
        Assert.Equal(9, table.Paper.Board.Seconds);
        table.Tell(Claim(9999));
        Assert.Equal(10, table.Paper.Board.Seconds);
        table.Tell(Claim(2500));
        // A half goes to the even number, so 2.5 seconds become 2.
        Assert.Equal(2, table.Paper.Board.Seconds);
    }

    /// <summary>The server counts on while an animation holds its message back.</summary>
    [Fact]
    public void A_message_that_waited_leaves_less_time()
    {
        table.Deal(GameType.TypeXueZhanDaoDi, HomeType.GoldGame, hand);
        var exchange = new PbMessage
        {
            PushDeskChangeCard = new()
            {
                Info = new() { Status = 1, RemainTime = 15000 },
            },
        };
        var suit = new PbMessage { PushDeskShortCard = new() { Info = new() { RemainTime = 12000 } } };
        // The lock lasts 2 seconds, which come off the time: 15 leave 13 for the discard and 10
        // leave 8 for the claim. The choice of a suit shows one second less than its difference, 9
        // for 12.
        Assert.Equal(9, SecondsAfterWaiting(suit));
        Assert.Equal(13, SecondsAfterWaiting(MustDiscard(ScriptedTable.Own)));
        Assert.Equal(8, SecondsAfterWaiting(Claim(10000)));
        // Without any time the board stays at zero instead of falling below it.
        Assert.Equal(0, SecondsAfterWaiting(Claim(0)));
        SecondsAfterWaiting(exchange);
        // The exchange shows its countdown on the button of its window, so the return value, which
        // comes from the board, is not used.
        Assert.Equal("确定(13)", App.WindowManager.GetWindow<ScmjChangeCardWindow>(WindowConst.ScmjChangeCard)!.BtnTxt.Value);
    }

    /// <summary>It also counts on while the line stands still. Then the late message must not pass for a fresh one.</summary>
    [Fact]
    public void A_message_that_comes_late_leaves_less_time()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        var start = GameUtils.GetTimestamp();
        // Ties the client's clock to the server's before time passes; later ages are measured
        // against it.
        table.Tell(new() { ResServerTime = start });
        table.Advance(8);
        // Sent 8 seconds ago, so 15 leave 7, and below 10 leave 2.
        Assert.Equal(7, SecondsOf(MustDiscard(ScriptedTable.Own, 15000), start));
        Assert.Equal(2, SecondsOf(Claim(10000), start));
        // The answer to a heart-beat that has taken no time corrects a clock that runs fast.
        var now = GameUtils.GetTimestamp();
        // The request left at the very moment of the reply, so no travel time can explain the gap
        // of 5 seconds and the clock has to go back by it.
        table.Tell(
            new()
            {
                ResServerTime = now - 5000,
                ResGateTick = new() { ReqClientTime = now },
            }
        );
        // By the corrected clock the message is fresh and keeps its full 10 seconds; by the old
        // one it would have lost 5.
        Assert.Equal(10, SecondsOf(Claim(10000), now - 5000));

        float SecondsOf(PbMessage message, long sent)
        {
            message.ResServerTime = sent;
            table.Tell(message);
            return table.Paper.Board.Seconds;
        }
    }

    float SecondsAfterWaiting(PbMessage message)
    {
        // Stamped before the wait, so that the time behind the lock counts as the message's age.
        message.ResServerTime = GameUtils.GetTimestamp();
        App.SocketMessageHandler.LockByTime(2);
        table.Tell(message);
        // A little longer than the lock, so the message has been handled when the board is read.
        table.Advance(2.2f);
        return table.Paper.Board.Seconds;
    }

    [Theory]
    [InlineData(HomeType.GoldGame, ERoundStatus.PickUpWaitActionConfirm)]
    [InlineData(HomeType.FriendGame, ERoundStatus.WaitActionConfirm)]
    public void Only_in_a_coin_match_may_a_discard_answer_an_offer(HomeType kind, ERoundStatus expected)
    {
        table.Deal(GameType.TypeTuiDaoHu, kind, hand);
        table.Tell(Offer());
        // The same offer leads to different states: the coin match takes the status that still
        // allows a discard, the friends' room the one that wants an answer.
        Assert.Equal(expected, table.Model.roundStatus);
    }

    [Fact]
    public void A_right_to_win_moves_no_turn()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        table.Tell(
            new()
            {
                PushDeskDoingInfo = new()
                {
                    DoingPartner = new() { Uid = 1002 },
                    LicenceType = 9,
                    CountdownTime = Clock(15000),
                },
            }
        );
        // The right to a self-drawn win goes to another seat with a shorter clock. Turn and
        // countdown must stay with 1002, who sits on the right with 15 seconds.
        table.Tell(
            new()
            {
                PushDeskDoingInfo = new()
                {
                    DoingPartner = new() { Uid = 1003 },
                    LicenceType = (int)ActionType.Tumo,
                    CountdownTime = Clock(5000),
                },
            }
        );
        Assert.Equal((Direction.Right, 15), (table.Paper.Board.Turn, (int)table.Paper.Board.Seconds));
    }

    [Fact]
    public void A_draw_after_a_kong_comes_from_the_far_end()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        Draw(remain: 82, kongs: 0);
        // The count of kongs has risen from 0 to 1 since the last draw, and that marks this one as
        // a replacement tile.
        Draw(remain: 81, kongs: 1);
        Assert.Equal(["draw Right", "draw Right from the far end"], table.Paper.Calls);
        Assert.Equal((81, 1), (table.Model.wallInfo!.RemainCardNum, table.Model.wallInfo.KongCount));

        void Draw(int remain, int kongs) =>
            table.Tell(
                new()
                {
                    PushDeskNewPickupCardOthersInfo = new()
                    {
                        OnwerUid = 1002,
                        WallInfo = new() { RemainCardNum = remain, KongCount = kongs },
                    },
                }
            );
    }

    [Fact]
    public void An_added_kong_takes_the_place_of_its_pong()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        Meld(FuuroType.Pong, 21, 22, 23);
        Meld(FuuroType.Chii, 45, 49, 53);
        Meld(FuuroType.KaKong, 21, 22, 23, 24);
        var melds = table.Model.fuuroInfo[ScriptedTable.Own];
        // The kong stands at the first place, where the pong was, with four tiles; it is neither
        // added at the end nor shown beside the pong.
        Assert.Equal([(FuuroType.KaKong, 4), (FuuroType.Chii, 3)], melds.Select(meld => ((FuuroType)meld.Type, meld.CardList.Count)));
        // Melded tiles also have to leave the hand, and 21 was dealt into it.
        Assert.DoesNotContain(21, table.Model.handCardMap![ScriptedTable.Own].HandCardMap.Keys);
    }

    [Theory]
    [InlineData("{}", false)]
    [InlineData("""{"twelveGroundContract":true}""", true)]
    [InlineData("""{"highMutiContract":true}""", true)]
    [InlineData("""{"twelveGroundMinMulti":8}""", true)]
    public void The_third_and_fourth_meld_are_announced_where_feeding_them_costs(string rules, bool announced)
    {
        table.Deal(GameType.TypeChaoShan, HomeType.FriendGame, hand);
        // The rules of the case come in after the deal but before the first meld, which is when
        // they start to matter.
        FriendRoomController.CreateServerConfig(new() { HomeConfig = rules });
        Meld(FuuroType.Pong, 21, 22, 23);
        Meld(FuuroType.Pong, 45, 46, 47);
        // Gives a delayed announcement time to appear, so that its absence after two melds means
        // something.
        table.Advance(3);
        Assert.DoesNotContain(table.Paper.Calls, call => call.Contains("LuoDi"));
        Meld(FuuroType.Pong, 53, 54, 55);
        Meld(FuuroType.Pong, 61, 62, 63);
        table.Advance(3);
        // Four melds are down; the tip for the front seat must appear just when one of the listed
        // rules is on.
        Assert.Equal(announced, table.Paper.Calls.Contains($"{GameTipType.ShiErZhangLuoDi} {Direction.Front}"));
    }

    /// <summary>
    /// Lays a meld for the local player. The uid is needed twice, in the push and in the meld
    /// itself.
    /// </summary>
    void Meld(FuuroType type, params int[] sids) =>
        table.Tell(
            new()
            {
                PushDeskFuuroCardInfo = new()
                {
                    Uid = ScriptedTable.Own,
                    FuuroCardInfo = new()
                    {
                        Uid = ScriptedTable.Own,
                        Type = (int)type,
                        CardList = { sids.Select(sid => ScriptedTable.Tile(sid)) },
                    },
                },
            }
        );

    [Fact]
    public void The_first_discard_ends_the_dealers_tip()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ShowDealerTip);
        Assert.Equal("您是庄家，请优先出牌", table.Hint);
        // The dealer himself discards, which must take the hint away and make the tile the last
        // one in the river.
        table.Tell(new() { PushDeskNewPutdownCardInfo = new() { BeanCardRiverCardInfo = ScriptedTable.Discard(149, ScriptedTable.Own) } });
        Assert.Null(table.Hint);
        Assert.Equal(149, table.Model.riverInfo!.LastRiverCardInfo.Sid);
    }

    [Fact]
    public void A_win_with_the_dealt_hand_ends_what_introduces_the_round()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        // Gives the model a ghost tile before the window that presents it is opened.
        table.Model.wallInfo!.GhostList.Add(5);
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ShowDealerTip);
        App.WindowManager.Open(WindowConst.ShowGhost);
        Assert.True(App.WindowManager.IsShow(WindowConst.ShowGhost));
        // The end of the round comes while both window and hint are still up; a tenth of a second
        // later neither may be left.
        table.Tell(new() { PushDeskRoundEndInfo = new() });
        table.Advance(0.1f);
        Assert.False(App.WindowManager.IsShow(WindowConst.ShowGhost));
        Assert.Null(table.Hint);
    }

    // ---- coins ----

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, 0.9f, 1.1f)]
    [InlineData(GameType.TypeXueZhanDaoDi, 1.6f, 1.8f)]
    public void What_an_added_kong_pays_waits_for_its_wind(GameType type, float before, float after)
    {
        table.Deal(type, HomeType.GoldGame, hand);
        table.Tell(Pay(1, 1, (1002, 10_300, 300), (ScriptedTable.Own, 9_900, -100)));
        // The wind plays at once, while the balances stay at 10,000 until it is over.
        Assert.Equal(["wind Right"], table.Paper.Calls);
        // Stops just before the payment: with 0.9 that is 0.86 seconds. The next step adds 0.24
        // and reaches 1.1 in all, so the payment has to fall in between.
        table.Advance(before - 0.04f);
        Assert.Equal(10_000, Coins(1002));
        table.Advance(after - before + 0.04f);
        Assert.Equal((10_300, 9_900), (Coins(1002), Coins(ScriptedTable.Own)));
        Assert.Contains("score Right 300 -1", table.Paper.Calls);
    }

    [Fact]
    public void A_payment_that_waited_undoes_no_later_one()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.FriendGame, hand);
        table.Tell(Pay(6, 1, (1002, 3, 3)));
        // The second payment is not held back and sets 10 at once. When the first one comes due,
        // its older balance of 3 must not replace that.
        table.Tell(Pay(8, 0, (1002, 10, 7)));
        table.Advance(1.5f);
        Assert.Equal(10, table.Model.GetPartnerInfo(1002)!.PointNum);
    }

    /// <summary>The reward comes while an animation holds the payment back, whose balance is without it.</summary>
    [Fact]
    public void A_payment_that_waited_takes_no_reward_away()
    {
        table.Deal(GameType.TypeXueLiuChengHe, HomeType.GoldGame, hand);
        Wallet.Current.Set(RewardType.Coin, 10_000);
        var asked = 0;
        App.MessageCenter.AddListener(HttpMsg.HttpGetMyInfo, _ => asked++);
        // Holds the payment back, so that the reward is in the wallet before the payment is
        // handled.
        App.SocketMessageHandler.LockByTime(1);
        table.Tell(Pay(13, 0, (ScriptedTable.Own, 9_000, -1_000)));
        Wallet.Current.Add(RewardType.Coin, 500);
        table.Game.Until(() => asked == 1, "the balance with both");
        // Taking over the 9,000 of the payment would wipe out the reward. The wallet and the seat
        // have to stay at 10,500 when the player's info is reported, once.
        Assert.Equal((10_500, 10_500), (Wallet.Current.Coins, Coins(ScriptedTable.Own)));
    }

    /// <summary>The table was laid just before the fee was taken, and the player's record loaded just after.</summary>
    [Fact]
    public void The_fee_shows_at_the_own_seat_also_after_a_return()
    {
        table.Deal(GameType.TypeXueLiuChengHe, HomeType.GoldGame, hand);
        App.SocketMessageHandler.LockByTime(1);
        table.Tell(Pay(3, 0, (ScriptedTable.Own, 9_950, -50)));
        // The wallet already has the sum after the fee while the seat still shows 10,000. The
        // payment therefore changes nothing in the wallet, and the seat has to be corrected all
        // the same.
        Wallet.Current.Set(RewardType.Coin, 9_950);
        table.Model.GetPartnerInfo(ScriptedTable.Own)!.Coin = 10_000;
        table.Advance(2);
        Assert.Equal(9_950, Coins(ScriptedTable.Own));
    }

    [Fact]
    public void Relief_for_one_player_is_nobody_elses()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        Wallet.Current.Set(RewardType.Coin, 10_000);
        table.Tell(Pay(5, 0, (1002, 3_000, 3_000)));
        // The relief is paid to 1002; the own balance stays as it was and no window for claiming
        // opens.
        Assert.Equal(10_000, PlayerInfoMgr.Instance.loginData.userInfo.coin);
        Assert.False(App.WindowManager.IsShow(WindowConst.ClaimReward));
    }

    [Fact]
    public void A_changed_balance_shows_by_itself_in_a_purse_and_at_the_own_seat()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        var purse = new SceneObject("Purse").AddComponent<Text>();
        var label = purse.Object.AddComponent<CurrencyLabel>();
        (label.targetText, label.currencyType) = (purse, CurrencyType.Coin);
        // Lets the new label run once before the balance changes.
        table.Advance(0.1f);
        Wallet.Current.Set(RewardType.Coin, 100_000);
        table.Advance(2);
        // Nothing but the wallet was set; the label and the seat follow by themselves. The label
        // counts in units of ten thousand, so 100,000 reads as 10万.
        Assert.Equal(("10万", 100_000), (purse.Value, table.Model.GetPartnerInfo(ScriptedTable.Own)!.Coin));
    }

    [Fact]
    public void Dice_without_pre_play_start_a_new_round()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.FriendGame, hand);
        // Starts from a finished round, so the dice themselves have to bring the table into the
        // new one.
        table.Model.roundStatus = ERoundStatus.RoundEnd;
        table.Tell(
            new()
            {
                PushDeskDiceInfo = new()
                {
                    DealerUid = 1002,
                    OriginCardNum = 136,
                    DiceInfo = new() { Point1 = 1, Point2 = 6 },
                },
            }
        );
        Assert.Equal(ERoundStatus.Dice, table.Model.roundStatus);
    }

    [Theory]
    [InlineData(1, false, 0)]
    [InlineData(2, false, 1)]
    [InlineData(1, true, 0)]
    [InlineData(2, true, 1)]
    public void A_new_match_forgets_the_points_of_the_last(int round, bool byReload, int wins)
    {
        var model = table.Model;
        var info = new Bean_Desk_RoundInfo { RoundNum = round };
        // One round won with 12 points is on record. Round 1 begins a new match and drops it,
        // giving 0 wins; round 2 continues the match and keeps it, giving 1.
        model.duijuInfo = [new() { RoundNum = 1, UserPointMap = { [ScriptedTable.Own] = 12 } }];
        // Both ways into a round are tried, filling the model on a reload and resetting it at a
        // start, since each has to apply the same rule.
        if (byReload)
            model.Fill(new() { RoundInfo = info });
        else
            model.ResetGameInfo(new() { RoundInfo = info });
        Assert.Equal(wins, model.GetFriendGameSimpleInfo().winNum);
    }

    long Coins(long uid) => table.Model.GetPartnerInfo(uid)!.Coin;

    /// <summary>
    /// Now is the balance after the payment and Change the difference, so the two have to fit the
    /// coins before it. A uid given twice keeps its last entry.
    /// </summary>
    static PbMessage Pay(int type, int detail, params (long Uid, long Now, int Change)[] entries)
    {
        var push = new Push_Desk_CoinUpdate { Type = type, Detail = detail };
        foreach (var (uid, now, change) in entries)
            push.UpdateInfo[uid] = new()
            {
                Uid = uid,
                Current = now,
                UpdateNum = change,
            };
        return new() { PushDeskCoinUpdate = push };
    }

    // ---- after a reload ----

    [Fact]
    public void A_reload_in_the_own_turn_asks_for_the_discard_again()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, hand);
        table.Tell(
            new()
            {
                ResHomeReload = table.State(state =>
                    state.LicenceInfo = new()
                    {
                        LicenceOwner = new()
                        {
                            PartnerInfo = new() { Uid = ScriptedTable.Own },
                            LicenceStatus = 3,
                            ActionStatus = 7,
                            CountdownTime = 9000,
                        },
                    }
                ),
            }
        );
        Assert.Equal(
            (ERoundStatus.ReadyPutdown, true, 9),
            (table.Model.roundStatus, table.Paper.MustDiscard, (int)table.Paper.Board.Seconds)
        );
    }

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, HomeType.GoldGame, false, EndType.Ron, 10003)]
    [InlineData(GameType.TypeTuiDaoHu, HomeType.FriendGame, false, EndType.Ron, 10005)]
    [InlineData(GameType.TypeXueZhanDaoDi, HomeType.GoldGame, false, EndType.WallEmpty, 20003)]
    [InlineData(GameType.TypeTuiDaoHu, HomeType.GoldGame, true, EndType.Ron, 3)]
    [InlineData(GameType.TypeTuiDaoHu, HomeType.GoldGame, false, EndType.WallEmpty, 0)]
    public void A_reload_between_rounds_shows_the_result_once(GameType type, HomeType kind, bool confirmed, EndType end, int asked)
    {
        table.Deal(type, kind, hand);
        // Forgets what the deal may have asked for, so only requests caused by the reload are
        // compared.
        table.Results.Asked.Clear();
        table.Tell(
            new()
            {
                ResHomeReload = table.State(state =>
                {
                    state.RoundInfo.RoundStatus = (int)RoundStatus.Balance;
                    foreach (var seat in state.PartnerListInfo)
                        seat.ShortCard = 1;
                    // A player on this list has already confirmed the round. The reload must then
                    // put him on the model's ready list and ask for another number than in the
                    // unconfirmed case.
                    if (confirmed)
                        state.RoundInfo.RoundOkList.Add(ScriptedTable.Own);
                    // The Sichuan game keeps its result in a field of its own, so the record has
                    // to match the game type.
                    state.RoundEndInfo =
                        type == GameType.TypeXueZhanDaoDi
                            ? new() { BeanDeskSCMJRoundItemInfo = new() { EndType = (int)end } }
                            : new() { BeanDeskRoundItemInfo = new() { EndType = (int)end } };
                }),
            }
        );
        // An expected 0 means that no result is asked for. Otherwise exactly one request must be
        // there, which also rules out a repeated one.
        Assert.Equal(asked == 0 ? [] : [asked], table.Results.Asked);
        Assert.Equal(confirmed, table.Model.readyList.Contains(ScriptedTable.Own));
    }

    // ---- seats ----

    [Theory]
    [InlineData(3, 3, 1, Direction.Right)]
    [InlineData(3, 3, 2, Direction.Left)]
    [InlineData(4, 4, 1, Direction.Right)]
    [InlineData(4, 4, 3, Direction.Left)]
    [InlineData(4, 4, 2, Direction.Top)]
    [InlineData(2, 2, 1, Direction.Top)]
    [InlineData(4, 1, 1, Direction.Front)]
    public void Seats_follow_the_winds(int players, int own, int other, Direction expected)
    {
        var model = new GameModel();
        // Winds run from 1 to the number of players. The own seat gets the own uid, and the others
        // use their wind as uid, so that a seat can be asked for by its wind.
        model.ResetPartnerListInfo(
            Enumerable
                .Range(1, players)
                .Select(wind => new Bean_Desk_PartnerInfo { DoorWind = wind, Uid = wind == own ? ScriptedTable.Own : wind })
        );
        // Seats count onward from the own wind and wrap round: from 4 of 4, wind 1 is on the
        // right, 2 opposite and 3 on the left. With two players the other one sits opposite.
        Assert.Equal(expected, model.GetPlayerRelativeDirection(other == own ? ScriptedTable.Own : other));
        // A uid that has no seat gives Unknown instead of some direction.
        Assert.Equal(Direction.Unknown, model.GetPlayerRelativeDirection(99));
    }
}

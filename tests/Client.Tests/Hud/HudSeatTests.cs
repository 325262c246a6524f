/*
 * Checks the overlay around the table: who sits where, the marks beside the portraits, the clocks,
 * and the buttons between two rounds. A test builds a HudTable, which deals a round and lets its
 * opening run, then changes the table through server messages (Tell), through the model or by
 * direct calls on the overlay. It lets time pass with Advance where an animation or a clock is
 * involved and reads the overlay's objects. HudTable.Overlay is static and looks the view up in
 * the running app, so a HudTable has to be alive while it is read, and is disposed at the end.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Hud;

/// <summary>Who sits where, and what stands beside the pictures.</summary>
public sealed class HudSeatTests
{
    /// <summary>
    /// The own player is at the front whatever his wind, and the next wind sits to his right. With
    /// four players and own wind 3, the right seat gets 4, the top wraps round to 1 and the left
    /// gets 2. Three players leave the top empty, two leave both sides empty.
    /// </summary>
    [Theory]
    [InlineData(4, 1, "Front 1, Right 2, Top 3, Left 4")]
    [InlineData(4, 3, "Front 3, Right 4, Top 1, Left 2")]
    [InlineData(3, 3, "Front 3, Right 1, Left 2")]
    [InlineData(2, 1, "Front 1, Top 2")]
    public void Players_sit_in_the_order_of_play(int players, int own, string expected)
    {
        using var hud = new HudTable();
        // The coins carry the wind into the visible text: wind 3 owns 30,000, which the label
        // writes as 3万, and cutting off 万 leaves the 3 that the expected string names.
        hud.Model.ResetPartnerListInfo(
            Enumerable
                .Range(1, players)
                .Select(wind => new Bean_Desk_PartnerInfo
                {
                    Uid = wind == own ? HudTable.Own : 2000 + wind,
                    DoorWind = wind,
                    Coin = wind * 10_000,
                })
        );
        HudTable.Overlay.UpdateUI();
        // Unused seats are filtered by their icon's Shown, so a picture left standing at an empty
        // seat would appear in the string and fail the comparison.
        var seen = HudTable
            .Overlay.GetDirectionArray()
            .Select(seat => (seat, icon: HudTable.Overlay.GetIconByDirection(seat)!))
            .Where(s => s.icon.Shown)
            .Select(s => $"{s.seat} {s.icon.CoinTxt.Value.TrimEnd('万')}");
        Assert.Equal(expected, string.Join(", ", seen));
    }

    [Fact]
    public void Names_are_for_friends_and_cut_only_by_their_label()
    {
        // This statement ends with its assertion, so the coin table is disposed before the friend
        // table is built. The two must not overlap, as the overlay is reached through static
        // state.
        using (var coins = new HudTable())
            Assert.False(HudTable.Overlay.seats.rightIcon.NameText.Object.ActiveSelf);
        using var friends = new HudTable(kind: HomeType.FriendGame);
        friends.Model.partnerList![1].Uid = 1234567;
        // The tag stands in for a player who types markup into his name. The label has to keep
        // Markup off, or the name could colour itself.
        friends.Model.partnerList[2].Nickname = "<color=#FF0000>一二三四五六七";
        HudTable.Overlay.UpdateUI();
        // All seven digits stay in the label's value. Shortening is left to the label's ellipsis,
        // so code that reads the value gets the whole name.
        Assert.Equal("游客1234567", HudTable.Overlay.seats.rightIcon.NameText.Value);
        Assert.Equal(Overflow.Ellipsis, HudTable.Overlay.seats.rightIcon.NameText.Overflow);
        Assert.True(HudTable.Overlay.seats.rightIcon.NameText.Object.Active);
        Assert.False(HudTable.Overlay.seats.topIcon.NameText.Markup);
        Assert.Equal("1/8  局", HudTable.Overlay.roundCountGroup.roundCountLabel.Plain);
    }

    [Fact]
    public void The_light_and_the_dealer_stand_at_their_seats()
    {
        using var hud = new HudTable();
        var overlay = HudTable.Overlay;
        overlay.ShowLight(Direction.Top);
        // The light is moved in the hierarchy, not just placed: its parent becomes the icon of the
        // seat whose turn it is.
        Assert.Same(overlay.seats.topIcon.Transform, overlay.turnLight.AvatarLiuguang.Transform.Parent);
        // The dealer mark is compared in local coordinates, at a fixed offset of 26 and 39 from
        // the front icon. The window test below relies on the same offset.
        Assert.Equal(
            overlay.seats.frontIcon.Transform.LocalPosition + new System.Numerics.Vector3(26, 39, 0),
            overlay.dealer.DealerSImg.LocalPosition
        );
        // Three digits are drawn at 0.7 of the size and two at full size, so the change falls
        // between 100 and 99.
        overlay.UpdateRemainCardCount(100);
        Assert.Equal(0.7f, overlay.wallCount.remainCardCount.Transform.LocalScale.X);
        overlay.UpdateRemainCardCount(99);
        Assert.Equal(1, overlay.wallCount.remainCardCount.Transform.LocalScale.X);
    }

    [Fact]
    public void The_seats_follow_the_window()
    {
        using var hud = new HudTable();
        var overlay = HudTable.Overlay;
        overlay.ShowLight(Direction.Front);
        // Taken at the starting window size. The last size in the loop has to lead back to this
        // very position, so that size must stay last.
        var wide = overlay.seats.topIcon.Transform.Position;
        foreach (var (width, height) in ((int, int)[])[(1024, 768), (2340, 1080), (1280, 720)])
        {
            (hud.Game.Host.Screen.Width, hud.Game.Host.Screen.Height) = (width, height);
            // The new size takes effect while frames run, so the positions are read after a short
            // advance.
            hud.Advance(0.1f);
            Assert.Equal(new(26, 39, 0), overlay.dealer.DealerSImg.LocalPosition - overlay.seats.frontIcon.Transform.LocalPosition);
        }
        Assert.Equal(wide, overlay.seats.topIcon.Transform.Position);
    }

    [Fact]
    public void A_table_at_rest_is_not_drawn_again()
    {
        using var hud = new HudTable();
        HudTable.Overlay.ShowLight(Direction.Right);
        hud.Advance(8); // until the last notice has gone
        // The light is on at a seat here, so the unchanged version also shows that a standing
        // light causes no redraw by itself.
        var drawn = hud.Game.Stage.Version;
        hud.Advance(0.5f);
        Assert.Equal(drawn, hud.Game.Stage.Version);
    }

    /// <summary>A friend room waits for an absent player, up to a time limit, also while the server plays for him.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void An_absent_player_blinks_and_comes_back(bool autoPlay)
    {
        using var hud = new HudTable(kind: HomeType.FriendGame);
        var seat = HudTable.Overlay.seats.rightIcon;
        // The limit has to be in the room's configuration before the offline message arrives.
        hud.Model.homeConfig!["systemCountdownTime"] = 15;
        hud.Tell(
            new()
            {
                PushHomePlayerOffline = new()
                {
                    HomeId = ScriptedTable.Room,
                    PlayerInfo = new() { Uid = 1002, Status = (int)PlayerStatus.PlayerStatusOffLine },
                },
            }
        );
        Assert.True(seat.absence.imgOffline.ActiveSelf);
        // A fraction of a second is enough to catch the portrait partly faded, which is how the
        // blinking is recognised.
        hud.Advance(0.3f);
        Assert.True(seat.IconBase.icon.Alpha < 0.9f);
        // The remaining time is in milliseconds and the clock drops the fraction: 61,500 becomes
        // 61 seconds, shown as 01:01.
        hud.Model.offlineDisbandInfo = new() { Uid = 1002, RemainTime = 61_500 };
        HudTable.Overlay.ShowOfflineTime();
        Assert.Equal("01:01", seat.absence.imgOfflineTime.Value);
        // Seventy seconds is longer than the 61.5 left, so this checks that the clock stops at
        // zero and does not run into negative time.
        hud.Advance(70);
        Assert.Equal("00:00", seat.absence.imgOfflineTime.Value);
        if (autoPlay)
            hud.Tell(
                new()
                {
                    PushDeskPlayerInfo = new()
                    {
                        PartnerInfo = new() { Uid = 1002, IsTrust = true },
                    },
                }
            );
        // Reads as an implication: with auto play the offline tip must show, without it nothing is
        // demanded here.
        Assert.True(seat.absence.offlineTip.ActiveSelf || !autoPlay);
        hud.Tell(
            new()
            {
                PushHomePlayerOffline = new()
                {
                    HomeId = ScriptedTable.Room,
                    PlayerInfo = new() { Uid = 1002, Status = (int)PlayerStatus.PlayerStatusPlaying },
                },
            }
        );
        Assert.Equal(
            (false, false, true),
            (seat.absence.imgOffline.ActiveSelf, seat.absence.offlineTip.ActiveSelf, seat.absence.onlineTip.ActiveSelf)
        );
        // The blinking may be stopped at any point of its fade, so the portrait has to be set back
        // to full opacity.
        Assert.Equal(1, seat.IconBase.icon.Alpha);
        hud.Advance(1.6f);
        Assert.False(seat.absence.onlineTip.ActiveSelf);
    }

    /// <summary>Whoever was offline when a round ended was not told to stop its clock. The winds turn with the dealer.</summary>
    [Fact]
    public void A_new_round_shows_neither_the_clock_nor_the_winds_of_the_last_one()
    {
        using var hud = new HudTable(kind: HomeType.FriendGame);
        var board = (DashBoard3D)TableNow.View!.dashBoard!;
        // Makes sure that the winds are there to begin with, otherwise the empty string at the end
        // would prove nothing.
        Assert.Equal(4, board.Look.Winds.Length);
        // Started directly and never stopped, as for a player whose stop message did not arrive.
        // The message that prepares the next round has to end it.
        board.StartCountdown(15);
        hud.Tell(new() { PushHomeHomePrePlay = new() { PartnerListInfo = { ScriptedTable.Seats() } } });
        Assert.False(board.IsCounting());
        Assert.Equal("", board.Look.Winds);
    }

    [Fact]
    public void The_next_round_has_its_number_before_its_tiles()
    {
        using var hud = new HudTable(kind: HomeType.FriendGame);
        // One round is already on record, so the coming one is the second of eight. No deal is
        // sent afterwards, which proves that the number does not wait for the tiles.
        hud.Model.duijuInfo = [new() { RoundNum = 1 }];
        hud.Tell(new() { PushHomeHomePrePlay = new() { PartnerListInfo = { ScriptedTable.Seats() } } });
        hud.Advance(3);
        Assert.Equal("2/8  局", HudTable.Overlay.roundCountGroup.roundCountLabel.Plain);
    }

    [Fact]
    public void Robots_that_are_ready_at_once_are_marked_when_the_player_can_go_on()
    {
        using var hud = new HudTable();
        bool Marked() => HudTable.Overlay.seats.rightIcon.readyedIcon.Object.ActiveSelf;
        hud.Tell(new() { PushDeskRoundEndInfo = new() { BeanDeskRoundItemInfo = new() { EndType = (int)EndType.WallEmpty } } });
        // The robot reports ready before the own button is there. The mark is held back and comes
        // out with ShowStartBtn, so the order of these calls is the point of the test.
        hud.Tell(new() { PushDeskRoundCloseSettle = new() { UidList = { 1002 } } });
        Assert.False(Marked());
        HudTable.Overlay.roundEnd.ShowStartBtn(0);
        Assert.True(Marked());
    }

    [Fact]
    public void Another_table_is_offered_only_while_somebody_is_awaited()
    {
        using var hud = new HudTable();
        long[] others = [.. hud.Model.partnerList!.Select(seat => seat.Uid).Where(uid => uid != GameContext.Uid)];
        bool Offered(params long[] ready)
        {
            // Each call sends a whole list of ready players and then reads the button, so the
            // second call also checks that a button already offered is withdrawn.
            hud.Tell(new() { PushDeskRoundCloseSettle = new() { UidList = { ready } } });
            return HudTable.Overlay.roundEnd.changeDeskBtnGroup.ActiveSelf;
        }
        // One opponent and the own player are ready, so the others are still awaited.
        Assert.True(Offered(others[0], GameContext.Uid));
        Assert.False(Offered([.. others, GameContext.Uid]));
    }

    /// <summary>A drawn round has no result window that would cover them.</summary>
    [Fact]
    public void Who_is_ready_still_is_after_a_cut()
    {
        using var hud = new HudTable();
        // A reload replaces the messages missed during the cut: the list of ready players must
        // restore the mark of 1002 at the right seat and leave the top seat, who is not in it,
        // unmarked.
        hud.Tell(
            new()
            {
                ResHomeReload = hud.Table.State(state =>
                {
                    state.RoundInfo.RoundStatus = (int)RoundStatus.Balance;
                    state.RoundInfo.RoundOkList.Add(1002);
                    state.RoundEndInfo = new() { BeanDeskRoundItemInfo = new() { EndType = (int)EndType.WallEmpty } };
                }),
            }
        );
        hud.Advance(1);
        Assert.Equal(
            (true, false),
            (HudTable.Overlay.seats.rightIcon.readyedIcon.Object.ActiveSelf, HudTable.Overlay.seats.topIcon.readyedIcon.Object.ActiveSelf)
        );
        Assert.True(HudTable.Overlay.roundEnd.startBtnGroup.Active);
    }

    [Fact]
    public void A_red_dragon_flies_to_the_own_mark()
    {
        using var hud = new HudTable(GameType.TypeHongZhong);
        var overlay = HudTable.Overlay;
        hud.Tell(
            new()
            {
                PushDeskNewPutdownCardInfo = new()
                {
                    BeanCardRiverCardInfo = new()
                    {
                        Uid = HudTable.Own,
                        Cid = 35,
                        Sid = 150,
                    },
                    BeanCardHandCardLineInfo = new() { RedDragonCnt = 2 },
                },
            }
        );
        // The two texts count differently: the notice names the one tile just laid aside, the seat
        // shows the total of 2 that came with the message.
        Assert.Equal(("红中+1", "中x2"), (overlay.laidAside.hongzhong.text, overlay.seats.frontIcon.hongzhong_num.text));
        // By now the notice has gone and the flying tile has arrived, but is still visible. It
        // takes another second until it is hidden.
        hud.Advance(1.7f);
        Assert.False(overlay.laidAside.hongzhong.Object.Active);
        Assert.True(
            System.Numerics.Vector3.Distance(
                overlay.laidAside.hzfd.Transform.Position,
                overlay.seats.frontIcon.hongzhong.Transform.Position
            ) < 1
        );
        hud.Advance(1);
        Assert.False(overlay.laidAside.hzfd.Object.Active);
        // Directly after this call the seat still shows 2, so the 5 given here does not replace
        // the total from the message at once.
        overlay.ShowHongzhong(Direction.Front, 5);
        Assert.Equal("中x2", overlay.seats.frontIcon.hongzhong_num.text);
    }

    [Fact]
    public void The_next_round_counts_down_and_then_waits()
    {
        using var hud = new HudTable();
        var overlay = HudTable.Overlay;
        overlay.ShowStartBtn(2);
        List<string> seen = [overlay.roundEnd.labNextRemain.Value];
        for (var second = 0; second < 3; second++)
        {
            // Slightly more than a second, so that rounding in the frame times cannot leave a tick
            // just short. From 2 the label passes 1 and 0 and then loses its number.
            hud.Advance(1.01f);
            seen.Add(overlay.roundEnd.labNextRemain.Value);
        }
        Assert.Equal(["继续游戏(2)", "继续游戏(1)", "继续游戏(0)", "继续游戏"], seen);
        // Alone, the button stands in the middle. Once the second one is offered they move apart
        // by 150 to either side.
        Assert.Equal(0, overlay.roundEnd.startBtnGroup.Transform.LocalPosition.X);
        overlay.ShowChangeDesk();
        Assert.Equal(
            (150, -150),
            (overlay.roundEnd.startBtnGroup.Transform.LocalPosition.X, overlay.roundEnd.changeDeskBtnGroup.Transform.LocalPosition.X)
        );
    }

    /// <summary>Coins that come after the next round has begun must not ask for another.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_press_that_lacks_coins_goes_on_once_when_they_come(bool roundHasBegun, int expected)
    {
        using var hud = new HudTable(kind: HomeType.FriendGame);
        hud.Model.roundInfo!.RoundStatus = (int)RoundStatus.Balance;
        // An offer that does not expire during the test, so that the press can lead to a purchase
        // in place of a request.
        App.FirePowerMgr.fireRecharge = new() { ExpireTime = long.MaxValue, FireSupplyCoin = 600_000 };
        HudTable.Overlay.ShowStartBtn(0);
        hud.Game.Click("startBtnGroup");
        Assert.Empty(hud.Game.Road.SentOn("stage.home.round_ok"));
        // Reset stands for the beginning of the next round and has to drop the pending press.
        if (roundHasBegun)
            HudTable.Overlay.Reset(false);
        App.MessageCenter.Dispatch(EventConst.BuyGoldCallBack);
        hud.Advance(2);
        // The second event checks that the press was used up: without that, the first case would
        // count two requests and not one.
        App.MessageCenter.Dispatch(EventConst.BuyGoldCallBack);
        Assert.Equal(expected, hud.Game.Road.SentOn("stage.home.round_ok").Count());
    }
}

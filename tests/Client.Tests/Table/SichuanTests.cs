/*
 * Feeds a scripted table with server messages through table.Tell and checks the windows, the
 * model, the discard rule and the calls recorded by the paper view. Every test but the one on rule
 * families begins with Deal, which gives the own player the same fourteen tiles. Effects that take
 * time are moved on with table.Advance. xUnit creates the class anew for each test, so no table
 * state passes from one test to the next.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>The phases that only the Sichuan family has.</summary>
public sealed class SichuanTests : IDisposable
{
    /// <summary>
    /// These are Sids. The tests rely on 45, 46, 57 and 61 being all the tiles of suit 2 in the
    /// hand, and on 85, 89 and 93 being there to be exchanged.
    /// </summary>
    static readonly int[] hand = [5, 9, 13, 17, 21, 25, 45, 46, 57, 61, 113, 85, 89, 93];

    readonly ScriptedTable table = new();

    public void Dispose() => table.Dispose();

    static long Own => ScriptedTable.Own;
    PaperChoice Choice => ((PaperHand)table.Paper.GetFrontHandViewAbility()).Choice;

    void Deal(GameType type = GameType.TypeXueZhanDaoDi) => table.Deal(type, HomeType.GoldGame, hand);

    // ---- the exchange ----

    [Fact]
    public void Three_tiles_go_and_three_come()
    {
        Deal();
        table.Tell(
            new()
            {
                PushDeskChangeCard = new()
                {
                    Info = new()
                    {
                        Uid = Own,
                        RecommendSids = { 85, 89, 93 },
                        Status = 1,
                        RemainTime = 14600,
                    },
                },
            }
        );
        Assert.True(App.WindowManager.IsShow(WindowConst.ScmjChangeCard));
        // The recommended tiles are chosen as soon as the message arrives, without a tap.
        Assert.Equal([85, 89, 93], Choice.Chosen);
        // This hand replaces the one in the model and is not merged into it. It holds tile 69
        // alone, so 69 is the single key left of the fourteen, although AcquireSids names three
        // tiles.
        var after = new Bean_Card_HandCardLineInfo { HandCardMap = { [69] = ScriptedTable.Tile(69) } };
        table.Tell(
            new()
            {
                PushDeskChangeCardResult = new()
                {
                    Info = new()
                    {
                        Method = 2,
                        Status = 3,
                        RecommendSids = { 85, 89, 93 },
                        AcquireSids = { 69, 73, 77 },
                    },
                    Hancard = after,
                },
            }
        );
        Assert.False(App.WindowManager.IsShow(WindowConst.ScmjChangeCard));
        // The direction in the text follows from Method, where 2 gives the clockwise wording.
        Assert.Equal("换牌中，本局[顺时针]换牌", table.Overlay.startTips.startTipsLabel.Value);
        // Three tiles were chosen for the exchange; once its result is in, Number has to be 1.
        Assert.Equal(1, Choice.Number);
        Assert.Equal([69], table.Model.handCardMap![Own].HandCardMap.Keys);
    }

    // ---- the missing suit ----

    [Fact]
    public void The_banner_makes_room_for_the_auto_play_panel()
    {
        Deal();
        var banner = table.Overlay.startTips;
        table.Overlay.autoPlay.Show(true);
        // The text comes while the panel covers its place. The banner has to keep it and appear by
        // itself when the panel closes, as no second call follows.
        banner.ShowStartTips("缺一门，才能胡", 0);
        Assert.False(banner.Object.ActiveSelf);
        table.Overlay.autoPlay.Show(false);
        Assert.True(banner.Object.ActiveSelf);
    }

    [Fact]
    public void The_missing_suit_goes_first()
    {
        Deal();
        // The same tile is asked about three times: it may go while no missing suit is known, is
        // refused while tiles of suit 2 are held, and may go again after the last of them.
        Assert.True(table.Logic.CheckCanPutDownCard(ScriptedTable.Tile(5)));
        table.Tell(new() { PushDeskShortCardResult = new() { Result = { [Own] = 2, [1002] = 1 } } });
        Assert.False(table.Logic.CheckCanPutDownCard(ScriptedTable.Tile(5)));
        Assert.Equal("必须先打定缺的那门牌", table.Toast);
        foreach (var dots in new[] { 45, 46, 57, 61 })
        {
            Assert.True(table.Logic.CheckCanPutDownCard(ScriptedTable.Tile(dots)));
            // The hand shrinks through the server's message and not through the check, so each
            // discard has to be told before the next step. After 45, 46, 57 and 61 no tile of suit
            // 2 is left.
            table.Tell(new() { PushDeskNewPutdownCardInfo = new() { BeanCardRiverCardInfo = ScriptedTable.Discard(dots, Own) } });
        }
        Assert.True(table.Logic.CheckCanPutDownCard(ScriptedTable.Tile(5)));
    }

    [Fact]
    public void The_suit_choice_opens_without_a_countdown_record()
    {
        Deal();
        // The message is empty, so opening the window must not depend on a remaining time in it.
        table.Tell(new() { PushDeskShortCard = new() });
        Assert.True(App.WindowManager.IsShow(WindowConst.ScmjMissCardType));
    }

    /// <summary>The choice is sent with the desk record's room id.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_reload_reopens_the_suit_choice_only_with_a_desk_record(bool hasDesk)
    {
        Deal();
        // The lambda changes the prepared reload before it is told. Without DeskInfo there is no
        // room id to send the choice with, so the window has to stay closed.
        table.Tell(new() { ResHomeReload = table.State(state => state.DeskInfo = hasDesk ? state.DeskInfo : null) });
        Assert.Equal(hasDesk, App.WindowManager.IsShow(WindowConst.ScmjMissCardType));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_reload_shows_the_time_for_the_suit_choice_also_to_a_player_who_has_chosen(int suit)
    {
        Deal();
        table.Tell(
            new()
            {
                ResHomeReload = table.State(state =>
                {
                    // The first partner is the own seat here. A ShortCard of 0 means that no suit
                    // is chosen yet, and Operate has to say the same, so both are derived from the
                    // one parameter.
                    state.PartnerListInfo[0].ShortCard = suit;
                    state.DeskInfo.ShortCardInfo = new() { RemainTime = 9000, Operate = { [Own] = suit != 0 } };
                }),
            }
        );
        Assert.Equal(suit == 0, App.WindowManager.IsShow(WindowConst.ScmjMissCardType));
        // The remaining time is in milliseconds, and 9000 shows as 8 on the board. The clock runs
        // in both cases, while the window depends on the choice.
        Assert.Equal(8, table.Paper.Board.Seconds);
    }

    // ---- wins ----

    [Theory]
    [InlineData(false, 1.2f)]
    [InlineData(true, 2.0f)]
    public void A_win_of_two_lies_in_both_rows_before_anything_else_happens(bool patterns, float wait)
    {
        Deal();
        ((PaperFamily)table.Paper.GetCompt()!).ShowsPatterns = patterns;
        table.Tell(
            new()
            {
                PushDeskHuInfo = new()
                {
                    WinType = 1,
                    Card = ScriptedTable.Tile(65, 1002),
                    Winners = { Own, 1003 },
                    WinIndexs = { [Own] = 1, [1003] = 2 },
                    WinInfos =
                    {
                        [Own] = new() { TotalBaseMulti = 2 },
                        [1003] = new(),
                    },
                },
            }
        );
        // One tile won by two players lies in both rows at once: Own sits at Front and 1003 at
        // Top. The discarder 1002 sits at Right, which is why the effect is recorded with that
        // side.
        Assert.Equal([65], table.Rows.Of(Direction.Front));
        Assert.Equal([65], table.Rows.Of(Direction.Top));
        Assert.Contains("YiPaoShuangXiang Right", table.Paper.Calls);
        Assert.Equal([65], table.Model.handCardMap![Own].WinCardMap.Keys);

        // This discard is told straight after the win and has to wait for the win's effect, which
        // takes 1.2 seconds, or 2.0 when patterns are shown.
        table.Tell(new() { PushDeskNewPutdownCardInfo = new() { BeanCardRiverCardInfo = ScriptedTable.Discard(101, 1003) } });
        // The wait is bounded from both sides: after 1.1 or 1.9 seconds the discard must still be
        // missing, and 0.1 seconds later it must be there.
        table.Advance(wait - 0.1f);
        Assert.DoesNotContain("discard 101", table.Paper.Calls);
        table.Advance(0.1f);
        Assert.Contains("discard 101", table.Paper.Calls);
        table.Advance(2.1f);
        // The number in each flag comes from WinIndexs, and Ron goes with WinType 1.
        Assert.Equal(["Front Ron 1", "Top Ron 2"], table.Overlay.Marks.Flags);
    }

    [Theory]
    [InlineData(0, "last discard won")]
    [InlineData(1, "robbed Right 16")]
    public void A_win_takes_its_tile_from_where_it_lies(int robbedKong, string taken)
    {
        // RobKongWin decides where tile 65 is taken from. With 0 the last discard is marked as
        // won; with 1 the tile of kind 16 is taken from player 1002 at Right.
        Deal();
        table.Tell(
            new()
            {
                PushDeskHuInfo = new()
                {
                    WinType = 1,
                    Card = ScriptedTable.Tile(65, 1002),
                    Winners = { Own },
                    WinInfos = { [Own] = new() { RobKongWin = robbedKong } },
                },
            }
        );
        // Both kinds of call pass the filter, so a win that took its tile from both places would
        // fail as well.
        Assert.Equal([taken], table.Paper.Calls.Where(call => call.StartsWith("robbed") || call == "last discard won"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_who_has_reached_the_cap_sees_it_celebrated(bool own)
    {
        Deal(GameType.TYPE_CRAZYMJ);
        PlayerInfoMgr.Instance.loginData.fc.newFanShow = 10;
        // The component is added by hand because its method is called directly here, without a win
        // message.
        var family = table.Paper.Object.AddComponent<ScmjGameViewCompt>();
        var win = new Push_Desk_HuInfo
        {
            WinInfos =
            {
                [1002] = new() { MaxWin = !own },
                [Own] = new() { MaxWin = own },
            },
        };
        // Both players have an entry and exactly one of them has MaxWin, so a list built from the
        // wrong entry fails in both cases.
        Assert.Equal(own, family.GetFanListFromHuInfo(win)!.Exists(fan => fan.type == YakuType.Fengding));
    }

    [Fact]
    public void A_reload_brings_the_won_tiles_back_with_their_flags()
    {
        Deal();
        table.Tell(
            new()
            {
                ResHomeReload = table.State(state =>
                {
                    // An own ShortCard of 0 would open the suit choice on a reload, so all seats
                    // get a suit and the table is past that phase.
                    foreach (var seat in state.PartnerListInfo)
                        seat.ShortCard = 3;
                    var own = state.HandCardInfo[Own];
                    // MoreData 1 on the won tile brings back the robbed kong, as RobKongWin 1 does
                    // for a win during play. WinIndex and WinType supply the 1 and the Ron of the
                    // flag.
                    own.WinCardMap[65] = new()
                    {
                        Sid = 65,
                        Cid = 16,
                        Uid = 1002,
                        MoreData = 1,
                    };
                    (own.WinIndex, own.WinType) = (1, 1);
                }),
            }
        );
        Assert.Equal([65], table.Rows.Of(Direction.Front));
        Assert.Equal(["Front Ron 1"], table.Overlay.Marks.Flags);
        Assert.Contains("robbed Right 16", table.Paper.Calls);
    }

    // ---- broke ----

    [Fact]
    public void A_broke_player_gets_time_unless_the_wall_is_empty()
    {
        Deal();
        table.Tell(Broke(1002));
        Assert.Equal(15, table.Overlay.Marks.Seconds(Direction.Right));
        // 2.01 seconds lie just past the second tick, so 15 has become 13.
        table.Advance(2.01f);
        Assert.Equal(13, table.Overlay.Marks.Seconds(Direction.Right));
        Assert.False(App.WindowManager.IsShow(WindowConst.GameResurrectionWindow));
        // The wall is changed in the model directly. With no tile left the own player gets no
        // window, and with a single one the same message opens it.
        table.Model.wallInfo!.RemainCardNum = 0;
        table.Tell(Broke(Own));
        Assert.False(App.WindowManager.IsShow(WindowConst.GameResurrectionWindow));
        table.Model.wallInfo.RemainCardNum = 1;
        table.Tell(Broke(Own));
        Assert.True(App.WindowManager.IsShow(WindowConst.GameResurrectionWindow));

        static PbMessage Broke(long uid) =>
            new()
            {
                PushDeskBrokenStatus = new()
                {
                    Uid = uid,
                    Status = (int)BrokenStatus.BROKEN_TIME,
                    LeftTime = 15,
                },
            };
    }

    // ---- the rules follow the game ----

    [Fact]
    public void Each_family_brings_its_rules_and_takes_them_away()
    {
        // Two games of one family share a single component: the second Sichuan game has to return
        // the same instance. TypeZhuoJi has no rules of this kind, so the old component is
        // destroyed, GetCompt gives null, and the controller alone then lets tile 5 go.
        Assert.IsType<GdmjGameControllerCompt>(Rules(GameType.TypeTuiDaoHu));
        var sichuan = Rules(GameType.TypeXueZhanDaoDi);
        Assert.IsType<ScmjGameControllerCompt>(sichuan);
        Assert.Same(sichuan, Rules(GameType.TypeXueLiuChengHe));
        Assert.Null(Rules(GameType.TypeZhuoJi));
        Assert.True(sichuan!.Destroyed);
        Assert.True(table.Logic.CheckCanPutDownCard(ScriptedTable.Tile(5)));

        BaseGameControllerCompt? Rules(GameType type)
        {
            // The type has to be set first, because LoadCompt picks the component by the current
            // game.
            PlayerInfoMgr.Instance.SetGameType(type, true);
            table.Logic.LoadCompt();
            return table.Logic.GetCompt();
        }
    }
}

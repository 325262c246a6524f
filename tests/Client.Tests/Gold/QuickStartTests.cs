/*
 * Plays quick starts through a running TableGame and reads off which coin room the client asks
 * for. A test typically sets the purse with Own, puts the QuickStartNewMgr singleton into a state,
 * calls one of its start methods, answers the window that opens if no room fits, and compares the
 * ServerId that AskedFor takes from the recorded requests. Purse, last game and quick-start state
 * live in singletons that the calls read, so they have to be set before the start. The later tests
 * play real rounds, cut off the server's answers or push messages from it.
 */
using Lumora.Client.Tests.Table;
using Lumora.TableServer;

namespace Lumora.Client.Tests.Gold;

/// <summary>Which coin room a player comes to, and what happens when none fits. The rooms are the local server's.</summary>
public sealed class QuickStartTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new object of this class for each test and each theory row, so a game lasts
    /// for one case and Dispose ends it.
    /// </summary>
    readonly TableGame game = new();

    public void Dispose() => game.Dispose();

    static QuickStartNewMgr Quick => QuickStartNewMgr.Instance;
    static PlayerInfoMgr Session => PlayerInfoMgr.Instance;

    /// <summary>
    /// Changes the client's purse only. Where the server must count the same coins, the test also
    /// calls TestControls.SetBalance.
    /// </summary>
    static void Own(long coins) => Wallet.Current.Set(RewardType.Coin, coins);

    /// <summary>
    /// Waits until a match request has been recorded, since it goes out some frames after the call
    /// that causes it, and reads the last one. A request sent earlier in the same test satisfies
    /// the wait too, so nothing may have asked for a match before the step under test.
    /// </summary>
    int AskedFor()
    {
        game.Until(() => game.Road.Routes.Contains("stage.home.match"), "the request for a match");
        return game.Road.SentOn("stage.home.match").Last().What.ReqHomeMatch.ServerId;
    }

    /// <summary>
    /// A given game of 0 means the player named none, and the last game is used. The ids in these
    /// rows are 10000 + 100 × game + place: 11501 is place 1 of game 15, 10205 place 5 of game 2.
    /// The remembered room counts only if the game is the one last played, so game 16 after 15
    /// ignores 11501.
    /// </summary>
    [Theory]
    [InlineData(0, 15, "11501", 70_000, 11501)] // where the player was last
    [InlineData(0, 15, "11501", 110_000, 11502)] // which no longer fits
    [InlineData(0, 15, "77", 70_000, 11502)] // or is gone
    [InlineData(16, 15, "11501", 70_000, 11602)] // another game: its dearest room that fits
    [InlineData(15, 15, "11501", 70_000, 11501)]
    [InlineData(2, 0, "10201", 70_000, 10202)] // a room without a last game counts nothing
    [InlineData(2, 2, "", 2_000_000, 10205)]
    public void A_quick_start_finds_the_room(int given, int last, string lastServer, long coins, int expected)
    {
        Own(coins);
        Session.loginData.SetLastGame(last, 0);
        GameUtils.SetLocalStorage("LastServerId", lastServer);
        // The manager outlives a single start, so it is reset first, and enterType is set
        // afterwards so that the reset cannot touch it.
        Quick.reset(false);
        Quick.enterType = GoldEnterType.Hall;
        Quick.HallQuickStart(new CategoryInfo(0, given), false);
        Assert.Equal(expected, AskedFor());
    }

    /// <summary>
    /// With the last game at 0 the list of cards is asked. Its first entry, 4, decides and the 2
    /// behind it does not; a list that is null gives Type100.
    /// </summary>
    [Fact]
    public void Without_a_last_game_the_first_card_decides()
    {
        Session.loginData.SetLastGame(0, 0);
        Session.loginData.fc.hallCards = [4, 2];
        Assert.Equal(GameType.TypeTwo, Quick.GetQuickTypeByDefault());
        Session.loginData.fc.hallCards = null;
        Assert.Equal(GameType.Type100, Quick.GetQuickTypeByDefault());
    }

    /// <summary>
    /// Room 10204 needs 600,000 coins by the first row. With 499,999 the player lacks 100,001, one
    /// more than pack 12011 covers, so 12012 is offered. Packs are paid in tickets: 1,000 buy a
    /// pack big enough for 10205, 100 do not, and shopId is then 0.
    /// </summary>
    [Theory]
    [InlineData(10204, 500_000, 1000, 12011)] // 100,000 short: the smallest pack is just enough
    [InlineData(10204, 499_999, 1000, 12012)]
    [InlineData(10205, 0, 1000, 12015)]
    [InlineData(10205, 0, 100, 0)] // the player can pay only for packs that are too small
    public void The_offered_pack_is_the_smallest_that_reaches_the_room(int room, long coins, int tickets, int pack)
    {
        // A quick start that fails loads the game's rooms.
        Own(10);
        Quick.enterType = GoldEnterType.Hall;
        Quick.HallQuickStart(new CategoryInfo(0, 2), false);
        game.Until(() => App.WindowManager.IsShow(WindowConst.GoldBrokenWindow), "the first offer");
        App.WindowManager.Close(WindowConst.GoldBrokenWindow);
        // The second offer opens the same window. Without this wait the later Until would be met
        // by the first offer, and shopId would be read too early.
        game.Until(() => !App.WindowManager.IsShow(WindowConst.GoldBrokenWindow), "its closing");

        Own(coins);
        Wallet.Current.Set(RewardType.Ticket, tickets);
        // The room is set by hand, as a failed start would leave it, because BrokeGoldExchange is
        // given no room and measures the shortage against this one.
        Quick.serverId = room;
        GameUtils.BrokeGoldExchange("");
        game.Until(() => App.WindowManager.IsShow(WindowConst.GoldBrokenWindow), "the offer");
        Assert.Equal(pack, Quick.shopId);
    }

    /// <summary>
    /// Ten coins are too few for any room of game 2, so the start sends nothing and keeps game 2
    /// with room 10201 as its goal. BuyGoldCallBack takes up that goal once the purse is filled,
    /// and the goal is cleared again when the request has gone out.
    /// </summary>
    [Fact]
    public void Who_can_afford_no_room_is_offered_coins_and_goes_on_when_they_have_come()
    {
        Own(10);
        Quick.enterType = GoldEnterType.Hall;
        Quick.HallQuickStart(new CategoryInfo(0, 2), false);
        game.Until(() => App.WindowManager.IsShow(WindowConst.GoldBrokenWindow), "the offer");
        Assert.Equal((2, 10201), (Quick.gameType, Quick.serverId));
        Assert.DoesNotContain("stage.home.match", game.Road.Routes);

        Own(5_000);
        Quick.BuyGoldCallBack();
        Assert.Equal(10201, AskedFor());
        Assert.Equal((GoldEnterType.None, 0), (Quick.enterType, Quick.serverId));
    }

    /// <summary>
    /// QuickStart takes no arguments: it works from the game and room that the failed start left
    /// behind. With 3,000,000 coins it keeps to 10204, the room the coins were bought for; 5,000 do
    /// not reach it, and 10201 is taken instead.
    /// </summary>
    [Theory]
    [InlineData(3_000_000, 10204)] // though they would do for the next dearer room
    [InlineData(5_000, 10201)]
    public void Coins_that_were_bought_for_a_room_lead_there_or_to_the_nearest(long coins, int room)
    {
        Own(1_000);
        Quick.enterType = GoldEnterType.HallMainCard;
        Quick.NewGameQuickStartHandler(new CategoryInfo(2, 2), 10204);
        game.Until(() => App.WindowManager.IsShow(WindowConst.GoldBrokenWindow), "the offer");
        Own(coins);
        Quick.QuickStart();
        Assert.Equal(room, AskedFor());
    }

    /// <summary>
    /// Both ends of a room's range belong to it: 10201 takes 1,000 and 100,000 coins. One coin more
    /// brings a question, and only pressing sureBtn sends the request, now for 10202.
    /// </summary>
    [Theory]
    [InlineData(100_000, 10201, true)]
    [InlineData(100_001, 10201, false)]
    [InlineData(1_000, 10201, true)]
    public void A_chosen_room_is_entered_or_a_higher_one_is_offered(long coins, int room, bool fits)
    {
        Own(coins);
        Quick.reset(false);
        Quick.enterType = GoldEnterType.HallMainCard;
        Quick.NewGameQuickStartHandler(new CategoryInfo(2, 2), room);
        if (!fits)
        {
            game.Until(() => game.Find("SmallPopWindow") != null, "the question");
            Assert.Equal("您的金币太多，快去挑战更高级的场次吧！", game.Text("SmallPopWindow/tipsText"));
            // Game time moves only when the test moves it, so this gives the window half a second
            // of life between being found and being pressed.
            game.Advance(0.5f);
            game.Click("SmallPopWindow/sureBtn");
        }
        Assert.Equal(fits ? room : 10202, AskedFor());
        // The record of a rise is filled only on the way to the higher room; a room entered as
        // chosen leaves it null.
        Assert.Equal(fits ? null : 10202, Quick.upgradeInfo.nowHomeDetail?.serverId);
    }

    /// <summary>
    /// 290,000 coins miss the 600,000 of room 10204 but fit 10203. The button reads "go to a lower
    /// room".
    /// </summary>
    [Fact]
    public void Who_cannot_afford_the_chosen_room_may_take_a_lower_one()
    {
        Own(290_000);
        Quick.enterType = GoldEnterType.HallMainCard;
        Quick.NewGameQuickStartHandler(new CategoryInfo(2, 2), 10204);
        game.Until(() => game.Find("前往低级场") != null, "the offer");
        game.Advance(0.5f);
        game.Click("前往低级场");
        Assert.Equal(10203, AskedFor());
    }

    /// <summary>
    /// 110,000 is above the 100,000 that room 10201 allows. Declining clears how the player came
    /// and which room he wanted but keeps the game, 2.
    /// </summary>
    [Fact]
    public void Who_declines_the_higher_room_stays_where_he_is()
    {
        Own(110_000);
        Quick.enterType = GoldEnterType.HallMainCard;
        Quick.NewGameQuickStartHandler(new CategoryInfo(2, 2), 10201);
        game.Until(() => game.Find("SmallPopWindow") != null, "the question");
        game.Advance(0.5f);
        game.Click("SmallPopWindow/cancelBtn");
        // A request would need time to go out, so a second passes before its absence means
        // anything.
        game.Advance(1);
        Assert.Equal((GoldEnterType.None, 0, 2), (Quick.enterType, Quick.serverId, Quick.gameType));
        Assert.DoesNotContain("stage.home.match", game.Road.Routes);
    }

    /// <summary>
    /// The two handlers differ for an unknown room such as 99: GameQuickStartHandler sends nothing,
    /// NewGameQuickStartHandler picks one by the coins, 10202 for 70,000. The silent one must come
    /// first, because the check for absence looks at the routes recorded so far.
    /// </summary>
    [Fact]
    public void A_room_that_is_gone_gives_way_to_another_or_to_none()
    {
        Own(70_000);
        Quick.GameQuickStartHandler(new CategoryInfo(2, 2), 99);
        game.Advance(1);
        Assert.DoesNotContain("stage.home.match", game.Road.Routes);
        Quick.NewGameQuickStartHandler(new CategoryInfo(2, 2), 99);
        Assert.Equal(10202, AskedFor());
    }

    /// <summary>
    /// 250,000 coins lead to the question whether to move up, and 500 to the offer of free coins,
    /// "免费领取", which are then accepted with "收下". Either way the next deal must take place in the
    /// room that fits.
    /// </summary>
    [Theory]
    [InlineData(250_000, "SmallPopWindow/sureBtn", 10203)]
    [InlineData(500, "GoldBrokenWindow/免费领取", 10201)]
    public void After_a_round_the_next_one_is_played_where_the_coins_fit(long coins, string press, int room)
    {
        game.StartMatch(GameType.TypeTuiDaoHu);
        game.Quickly(() => game.Deals == 1 && game.Model.roundInfo != null, "the deal", 60);
        game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round");
        game.Advance(2);
        // Client and server each keep a balance. The client chooses the room by its own and the
        // server deals by the other, so both get the same amount.
        game.TestControls.SetBalance(TableGame.Own, Currency.Coin, coins);
        game.Advance(0.5f);
        Own(coins);
        NextMatch.Start(GoldEnterType.NextRound, sameTable: true);
        game.Until(() => game.Find(press) != null, "the question");
        game.Advance(0.5f);
        game.Click(press);
        if (coins < 1000)
        {
            game.Until(() => game.Find("收下") != null, "the relief");
            game.Advance(0.5f);
            game.Click("收下");
        }
        game.Quickly(() => game.Deals == 2, "the next deal", 60);
        // Checked on both sides: what the client holds as its current room, and the server's last
        // answer, since the first one belongs to the opening match.
        Assert.Equal(room, Session.curServerConfigInfo!.serverId);
        Assert.Equal(room, game.Road.Received.Last(received => received.What.ResHomeMatch != null).What.ResHomeMatch.ServerId);
    }

    /// <summary>
    /// A quick start is made to look pending by setting its fields after the next round was
    /// requested. Taking a reward marked RewardInfo.QuickStart during Preplay must not act on it,
    /// or the player would be sent from a table that is about to play.
    /// </summary>
    [Fact]
    public void Coins_claimed_while_the_next_round_begins_ask_for_no_other_table()
    {
        game.StartMatch(GameType.TypeTuiDaoHu);
        game.Quickly(() => game.Deals == 1 && game.Model.roundInfo != null, "the deal", 60);
        game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round");
        game.Advance(2);
        NextMatch.Start(GoldEnterType.NextRound, sameTable: true);
        (Quick.enterType, Quick.gameType, Quick.serverId) = (GoldEnterType.NextRound, 2, Session.curServerConfigInfo!.serverId);
        game.Quickly(() => game.Model.roundStatus == ERoundStatus.Preplay, "the next round", 60);
        App.WindowManager.Open(WindowConst.ClaimReward, new RewardInfo(RewardType.Coin, 3000, RewardInfo.QuickStart));
        game.Advance(0.5f);
        // Counted before the press, because the match itself has already sent requests under
        // stage.home.
        var before = game.Road.Routes.Count();
        game.Click("收下");
        game.Advance(1);
        Assert.DoesNotContain(game.Road.Routes.Skip(before), route => route.StartsWith("stage.home.", StringComparison.Ordinal));
    }

    [Fact]
    public void A_search_that_nobody_answers_can_be_left()
    {
        // Holds back the answer to the match request, the start of play and the answer to leaving.
        // The hall must therefore be reached without the server's consent. The filter is set
        // before StartMatch so that no answer slips through.
        game.Road.Lets = message => message.ResHomeMatch == null && message.PushHomeHomePrePlay == null && message.ResStageHomeExit == null;
        game.StartMatch(GameType.TypeTuiDaoHu);
        game.Until(() => game.Find("NewMatchWindow/failed") != null, "the end of patience", 30);
        game.Click("退出匹配");
        game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
    }

    /// <summary>
    /// Only RoomGone lets CheckEnterGold start a match; in the other states it returns false and
    /// changes nothing. GoldWanted becomes RoomGone when the server reports the friend room
    /// disbanded, and starting the match sets the state back to Nothing, so it happens once.
    /// </summary>
    [Fact]
    public void A_coin_match_follows_a_friend_room_that_was_left_for_it()
    {
        Own(30_000);
        foreach (var idle in Enum.GetValues<AfterFriendRoom>().Where(step => step != AfterFriendRoom.RoomGone))
        {
            Quick.isToGoldState = idle;
            Assert.False(Quick.CheckEnterGold());
            Assert.Equal(idle, Quick.isToGoldState);
        }
        Quick.isToGoldState = AfterFriendRoom.GoldWanted;
        game.TestControls.Push(TableGame.Own, new PbMessage { PushHomeDisbanded = new() { HomeId = 5 } });
        game.Until(() => Quick.isToGoldState == AfterFriendRoom.RoomGone, "the news");
        Assert.True(Quick.CheckEnterGold());
        AskedFor();
        Assert.Equal(AfterFriendRoom.Nothing, Quick.isToGoldState);
    }

    /// <summary>
    /// Games 2 and 31 open the same window in one of two modes. The one played last wins; if
    /// neither was, as with 5, the last digit of the uid is held against the share: with a share of
    /// 5, digit 3 gets mode 31 and digit 7 mode 2.
    /// </summary>
    [Theory]
    [InlineData(2, 0, 0, 3, 2)]
    [InlineData(2, 31, 0, 0, 31)] // the mode played last
    [InlineData(2, 5, 5, 3, 31)] // a share of the players starts with the newer one
    [InlineData(2, 5, 5, 7, 2)]
    [InlineData(36, 0, 0, 0, 35)]
    [InlineData(16, 15, 0, 0, 15)]
    public void The_levels_open_with_the_mode_that_suits(int asked, int last, int share, int digit, int expected)
    {
        Session.loginData.SetLastGame(last, 0);
        (Session.loginData.fc.hzTdhTab, Session.loginData.WhiteList) = (share, null);
        var own = GameContext.Uid;
        // Swaps the last digit alone: 1234 with digit 7 becomes 1237. The old uid is put back
        // before the assertion, so a failed comparison does not leave the changed one behind.
        GameContext.uid = own - own % 10 + digit;
        Quick.OpenNewHallMain((GameType)asked);
        GameContext.uid = own;
        Assert.Equal(expected, App.WindowManager.GetWindow<NewHallMainWindow>(WindowConst.NewHallMainWindow)!.data!.category);
    }

    /// <summary>
    /// A higher level alone is not enough: 2 to 3 and 4 to 5 count as a rise, 3 to 4 does not.
    /// </summary>
    [Theory]
    [InlineData(2, 3, true)]
    [InlineData(3, 4, false)]
    [InlineData(4, 5, true)]
    [InlineData(5, 2, false)]
    public void A_rise_is_celebrated_once(int from, int to, bool rises)
    {
        var info = new GameLevelUpgradeInfo
        {
            lastHomeDetail = new() { level = from },
            nowHomeDetail = new() { level = to },
        };
        Assert.Equal(rises, info.IsUpgradeLevel());
        info.hasShowAction = true;
        Assert.False(info.IsUpgradeLevel());
        // Reset(false) does not bring the celebration back, and it keeps the room the player came
        // from.
        info.Reset(false);
        Assert.False(info.IsUpgradeLevel());
        Assert.NotNull(info.lastHomeDetail);
    }
}

/*
 * Plays coin and friend matches against the server and checks that the client's model keeps
 * agreeing with it. The tests let the game play until a condition holds, and some hook into each
 * frame to fetch the server's view and compare the two as Digest text. Others disturb the match by
 * reloading, closing the connection, leaving or lingering on the result, then check that play goes
 * on.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>Whole matches against the server.</summary>
public sealed class MatchTests : IDisposable
{
    /// <summary>
    /// Made on first use, so that Compare can put in a table with its own chance before the default
    /// one is created.
    /// </summary>
    TableGame? made;
    TableGame game => made ??= new();

    /// <summary>
    /// Goes through the field, since the property would create a game just to dispose of it.
    /// </summary>
    public void Dispose() => made?.Dispose();

    public static TheoryData<GameType> CoinGames => [.. GameUtils.GetAvailableGoldGameType().Select(type => (GameType)type)];

    [Theory]
    [MemberData(nameof(CoinGames))]
    public void A_coin_match_plays_round_after_round(GameType type)
    {
        game.StartMatch(type);
        for (var round = 1; round <= 3; round++)
        {
            // Deals is checked together with roundInfo, because the deal must be counted and its
            // round already be in the model.
            game.Quickly(() => game.Deals == round && game.Model.roundInfo != null, $"deal {round}", 60);
            game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, $"the end of round {round}");
            Assert.Equal((int)RoundStatus.Balance, game.Model.roundInfo!.RoundStatus);
            game.Advance(1);
            if (PlayerInfoMgr.Instance.GetCanPlayServerConfig() == null)
                break; // some games can cost all one has
            // A player whose balance is outside the room's range continues at another table.
            App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.UpgradeRound, 1);
        }
        game.PlayedFairly();
    }

    /// <summary>After losing the connection at any message, the player gets the same table as without the loss.</summary>
    [Theory]
    [MemberData(nameof(CoinGames))]
    public void At_every_message_the_server_knows_the_same_table(GameType type)
    {
        Compare(type, chance: 1);
        // Compare replaces the table, and Dispose reaches only the one held last, so the first
        // must be ended here.
        game.Dispose();
        Compare(type, chance: 11); // in which kongs are robbed
    }

    void Compare(GameType type, int chance)
    {
        made = new(chance);
        game.StartMatch(type);
        // Holds the number of messages at the last check and the number of successful comparisons.
        var (heard, compared) = (0, 0);
        game.Play(
            () => game.Model.roundStatus == ERoundStatus.RoundEnd,
            "the end of the round",
            eachFrame: () =>
            {
                // Compares once for each batch of new messages, and only when the table is quiet;
                // until then heard stays behind, so a later frame tries again.
                if (game.Model.deskInfo == null || game.Road.Received.Count == heard || !game.IsQuiet)
                    return;
                if (game.AskServer() is { } fresh)
                {
                    Assert.Equal(Digest.Of(fresh), Digest.Of(game.Model));
                    compared++;
                }
                // Runs even if the server gave no usable answer, so that moment is skipped, not
                // retried. Reading the count after asking also keeps messages that came in
                // meanwhile from causing another comparison.
                heard = game.Road.Received.Count;
            }
        );
        // Without a minimum, a run in which no frame was ever quiet would pass without having
        // compared anything.
        Assert.True(compared > 5, $"only {compared} moments were compared");
    }

    /// <summary>The table is rebuilt after each message, and the match continues unaffected.</summary>
    [Theory]
    [InlineData(GameType.TypeTwo)]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueZhanDaoDi)]
    [InlineData(GameType.TYPE_HONGZHONGXUELIU)]
    public void A_reload_after_every_message_disturbs_no_round(GameType type)
    {
        game.StartMatch(type);
        var (heard, reloads) = (0, 0);
        game.Play(
            () => game.Model.roundStatus == ERoundStatus.RoundEnd,
            "the end of the round",
            eachFrame: () =>
            {
                if (game.Model.deskInfo == null || game.Road.Received.Count == heard || !game.IsQuiet)
                    return;
                game.Reload();
                // Set directly after the reload, before the early return below; otherwise the
                // table would be reloaded again in every frame in which the server gives no
                // answer.
                heard = game.Road.Received.Count;
                // The reload itself can bring the end of the round, and then there is no running
                // table left to compare.
                if (game.Model.roundStatus == ERoundStatus.RoundEnd || game.AskServer() is not { } fresh)
                    return;
                Assert.Equal(Digest.Of(fresh), Digest.Of(game.Model));
                reloads++;
            }
        );
        Assert.True(reloads > 7, $"only {reloads} reloads");
        game.PlayedFairly();
    }

    /// <summary>The others do not wait forever for a player who lingers on the result.</summary>
    [Theory]
    [InlineData(1), InlineData(0)]
    public void Who_goes_on_late_finds_another_table(int sameTable)
    {
        game.StartMatch(GameType.TypeTuiDaoHu);
        game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round");
        game.Advance(120);
        // Whether the player asks for the same table (1) or not (0), a second deal has to follow.
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.UpgradeRound, sameTable);
        game.Until(() => game.Deals == 2, "the next deal", 60);
    }

    /// <summary>
    /// Raises the balance far above the room's range between two rounds. Going on must then record
    /// a promotion whose target is the very server configuration that is now current, and the next
    /// deal must still come.
    /// </summary>
    [Fact]
    public void A_player_who_outgrew_the_room_is_moved_up_with_a_promotion_due()
    {
        var first = game.StartMatch(GameType.TypeTuiDaoHu);
        game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round");
        game.Advance(1);
        game.TestControls.SetBalance(TableGame.Own, TableServer.Currency.Coin, 50_000_000);
        // The wallet is set as well as the server's account, so that client and server judge the
        // same balance.
        Wallet.Current.Set(RewardType.Coin, 50_000_000);
        var rise = QuickStartNewMgr.Instance.upgradeInfo;
        rise.lastHomeDetail = first; // as the result window does
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.UpgradeRound, 1);
        game.Quickly(rise.IsUpgradeLevel, "the promotion", 20);
        Assert.Same(PlayerInfoMgr.Instance.curServerConfigInfo, rise.nowHomeDetail);
        game.Until(() => game.Deals == 2, "the next deal", 60);
    }

    [Fact]
    public void A_lost_connection_leads_back_to_the_table()
    {
        game.StartMatch(GameType.TypeTuiDaoHu);
        // While riverInfo is null the sum is null and the comparison false, so the wait simply
        // goes on.
        game.Play(() => game.Model.riverInfo?.PartnerRiverMap.Values.Sum(river => river.RiverCardList.Count) > 10, "some discards");
        game.TestControls.Close(TableGame.Own);
        // The loss must be seen first; else the following waits could run while the old connection
        // still looks alive.
        game.Quickly(() => !App.Socket.IsConnected(), "the loss");
        game.Quickly(() => game.Road.Received.Any(heard => heard.What.ResHomeReload != null), "the table again", 60);
        AssertSameAsServer();
        game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round");
    }

    /// <summary>
    /// Entering a room while an unfinished match exists does not lead to a table at once. The
    /// player stays in the hall with a pop-up, and only its confirmation leads back to the old
    /// table.
    /// </summary>
    [Fact]
    public void Who_leaves_in_the_middle_is_asked_back()
    {
        var room = game.StartMatch(GameType.TypeTuiDaoHu);
        game.Play(() => game.Model.riverInfo?.PartnerRiverMap.Count == 4, "some play");
        MahjongSocketCmd.HomeExit();
        game.Quickly(() => TableGame.InScene(SceneConst.Hall), "the hall");
        PlayerInfoMgr.Instance.EnterGame(room);
        game.Advance(0.5f);
        Assert.True(TableGame.InScene(SceneConst.Hall));
        game.Click("SmallPopWindow/sureBtn");
        // The scene alone is not enough, as the table may still be in its Match state without the
        // round restored.
        game.Quickly(() => TableGame.InScene(SceneConst.Game) && game.Model.roundStatus != ERoundStatus.Match, "the table");
        AssertSameAsServer();
        game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round");
    }

    /// <summary>
    /// The second value is the room passed to SitDownWithFriends; most kinds use 0, and the last
    /// four name a particular room.
    /// </summary>
    [Theory]
    [InlineData(GameType.Type100, 0)]
    [InlineData(GameType.TypeTuiDaoHu, 0)]
    [InlineData(GameType.TypeHongZhong, 0)]
    [InlineData(GameType.TypeChaoShan, 0)]
    [InlineData(GameType.TypeBaiDaJiHu, 0)]
    [InlineData(GameType.TypeZhuoPaiTuiDaoHu, 0)]
    [InlineData(GameType.TypeHuiZhouZhuangGuiPai, 0)]
    [InlineData(GameType.TypeHuiZhouZhuangBuHua, 0)]
    [InlineData(GameType.TypeXueLiuChengHe, 100015)]
    [InlineData(GameType.TypeXueZhanDaoDi, 100016)]
    [InlineData(GameType.TYPE_CRAZYMJ, 100029)]
    [InlineData(GameType.TYPE_HONGZHONGXUELIU, 100035)]
    public void A_friend_match_plays_all_its_rounds(GameType type, int room)
    {
        game.SitDownWithFriends(type, room);
        for (var round = 1; round <= 4; round++)
        {
            game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, $"the end of round {round}");
            Assert.Equal(round, game.Model.roundInfo!.RoundNum);
            // Checks both directions: the fourth round must be Final, and none of the first three
            // may be.
            Assert.Equal(round == 4, game.Model.roundInfo.RoundStatus == (int)RoundStatus.Final);
            if (round == 4)
                break;
            game.Advance(1);
            App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.FriendNextRound);
            // Waits for a higher round number because the model still holds the finished round
            // right after the request.
            game.Quickly(() => game.Model.roundInfo?.RoundNum > round, "the next deal", 60);
        }
        game.PlayedFairly();
    }

    /// <summary>A push can arrive while the server is asked, so this asks until the table has stood still.</summary>
    void AssertSameAsServer()
    {
        GameModel? fresh = null;
        // The lambda keeps its last answer in fresh, and a null answer makes it ask again in a
        // later frame. Once it succeeds, the comparison follows directly, with no Advance in
        // between that could change the model.
        game.Quickly(() => game.IsQuiet && (fresh = game.AskServer()) != null, "a quiet moment");
        Assert.Equal(Digest.Of(fresh!), Digest.Of(game.Model));
    }
}

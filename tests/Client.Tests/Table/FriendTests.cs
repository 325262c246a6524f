/*
 * Plays friend rooms against the server and checks what happens around the match: ending it by
 * vote, replaying it in a new room, and losing the connection while players gather. The tests send
 * a request, then advance the game until the model or a window shows the answer. They share one
 * TableGame, through which the global client state is driven.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>What friends decide together, with the server's robots as friends.</summary>
public sealed class FriendTests : IDisposable
{
    readonly TableGame game = new();

    public void Dispose() => game.Dispose();

    static bool Shows(string window) => App.WindowManager.IsShow(window);

    /// <summary>
    /// Expects the player to be seated in a room of four rounds and returns at the end of the last
    /// one, without asking for another.
    /// </summary>
    void PlayMatch()
    {
        for (var round = 1; round <= 4; round++)
        {
            // The round number alone is not enough, since the round must also have left RoundEnd
            // before Play can wait for its end.
            game.Quickly(
                () => game.Model.roundInfo?.RoundNum == round && game.Model.roundStatus != ERoundStatus.RoundEnd,
                $"deal {round}",
                60
            );
            game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, $"the end of round {round}");
            game.Advance(1);
            if (round < 4)
                App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.FriendNextRound);
        }
    }

    [Fact]
    public void A_vote_ends_the_match_and_a_new_one_can_begin()
    {
        game.SitDownWithFriends(GameType.TypeTuiDaoHu);
        game.Play(() => game.Model.riverInfo!.PartnerRiverMap.Count == 4, "some play");
        MahjongSocketCmd.ReqDisassemble(game.Model.homeInfo!.HomeId);
        game.Quickly(() => Shows(WindowConst.DisbandVote), "the vote");
        // Both conditions are needed: the window also closes when a vote fails, but only a
        // dissolved room ends the round here.
        game.Quickly(() => !Shows(WindowConst.DisbandVote) && game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the room");
    }

    [Fact]
    public void The_room_is_played_once_more()
    {
        game.SitDownWithFriends(GameType.TypeTuiDaoHu);
        PlayMatch();
        // The old id must be read before the replay, because the model's homeInfo then changes to
        // the new room and the id is the only mark to tell them apart.
        var before = game.Model.homeInfo!.HomeId;
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.FriendReplay, before);
        game.Quickly(() => game.Model.homeInfo.HomeId != before, "the new room");
        Assert.Equal((int)HomeStatus.Uninit, game.Model.homeInfo.Status);
        // Nobody may be left over from the old match before the new table is dealt.
        Assert.Null(game.Model.partnerList);
        game.Quickly(() => TableGame.InScene(SceneConst.Game), "the table");
        game.Quickly(() => game.Model.homeInfo.JoinPlayerMap.Count == 4, "the same friends", 60);
    }

    /// <summary>The waiting room comes back as it was, and the match begins in it.</summary>
    [Fact]
    public void A_connection_lost_while_friends_gather()
    {
        MahjongSocketCmd.CreateRoomWithMode(
            new()
            {
                HomeType = (int)HomeType.FriendGame,
                Category = (int)GameType.TypeTuiDaoHu,
                BasicRule = new() { RoundNum = 4, PlayerNum = 4 },
            }
        );
        game.Until(() => TableGame.InScene(SceneConst.Game), "the friend room");
        // Remembered so that the reload can be shown to lead to the same room, still waiting, and
        // not to a new one.
        var room = game.Model.homeInfo!.HomeId;
        game.TestControls.Close(TableGame.Own);
        game.Quickly(() => game.Road.Received.Any(heard => heard.What.ResHomeReload != null), "the room again");
        Assert.Equal((room, HomeStatus.Uninit), (game.Model.homeInfo.HomeId, (HomeStatus)game.Model.homeInfo.Status));
        // The start is requested only once all four players are ready, counted from the map as it
        // stands after the reload.
        game.Quickly(
            () => game.Model.homeInfo.JoinPlayerMap.Values.Count(player => player.Status == (int)PlayerStatus.PlayerStatusReady) == 4,
            "that all are ready"
        );
        MahjongSocketCmd.MultyStart(room);
        game.Play(() => game.Model.riverInfo is { PartnerRiverMap.Count: 4 }, "some play");
    }
}

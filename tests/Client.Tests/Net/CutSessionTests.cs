/*
 * Checks that breaks of the connection leave no trace in the outcome. The first test plays one
 * short session uncut, then again once for each frame at which it could be cut, and compares the
 * End records. The second cuts a running match over and over and compares the client's model with
 * the server's own view after each recovery. Both count in frames of game.Road, that is in traffic
 * and not in time, so a cut falls at a definite point of the conversation.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Net;

/// <summary>A player signs in, opens a room and waits until it is full. The outcome is the same wherever the connection breaks.</summary>
public sealed class CutSessionTests
{
    /// <summary>
    /// What remains of a session, taken from both client and server. As a record it compares by
    /// value, which the test relies on.
    /// </summary>
    sealed record End(bool Connected, bool SignedIn, int Configurations, long Coins, int Category, int Players, int Ready);

    [Fact]
    public void A_session_cut_after_any_frame_ends_as_the_whole_one()
    {
        // int.MaxValue is never reached, so this run is uncut.
        var (whole, frames) = Play(int.MaxValue);
        // The fields are pinned so that a session that fails every time cannot pass by being equal
        // to itself. The coins are compared with themselves here, and matter only against the cut
        // runs.
        Assert.Equal(new(true, true, 24, whole.Coins, 2, 4, 4), whole);
        // Too few frames would mean that little was tested; too many would make the test slow, as
        // each one costs a whole session.
        Assert.InRange(frames, 15, 200);
        for (var cut = 1; cut <= frames; cut++)
        {
            var (end, _) = Play(cut);
            Assert.True(whole == end, $"cut after frame {cut} of {frames}: {end}\nuncut: {whole}");
        }
    }

    /// <summary>A player whose network fails every few seconds plays the round to its end, and sees each time what the server knows.</summary>
    [Theory]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueLiuChengHe)]
    [InlineData(GameType.TYPE_CRAZYMJ)]
    public void A_round_survives_a_network_that_fails_all_the_time(GameType type)
    {
        using var game = new TableGame();
        game.StartMatch(type);
        var (cuts, compared, next) = (0, 0, 0);
        int Reloads() => game.Road.Received.Count(heard => heard.What.ResHomeReload != null);
        game.Play(
            () => game.Model.roundStatus == ERoundStatus.RoundEnd,
            "the end of the round",
            eachFrame: () =>
            {
                // Waits for a table, for enough traffic since the last cut, for one reload per cut
                // so far, and for a quiet moment. Comparing earlier would set a model that is
                // still catching up against a finished one.
                if (game.Model.deskInfo == null || game.Road.Frames < next || Reloads() < cuts || !game.IsQuiet)
                    return;
                // Before the first cut there is no recovery to judge. If the server gives no
                // state, the comparison is skipped but the cut still happens.
                if (cuts > 0 && game.AskServer() is { } fresh)
                {
                    Assert.Equal(Digest.Of(fresh), Digest.Of(game.Model));
                    compared++;
                }
                game.Road.Cut();
                // The distance runs through 12, 13, 14, 15 and 16 frames and starts over, so the
                // cuts do not keep hitting the same point of a turn.
                next = game.Road.Frames + 12 + cuts++ % 5;
            }
        );
        // Without this the test would pass even if the conditions above never let a comparison
        // happen.
        Assert.True(compared > 5, $"{cuts} cuts, {compared} compared");
    }

    /// <summary>
    /// Plays one session in a fresh game and returns its outcome with the frames it took. Whichever
    /// of the three room messages comes last sets the room, because after a cut a reload may take
    /// the place of the expected answer.
    /// </summary>
    static (End End, int Frames) Play(int cutAfter)
    {
        using var game = new OnlineGame();
        game.Road.CutAfter = cutAfter;
        Bean_Home_HomeInfo? room = null;
        App.MessageCenter.AddListener(SocketMsg.SocketCreateFriendRoom, body => room = ((PbMessage)body!).ResStageHomeCreate.HomeInfo);
        App.MessageCenter.AddListener(SocketMsg.SocketReadyFriendRoom, body => room = ((PbMessage)body!).ResStageHomeReady.HomeInfo);
        App.MessageCenter.AddListener(SocketMsg.SocketHomeReload, body => room = ((PbMessage)body!).ResHomeReload.HomeInfo);
        game.SignIn();
        game.GoToHall();

        // Like a player, press again if nothing happens.
        for (var tries = 0; room == null && tries < 5; tries++)
        {
            MahjongSocketCmd.CreateRoomWithMode(
                new()
                {
                    HomeType = 2,
                    Category = 2,
                    BasicRule = new(),
                }
            );
            // Gives each press up to four seconds, looking every half second. Five presses
            // therefore allow 20 seconds for a room.
            for (var waited = 0f; room == null && waited < 4; waited += 0.5f)
                game.Advance(0.5f);
        }
        game.Advance(30);
        var frames = game.Road.Frames;
        var players = room?.JoinPlayerMap.Values.ToList() ?? [];
        var centre = ConfigCenter.Instance;
        // A missing room gives zeros, so the comparison fails with a readable record instead of an
        // exception. The coins come from the server's account, where a charge made twice would
        // show.
        return (
            new(
                App.Socket.IsConnected(),
                App.ConnManager.GetIsLogined(GameSocketType.Game),
                centre.serverConfig.Count(centre.HasConfig),
                game.Server.Accounts.Find(GameContext.Uid)!.Coin,
                room?.Category ?? 0,
                players.Count,
                players.Count(player => player.Status == 3)
            ),
            frames
        );
    }
}

/*
 * Plays the server's side of a friend room's votes and checks the windows they open, the
 * countdowns they show and the answers the client sends back. Each test deals through the base
 * class, then pushes a message with Tell, opens a window itself or asks the game view for its
 * popup. Table time moves by the Advance calls, so expected seconds follow from the remaining
 * milliseconds in the message. Answers are read from the road's sent messages, where Single also
 * proves that nothing was sent twice.
 */
using System.Numerics;
using Lumora.Client.Tests.Table;
using SkiaSharp;

namespace Lumora.Client.Tests.Results;

/// <summary>The questions of a friend room: more rounds, another match, an early end.</summary>
public sealed class FriendVoteTests : FriendTable
{
    [Theory]
    [InlineData("btnOk", 1, false)]
    [InlineData("btnCancel", 2, true)]
    public void An_invitation_is_answered_once(string button, int op, bool positionOn)
    {
        Deal();
        // The nickname carries a tag on purpose: it has to reach the reader as plain characters
        // and must not be taken for markup of the window's own text.
        table.Tell(new() { PushStageInvitePlayAgain = new() { Sender = new() { Nickname = "<b>明" } } });
        table.Advance(0.6f);
        // Word joiners (U+2060) in the drawn text are invisible to a player, so they are taken out
        // before comparing.
        Assert.Equal("玩家 <b>明\n邀请您再玩一局", Game.Get<Text>("InvitationWindow/txt").Plain.Replace("\u2060", ""));
        Game.Click("InvitationWindow/" + button);
        var answer = Game.Road.SentOn("stage.home.invite_process").Single().What.ReqStageInviteProcess;
        Assert.Equal((op, positionOn, 17), (answer.Op, answer.PositionOn, answer.AppCategory.Count));
        Assert.False(Shows(WindowConst.Invitation));
    }

    [Fact]
    public void A_request_for_more_rounds_is_refused_and_its_countdown_runs_out()
    {
        Deal();
        table.Tell(
            new()
            {
                PushHomeApplyExtendMatch = new()
                {
                    ExtendMatchApplyInfo = new()
                    {
                        Sender = Right,
                        MatchNum = 2,
                        RemainTime = 15_999,
                    },
                },
            }
        );
        // The countdown shows whole seconds, rounded down: 15.999 s less 0.6 leaves 15.399, shown
        // as 15s. After 14 more seconds 1.399 is left, shown as 1s, and after another 0.7 less
        // than a second remains and the countdown is gone.
        table.Advance(0.6f);
        var text = Game.Get<Text>("ExtendRoundApplyWindow/txt");
        Assert.Equal(("玩家 阿明\n邀请您再打2局", "15s"), (text.Plain, Game.Text("extendRoundCdTxt")));
        Game.Click("ExtendRoundApplyWindow/btnCancel");
        Assert.False(Game.Road.SentOn("home.home.apply_extend_match_process").Single().What.ReqHomeApplyExtendMatchProcess.Accept);
        // Refusing sends the answer, but the countdown stays on the table until its time is up.
        table.Advance(14);
        Assert.Equal("1s", Game.Text("extendRoundCdTxt"));
        table.Advance(0.7f);
        Assert.Null(Game.Find("extendRoundCd"));
    }

    [Fact]
    public void The_words_for_who_waits_stand_still_while_their_dots_come_and_go()
    {
        Deal();
        var vote = new Bean_Home_DisbandApplyInfo
        {
            Sender = Own,
            RemainTime = 60_000,
            Feedback = { [Own] = true },
        };
        table.Tell(new() { PushHomeDisbandApply = new() { DisbandApplyInfo = vote } });
        var line = Game.Get<Text>("DisbandVoteWindow/agreeTip");
        // Keyed by the text of the line, so a text seen twice would overwrite its entry and leave
        // fewer than three. Three entries with one distinct column mean that the dots changed
        // while the first letter kept its place.
        var starts = new Dictionary<string, int>();
        for (var second = 0; second < 3; second++)
        {
            table.Advance(1);
            starts[line.Value] = FirstInk();
        }
        Assert.Equal(3, starts.Count);
        Assert.Single(starts.Values.Distinct());

        // The first column of the picture, within the line, that holds a dark pixel.
        int FirstInk()
        {
            using var shown = SKBitmap.Decode(Game.Picture());
            var corner = Pixel(line.Transform.Corner);
            var opposite = Pixel(line.Transform.Corner + line.Transform.Size);
            // Pixel heights count upwards from the bottom while bitmap rows count down from the
            // top, so the upper edge gives the first row. In a picture 720 high, a line from 300
            // to 330 covers rows 390 to 419.
            var rows = Enumerable.Range(shown.Height - (int)opposite.Y, (int)(opposite.Y - corner.Y));
            // Scans columns from the left and stops at the first with a dark pixel in those rows.
            // A line without any ink makes First throw, which fails the test too.
            return Enumerable.Range((int)corner.X, (int)(opposite.X - corner.X)).First(x => rows.Any(y => shown.GetPixel(x, y).Red < 128));
        }

        Vector2 Pixel(Vector2 place)
        {
            // The corner is given in the line's own space, so it passes through the world before
            // the camera can turn it into pixels.
            var world = line.Transform.ToWorld(new(place, 0));
            return Game.Stage.Single<FlatWorld>().ToPixels(new(world.X, world.Y));
        }
    }

    /// <summary>The votes go on while a player is away, and by his return the next round may be on its way.</summary>
    [Theory]
    [InlineData(HomeStatus.PlayerReady), InlineData(HomeStatus.DataLoaded), InlineData(HomeStatus.Doing)]
    public void Who_comes_back_finds_the_votes_as_they_are(HomeStatus status)
    {
        Deal();
        // The first reload carries both votes and must open both windows with the time the server
        // names. The second carries null for both, which must close them and remove the countdown
        // as well.
        Return(open: true);
        Assert.Equal(("（40秒后自动同意）", "20s"), (Game.Text("DisbandVoteWindow/tip"), Game.Text("extendRoundCdTxt")));
        Assert.True(Shows(WindowConst.ExtendRoundApply));
        Return(open: false);
        Assert.False(Shows(WindowConst.DisbandVote) || Shows(WindowConst.ExtendRoundApply));
        Assert.Null(Game.Find("extendRoundCd"));

        void Return(bool open) =>
            table.Tell(
                new()
                {
                    ResHomeReload = table.State(state =>
                    {
                        // Changes the state the table would send on a reload, so only the room's
                        // status and the two votes are set here, and everything else stays as
                        // dealt.
                        state.HomeInfo.Status = (int)status;
                        state.HomeInfo.ExtendMatchApplyInfo = open ? new() { Sender = Right, RemainTime = 20_000 } : null;
                        state.DeskInfo.DisbandApplyInfo = open ? new() { Sender = Right, RemainTime = 40_000 } : null;
                    }),
                }
            );
    }

    [Fact]
    public void The_choice_of_rounds_shows_what_the_server_offers()
    {
        Deal();
        // The popup reads its offers from this table, so it is filled before the popup is shown.
        // Two offers must make two buttons, evenly spaced around the middle, and no third.
        GameUtils.extendRoundCfg["20001"] = [4, 8];
        App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)!.ShowExtendRoundPop();
        Assert.Equal(
            (-100, 100),
            (Game.Get("extendRoundBtns[0]").Transform.LocalPosition.X, Game.Get("extendRoundBtns[1]").Transform.LocalPosition.X)
        );
        Assert.Null(Game.Find("extendRoundBtns[2]"));
        Assert.StartsWith("开启后", Game.Text("extendRoundTxt"));
        // The hint changes its words while the popup stays open, so the choice must still work
        // after four seconds.
        table.Advance(4.1f);
        Assert.StartsWith("牌局马上", Game.Text("extendRoundTxt"));
        // The button is found by its label, and the number sent must be the one on it. Choosing
        // also closes the popup.
        Game.Click("再加8局");
        Assert.Equal(8, Game.Road.SentOn("home.home.apply_extend_match").Single().What.ReqHomeApplyExtendMatch.MatchNum);
        Assert.Null(Game.Find("extendRoundPop"));
    }

    [Theory]
    [InlineData(HomeType.FriendGame, true)]
    [InlineData(HomeType.REPLAY, false)]
    public void Only_a_live_match_takes_a_vote_and_no_result_covers_it(HomeType kind, bool canVote)
    {
        Deal();
        // The deal is a friend game in both cases, and only the model is switched to a replay
        // afterwards, before the vote opens and reads it.
        table.Model.homeInfo!.HomeType = (int)kind;
        App.WindowManager.Open(WindowConst.DisbandVote, new Bean_Home_DisbandApplyInfo { Sender = Right, RemainTime = 59_999 });
        Assert.Equal("（59秒后自动同意）", Game.Text("DisbandVoteWindow/tip"));
        // The round ends while the vote is open. In a live match the refusing button must still be
        // there and its click must reach the server; in a replay there is no such button, so the
        // test stops after that check.
        Apply(ResultConst.OpenRoundResult, Win());
        table.Advance(0.5f);
        Assert.Equal(canVote, Game.Find("btnNo") != null);
        if (!canVote)
            return;
        Game.Click("btnNo");
        Assert.Single(Game.Road.SentOn("stage.home.vote_disband"));
    }
}

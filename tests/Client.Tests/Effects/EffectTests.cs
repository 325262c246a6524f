/*
 * Plays the effects of a running table in simulated time and checks what is on the stage, how long
 * it stays and whether the completion callbacks run. The constructor starts a match and waits for
 * the table, so each test begins with the effects view of a live game. A test then calls the view,
 * moves the clock with Advance and looks at clips, opacity, positions or child counts. Nothing
 * plays on between those calls, so the length of each Advance decides which phase of an effect is
 * seen. Length is the shared way to time one effect by its callback.
 */
using System.Numerics;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Effects;

/// <summary>Table effects show what they are given and report their end.</summary>
public sealed class EffectTests : IDisposable
{
    readonly TableGame game = new(paper: false);
    readonly GameAniView effects;

    public EffectTests()
    {
        App.ControllerManager.Register<ResultController>(ControllerConst.Result);
        game.StartMatch(GameType.TypeTuiDaoHu);
        // The view is fetched with null-forgiving operators right after this, so both the scene
        // and its round data have to be there first.
        game.Quickly(() => TableGame.InScene(SceneConst.Game) && game.Model.roundInfo != null, "the table");
        effects = App.ViewManager.GetView<GameView>(ViewConst.Game)!.gameAniView!;
    }

    public void Dispose() => game.Dispose();

    /// <summary>Seconds until the completion callback, which must run exactly once with the caller's value.</summary>
    float Length(Action<AniCallBack.CompleteDelegate> play, object? param = null)
    {
        // Time is counted in steps of 0.1, so a result can be up to one step late, and it is
        // exactly 0 when the callback runs inside play itself. An effect that never reports leaves
        // the loop after about ten seconds and fails at Assert.Single.
        var (ends, time) = (new List<object?>(), 0f);
        play(ends.Add);
        while (ends.Count == 0 && time < 10)
        {
            game.Advance(0.1f);
            time += 0.1f;
        }
        // Two more seconds give a wrongly repeated callback the time to show up. They are not part
        // of the returned length.
        game.Advance(2);
        Assert.Equal(param, Assert.Single(ends));
        return time;
    }

    /// <summary>
    /// The delay cannot be in seconds: with 500 the call still ends after about 3.3. The upper
    /// margin of 0.25 leaves room for the 0.1 steps in which Length counts. An unknown action still
    /// has to report, practically at once, or whoever waits for the callback would hang. The 12 is
    /// handed through and compared by Length.
    /// </summary>
    [Theory]
    [InlineData(Direction.Right, ActionType.Pon, 0, 1.1f)]
    [InlineData(Direction.Front, ActionType.Chii, 0, 1.1f)]
    [InlineData(Direction.Left, ActionType.MinKong, 0, 1.3f)]
    [InlineData(Direction.Front, ActionType.Ron, 500, 3.3f)]
    [InlineData(Direction.Top, ActionType.LianHu, 0, 1.1f)]
    [InlineData(Direction.Left, ActionType.Order, 200, 1.35f)]
    [InlineData(Direction.Front, ActionType.Unknown, 0, 0)]
    public void A_call_ends_once(Direction seat, ActionType type, float delay, float seconds) =>
        Assert.InRange(Length(end => effects.PlayActionTip(seat, type, delay, 1, end, 12), 12), seconds - 0.05f, seconds + 0.25f);

    [Fact]
    public void Picture_tips_show_their_own_pictures_and_go()
    {
        effects.PlayEndTip(YakuType.HunQiDui, false);
        effects.PlayEndTip(YakuType.JiangLqd, true);
        effects.PlayEndTip(YakuType.JiHu, false);
        effects.PlayGameTip(Direction.Right, GameTipType.TianTing);
        effects.PlayGameTip(Direction.Right, GameTipType.ChongFengJi);
        effects.PlayGameTip(Direction.Right, GameTipType.DianPao);
        // AniSpines is indexed by the numeric value of the seat. The last of the six calls shows
        // up here as a clip, and three of the calls leave a picture in the image layer.
        Assert.Equal("dianpao-you", effects.AniSpines[(int)Direction.Right]!.Clip);
        Assert.Equal(
            ["hysqxd", "wen_jlqd", "zj_tianting"],
            effects.imageLayer.Object.GetComponentsInChildren<Image>().Select(image => image.Sprite)
        );
        game.Advance(3);
        Assert.Equal((0, 0), (effects.imageLayer.ChildCount, effects.ui.ChildCount));
    }

    /// <summary>
    /// Direction.Unknown stands for the player's own win. The same pattern at the right seat has no
    /// scene, so null is expected there and the title is measured from the middle of the screen.
    /// The x and y are the title's expected offset from that middle.
    /// </summary>
    [Theory]
    [InlineData(YakuType.ZiYiSe, Direction.Unknown, "one-suit-honours", 0, 20)]
    [InlineData(YakuType.CZ_huajingoudiao, Direction.Unknown, "fish-red", 0, 20)]
    [InlineData(YakuType.CZ_sianke, Direction.Unknown, "quadruplets", 0, 20)]
    [InlineData(YakuType.ShiBaLuoHan, Direction.Unknown, "arhats", 0, -140)]
    [InlineData(YakuType.HaoHuaQiXiaoDui, Direction.Unknown, "dragon", 0, 20)]
    [InlineData(YakuType.ZiYiSe, Direction.Right, null, 300, 50)]
    public void Only_the_own_pattern_has_a_scene_behind_its_title(YakuType type, Direction seat, string? scene, float x, float y)
    {
        effects.Clear();
        effects.PlayEndTipSpine([new(type, seat)]);
        game.Advance(0.8f);
        // SingleOrDefault accepts no scene at all but throws on two, which is why the view is
        // cleared before the pattern plays.
        var behind = game
            .Stage.FindComponents<Engine.World.EffectModel>()
            .SingleOrDefault(effect => effect.Object.Layer == LayerTag.Effect);
        Assert.Equal(scene, behind?.Clip);
        // Measured from the middle of the scene, or else of the screen.
        var middle = ((behind?.Spot ?? new(0.5f)) - new Vector2(0.5f)) * effects.Transform.Size;
        // Spot is a fraction that grows downwards while LocalPosition grows upwards, so middle.Y
        // is subtracted. For a Spot of (0.5, 0.4) and a height of 720, middle.Y is -72, and a y of
        // 20 expects the title at 92.
        Assert.InRange(Vector3.Distance(new(middle.X + x, y - middle.Y, 0), effects.SpineContent.Child(0).LocalPosition), 0, 0.1f);
    }

    /// <summary>A tip that is replaced must still report its completion.</summary>
    [Fact]
    public void Two_tips_at_one_seat_both_end()
    {
        var ended = new List<object?>();
        effects.PlayActionTip(Direction.Right, ActionType.LianHu, 0, 1, ended.Add, 1);
        // The second tip comes after 0.2 seconds, well before the first would end at about 1.1.
        // The expected order 1, 2 means that the replaced tip reports before its successor.
        game.Advance(0.2f);
        effects.PlayActionTip(Direction.Right, ActionType.LianHu, 0, 1, ended.Add, 2);
        game.Advance(3);
        Assert.Equal([1, 2], ended);
    }

    [Fact]
    public void A_call_replaces_the_word_at_its_own_seat_only()
    {
        var ended = new List<object?>();
        effects.PlayActionTip(Direction.Right, ActionType.Pon, 0, 1, ended.Add, 1);
        effects.PlayActionTip(Direction.Left, ActionType.Chii, 0, 1);
        game.Advance(0.2f);
        effects.PlayActionTip(Direction.Right, ActionType.KaKong, 0, 1, ended.Add, 2);
        // A quarter of a second lets the replaced word fade out, while the word at the left seat,
        // 0.45 seconds old by then, is still visible.
        game.Advance(0.25f);
        // Filtering by opacity leaves out a faded word whose model is still on the stage.
        // Intersect then drops unrelated clips, and Order makes the comparison independent of the
        // order on the stage.
        var clips = game.Stage.FindComponents<Engine.World.EffectModel>().Where(effect => effect.Opacity > 0).Select(effect => effect.Clip);
        Assert.Equal(["chow", "kong"], clips.Intersect(["chow", "pong", "kong"]).Order());
        game.Advance(3);
        Assert.Equal([1, 2], ended);
    }

    /// <summary>
    /// Three patterns share one callback, which Length would reject if it came once for each of
    /// them. QingLongBei has nothing to play for the own win, so there the callback has to run
    /// inside the call: the result is compared with exactly 0, which means no step was taken. An
    /// empty list behaves the same and still hands back its parameter.
    /// </summary>
    [Fact]
    public void Several_patterns_end_together_and_an_unknown_one_at_once()
    {
        Assert.InRange(
            Length(
                end =>
                    effects.PlayEndTipSpine(
                        [
                            new(YakuType.QingYiShe, Direction.Right),
                            new(YakuType.PengHu, Direction.Left),
                            new(YakuType.QingLongBei, Direction.Top),
                        ],
                        end,
                        "three"
                    ),
                "three"
            ),
            1.5f,
            2
        );
        Assert.Equal(0, Length(end => effects.PlayEndTipSpine([new(YakuType.QingLongBei, Direction.Unknown)], end)));
        Assert.Equal(0, Length(end => effects.PlayEndTipSpine([], end, "none"), "none"));
    }

    /// <summary>Scenes, sounds, figures and clips are found by name; a wrong name logs an error or never completes.</summary>
    [Fact]
    public void Every_pattern_of_the_own_win_plays_to_its_end()
    {
        foreach (var type in Enum.GetValues<YakuType>())
        {
            // The counter is declared inside the loop, so each callback has its own. A late one
            // from the previous pattern cannot be taken for the current one.
            var ends = 0;
            effects.PlayEndTipSpine([new(type, Direction.Unknown)], _ => ends++);
            game.Advance(3.5f);
            Assert.True(ends == 1, $"{type} has ended {ends} times");
        }
    }

    /// <summary>The pattern's title must not be covered by the preceding win word.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_great_title_sends_the_word_of_the_win_away(bool animated)
    {
        // The word is one second old when the title starts and has to be gone a quarter of a
        // second later, whether the title is animated or a picture. Effect needs the model to be
        // on the stage still, so this checks that it has faded and not that it was removed.
        effects.PlayActionTip(Direction.Front, ActionType.Tumo, 0, 1);
        game.Advance(1);
        if (animated)
            effects.PlayEndTipSpine([new(YakuType.QiDui, Direction.Unknown)]);
        else
            effects.PlayEndTip(YakuType.HunQiDui, false);
        game.Advance(0.25f);
        Assert.Equal(0, Effect("win").Opacity);
    }

    /// <summary>Score changes push away only what plays behind a title; the next win pushes away all that is older than itself.</summary>
    [Fact]
    public void The_newest_announcement_has_the_table_to_itself()
    {
        effects.PlayEndTipSpine([new(YakuType.QingYiShe, Direction.Unknown)]);
        game.Advance(1);
        effects.PlayTipScore2(Direction.Front, 500, 0);
        effects.PlayTipScore2(Direction.Left, -500, 0);
        game.Advance(0.25f);
        // The title is kept in a variable because it is looked at twice: it must stay opaque
        // through the score changes and be transparent after the win words.
        var title = effects.SpineContent.Child(0).Object.GetComponent<Figure>()!;
        Assert.Equal((0, 1), (Effect("one-suit").Opacity, title.Alpha));
        Assert.All(effects.ui.Object.GetComponentsInChildren<ArtNumber>(), sum => Assert.Equal(1, sum.Alpha));
        // Both win words start without an Advance between them, as when two players win on the
        // same tile. They must push away the older title but not each other.
        effects.PlayWinWord(Direction.Right, ActionType.Ron);
        effects.PlayWinWord(Direction.Top, ActionType.Tumo);
        game.Advance(0.25f);
        Assert.Equal((0, 1, 1), (title.Alpha, Effect("ron").Opacity, Effect("self-drawn").Opacity));
    }

    /// <summary>
    /// Single throws when no effect or more than one plays the clip, so a caller may use this just
    /// where exactly one is expected.
    /// </summary>
    Engine.World.EffectModel Effect(string clip) =>
        game.Stage.FindComponents<Engine.World.EffectModel>().Single(effect => effect.Clip == clip);

    [Fact]
    public void Payments_fly_from_those_who_pay_to_the_winner()
    {
        effects.PlayCoinFlight([Direction.Right, Direction.Top], Direction.Left);
        var coins = game.Stage.FindComponents<Engine.World.EffectModel>().Single(effect => effect.Clip == "coins");
        // Positions are fractions of the screen with small Y near the top. The winner's purse has
        // to be near the left edge, and both payers' sources in the upper right half.
        Assert.True(coins.Spot.X < 0.2f && coins.Spot.Y < 0.3f, $"the purse on the left is at {coins.Spot}");
        Assert.All(coins.Sources, source => Assert.True(source.X > 0.5f && source.Y < 0.4f, $"a payer is at {source}"));
        // Assert.All also passes for an empty list, so the count is what shows that both payers
        // have a source.
        Assert.Equal(2, coins.Sources.Count);
    }

    [Fact]
    public void A_sum_says_what_limited_it_and_goes()
    {
        effects.PlayTipScore2(Direction.Front, -56000, 1);
        var tip = effects.ui.Child(0).Object.GetComponent<ArtNumber>()!;
        // Large sums are written in units of 万, ten thousand: 56000 / 10000 gives 5.6, and 封
        // follows as the mark of the limit. The negative sign selects the digits named lose_score.
        Assert.Equal(("-5.6万封", "lose_score"), (tip.text, tip.prefix));
        game.Advance(1);
        Assert.Equal(0, effects.ui.ChildCount);
    }

    [Fact]
    public void Clearing_lets_flat_tips_end_but_drops_3D_effects_and_callbacks()
    {
        var ended = new List<object?>();
        effects.PlayActionTip(Direction.Front, ActionType.Tumo, 0, 1, ended.Add);
        effects.PlayEndTipSpine([new(YakuType.QingYiShe, Direction.Unknown)], ended.Add);
        effects.PlayEndTipSpine([new(YakuType.ZiYiSe, Direction.Right)], ended.Add);
        effects.PlayTipScore2(Direction.Left, 100, 0);
        // A tenth of a second is too short for any of these effects to end, so Clear meets all
        // four of them running.
        game.Advance(0.1f);
        effects.Clear();
        game.Advance(0.1f);
        Assert.Equal((1, 1), (effects.SpineContent.ChildCount, effects.ui.ChildCount));
        Assert.DoesNotContain(game.Stage.FindComponents<Engine.World.EffectModel>(), effect => effect.Clip == "win");
        // Four seconds are longer than the effects timed above, so a callback that had survived
        // Clear would have run by now. The title and the sum that were left have to go by
        // themselves.
        game.Advance(4);
        Assert.Equal((0, 0), (effects.SpineContent.ChildCount, effects.ui.ChildCount));
        Assert.Empty(ended);
    }

    [Fact]
    public void The_effect_camera_runs_only_while_something_shows()
    {
        var world = Engine.World.WorldList.Of(game.Stage);
        effects.Clear();
        Assert.False(world.Shows(LayerTag.Effect));
        effects.PlayActionTip(Direction.Right, ActionType.Pon, 0, 1);
        game.Advance(0.9f);
        // The word is looked up while it is still showing, so that its layer can be asked about
        // again after it has ended.
        var word = game.Stage.FindComponents<Engine.World.EffectModel>().Single(effect => effect.Clip == "pong");
        Assert.True(world.Shows(word.Object.Layer));
        game.Advance(0.6f);
        Assert.False(world.Shows(word.Object.Layer));
        effects.PlayGameTip(Direction.Left, GameTipType.DianPao);
        game.Advance(0.5f);
        Assert.True(world.Shows(LayerTag.Effect));
    }

    [Fact]
    public void Pictures_pass_so_often_and_the_end_is_told_once()
    {
        var made = GameUtils.GetEffect("coin_flip");
        made.Transform.SetParent(effects.ui);
        var frames = made.GetComponent<FrameAnimation>()!;
        var ends = 0;
        // Stopping the animation from inside its own completion event must not raise the event a
        // second time.
        frames.onCompleteEvent.AddListener(() =>
        {
            ends++;
            frames.Stop();
        });
        frames.Play(0, 1);
        game.Advance(0.5f);
        Assert.Equal(0, ends);
        game.Advance(1);
        Assert.Equal(1, ends);
        // Without pictures there is nothing to wait for, yet the completion still has to come,
        // here within a tenth of a second.
        frames.spriteList = [];
        frames.Play(0, 1);
        game.Advance(0.1f);
        Assert.Equal(2, ends);
        made.Destroy();
    }

    /// <summary>A shield that returns while the old one is still fading must stay.</summary>
    [Fact]
    public void A_shield_shows_at_its_seat_until_the_round_ends()
    {
        var right = game.Model.partnerList!.First(seat => game.Model.GetPlayerRelativeDirection(seat.Uid) == Direction.Right).Uid;
        // Inactive components are included, as a spine need not be active before its shield shows.
        // ToDictionary throws if two spines have the same direction.
        var shields = game.Stage.FindComponents<AvatarSpine>(inactive: true).ToDictionary(spine => spine.direction);
        Tell(2);
        Assert.Equal([Direction.Right], shields.Values.Where(spine => spine.shield.Object.ActiveSelf).Select(spine => spine.direction));
        // The old shield starts to fade and the new one arrives at the same moment. The 1.5
        // seconds that follow exceed the 1.1 that a fade is given below, so a fade that was not
        // called off would have hidden the shield by then.
        Tell(0);
        Tell(1);
        game.Advance(1.5f);
        Assert.True(shields[Direction.Right].shield.Object.ActiveSelf);
        Tell(0);
        game.Advance(1.1f);
        Assert.False(shields[Direction.Right].shield.Object.ActiveSelf);

        // Sends the message through the dispatcher as a server push would arrive. A count above
        // zero shows the shield and zero takes it away.
        void Tell(int count) =>
            App.MessageCenter.Dispatch(
                SocketMsg.PushJinZhongZhaoInfo,
                new PbMessage
                {
                    PushJinZhongZhaoInfo = new() { Uid = right, Count = count },
                }
            );
    }

    [Fact]
    public void Two_quick_presses_make_one_burst()
    {
        // Each press moves the clock by 0.05 seconds. The second press therefore follows the first
        // after 0.05 and is swallowed, while the third comes 0.2 after the second and makes a
        // burst of its own with the next number in its name.
        var clicks = game.Stage.FindComponents<ClickEffect>().Single();
        Press();
        Press();
        Assert.Equal(1, clicks.Transform.ChildCount);
        game.Advance(0.15f);
        Press();
        Assert.Equal(["dianji_0", "dianji_1"], Enumerable.Range(0, 2).Select(i => clicks.Transform.Child(i).Object.Name));

        void Press()
        {
            game.Host.Input.MoveTo(new(640, 360));
            game.Host.Input.Press();
            game.Host.Input.Release();
            game.Advance(0.05f);
        }
    }

    /// <summary>
    /// Without mustPlay, or with an unknown way, nothing is played and the callback comes at once.
    /// The callback of Play has no argument, so the lambda passes on the null that Length expects
    /// by default.
    /// </summary>
    [Theory]
    [InlineData(ChangeCardType.ShunShizhen, true, 1.5f)]
    [InlineData(ChangeCardType.DuiJia, true, 1.5f)]
    [InlineData(ChangeCardType.NiShizhen, false, 0)]
    [InlineData(ChangeCardType.Unknown, true, 0)]
    public void Exchanged_tiles_arrive_and_leave_nothing_behind(ChangeCardType way, bool mustPlay, float seconds)
    {
        var exchange = App.ViewManager.GetView<GameView>(ViewConst.Game)!.changeCardAniView!;
        Assert.InRange(Length(end => exchange.Play((int)way, () => end(null), mustPlay)), seconds - 0.05f, seconds + 0.15f);
        Assert.Null(game.Find("FrontExchange"));
    }

    [Fact]
    public void The_frame_of_a_blessing_reports_its_end()
    {
        App.WindowManager.Open(WindowConst.BlessPlayWindow, new BlessPlayWindow.Show(618, 5, Direction.Front, null));
        var window = App.WindowManager.GetWindow<BlessPlayWindow>(WindowConst.BlessPlayWindow)!;
        var length = 0f;
        // PlayAvatar returns the length it is going to take. The lambda stores it while Length
        // runs, so it is set before the range below is worked out from it.
        var played = Length(end => length = window.PlayAvatar(() => end(null)));
        Assert.InRange(played, length - 0.05f, length + 0.15f);
    }
}

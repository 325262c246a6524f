/*
 * Checks the components that play effects, each on a small object built for the test instead of in
 * a running match. Burst makes an object with a short figure and the component under test, and At
 * makes a placed point. The tests then start the component and move the game clock, which is what
 * drives it. They compare counts of completions, positions or the objects left alive.
 */
using System.Numerics;
using Lumora.Client.Tests.Table;
using Lumora.Engine.World;

namespace Lumora.Client.Tests.Effects;

/// <summary>The components that play, sequence and move effects.</summary>
public sealed class PlayerTests : IDisposable
{
    readonly TableGame game = new();

    public void Dispose() => game.Dispose();

    static T Burst<T>(Transform? parent = null)
        where T : Component, new()
    {
        // The figure and its source are set before the component is added, so a component that
        // looks for its figure on being added finds a complete one.
        var home = new SceneObject("burst", parent);
        home.AddComponent<Figure>().Source = "dianji_0";
        return home.AddComponent<T>();
    }

    static Transform At(float x, float y, Transform parent)
    {
        var point = new SceneObject("point", parent).Transform;
        point.LocalPosition = new(x, y, 0);
        return point;
    }

    [Fact]
    public void Effect_templates_come_from_the_bundle()
    {
        var made = App.EffectMgr.GetEffectTemplate("effect/xiaochenxgucaitiao/xiaochenxgucaitiao")!.Instantiate(null);
        Assert.NotEmpty(made.GetComponent<Figure>()!.Clips);
        Assert.Null(App.EffectMgr.GetEffectTemplate("effect/none/none"));
    }

    [Fact]
    public void A_list_shows_one_entry_at_a_time_and_starts_again()
    {
        var player = new SceneObject("list").AddComponent<EffectListPlayer>();
        SceneObject[] entries = [Burst<ParticleStop>(player.Transform).Object, Burst<BaseSpine>(player.Transform).Object];
        (player.Effects, player.delayTime) = (entries, 0.1f);
        var seen = new List<int>();
        // The index is noted when it changes, with -1 for the gap in which no entry is active.
        // Steps of 0.04 are finer than the gap of 0.1, so no gap is skipped. SingleOrDefault
        // throws if two entries show at once. The limit of 200 steps, or 8 seconds, ends the loop
        // if the list stops.
        for (var frame = 0; frame < 200 && seen.Count < 9; frame++)
        {
            game.Advance(0.04f);
            var shown = Array.IndexOf(entries, entries.SingleOrDefault(entry => entry.ActiveSelf));
            if (seen.Count == 0 || seen[^1] != shown)
                seen.Add(shown);
        }
        Assert.Equal([0, -1, 1, -1, 0, -1, 1, -1, 0], seen);
    }

    [Fact]
    public void A_sped_up_effect_removes_itself_sooner()
    {
        var (slow, fast) = (Burst<ParticleAutoDestruction>().Object, Burst<ParticleAutoDestruction>().Object);
        // The speeds are set before any time passes, so both effects run at their own speed from
        // the start. After one second the one at double speed is gone and the one at a tenth is
        // not.
        slow.AddComponent<EffectSpeedController>().AniSpeed = 0.1f;
        fast.AddComponent<EffectSpeedController>().AniSpeed = 2;
        game.Advance(1);
        Assert.Equal((true, false), (slow.IsAlive(), fast.IsAlive()));
    }

    [Fact]
    public void A_replaced_play_still_reports_and_a_loop_reports_once()
    {
        var spine = Burst<SpineCtrl>();
        var told = new List<object?>();
        // Removal and hiding at the end are switched off because the same component is played
        // again. The next play replaces this one before any time has passed, and its callback must
        // come all the same.
        spine.PlaySpine(complete: told.Add, param: "first", autoDestroy: false, autoHide: false);
        var second = spine.PlaySpineAsync(param: "second", loop: true);
        game.Advance(3);
        Assert.Equal(["first"], told);
        // The task of a looping play completes after the first pass while the figure goes on
        // playing.
        Assert.True(second.IsCompletedSuccessfully && spine.skeleton!.Playing);
        spine.SetLoopByDuration(0.1f, 0.2f);
        game.Advance(1);
        Assert.InRange(spine.skeleton!.Time, 0.1f, 0.2f);
        // With the default arguments the object destroys itself at the end of the play.
        spine.PlaySpine();
        game.Advance(3);
        Assert.False(spine.IsAlive());
    }

    [Fact]
    public void An_armature_plays_as_often_as_it_is_told()
    {
        var armature = App.DragonManager.CreateAnimationObject("dianji_0_ske.json", "dianji_0_tex.json")!;
        var (passes, ends) = (0, 0);
        // The figure reports each pass, the armature just the end of all of them, so three plays
        // give 3 and 1.
        armature.figure.OnComplete.AddListener(() => passes++);
        armature.OnComplete.AddListener(() => ends++);
        armature.Play(playTimes: 3);
        game.Advance(6);
        Assert.Equal((3, 1), (passes, ends));
    }

    [Fact]
    public void A_flight_follows_its_curve_in_the_parents_space()
    {
        var home = new SceneObject("flight").Transform;
        // The parent is moved away from the origin, so a flight that mixed up world and local
        // positions would miss by 500 in each direction.
        home.LocalPosition = new(500, 500, 0);
        var flight = home.Object.AddComponent<Bezier2Tween>();
        (flight.Move, flight.StartPoint, flight.ControllPoint, flight.EndPoint) = (
            At(9, 9, home),
            At(0, 0, home),
            At(50, 100, home),
            At(100, 0, home)
        );
        var ends = 0;
        (flight.duration, flight.ease, flight.Complete) = (2, Eases.Linear, () => ends++);
        flight.Play();
        game.Advance(1);
        // Halfway along a quadratic curve the point is a quarter of the start, half of the control
        // point and a quarter of the end: 0.5 * (50, 100) + 0.25 * (100, 0) = (50, 50).
        Assert.InRange(Vector3.Distance(flight.Move.LocalPosition, new(50, 50, 0)), 0, 6);
        game.Advance(2);
        Assert.Equal((new Vector3(100, 0, 0), 1), (flight.Move.LocalPosition, ends));
    }

    [Fact]
    public void Frames_keep_their_alignment_or_their_own_position()
    {
        var frames = GameUtils.GetEffect("effect_peng").GetComponent<FrameAnimation>()!;
        var parent = new SceneObject("parent").Transform;
        (parent.Width, parent.Height) = (900, 900);
        frames.Transform.SetParent(parent);
        frames.horizontalLayout = AnimationHorizontalLayout.Left;
        frames.Play(0, -1);
        game.Advance(0.2f);
        // Positions count from the parent's middle, so a width of 300 in a parent of 900 gives
        // -300, which puts both left edges at -450.
        Assert.Equal((frames.Transform.Width - 900) / 2, frames.Transform.LocalPosition.X);
        (frames.useDetail, frames.spriteDetailList) = (
            true,
            [new(frames.spriteList[0], new(1, 2, 0)), new(frames.spriteList[1], new(3, 4, 0))]
        );
        frames.Play(0, 1);
        // One second is enough for a single pass through two pictures. The last picture stays, at
        // the position given for it and no longer at the alignment.
        game.Advance(1);
        Assert.Equal((frames.spriteList[1], new Vector3(3, 4, 0)), (frames.showImage!.Sprite, frames.Transform.LocalPosition));
    }

    [Fact]
    public void Combining_swaps_the_models_for_one_object_and_back()
    {
        var combine = new SceneObject("tiles").AddComponent<CombineMeshes>();
        var tile = At(1, 0, combine.Transform).Object.AddComponent<TileModel>();
        foreach (var on in new[] { true, false })
        {
            combine.m_Combine = on;
            game.Advance(0.1f);
            // Exactly one model may be drawn in either state. If the tile and the combined model
            // both showed, the tile would be drawn twice.
            var drawn = Assert.Single(combine.Object.GetComponentsInChildren<WorldModel>());
            Assert.Same(tile, on ? Assert.Single(((CombinedModel)drawn).Parts) : drawn);
        }
    }
}

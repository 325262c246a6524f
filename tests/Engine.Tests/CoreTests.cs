/*
 * Drives a Stage frame by frame without a window and checks its core promises: hook order,
 * routines, tweens, destruction, scene loading, placement and awaits. A constructor gives each
 * test a fresh stage, and Frames advances it by calling Frame and then EndFrame. Small components
 * and callbacks append words to the shared list Told, so a test compares what happened, and in
 * which order, with an expected list. Told is static because the nested components write to it
 * without a reference to the test.
 */
using System.Collections;
using System.Numerics;
using Lumora.Engine;
using Lumora.Engine.Platform;

namespace Lumora.Engine.Tests;

public sealed class CoreTests : IDisposable
{
    static readonly List<string> Told = [];
    readonly HeadlessHost host = new("", "");
    readonly Stage stage;

    public CoreTests()
    {
        // The list outlives the test instance, so words from the test before must go before the
        // stage can add new ones.
        Told.Clear();
        stage = TestStage.Create(host);
    }

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Each step needs both calls, because work that waits for the end of a frame goes on only in
    /// EndFrame. Three default steps make about 0.3 seconds.
    /// </summary>
    void Frames(int count, float seconds = 0.1f)
    {
        for (var i = 0; i < count; i++)
        {
            stage.Frame(seconds);
            stage.EndFrame();
        }
    }

    sealed class Teller : Component
    {
        protected override void OnCreate() => Told.Add("create");

        protected override void OnEnable() => Told.Add("enable");

        protected override void OnStart() => Told.Add("start");

        protected override void OnFrame() => Told.Add("frame");

        protected override void OnLateFrame() => Told.Add("late");

        protected override void OnDisable() => Told.Add("disable");

        protected override void OnDestroy() => Told.Add("destroy");
    }

    /// <summary>
    /// Gives routines, timers and tweens an owner that adds no words of its own to Told.
    /// </summary>
    sealed class Plain : Component;

    [Fact]
    public void Hooks_run_in_order_and_creation_waits_for_the_first_activity()
    {
        var sleeping = new SceneObject("sleeping");
        // Must come before AddComponent: on an active object the create hook would not have to
        // wait, and the empty list below would prove nothing.
        sleeping.SetActive(false);
        sleeping.AddComponent<Teller>();
        Frames(1);
        Assert.Empty(Told);
        sleeping.SetActive(true);
        Assert.Equal(["create", "enable"], Told);
        Frames(1);
        // Destroy ends IsAlive at once; the closing hooks and the object count are checked only
        // after one more frame.
        sleeping.Destroy();
        Assert.False(sleeping.IsAlive());
        Frames(1);
        Assert.Equal(["create", "enable", "start", "frame", "late", "disable", "destroy"], Told);
        Assert.Equal(0, stage.ObjectCount);
    }

    [Fact]
    public void A_routine_a_tween_and_a_call_end_in_the_order_of_the_frame()
    {
        var owner = new SceneObject("owner").AddComponent<Plain>();
        IEnumerator Steps()
        {
            Told.Add("first");
            yield return Wait.Seconds(0.25f);
            Told.Add("routine");
            yield return Wait.EndOfFrame;
            Told.Add("end");
        }
        // With steps of 0.1, the wait of 0.25 and the move of 0.3 both fall due on the third step.
        // The expected order therefore shows routines going before tweens within a frame, and
        // EndOfFrame after both.
        owner.StartRoutine(Steps());
        stage
            .Tweens.Sequence()
            .Append(Tween.MoveLocalX(owner.Transform, 10, 0.3f))
            .AppendCallback(() => Told.Add($"tween {owner.Transform.LocalPosition.X}"));
        Frames(5);
        Assert.Equal(["first", "routine", "tween 10", "end"], Told);
        Assert.Equal(0, stage.Routines.Count + stage.Tweens.Count);
    }

    /// <summary>Half-way and not yet begun, each part ends where it would have ended; only what is more than looks is left out.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(5)]
    public void A_sequence_that_is_completed_leaves_the_picture_of_its_end(int frames)
    {
        var (moved, hidden) = (new SceneObject("moved"), new SceneObject("hidden"));
        var sequence = stage
            .Tweens.Sequence()
            .Append(Tween.MoveLocalX(moved.Transform, 10, 0.3f))
            .Set(() => hidden.SetActive(false))
            .Append(Tween.MoveLocalX(moved.Transform, 4, 0.3f))
            .AppendCallback(() => Told.Add("call"));
        // The two moves take 0.6 seconds together: 0 frames leave the sequence unstarted, 2 frames
        // stop it in the first move at 0.2, and 5 frames stop it in the second at 0.5.
        Frames(frames);
        sequence.Complete();
        Frames(3);
        // Complete jumps to the last target, 4 rather than 10, and applies the Set step even if it
        // was not reached, while the AppendCallback step is dropped.
        Assert.Equal((4, false), (moved.Transform.LocalPosition.X, hidden.ActiveSelf));
        Assert.Empty(Told);
        Assert.Equal(0, stage.Tweens.Count);
    }

    /// <summary>Its next user must not see it move on, whether the old animation runs or is completed.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_went_back_to_a_pool_is_no_longer_animated(bool completed)
    {
        var pooled = new SceneObject("pooled");
        var old = stage.Tweens.Play(Tween.MoveLocalX(pooled.Transform, 10, 0.5f));
        // After 0.2 of 0.5 seconds the move is under way, so a tween that was still alive would
        // pull X away from the zero set below.
        Frames(2);
        pooled.EndTweens();
        pooled.Transform.LocalPosition = default;
        // Completing a tween that EndTweens has already ended must not write its target of 10.
        if (completed)
            old.Complete();
        Frames(2);
        Assert.Equal(0, pooled.Transform.LocalPosition.X);
        // The same transform must still accept a new tween; only the old one is cut off.
        stage.Tweens.Play(Tween.MoveLocalX(pooled.Transform, 3, 0.1f));
        Frames(5);
        Assert.Equal(3, pooled.Transform.LocalPosition.X);
        Assert.Equal(0, stage.Tweens.Count);
    }

    /// <summary>A window may be destroyed in the same frame in which its timer would fire.</summary>
    [Fact]
    public void What_was_destroyed_does_nothing_more_in_the_same_frame()
    {
        var owner = new SceneObject("owner").AddComponent<Plain>();
        owner.InvokeLater(() => Told.Add("routine"), 0.1f);
        // Owner ties the sequence to the component, so that it ends with the component although
        // the stage plays it.
        stage.Tweens.Sequence().AppendInterval(0.1f).AppendCallback(() => Told.Add("call")).Owner = owner;
        // The destruction is posted, so it happens inside the first frame, the one in which both
        // the timer and the interval of 0.1 run out. Told stays empty only if it takes effect
        // before they fire.
        stage.Post(owner.Object.Destroy);
        Frames(3);
        Assert.Empty(Told);
        Assert.Equal(0, stage.Routines.Count + stage.Tweens.Count);
    }

    [Fact]
    public void What_a_hook_throws_is_logged_and_harms_no_other()
    {
        new SceneObject("bad").AddComponent<Thrower>();
        new SceneObject("good").AddComponent<Teller>();
        Frames(1);
        Assert.Contains("frame", Told);
        // One frame gives exactly one entry naming component and hook. Should the log be of
        // another type, the empty list makes Assert.Single fail.
        Assert.Single(host.Log is LogList log ? log.Errors : [], e => e.Contains("Thrower.OnFrame"));
    }

    sealed class Thrower : Component
    {
        protected override void OnFrame() => throw new InvalidOperationException("on purpose");
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(47.09f, 0, 0)]
    [InlineData(-90, 0, 180)]
    [InlineData(12.3f, -165.2f, -54.8f)]
    [InlineData(30, 270, 10)]
    public void A_place_kept_in_the_world_survives_a_change_of_parent(float x, float y, float z)
    {
        // The parent is moved, turned and doubled in size, so keeping the world place means
        // recalculating position, rotation and scale together.
        var parent = new SceneObject("parent").Transform;
        parent.LocalPosition = new(1, 2, 3);
        parent.LocalRotation = new(10, 20, 30);
        parent.LocalScale = new(2, 2, 2);
        var thing = new SceneObject("thing").Transform;
        thing.LocalRotation = new(x, y, z);
        thing.LocalPosition = new(4, 5, 6);
        // A point away from the origin is followed, because the origin alone would not reveal a
        // wrong rotation or scale.
        var before = thing.ToWorld(new(0.3f, 0.2f, 0.1f));
        thing.SetParent(parent, keepWorld: true);
        Assert.Equal(0, Vector3.Distance(before, thing.ToWorld(new(0.3f, 0.2f, 0.1f))), 3);
        // Angles must read back exactly as they were written, including -90 and 270, and not as
        // another triple for the same turn.
        Assert.Equal(new Vector3(x, y, z), new SceneObject("angles").Transform.With(x, y, z));
    }

    [Fact]
    public void A_rectangle_hangs_on_its_anchors()
    {
        var root = new SceneObject("root").Transform;
        root.SizeDelta = new(1280, 720);
        var corner = new SceneObject("corner", root).Transform;
        // Both anchors sit at the parent's upper right corner, so the position is half the
        // parent's size plus the offset: 640 - 60 = 580 and 360 - 30 = 330.
        corner.AnchorMin = corner.AnchorMax = Vector2.One;
        corner.SizeDelta = new(100, 40);
        corner.AnchoredPosition = new(-60, -30);
        var filled = new SceneObject("filled", root).Transform;
        filled.Fill(left: 10, right: 30);
        Assert.Equal(new Vector3(580, 330, 0), corner.Position);
        // Widening the root moves the corner to 780 - 60 = 720. The filled rectangle becomes 1560
        // - 10 - 30 = 1520 wide, and its centre shifts by (10 - 30) / 2 = -10.
        root.SizeDelta = new(1560, 720);
        Assert.Equal(new Vector3(720, 330, 0), corner.Position);
        Assert.Equal((new Vector2(1520, 720), new Vector3(-10, 0, 0)), (filled.Size, filled.LocalPosition));
    }

    [Fact]
    public void The_old_scene_is_gone_with_its_hooks_before_the_new_one_is_built()
    {
        new SceneObject("old").AddComponent<Teller>();
        var kept = new SceneObject("kept");
        kept.KeepOnLoad();
        stage.Scenes.Register("Next", () => Told.Add("built"));
        var load = stage.Scenes.Load("Next");
        // Holds the load at 0.9 however many frames pass, so the old scene keeps running until the
        // flag is set again.
        load.AllowActivation = false;
        Frames(5);
        Assert.Equal(0.9f, load.Progress);
        Told.Clear();
        load.AllowActivation = true;
        Frames(1);
        // The old object still gets its whole last frame, and its closing hooks run before the new
        // scene's builder.
        Assert.Equal(["frame", "late", "disable", "destroy", "built"], Told);
        Assert.True(kept.IsAlive() && load.Done);
    }

    [Fact]
    public void Awaits_come_back_to_the_stage()
    {
        int before = Environment.CurrentManagedThreadId,
            after = 0;
        async void Work()
        {
            await Task.Run(() => { });
            after = Environment.CurrentManagedThreadId;
        }
        Work();
        // The continuation runs only when a frame picks it up, so frames must go on while the pool
        // thread works. Zero means not yet back; the limit turns a lost continuation into a failed
        // assertion instead of a hang.
        for (var i = 0; after == 0 && i < 1_000_000; i++)
        {
            Frames(1);
            Thread.Yield();
        }
        Assert.Equal(before, after);
    }
}

static class TransformExtensions
{
    /// <summary>
    /// Sets the angles and returns what the transform then reports, so that a round trip fits into
    /// one expression.
    /// </summary>
    public static Vector3 With(this Transform t, float x, float y, float z)
    {
        t.LocalRotation = new(x, y, z);
        return t.LocalRotation;
    }
}

/*
 * Checks when a scene counts as complete and that changing scenes releases what the old one held.
 * Change loads a scene and runs enough frames for it to become current. Build fills a scene with a
 * template and with tweens, a routine and a listener that would keep it alive if they were not
 * ended. The last test compares counts before and after many changes, and uses weak references to
 * see whether old windows can be collected.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Tests;

public sealed class SceneChangeTests : IDisposable
{
    readonly Stage stage = TestStage.Create(new HeadlessHost(Path.Combine(TemplateTests.Root(), "assets"), Path.GetTempPath()));
    /// <summary>
    /// Only weak references are kept, since a strong one would itself hold the windows in memory.
    /// </summary>
    readonly List<WeakReference> gone = [];

    public void Dispose() => stage.Dispose();

    /// <summary>A window full of widgets, some of them busy: writing, moving, waiting, listening.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    void Build(string key)
    {
        // The method is kept from being inlined so that its locals vanish with its own stack frame
        // and do not hold the window during the final collection.
        var canvas = new SceneObject(key).AddComponent<Canvas>();
        var window = Templates.Instantiate(key, canvas.Transform);
        gone.Add(new(window));
        // Neither tween ends by itself: this one lasts 100 seconds while a change takes 0.2, and
        // the next one loops. Only the destruction of the scene can remove them.
        stage.Tweens.Play(Tween.MoveLocalY(window.Transform, 10, 100));
        stage.Tweens.Play(Tween.MoveLocalY(window.Transform, 10, 0.3f)).AppendCallback(() => window.Name.ToString()).Loop();
        canvas.StartRoutine(Forever());
        // FlatWorld belongs to the stage and outlives the scene, so this listener would hold the
        // canvas until it is removed; Parting does that on destruction.
        stage.Single<FlatWorld>().Resized.AddListener(canvas.Transform.MarkLayout);
        canvas.Object.AddComponent<Parting>().Last = () => stage.Single<FlatWorld>().Resized.RemoveListener(canvas.Transform.MarkLayout);
        canvas.Object.GetComponentsInChildren<TextInput>().FirstOrDefault()?.Focus();
    }

    static IEnumerator Forever()
    {
        while (true)
            yield return null;
    }

    sealed class Parting : Component
    {
        /// <summary>
        /// Has to be set before the object is destroyed, because OnDestroy calls it without a
        /// check.
        /// </summary>
        public Action Last = null!;

        protected override void OnDestroy() => Last();
    }

    void Change(string to)
    {
        stage.Scenes.Load(to);
        for (var i = 0; i < 4; i++)
        {
            stage.Frame(0.05f);
            // Asks for a hit in each frame, so that the lookup also runs while scenes are being
            // exchanged.
            stage.Single<FlatWorld>().HitTest(default);
            stage.EndFrame();
        }
        Assert.Equal(to, stage.Scenes.Current);
    }

    [Fact]
    public void A_scene_is_complete_when_it_says_so_but_nobody_waits_for_ever()
    {
        var built = false;
        stage.Scenes.Register("plain", () => { });
        stage.Scenes.Register("slow", () => stage.Scenes.CompleteWhen(() => built));
        Change("plain");
        Assert.True(stage.Scenes.IsComplete);
        Change("slow");
        Assert.False(stage.Scenes.IsComplete);
        // The condition is asked again in each frame, so one frame after it turns true is enough.
        built = true;
        stage.Frame(0.05f);
        Assert.True(stage.Scenes.IsComplete);
        // The condition now stays false, so only the passing of time can complete the scene: 0.2
        // within Change and 1 more here.
        built = false;
        Change("slow");
        stage.Frame(1);
        Assert.True(stage.Scenes.IsComplete);
    }

    [Fact]
    public void A_window_without_a_scene_is_complete_too_but_not_while_the_first_scene_loads()
    {
        var built = false;
        stage.Scenes.CompleteWhen(() => built);
        stage.Frame(0.05f);
        Assert.False(stage.Scenes.IsComplete);
        built = true;
        stage.Frame(0.05f);
        Assert.True(stage.Scenes.IsComplete);

        stage.Scenes.Register("first", () => { });
        // A load that is held back keeps the stage incomplete even after 2 seconds; the time limit
        // for a slow condition does not end it.
        stage.Scenes.Load("first").AllowActivation = false;
        stage.Frame(2);
        Assert.False(stage.Scenes.IsComplete);
    }

    [Fact]
    public void A_hundred_changes_leave_nothing_behind()
    {
        foreach (var key in (string[])["Widgets", "parts/seat"])
            stage.Scenes.Register(key, () => Build(key));
        // Both scenes are opened once before counting, so that what is loaded on first use is
        // already part of the baseline.
        Change("Widgets");
        Change("parts/seat");
        // Measured with "parts/seat" open, which is also the scene each round ends on, so both
        // counts describe the same picture.
        var (objects, routines, pixels) = (
            stage.ObjectCount,
            stage.Routines.Count + stage.Tweens.Count,
            stage.Single<FlatWorld>().Art.HeldBytes
        );
        for (var i = 0; i < 50; i++)
        {
            Change("Widgets");
            Change("parts/seat");
        }
        Assert.Equal(
            (objects, routines, pixels),
            (stage.ObjectCount, stage.Routines.Count + stage.Tweens.Count, stage.Single<FlatWorld>().Art.HeldBytes)
        );
        Assert.Empty(((LogList)stage.Host.Log).Errors); // a scene that was never built leaves nothing behind either
        // The second collection takes what the first had to leave for its finalizers.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        // The last one is still open; the one before it may still be on the thread's stack.
        Assert.InRange(gone.Count(one => one.IsAlive), 1, 2);
    }
}

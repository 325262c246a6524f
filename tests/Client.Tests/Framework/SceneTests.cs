/*
 * Checks how SceneController changes scenes: data and completions, music, refused and queued
 * changes, and the listening of controllers. The constructor registers light BareScene versions of
 * three scenes, so a change needs none of their real content. A change runs over several frames,
 * so tests start it and then use Arrive, which advances the game until the scene is current and
 * the change is over. Register and Enter are internal and take the game as an argument, so other
 * tests of the assembly can use them too.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class SceneTests : IDisposable
{
    readonly Game game = new();

    SceneController Scenes => App.SceneController;

    public SceneTests() => Register(game);

    public void Dispose() => game.Dispose();

    /// <summary>A scene that holds the canvas of windows and nothing else.</summary>
    sealed class BareScene : BaseScene
    {
        [SetByCode]
        public SceneConst Key;
        /// <summary>
        /// Keeps what OnEnter was given, so that a test can compare it with what was passed to the
        /// change.
        /// </summary>
        public List<object?> Data { get; } = [];

        public override SceneConst GetSceneKey() => Key;

        public override void OnEnter(object?[] data) => Data.AddRange(data);
    }

    internal static void Register(Game game)
    {
        // The builder runs when the scene is entered, not here, and makes a new canvas and a new
        // scene object. The loop variable is fresh for each key, so each builder keeps its own.
        foreach (var key in new[] { SceneConst.Hall, SceneConst.Game, SceneConst.Loading })
            game.Stage.Scenes.Register(
                SceneController.GetSceneName(key)!,
                () =>
                {
                    Templates.Instantiate("parts/ui-canvas");
                    var root = new SceneObject("Root");
                    root.SetActive(false); // until it knows which scene it is
                    root.AddComponent<BareScene>().Key = key;
                    root.SetActive(true);
                }
            );
    }

    /// <summary>
    /// Both conditions are needed: the key alone may already be the new one while the change is
    /// still finishing. The extra 0.2 s lets the scene settle.
    /// </summary>
    internal static void Enter(Game game, SceneConst scene)
    {
        Register(game);
        App.SceneController.RunScene(scene);
        game.Until(() => App.SceneController.GetCurSceneKey() == scene && !App.SceneController.IsChanging, $"the scene {scene}");
        game.Advance(0.2f);
    }

    void Arrive(SceneConst scene) => game.Until(() => Scenes.GetCurSceneKey() == scene && !Scenes.IsChanging, $"the scene {scene}");

    [Fact]
    public void A_change_brings_the_new_scene_its_data_and_its_music()
    {
        var done = 0;
        // Opened beforehand so that the change has a window to clear away; both window counts must
        // be zero afterwards.
        App.WindowManager.Open("ShopWindow");
        Scenes.RunSceneWithParamsAndAcitons(SceneConst.Hall, () => done++, "a", 2);
        Assert.True(Scenes.IsChanging);
        Arrive(SceneConst.Hall);
        Assert.Equal((1, 0, 0), (done, App.WindowManager.ShowWindowCount(), BaseWindow.CurDisplayWindowCount));
        Assert.Equal(["a", 2], ((BareScene)Scenes.GetCurScene()!).Data);
        Assert.Empty(game.Layer("LayerDefault"));
        game.Advance(0.3f);
        Assert.Contains("HallBgm", game.Host.Audio.Music);
        Scenes.RunScene(SceneConst.Game);
        Arrive(SceneConst.Game);
        game.Advance(0.3f);
        Assert.Contains("GameBgm", game.Host.Audio.Music);
    }

    [Fact]
    public void Only_a_long_change_covers_the_old_picture()
    {
        Enter(game, SceneConst.Hall);
        App.WindowManager.Open(WindowConst.ChangeSceneWindow);
        var curtain = game.Get<CanvasGroup>("ChangeSceneWindow/curtain");
        // The curtain is still clear after 0.6 s and fully opaque after 1.2 s, so a short change
        // never shows it.
        game.Advance(0.6f);
        Assert.Equal(0, curtain.Alpha);
        game.Advance(0.6f);
        Assert.Equal(1, curtain.Alpha);
    }

    [Fact]
    public void A_second_change_is_refused_while_one_runs_but_a_logout_is_kept()
    {
        // The refused second change is logged, and the test has to announce that message.
        game.Expect("this.isLoadingScnene is loading now True");
        Scenes.RunScene(SceneConst.Hall);
        Scenes.RunScene(SceneConst.Game);
        Scenes.RunSceneNext(SceneConst.Loading);
        // Waits for the key alone, because the kept change to Loading may follow before the hall
        // is ever seen at rest.
        game.Until(() => Scenes.GetCurSceneKey() == SceneConst.Hall, "the hall");
        Arrive(SceneConst.Loading);
    }

    [Fact]
    public void A_completion_may_fail_or_lead_on_and_no_later_change_is_shut_out()
    {
        // A completion that throws is logged under the scene's name, and the hall must still be
        // reached.
        game.Expect("The completion of the change to NewHallScene failed");
        Scenes.RunSceneWithAciton(SceneConst.Hall, () => throw new InvalidOperationException("no"));
        Arrive(SceneConst.Hall);
        // This completion starts another change itself, so the game scene is passed through and
        // the hall is where it ends.
        Scenes.RunSceneWithAciton(SceneConst.Game, () => Scenes.EnterHall(false));
        Arrive(SceneConst.Hall);
        game.Advance(0.2f);
        Assert.False(Scenes.IsChanging);
    }

    [Fact]
    public void A_controller_listens_while_its_scene_is_open()
    {
        App.ControllerManager.Register<Ear>(ControllerConst.Hall);
        var ear = App.ControllerManager.GetController<Ear>(ControllerConst.Hall)!;
        Scenes.Register(SceneConst.Hall, ControllerConst.Hall);
        Scenes.RunScene(SceneConst.Hall);
        Arrive(SceneConst.Hall);
        // Heard while the hall is open. The same message after the change to the game scene must
        // not be, so the count stays at 1.
        App.MessageCenter.Dispatch("x");
        Scenes.RunScene(SceneConst.Game);
        Arrive(SceneConst.Game);
        App.MessageCenter.Dispatch("x");
        Assert.Equal(1, ear.Heard);
    }

    /// <summary>
    /// Adds and removes the same method: delegates with equal target and method compare equal, so
    /// the removal can find what was added.
    /// </summary>
    sealed class Ear : BaseController
    {
        public int Heard { get; private set; }

        public override void AddListener() => App.MessageCenter.AddListener("x", Hear);

        public override void RemoveListener() => App.MessageCenter.RemoveListener("x", Hear);

        void Hear(object? body) => Heard++;
    }
}

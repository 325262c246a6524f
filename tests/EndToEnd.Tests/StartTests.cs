/*
 * Plays the start of the game twice, once as a new player and once as a returning one, until the
 * lobby is reached. Play starts the local server, opens the window and a stage, begins the game
 * with the server's address and then hands over to the test. Both runs use the same data folder,
 * so the second finds what the first has left there. Clicks are simulated by Hand, while screen,
 * sound and system are those of the real machine.
 */
using System.Diagnostics;
using System.Numerics;
using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Client.Login;
using Lumora.Desktop;
using Lumora.Desktop.Host;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;
using Lumora.TableServer;

namespace Lumora.EndToEnd.Tests;

/// <summary>Start-up as a player sees it: a real window, the real local server, and a real connection between them.</summary>
public sealed class StartTests : IDisposable
{
    readonly string data = Directory.CreateTempSubdirectory("lumora-start").FullName;

    public void Dispose() => Directory.Delete(data, true);

    [Fact]
    public void A_new_player_clicks_through_to_the_lobby_and_a_returning_one_gets_there_without_a_click()
    {
        Play(
            (window, stage, hand) =>
            {
                // The toggle is clicked before the login button. Until takes a step between tries,
                // so each click is repeated until Hand reports that it was made.
                foreach (var name in (string[])["gameLegalToggle", "OfficialWeixinLogin"])
                    Until(window, stage, () => hand.Click(stage, name));
                Until(window, stage, () => App.SceneController.GetCurSceneKey() == SceneConst.Hall);
            }
        );
        Play((window, stage, _) => Until(window, stage, () => App.SceneController.GetCurSceneKey() == SceneConst.Hall));
    }

    /// <summary>Opens everything as the program does and draws the first picture.</summary>
    void Play(Action<GameWindow, Stage, Hand> play)
    {
        // The server starts in the background while the window opens; reading Result further down
        // waits for it and passes on a failure.
        var starting = Task.Run(() => GameServer.Start(new() { DataFolder = Path.Combine(data, "server") }));
        using var window = new GameWindow("start", (1280, 720));
        var machine = new PlayedMachine(new DesktopMachine("test"), data);
        // The inner block ends the stage while the server still runs and the window is still open.
        using (var stage = new Stage(machine))
        {
            _ = new DesktopHost();
            GameStart.Begin(starting.Result.BaseAddress.ToString());
            Until(window, stage, () => window.Pictures > 0);
            play(window, stage, new(machine.Input));
            // Errors logged during play fail the test even if the lobby was reached.
            Assert.Empty(machine.Log.Errors);
        }
        starting.Result.DisposeAsync().AsTask().Wait();
    }

    static void Until(GameWindow window, Stage stage, Func<bool> reached)
    {
        Patience.Until(reached, () => window.Step(stage));
    }

    sealed class Hand(HeadlessInput input)
    {
        /// <summary>False while a click would not reach the object, or the last one goes on.</summary>
        public bool Click(Stage stage, string name)
        {
            var world = stage.Single<FlatWorld>();
            // While an earlier click is still being played out, or the object does not exist yet,
            // nothing is done and the caller tries again after the next step.
            if (!input.Idle || stage.Find(name) is not { } target)
                return false;
            var middle = target.Transform.Middle();
            // The topmost object at the middle must be the target or lie within it; a pop-up in
            // front would take the click instead.
            if (world.HitTest(middle)?.IsWithin(target) != true || world.IgnoresPress(middle))
                return false;
            input.MoveTo(world.ToPixels(middle));
            input.Press();
            input.Release();
            return true;
        }
    }

    /// <summary>The real machine with simulated input and its own data folder.</summary>
    sealed class PlayedMachine(DesktopMachine real, string data) : Host
    {
        /// <summary>
        /// A log of its own, which lets Play look at the errors of this run alone.
        /// </summary>
        public override LogList Log { get; } = new();
        public override HeadlessInput Input { get; } = new();
        public override IAudioDevice Audio => real.Audio;
        public override IScreen Screen => real.Screen;
        public override ISystem System => real.System;
        public override string AssetsFolder => real.AssetsFolder;
        public override string DataFolder => data;

        public override void Dispose() => real.Dispose();
    }
}

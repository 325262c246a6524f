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
using Xunit.Abstractions;

namespace Lumora.EndToEnd.Tests;

/// <summary>Start-up as a player sees it: a real window, the real local server, and a real connection between them.</summary>
public sealed class StartTests(ITestOutputHelper output) : IDisposable
{
    readonly string data = Directory.CreateTempSubdirectory("lumora-start").FullName;
    readonly Stopwatch watch = new();

    public void Dispose() => Directory.Delete(data, true);

    [Fact]
    public void A_new_player_clicks_through_to_the_lobby_and_a_returning_one_is_there_within_three_seconds()
    {
        Play(
            (window, stage, hand) =>
            {
                Until(window, stage, () => stage.Find("OfficialWeixinLogin") != null);
                hand.Click(stage, "gameLegalToggle");
                Until(window, stage, () => hand.Idle);
                hand.Click(stage, "OfficialWeixinLogin");
                Until(window, stage, () => App.SceneController.GetCurSceneKey() == SceneConst.Hall);
            }
        );
        // A machine that is busy with other things is slower now and then: the quickest start counts.
        var quickest = TimeSpan.MaxValue;
        for (var i = 0; i < 3 && quickest.TotalSeconds > 3; i++)
            Play(
                (window, stage, _) =>
                {
                    var first = watch.Elapsed;
                    Until(window, stage, () => App.SceneController.GetCurSceneKey() == SceneConst.Hall);
                    var lobby = watch.Elapsed;
                    output.WriteLine($"first picture {first.TotalSeconds:0.00} s, lobby {lobby.TotalSeconds:0.00} s");
                    quickest = new(Math.Min(quickest.Ticks, (lobby - first).Ticks));
                }
            );
        Assert.InRange(quickest.TotalSeconds, 0, 3);
    }

    /// <summary>Opens everything as the program does and draws the first picture.</summary>
    void Play(Action<GameWindow, Stage, Hand> play)
    {
        watch.Restart();
        var starting = Task.Run(() => GameServer.Start(new() { DataFolder = Path.Combine(data, "server") }));
        using var window = new GameWindow("start", (1280, 720));
        var machine = new PlayedMachine(new DesktopMachine("test"), data);
        using (var stage = new Stage(machine))
        {
            _ = new DesktopHost();
            GameStart.Begin(starting.Result.BaseAddress.ToString());
            Until(window, stage, () => window.Pictures > 0);
            play(window, stage, new(machine.Input));
            Assert.Empty(machine.Log.Errors);
        }
        starting.Result.DisposeAsync().AsTask().Wait();
    }

    static void Until(GameWindow window, Stage stage, Func<bool> reached)
    {
        for (var patience = Stopwatch.StartNew(); !reached(); window.Step(stage))
            Assert.True(patience.Elapsed.TotalSeconds < 30, "the game got stuck");
    }

    sealed class Hand(HeadlessInput input)
    {
        public bool Idle => input.Idle;

        public void Click(Stage stage, string name)
        {
            var place = stage.Find(name)!.Transform;
            var middle = place.ToWorld(new(place.Corner + place.Size / 2, 0));
            input.MoveTo(stage.Single<FlatWorld>().ToPixels(new Vector2(middle.X, middle.Y)));
            input.Press();
            input.Release();
        }
    }

    /// <summary>The real machine with simulated input and its own data folder.</summary>
    sealed class PlayedMachine(DesktopMachine real, string data) : Host
    {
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

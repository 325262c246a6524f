/*
 * Opens real windows on the display and checks their size through full screen, reopening and
 * changes of the display's mode. The display answers late, so the tests repeat a step through
 * Patience until the expected size is reached. Some of them drive the display from outside with
 * xrandr and xdotool, and what they change there outlasts the window.
 */
using System.Diagnostics;
using System.Numerics;
using Lumora.Client.Framework;
using Lumora.Desktop;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.EndToEnd.Tests;

public class FullScreenTests
{
    [Fact]
    public void A_window_opened_after_a_full_screen_has_its_own_size()
    {
        // The first window is closed while it still fills the screen, so that the second would
        // show any state left behind.
        using (new GameWindow("first", (1280, 720)))
            Raylib.ToggleFullscreen();
        using var second = new GameWindow("second", (1280, 720));
        Assert.False(Raylib.IsWindowFullscreen());
        Assert.Equal(1280, Raylib.GetRenderWidth());
    }

    [Fact]
    public void A_window_opens_as_the_player_has_left_it()
    {
        var folder = Directory.CreateTempSubdirectory("lumora-window");
        // The four runs share one folder and depend on their order. The first leaves 900 x 600,
        // the second opens so and leaves a full screen, the third opens full and returns to 900 x
        // 600, and the last opens with that size again.
        Play(null, () => GameWindow.Resize(900, 600));
        Play(() => (900, 600), WindowPlace.ToggleWholeScreen);
        Play(
            () => (Raylib.GetMonitorWidth(0), Raylib.GetMonitorHeight(0)),
            () =>
            {
                WindowPlace.ToggleWholeScreen();
                Await((900, 600));
            }
        );
        Play(() => (900, 600), () => { });
        folder.Delete(true);

        void Play(Func<(int, int)>? opensWith, Action change)
        {
            using var window = new GameWindow("kept", memory: new(folder.FullName));
            var machine = new DesktopMachine("test");
            using var stage = new Stage(machine);
            if (opensWith != null)
                Await(opensWith());
            change();
            // Quitting is asked for before Run, so that Run comes to an end instead of playing on.
            machine.System.Quit();
            window.Run(stage);
        }

        // The display answers when it likes.
        static void Await((int, int) size) =>
            Patience.Until(() => (Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) == size, Raylib.PollInputEvents, $"the size {size}");
    }

    [Fact]
    public void A_game_that_fills_the_screen_follows_it_and_returns_to_its_own_size()
    {
        using var window = new GameWindow("test", (900, 600));
        using var stage = new Stage(new DesktopMachine("test"));
        var (width, height) = (Raylib.GetMonitorWidth(0), Raylib.GetMonitorHeight(0));
        // The timings follow xrandr's order: 74.5 MHz over 1664 x 748 dots gives about 59.9
        // pictures a second. The mode must exist and be added to the output before it can be
        // chosen.
        Randr("--newmode 1280x720 74.5 1280 1344 1472 1664 720 723 728 748");
        Randr("--addmode screen 1280x720");
        WindowPlace.ToggleWholeScreen();
        Await(width, height);
        try
        {
            Randr("--output screen --mode 1280x720");
            Await(1280, 720);
            WindowPlace.ToggleWholeScreen();
            Await(900, 600);
            var corner = Raylib.GetWindowPosition();
            // On the smaller screen the corner may be at (380, 120) at most, or part of the window
            // would be out of reach.
            Assert.True(corner.X + 900 <= 1280 && corner.Y + 600 <= 720, $"The window lies at {corner}.");
        }
        finally
        {
            // Later tests use the same display, so its mode is put back even when a wait has
            // failed.
            Randr($"--output screen --mode {width}x{height}");
        }

        void Await(int wide, int high) =>
            Patience.Until(
                () => (stage.Host.Screen.Width, stage.Host.Screen.Height) == (wide, high),
                () => window.Step(stage),
                $"{wide} x {high}"
            );

        static void Randr(string arguments)
        {
            using var change = Process.Start("xrandr", arguments);
            change.WaitForExit();
        }
    }

    [Fact]
    public void Setting_the_resolution_fills_the_screen_and_the_pointer_still_matches_the_picture()
    {
        using var window = new GameWindow("test", (1280, 720));
        using var stage = new Stage(new DesktopMachine("test"));
        Templates.FromText("test", """<Canvas><Image fill="true" colour="#FF0000"/></Canvas>""", "test")!.Instantiate();
        window.Step(stage);

        App.DeviceManager.SetScreenResolution(540);
        // The display takes its nearest mode; a virtual one has only its own size.
        var monitor = Raylib.GetCurrentMonitor();
        StepUntil(() => stage.Host.Screen.Width == Raylib.GetMonitorWidth(monitor));
        var (width, height) = (Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        var corner = Raylib.GetMonitorPosition(monitor);
        Assert.True(Raylib.IsWindowFullscreen());
        // xdotool counts from the top of the whole display, hence the monitor's corner is added;
        // the game counts from the bottom. On a 1280 x 720 monitor at the origin, (1180, 670) here
        // is (1180, 50) in the game.
        using var move = Process.Start("xdotool", $"mousemove {(int)corner.X + width - 100} {(int)corner.Y + height - 50}");
        move.WaitForExit();
        StepUntil(() => stage.Host.Input.Pointer == new Vector2(width - 100, 50));

        using var picture = window.Photograph(stage);
        Assert.Equal((width, height), (picture.Width, picture.Height));
        Assert.Equal((SKColors.Red, SKColors.Red), (picture.GetPixel(0, 0), picture.GetPixel(width - 1, height - 1)));

        void StepUntil(Func<bool> reached)
        {
            // Until looks at the condition before its first step. On a monitor 1280 wide the old
            // width would already match, so one step comes first.
            window.Step(stage);
            Patience.Until(reached, () => window.Step(stage), $"width {stage.Host.Screen.Width}, pointer {stage.Host.Input.Pointer}");
        }
    }
}

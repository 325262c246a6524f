/*
 * Tests pointer, wheel and keyboard input by letting xdotool act on a real window. Each window
 * test opens a GameWindow and a Stage, and two of them collect through InputStep what the stage's
 * input reports. PointAt gives the window the focus and puts the pointer at a known place, and
 * Hand then sends the clicks and keys. Input reaches a test only while window.Step runs, so
 * whether steps are taken during Hand or after it decides how many events fall into one frame.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Lumora.Desktop;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Raylib_cs;

namespace Lumora.EndToEnd.Tests;

/// <summary>
/// ToPixels turns y round, since the mouse counts from the top and the result from the bottom: 100
/// points down in a window 720 high is 720 - 100 = 620, and with two pixels per point (200, 1240).
/// </summary>
public sealed class PointerTests
{
    /// <summary>On a Retina display a window of 1280 x 720 points has four times as many pixels.</summary>
    [Theory]
    [InlineData(1, 100, 620)]
    [InlineData(2, 200, 1240)]
    public void The_pointer_is_the_pixel_under_the_mouse(float pixelsPerPoint, float x, float y) =>
        Assert.Equal(new Vector2(x, y), WindowInput.ToPixels(new(100, 100), new(1280, 720), new Vector2(1280, 720) * pixelsPerPoint));

    /// <summary>Two clicks, four steps of the wheel and five keys, all within one frame of a slow machine.</summary>
    [Fact]
    public void A_slow_frame_misses_no_click_wheel_or_key()
    {
        using var window = new GameWindow("slow", (640, 360));
        using var stage = new Stage(new DesktopMachine("test"));
        var seen = new List<string>();
        var wheel = Vector2.Zero;
        stage.InputStep += () =>
        {
            var input = stage.Host.Input;
            wheel += input.Wheel;
            if (input.PrimaryDown)
                seen.Add($"down {input.Pointer.X} {input.Pointer.Y}");
            if (input.PrimaryUp)
                seen.Add("up");
            if (input.Typed != "")
                seen.Add(input.Typed);
            seen.AddRange(input.Keys.Select(key => $"{key}"));
        };
        PointAt(window, stage, "slow");
        // Drops whatever arrived while the window was getting its focus, so that the lists below
        // hold only the input of the next command.
        seen.Clear();

        // Without a second argument Hand takes no step until xdotool has ended, so all of this
        // waits for one frame. The pointer goes from (30, 300) by 200 to the right and 100 down,
        // which gives (230, 200) as y points up. Button 4 turns the wheel up three times and
        // button 7 sideways once, hence (-1, 3).
        Hand("click 1 sleep 0.4 mousemove_relative 200 100 sleep 0.1 click 1 click --repeat 3 --delay 5 4 click 7 key a BackSpace b F11");
        Patience.Until(() => seen.Contains("F11") && seen.Count(what => what == "up") == 2, () => window.Step(stage));
        for (var i = 0; i < 30; i++)
            window.Step(stage); // nothing may come twice
        // Only the "down x y" entries hold a space, which separates the clicks from typed text and
        // key names in the one list.
        Assert.Equal(["down 30 300", "up", "down 230 200", "up"], seen.Where(what => what.Contains(' ') || what == "up"));
        Assert.Equal(["a", "Backspace", "b", "F11"], seen.Where(what => !what.Contains(' ') && what != "up"));
        Assert.Equal(new(-1, 3), wheel);
        Assert.Equal(Raylib.GetMonitorWidth(0), Raylib.GetRenderWidth()); // F11 fills the screen
    }

    /// <summary>As when the player leaves for a friend's game: nothing there may be pressed by a click that was meant for his own.</summary>
    [Fact]
    public void A_click_before_a_stay_begins_does_not_count_in_it()
    {
        using var window = new GameWindow("stays", (640, 360));
        using (var before = new Stage(new DesktopMachine("test")))
        {
            PointAt(window, before, "stays");
            Hand("click 1 sleep 0.2");
        }
        // The window stays open and only the stage is new, so a click that the window still held
        // from before would show up here.
        using var stage = new Stage(new DesktopMachine("test"));
        var presses = 0;
        stage.InputStep += () => presses += stage.Host.Input.PrimaryDown ? 1 : 0;
        for (var i = 0; i < 10; i++)
            window.Step(stage);
        Assert.Equal(0, presses);
        // Shows that the zero above was not due to a stage that receives no clicks at all.
        Hand("click 1");
        Patience.Until(() => presses == 1, () => window.Step(stage));
    }

    /// <summary>Left-handed players swap the outer buttons, and some people turn the wheel's direction round.</summary>
    [Fact]
    public void The_buttons_mean_what_the_player_has_set()
    {
        using var window = new GameWindow("swapped", (640, 360));
        using var stage = new Stage(new DesktopMachine("test"));
        var (presses, wheel) = (0, Vector2.Zero);
        stage.InputStep += () =>
        {
            presses += stage.Host.Input.PrimaryDown ? 1 : 0;
            wheel += stage.Host.Input.Wheel;
        };
        PointAt(window, stage, "swapped");
        nint display = X11.XOpenDisplay(0);
        var usual = new byte[256];
        // XGetPointerMapping returns the number of buttons, and the array is cut to that because
        // XSetPointerMapping wants exactly as many.
        Array.Resize(ref usual, XGetPointerMapping(display, usual, usual.Length));
        try
        {
            // Entry i says what physical button i + 1 means. Button 1 now acts as 3 and is not
            // counted, the two clicks of button 3 are the two presses, and button 4 acts as 5, so
            // the wheel goes to -1.
            _ = XSetPointerMapping(display, [3, 2, 1, 5, 4, .. usual[5..]], usual.Length);
            Hand("click 1 sleep 0.06 click 3 sleep 0.06 click 3 click 4", () => window.Step(stage));
            Patience.Until(() => presses == 2 && wheel != default, () => window.Step(stage));
            // Further steps, so that a surplus press or wheel step would still be counted before
            // the assertion.
            for (var i = 0; i < 10; i++)
                window.Step(stage);
        }
        finally
        {
            // The mapping belongs to the whole display, not to this window, so it is put back even
            // when the test fails.
            _ = XSetPointerMapping(display, usual, usual.Length);
            _ = X11.XCloseDisplay(display);
        }
        Assert.Equal((2, new(0, -1)), (presses, wheel));
    }

    [DllImport(X11.LibX11)]
    static extern int XGetPointerMapping(nint display, byte[] meanings, int most);

    [DllImport(X11.LibX11)]
    static extern int XSetPointerMapping(nint display, byte[] meanings, int count);

    /// <summary>A virtual display has no window manager that would give the window the focus.</summary>
    static void PointAt(GameWindow window, Stage stage, string title)
    {
        // %1 is the window that the search has found. The window is stepped meanwhile, so that it
        // goes on handling its events while xdotool waits for it.
        Hand($"search --sync --onlyvisible --name ^{title}$ windowfocus --sync mousemove --window %1 30 60", () => window.Step(stage));
        // 60 pixels from the top of a window 360 high is y = 300 from the bottom.
        Patience.Until(() => Raylib.IsWindowFocused() && stage.Host.Input.Pointer == new Vector2(30, 300), () => window.Step(stage));
    }

    /// <summary>
    /// Runs one xdotool command to its end. With no action it waits without limit (-1), so the loop
    /// body is never entered; otherwise it looks every 5 ms and runs the action in between.
    /// </summary>
    static void Hand(string command, Action? meanwhile = null)
    {
        using var tool = Process.Start("xdotool", command);
        while (!tool.WaitForExit(meanwhile == null ? -1 : 5))
            meanwhile!();
        Assert.Equal(0, tool.ExitCode);
    }
}

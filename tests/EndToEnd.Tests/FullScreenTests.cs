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
    /// <summary>A virtual display has one mode only, so the picture keeps the display's size.</summary>
    [Fact]
    public void Setting_the_resolution_fills_the_screen_and_the_pointer_still_matches_the_picture()
    {
        using var window = new GameWindow("test", (1280, 720));
        using var stage = new Stage(new DesktopMachine("test"));
        Templates.FromText("test", """<Canvas><Image fill="true" colour="#FF0000"/></Canvas>""", "test")!.Instantiate();
        var (width, height) = (Raylib.GetMonitorWidth(0), Raylib.GetMonitorHeight(0));
        window.Step(stage);

        App.DeviceManager.SetScreenResolution(540);
        StepUntil(() => stage.Host.Screen.Width == width);
        Assert.True(Raylib.IsWindowFullscreen());
        using var move = Process.Start("xdotool", $"mousemove {width - 100} {height - 50}");
        move.WaitForExit();
        StepUntil(() => stage.Host.Input.Pointer == new Vector2(width - 100, 50));

        using var picture = window.Photograph(stage);
        Assert.Equal((width, height), (picture.Width, picture.Height));
        Assert.Equal((SKColors.Red, SKColors.Red), (picture.GetPixel(0, 0), picture.GetPixel(width - 1, height - 1)));

        void StepUntil(Func<bool> reached)
        {
            var watch = Stopwatch.StartNew();
            do
            {
                Assert.True(watch.Elapsed.TotalSeconds < 20, $"width {stage.Host.Screen.Width}, pointer {stage.Host.Input.Pointer}");
                window.Step(stage);
            } while (!reached());
        }
    }
}

using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>Screenshots of the UI; they also work without a window.</summary>
public static class Snapshot
{
    /// <summary>A screenshot for saving or sharing. Without a window the stage is drawn off screen.</summary>
    public static SKImage Screen(Stage stage) =>
        stage.Host.Screen.Photograph() ?? Image(stage, stage.Host.Screen.Width, stage.Host.Screen.Height, Colour.Black);

    /// <summary>Draws the UI at the given size, on a colour or transparent. A 3D scene behind it is drawn as a sketch.</summary>
    public static SKImage Image(Stage stage, int width = 1280, int height = 720, Colour? background = null)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        surface.Canvas.Clear(background ?? Colour.Clear);
        var world = stage.Single<FlatWorld>();
        world.FitScreen(width, height);
        world.PutInOrder();
        var solid = WorldList.Of(stage);
        if (solid.Gather(stage) is { } frame)
        {
            stage.Single<Sketch>().Draw(surface.Canvas, frame, new(width, height));
            solid.DrawOver(surface.Canvas, new(width, height));
        }
        world.Draw(surface.Canvas);
        world.FitScreen();
        return surface.Snapshot();
    }

    public static byte[] Png(Stage stage, int width = 1280, int height = 720, Colour? background = null)
    {
        using var texture = new Texture(Image(stage, width, height, background));
        return texture.ToPng();
    }
}

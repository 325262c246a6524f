using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>Pictures of the interface, without a window.</summary>
public static class Snapshot
{
    /// <summary>The screen as the player sees it, to be saved or shared; without a window as a drawing.</summary>
    public static SKImage Screen(Stage stage) =>
        stage.Host.Screen.Photograph() ?? Image(stage, stage.Host.Screen.Width, stage.Host.Screen.Height, Colour.Black);

    /// <summary>The interface as it would stand in a window of that size, on a background or on nothing; a solid world below it as a sketch.</summary>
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

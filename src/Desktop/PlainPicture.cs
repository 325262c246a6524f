using Lumora.Desktop.Render;
using Lumora.Engine.World;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop;

/// <summary>
/// Draws the window's content without the game or the engine, as a baseline for the benchmark. It can alternate with the game.
/// </summary>
public sealed class PlainPicture : IDisposable
{
    readonly TableRenderer solids;
    readonly SolidPicture picture;
    readonly IFlatScreen screen = IFlatScreen.New();

    internal PlainPicture(TableRenderer solids)
    {
        this.solids = solids;
        picture = solids.NewPicture();
    }

    /// <summary>Draws the 3D world with its renderer alone.</summary>
    public void Draw(WorldFrame solid) =>
        Show(
            (width, height) =>
            {
                solids.Draw(picture, solid, width, height);
                picture.Target!.CopyToWindow();
            }
        );

    /// <summary>Draws recorded 2D commands, over the 3D world if there is one.</summary>
    public void Draw(WorldFrame? solid, SKPicture strokes) =>
        Show(
            (width, height) =>
            {
                if (solid != null)
                    solids.Draw(picture, solid, width, height);
                screen.Begin(width, height, solid == null ? null : picture.Target).DrawPicture(strokes);
                screen.End();
            }
        );

    static void Show(Action<int, int> draw)
    {
        Raylib.BeginDrawing();
        draw(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Raylib.EndDrawing();
    }

    public void Dispose()
    {
        picture.Dispose();
        screen.Dispose();
    }
}

using System.Numerics;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Draws whole pictures into the open window: the solid world, what is flat in it, and the interface.</summary>
internal sealed class Painter : IDisposable
{
    readonly SkiaScreen skia = new();
    readonly TableArt art = new();
    TableRenderer? table; // made with the first solid world: a lobby does not wait for it

    /// <summary>The same picture will look a little different next time.</summary>
    public bool Behind => table is { Behind: true };

    /// <summary>Draw calls of the solid world in the last picture.</summary>
    public int DrawCalls => table?.Draws ?? 0;

    public void Draw(Stage stage, int width, int height)
    {
        WorldList world = WorldList.Of(stage);
        Draw(world.Gather(stage), width, height, canvas =>
        {
            world.DrawOver(canvas, new Vector2(width, height));
            stage.Single<FlatWorld>().Draw(canvas);
        });
    }

    /// <param name="flat">Draws over the solid world, in pixels.</param>
    public void Draw(WorldFrame? solid, int width, int height, Action<SKCanvas>? flat)
    {
        if (solid != null) (table ??= new TableRenderer(art)).Draw(solid, width, height);
        if (solid != null && flat == null) return;
        SKCanvas canvas = skia.Begin(width, height);
        if (solid == null) canvas.Clear(SKColors.Black);
        flat?.Invoke(canvas);
        skia.End();
    }

    public void Dispose()
    {
        table?.Dispose();
        skia.Dispose();
    }
}

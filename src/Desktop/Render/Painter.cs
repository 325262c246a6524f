using System.Numerics;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Draws whole frames into the window: the 3D world, the 2D sheets in it, and the interface.</summary>
sealed class Painter : IDisposable
{
    readonly IFlatScreen flatScreen = IFlatScreen.New();
    readonly Dictionary<SolidView, SolidPicture> views = [];
    TablePictures pictures = TablePictures.BuiltIn;
    float detail;
    TableKit? kit; // not before the first picture: its threads would delay it

    /// <summary>Takes the kit's place once it is ready: other pictures, or finer ones for a window that has grown.</summary>
    TableKit? next;
    readonly SKPaint smooth = new() { IsAntialias = true };
    readonly Action<SKCanvas> drawStage;
    Stage stage = null!; // of the picture being drawn
    Vector2 size;
    bool isSolid,
        unsettled,
        viewsBehind;

    public Painter() => drawStage = DrawStage;

    public TableRenderer Solids => Kit.Renderer;

    /// <summary>Leads from one scene to the next.</summary>
    public SceneFade Fade { get; } = new();

    /// <summary>Work is still pending, so the same frame will look slightly different next time.</summary>
    public bool Behind => IsRenewing || Fade.IsRunning || isSolid && (Kit.Main.Behind || unsettled) || viewsBehind;

    /// <summary>The table is drawn with its old pictures until the new ones are ready.</summary>
    public bool IsRenewing => next != null;

    /// <summary>Draw calls of the 3D world in the last picture.</summary>
    public int DrawCalls { get; private set; }

    TableKit Kit => kit ??= new(pictures, detail);

    /// <summary>Spends some milliseconds on what the first table will need, in a window of that size.</summary>
    public void Rehearse(int width, int height)
    {
        Use(pictures, width, height);
        Kit.Rehearse();
    }

    /// <summary>
    /// Spends part of a frame on what the stage's table still needs. False when it cannot be drawn yet, so that the last picture should
    /// stay in the window.
    /// </summary>
    public bool Prepare(Stage stage, int width, int height)
    {
        Use(stage.Single<BundleContent>().Table, width, height);
        return Prepare(WorldList.Of(stage).Gather(stage));
    }

    bool Prepare(WorldFrame? solid)
    {
        if (next?.Prepare(solid) == true)
        {
            DisposeSolids();
            kit = next;
            next = null;
        }
        return solid == null || Kit.Prepare(solid);
    }

    public void Draw(Stage stage, int width, int height)
    {
        Use(stage.Single<BundleContent>().Table, width, height);
        this.stage = stage;
        size = new(width, height);
        WorldList world = WorldList.Of(stage);
        DrawViews(world, stage.Single<FlatWorld>().Scale);
        Draw(world.Gather(stage), width, height, drawStage);
        unsettled = world.Unsettled;
    }

    /// <summary>Fills a window that has another size now with the last picture; call it before the stage is laid out for that size.</summary>
    public void Stretch(int width, int height) => flatScreen.Stretch(width, height, isSolid ? Kit.Main.Target : null, drawStage);

    /// <summary>
    /// The table is prepared before the login has downloaded its bundles. With other pictures, or in a window that has grown and needs
    /// finer ones, that work starts again; what is on the screen stays there meanwhile.
    /// </summary>
    void Use(TablePictures wanted, int width, int height)
    {
        float needed = TableArt.DetailFor(width, height);
        if (wanted == pictures && needed <= detail)
            return;
        pictures = wanted;
        detail = MathF.Max(detail, needed);
        next?.Dispose();
        next = null;
        if (isSolid || views.Count > 0)
            next = new(pictures, detail);
        else
        {
            kit?.Dispose();
            kit = null;
        }
    }

    void DrawStage(SKCanvas canvas)
    {
        WorldList.Of(stage).DrawOver(canvas, size);
        stage.Single<FlatWorld>().Draw(canvas);
        Fade.Draw(canvas, size);
    }

    /// <summary>Draws a canvas over the old scene's last picture, and returns a copy of that.</summary>
    public SKImage? DrawOverLast(Stage stage, Canvas sheet)
    {
        int width = Raylib.GetRenderWidth(),
            height = Raylib.GetRenderHeight();
        SKCanvas canvas = flatScreen.Begin(width, height, null);
        Fade.Draw(canvas, new(width, height));
        stage.Single<FlatWorld>().Draw(canvas, sheet);
        flatScreen.End();
        return flatScreen.Copy();
    }

    /// <summary>Keeps the picture that was just drawn, to fade it out over the next scene.</summary>
    public void KeepForFade() => Fade.Keep(flatScreen.Copy());

    /// <param name="flat">Draws over the 3D world, in pixels.</param>
    public void Draw(WorldFrame? solid, int width, int height, Action<SKCanvas>? flat)
    {
        Use(pictures, width, height);
        while (!Prepare(solid)) { }
        if (isSolid && solid == null)
        {
            Kit.Main.Release();
            Solids.ReleaseBuffers();
        }
        isSolid = solid != null;
        if (solid != null)
            Solids.Draw(Kit.Main, solid, width, height);
        DrawCalls = solid == null ? 0 : Solids.Draws;
        SKCanvas canvas = flatScreen.Begin(width, height, isSolid ? Kit.Main.Target : null);
        if (solid is { MarkersAreSolid: false })
            foreach (Matrix4x4 marker in solid.Markers)
                MarkerShape.Draw(canvas, solid.Lens(new(width, height)), marker, smooth);
        flat?.Invoke(canvas);
        flatScreen.End();
    }

    /// <summary>Renders the widgets that show a 3D view, before the interface is drawn.</summary>
    void DrawViews(WorldList world, float scale)
    {
        viewsBehind = false;
        if (world.Views.Count == 0 && views.Count == 0)
            return;
        Forget(world);
        foreach (SolidView view in world.Views)
        {
            int width = (int)MathF.Ceiling(view.Transform.Width * scale),
                height = (int)MathF.Ceiling(view.Transform.Height * scale);
            if (width <= 0 || height <= 0)
                continue;
            if (!views.TryGetValue(view, out SolidPicture? picture))
                views[view] = picture = Solids.NewPicture();
            if (Solids.Draw(picture, view.Gather(), width, height))
                view.Show(picture.ToImage());
            viewsBehind |= picture.Behind;
        }
    }

    /// <summary>Frees the pictures of widgets that are no longer shown, and the shared buffers after the last one.</summary>
    void Forget(WorldList world)
    {
        foreach (SolidView gone in views.Keys.Where(view => !world.Views.Contains(view)).ToArray())
        {
            views[gone].Dispose();
            views.Remove(gone);
        }
        if (world.Views.Count == 0 && !isSolid)
            Solids.ReleaseBuffers();
    }

    void DisposeSolids()
    {
        foreach (SolidPicture picture in views.Values)
            picture.Dispose();
        views.Clear();
        kit?.Dispose();
    }

    public void Dispose()
    {
        DisposeSolids();
        next?.Dispose();
        Fade.Dispose();
        flatScreen.Dispose();
        smooth.Dispose();
    }
}

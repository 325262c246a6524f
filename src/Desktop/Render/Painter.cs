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
    /// <summary>Time budget per frame for a table that is entered before it has been prepared.</summary>
    const double Share = .012;

    static readonly SKColor DarkRoom = new(8, 22, 20);

    readonly IFlatScreen flatScreen = IFlatScreen.New();
    readonly Dictionary<SolidView, SolidPicture> views = [];
    TableArt? art; // not before the first picture: its threads would delay it
    TablePictures pictures = TablePictures.BuiltIn;
    float detail;
    Rehearsal? rehearsal;
    TableRenderer? solids;
    SolidPicture? main;
    readonly SKPaint smooth = new() { IsAntialias = true };
    readonly Action<SKCanvas> drawStage;
    Stage stage = null!; // of the picture being drawn
    Vector2 size;
    bool everSolid,
        isSolid,
        unsettled,
        viewsBehind;

    public Painter() => drawStage = DrawStage;

    public TableRenderer Solids => solids ??= new TableRenderer(art ??= new TableArt(pictures, detail));

    /// <summary>Work is still pending, so the same frame will look slightly different next time.</summary>
    public bool Behind => Waiting || isSolid && (main!.Behind || unsettled) || viewsBehind;

    /// <summary>The table is still being prepared; until then the interface has a dark background.</summary>
    public bool Waiting { get; private set; }

    /// <summary>Draw calls of the 3D world in the last picture.</summary>
    public int DrawCalls { get; private set; }

    /// <summary>Spends some milliseconds on what the first table will need, in a window of that size.</summary>
    public void Prepare(int width, int height)
    {
        if (everSolid || Waiting)
            return;
        Use(pictures, width, height);
        art ??= new TableArt(pictures, detail);
        if (!art.IsReady)
            return;
        rehearsal ??= new Rehearsal();
        if (!rehearsal.Done)
            rehearsal.GoOn(Solids, () => main ??= Solids.NewPicture());
    }

    public void Draw(Stage stage, int width, int height)
    {
        Use(stage.Single<BundleContent>().Table, width, height);
        (this.stage, size) = (stage, new(width, height));
        WorldList world = WorldList.Of(stage);
        DrawViews(world, stage.Single<FlatWorld>().Scale);
        Draw(world.Gather(stage), width, height, drawStage);
        unsettled = world.Unsettled;
    }

    /// <summary>
    /// The table is prepared before the login has downloaded its bundles. With other pictures, or in a window that has grown and needs
    /// finer ones, that work starts again.
    /// </summary>
    void Use(TablePictures wanted, int width, int height)
    {
        float needed = TableArt.DetailFor(width, height);
        if (wanted == pictures && needed <= detail)
            return;
        detail = MathF.Max(detail, needed);
        DisposeSolids();
        (pictures, art, rehearsal, solids, main) = (wanted, null, null, null, null);
        everSolid = isSolid = false;
    }

    void DrawStage(SKCanvas canvas)
    {
        WorldList.Of(stage).DrawOver(canvas, size);
        stage.Single<FlatWorld>().Draw(canvas);
    }

    /// <param name="flat">Draws over the 3D world, in pixels.</param>
    public void Draw(WorldFrame? solid, int width, int height, Action<SKCanvas>? flat)
    {
        Use(pictures, width, height);
        Waiting = solid != null && !isSolid && !everSolid && !IsReady(solid);
        if (Waiting)
            solid = null;
        if (isSolid && solid == null)
        {
            main!.Release();
            Solids.ReleaseBuffers();
        }
        isSolid = solid != null;
        if (solid != null)
        {
            everSolid = true;
            main ??= Solids.NewPicture();
            Solids.Draw(main, solid, width, height);
            DrawCalls = Solids.Draws;
        }
        SKCanvas canvas = flatScreen.Begin(width, height, isSolid ? main!.Target : null);
        if (Waiting)
            canvas.Clear(DarkRoom);
        if (solid is { MarkersAreSolid: false })
            foreach (Matrix4x4 marker in solid.Markers)
                MarkerShape.Draw(canvas, solid.Lens(new(width, height)), marker, smooth);
        flat?.Invoke(canvas);
        flatScreen.End();
    }

    /// <summary>Continues preparing the first table for part of a frame, so that entering it never stalls the window.</summary>
    bool IsReady(WorldFrame solid)
    {
        art ??= new TableArt(pictures, detail);
        if (!art.IsReady)
            return false;
        double until = Raylib.GetTime() + Share;
        while (Solids.MakeOne())
            if (Raylib.GetTime() > until)
                return false;
        main ??= Solids.NewPicture();
        return solid.Table == null || main.PrepareCloth(solid);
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
            {
                MakeRoomForPreview();
                views[view] = picture = Solids.NewPicture();
            }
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
            if (views.Count == 0 && !isSolid)
                Solids.ReleaseLotusRoom();
        }
        if (world.Views.Count == 0 && !isSolid)
            Solids.ReleaseBuffers();
    }

    /// <summary>A 3D preview in the lobby takes as much memory as a table, so the idle table and the oldest sprites give way.</summary>
    void MakeRoomForPreview()
    {
        if (isSolid || Waiting)
            return;
        main?.Dispose();
        (main, everSolid) = (null, false);
        stage.Single<FlatWorld>().Art.MakeRoom();
    }

    void DisposeSolids()
    {
        foreach (SolidPicture picture in views.Values)
            picture.Dispose();
        views.Clear();
        main?.Dispose();
        solids?.Dispose();
    }

    public void Dispose()
    {
        DisposeSolids();
        flatScreen.Dispose();
        smooth.Dispose();
    }
}

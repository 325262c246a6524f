using Lumora.Engine.World;
using Raylib_cs;

namespace Lumora.Desktop.Render;

/// <summary>All that draws 3D tables, for one set of pictures at one level of detail. It is made in steps that fit into a frame.</summary>
sealed class TableKit(TablePictures pictures, float detail) : IDisposable
{
    /// <summary>Time budget per frame, in seconds.</summary>
    const double Share = .012;

    readonly TableArt art = new(pictures, detail);
    readonly Rehearsal rehearsal = new();
    TableRenderer? renderer;
    SolidPicture? main;
    bool isReady;

    public TableRenderer Renderer => renderer ??= new(art);

    /// <summary>The picture that fills the window; the widgets with a 3D view have their own.</summary>
    public SolidPicture Main => main ??= Renderer.NewPicture();

    /// <summary>Prepares the first table while the player is in the lobby, down to its hidden first frame.</summary>
    public void Rehearse()
    {
        if (!isReady && art.IsReady && !rehearsal.Done)
            rehearsal.GoOn(Renderer, () => Main);
    }

    /// <summary>Goes on for part of a frame. True when this world can be drawn without a stall; from then on it always can.</summary>
    public bool Prepare(WorldFrame? solid)
    {
        if (isReady)
            return true;
        if (!art.IsReady)
            return false;
        double until = Raylib.GetTime() + Share;
        while (Renderer.MakeOne())
            if (Raylib.GetTime() > until)
                return false;
        return isReady = solid?.Table == null || Main.PrepareCloth(solid);
    }

    public void Dispose()
    {
        main?.Dispose();
        renderer?.Dispose();
    }
}

using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The render state of one 3D view: its multisampled target, shadows, cloth and dashboard, and the frame it shows.</summary>
sealed unsafe class SolidPicture(ShadowTools shadowTools, TableArt art) : IDisposable
{
    readonly ClothPicture cloth = new(art);
    readonly WorldFrame shown = new();
    readonly Texture dashboard = new();
    DashboardPicture? dashboardPicture; // most widgets show no table
    Levels? dashboardLevels;
    Target? flat;
    bool everDrawn;

    public SampledPicture Samples { get; } = new();
    public TableShadows Shadows { get; } = new(shadowTools);
    public Texture Cloth => cloth.Texture!;
    public Texture Dashboard => dashboard;

    /// <summary>True while shadows or cloth are still pending: the same frame will look slightly different next time.</summary>
    public bool Behind => Shadows.Behind || cloth.Behind;

    /// <summary>The rectangle that is redrawn, from the upper left corner; the rest stays from the last frame.</summary>
    public SKRectI Changed { get; private set; }

    /// <summary>True when this frame must be drawn.</summary>
    public bool Begin(WorldFrame frame, int width, int height)
    {
        bool otherCloth = frame.Table != null && cloth.Want(ClothLook.Of(frame)),
            all = Samples.Resize(width, height) || otherCloth || !everDrawn;
        if (!all && !Shadows.Behind && frame.LooksLike(shown))
            return false;
        Changed = all ? new(0, 0, width, height) : ChangedPart.Between(frame, shown, width, height);
        return true;
    }

    /// <summary>Restricts drawing to the changed rectangle, unless shadows were rebaked, which can change any part.</summary>
    public void Limit()
    {
        if (Shadows.Baked)
            Changed = new(0, 0, Samples.Width, Samples.Height);
        Gl.Scissor(Changed.Left, Samples.Height - Changed.Bottom, Changed.Width, Changed.Height);
        Gl.Enable(Gl.ScissorTest);
    }

    /// <summary>Makes the cloth ready ahead, without ever waiting for it. True when it is there.</summary>
    public bool PrepareCloth(WorldFrame frame) => cloth.Prepare(ClothLook.Of(frame));

    /// <summary>Allocates part of the memory for a picture of that size. True when there was nothing left to allocate.</summary>
    public bool Reserve(int width, int height)
    {
        if (Samples.IsReady(width, height))
            return true;
        Samples.Prepare(width, height);
        everDrawn = false; // what was drawn went with the old memory
        return false;
    }

    /// <summary>Brings the dashboard up to date.</summary>
    public void Update(WorldFrame frame)
    {
        if (frame.Table == null || dashboardLevels != null && frame.Dashboard == shown.Dashboard)
            return;
        dashboardPicture ??= new(art.Pictures, art.Pixels(DashboardPicture.FullSize));
        SKBitmap picture = dashboardPicture.Draw(frame.Dashboard);
        if (dashboardLevels == null)
            dashboardLevels = Levels.Of(picture);
        else
            dashboardLevels.Refresh();
        dashboard.Show(dashboardLevels);
    }

    public void Finish(WorldFrame frame)
    {
        Gl.Disable(Gl.ScissorTest);
        shown.CopyFrom(frame);
        everDrawn = true;
    }

    /// <summary>The picture as an image, for a 2D widget to draw.</summary>
    public SKImage ToImage()
    {
        if (flat == null || flat.Picture.Width != Samples.Width || flat.Picture.Height != Samples.Height)
        {
            flat?.Dispose();
            flat = new Target(Samples.Width, Samples.Height);
        }
        Samples.CopyTo(flat);
        using SKBitmap bitmap = Picture.Of(flat.Frame, Samples.Width, Samples.Height, opaque: false);
        bitmap.SetImmutable(); // the image then shares the pixels instead of copying them
        return SKImage.FromBitmap(bitmap);
    }

    public void Dispose()
    {
        foreach (IDisposable? part in new IDisposable?[] { dashboardPicture, dashboardLevels, cloth, dashboard, flat, Samples, Shadows })
            part?.Dispose();
    }
}

using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The render state of one 3D view: its picture, shadows, cloth and dashboard, and the frame it shows.</summary>
sealed unsafe class SolidPicture(ShadowTools shadowTools, TableArt art) : IDisposable
{
    readonly ClothPicture cloth = new(art);
    readonly WorldFrame shown = new();
    readonly Texture dashboard = new();
    DashboardPicture? dashboardPicture; // most widgets show no table
    Mipmaps? dashboardMipmaps;
    SKRectI changed;

    /// <summary>The finished picture, top row first. It is kept, so a frame in which nothing moved only copies it again.</summary>
    public Target? Target { get; private set; }
    public TableShadows Shadows { get; } = new(shadowTools);
    public Texture Cloth => cloth.Texture!;
    public Texture Dashboard => dashboard;

    /// <summary>True while shadows or cloth are still pending: the same frame will look slightly different next time.</summary>
    public bool Behind => Shadows.Behind || cloth.Behind;

    /// <summary>The rectangle to redraw; the rest stays from the last frame. Rebaked shadows can change any part.</summary>
    public SKRectI Changed => Shadows.Baked ? SKRectI.Create(Target!.Size) : changed;

    /// <summary>True when this frame must be drawn.</summary>
    public bool Begin(WorldFrame frame, int width, int height)
    {
        bool otherCloth = frame.Table != null && cloth.Want(ClothLook.Of(frame)),
            all = Resize(width, height) || otherCloth;
        if (!all && !Shadows.Behind && frame.LooksLike(shown))
            return false;
        changed = all ? new(0, 0, width, height) : ChangedPart.Between(frame, shown, width, height);
        return true;
    }

    /// <summary>True when the old picture is gone.</summary>
    bool Resize(int width, int height)
    {
        if (Target?.Size == new SKSizeI(width, height))
            return false;
        Target?.Dispose();
        Target = new(width, height, Picture.Order);
        return true;
    }

    /// <summary>Frees the picture and its light map until it is drawn again.</summary>
    public void Release()
    {
        Target?.Dispose();
        Target = null;
        Shadows.Release();
    }

    /// <summary>Makes the cloth ready ahead, without ever waiting for it. True when it is there.</summary>
    public bool PrepareCloth(WorldFrame frame) => cloth.Prepare(ClothLook.Of(frame));

    /// <summary>Brings the dashboard up to date.</summary>
    public void Update(WorldFrame frame)
    {
        if (frame.Table == null || dashboardMipmaps != null && frame.Dashboard == shown.Dashboard)
            return;
        dashboardPicture ??= new(art.Pictures, art.Pixels(DashboardPicture.FullSize));
        SKBitmap picture = dashboardPicture.Draw(frame.Dashboard);
        if (dashboardMipmaps == null)
            dashboardMipmaps = Mipmaps.Of(picture);
        else
            dashboardMipmaps.Refresh();
        dashboard.Show(dashboardMipmaps);
    }

    public void Finish(WorldFrame frame) => shown.CopyFrom(frame);

    /// <summary>The picture as an image, for a 2D widget to draw.</summary>
    public SKImage ToImage()
    {
        using var bitmap = new SKBitmap(Picture.Format(Target!.Size));
        Picture.Read(Target, (void*)bitmap.GetPixels());
        bitmap.SetImmutable(); // the image then shares the pixels instead of copying them
        return SKImage.FromBitmap(bitmap);
    }

    public void Dispose()
    {
        dashboardPicture?.Dispose();
        dashboardMipmaps?.Dispose();
        cloth.Dispose();
        dashboard.Dispose();
        Target?.Dispose();
        Shadows.Dispose();
    }
}

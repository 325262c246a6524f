using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>A picture of a solid world: its samples, shadows, cloth and dashboard, and the frame it shows.</summary>
sealed unsafe class SolidPicture(ScreenPass screen) : IDisposable
{
    readonly DashboardPicture _dashboardPicture = new();
    readonly ClothPicture _cloth = new();
    readonly WorldFrame _shown = new();
    readonly Texture _dashboard = new();
    Levels? _dashboardLevels;
    Target? _flat;
    bool _everDrawn;

    public SampledPicture Samples { get; } = new();
    public TableShadows Shadows { get; } = new(screen);
    public Texture Cloth => _cloth.Texture!;
    public Texture Dashboard => _dashboard;

    /// <summary>True while shadows or cloth are still on their way: the same frame will look a little different next time.</summary>
    public bool Behind => Shadows.Behind || _cloth.Behind;

    /// <summary>What is drawn anew; the rest stays from the last frame. Counted from the upper left corner.</summary>
    public SKRectI Changed { get; private set; }

    /// <summary>True when this frame must be drawn.</summary>
    public bool Begin(WorldFrame frame, int width, int height)
    {
        bool otherCloth = frame.Table != null && _cloth.Want(ClothLook.Of(frame)),
            all = Samples.Resize(width, height) || otherCloth || !_everDrawn;
        if (!all && !Shadows.Behind && frame.LooksLike(_shown))
            return false;
        Changed = all ? new(0, 0, width, height) : ChangedPart.Between(frame, _shown, width, height);
        return true;
    }

    /// <summary>From now on only what has changed is drawn; new shadows of what lies still may fall anywhere.</summary>
    public void Limit()
    {
        if (Shadows.Baked)
            Changed = new(0, 0, Samples.Width, Samples.Height);
        Gl.Scissor(Changed.Left, Samples.Height - Changed.Bottom, Changed.Width, Changed.Height);
        Gl.Enable(Gl.ScissorTest);
    }

    /// <summary>Makes the cloth ready ahead, without ever waiting for it. True when it is there.</summary>
    public bool PrepareCloth(WorldFrame frame) => _cloth.Prepare(ClothLook.Of(frame));

    /// <summary>Takes a part of the memory that the first table of that size will need. False when all is there.</summary>
    public bool Reserve(int width, int height)
    {
        if (!_cloth.Reserve() && Samples.Prepare(width, height))
            return false;
        _everDrawn = false; // what was drawn went with the old memory
        return true;
    }

    /// <summary>Brings the dashboard up to date.</summary>
    public void Update(WorldFrame frame)
    {
        if (frame.Table == null || _dashboardLevels != null && frame.Dashboard == _shown.Dashboard)
            return;
        SKBitmap picture = _dashboardPicture.Draw(frame.Dashboard);
        if (_dashboardLevels == null)
            _dashboardLevels = Levels.Of(picture);
        else
            _dashboardLevels.Refresh();
        _dashboard.Show(_dashboardLevels);
    }

    public void Finish(WorldFrame frame)
    {
        Gl.Disable(Gl.ScissorTest);
        _shown.CopyFrom(frame);
        _everDrawn = true;
    }

    /// <summary>For a widget, which draws it among flat things.</summary>
    public SKImage ToImage()
    {
        if (_flat == null || _flat.Picture.Width != Samples.Width || _flat.Picture.Height != Samples.Height)
        {
            _flat?.Dispose();
            _flat = new Target(Samples.Width, Samples.Height);
        }
        Samples.CopyTo(_flat);
        using SKBitmap bitmap = Picture.Of(_flat.Frame, Samples.Width, Samples.Height, opaque: false);
        return SKImage.FromBitmap(bitmap);
    }

    public void Dispose()
    {
        foreach (
            IDisposable? part in new IDisposable?[] { _dashboardPicture, _dashboardLevels, _cloth, _dashboard, _flat, Samples, Shadows }
        )
            part?.Dispose();
    }
}

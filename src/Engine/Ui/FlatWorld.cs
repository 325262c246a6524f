using System.Numerics;
using Lumora.Engine.Art;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>
/// A stage's 2D UI system, <c>stage.Single&lt;FlatWorld&gt;()</c>: it fits canvases to the screen, runs the layout, delivers pointer
/// events and draws on any Skia canvas.
/// </summary>
public sealed class FlatWorld : IDisposable
{
    public const float DesignWidth = 1280,
        DesignHeight = 720;

    readonly Stage stage = Stage.Current;
    readonly List<Canvas> canvases = [];
    readonly DisplayList shown = new(),
        panel = new();
    readonly SKRoundRect rounded = new();
    readonly Pointers pointers;
    ArtLibrary? art;
    bool artIsOurs;
    FontCache? fonts;
    int listed = -1,
        pixelWidth,
        pixelHeight;

    public FlatWorld()
    {
        pointers = new(this, stage);
        FitScreen();
        stage.InputStep += Input;
        stage.LayoutStep += Arrange;
    }

    /// <summary>
    /// The sprites and fonts. A library set here before the first widget shows stays owned by the caller and can be shared by stages.
    /// </summary>
    public ArtLibrary Art
    {
        get
        {
            if (art != null)
                return art;
            artIsOurs = true;
            return art = new(stage.Host.AssetsFolder, stage.Log.Error) { Scale = Scale };
        }
        set
        {
            art = value;
            artIsOurs = false;
            fonts = null;
            value.Scale = Scale;
        }
    }

    internal FontCache FontCache => fonts ??= new(Art.Fonts);

    /// <summary>The screen in design units: 720 high, or 1280 wide where the window is narrower than the design.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Pixels for one design unit.</summary>
    public float Scale { get; private set; }

    /// <summary>1 when the height decides the scale, 0 when the width does.</summary>
    public int Match { get; private set; }

    /// <summary>Raised after the window was resized and the canvases were fitted to it.</summary>
    public UiEvent Resized { get; } = new();

    /// <summary>Raised when any button, toggle or list entry takes a press.</summary>
    public UiEvent<Button> ButtonPressed { get; } = new();

    // ---- drawing ----

    /// <summary>Draws the UI on a canvas in pixels, with the origin at the upper left. Returns the number of graphics drawn.</summary>
    public int Draw(SKCanvas canvas)
    {
        Refresh();
        canvas.Save();
        canvas.Translate(pixelWidth / 2f, pixelHeight / 2f);
        canvas.Scale(Scale);
        var count = shown.Draw(canvas);
        canvas.Restore();
        art?.EndFrame();
        return count;
    }

    /// <summary>Draws one canvas of the screen and nothing else.</summary>
    public void Draw(SKCanvas canvas, Canvas sheet)
    {
        sheet.Transform.LayoutNow();
        canvas.Save();
        canvas.Translate(pixelWidth / 2f, pixelHeight / 2f);
        canvas.Scale(Scale);
        panel.Clear();
        panel.Add(sheet);
        panel.Sort();
        panel.Draw(canvas);
        canvas.Restore();
    }

    /// <summary>Draws the world-space canvases, projected through the lens.</summary>
    public void DrawInWorld(SKCanvas canvas, in Lens lens, Func<int, bool> showsLayer)
    {
        foreach (var sheet in canvases)
        {
            if (!sheet.InWorld || !showsLayer(sheet.Object.Layer))
                continue;
            panel.Clear();
            panel.Add(sheet);
            panel.Sort();
            panel.Draw(canvas, lens);
        }
    }

    // ---- the pointer ----

    /// <summary>Whether the pointer is over anything that takes presses.</summary>
    public bool OverInterface => HitTest(PointerPosition) != null;

    /// <summary>The pointer's position in UI coordinates.</summary>
    public Vector2 PointerPosition => ToPlane(stage.Host.Input.Pointer);

    /// <summary>When the player last clicked on something, by the stage's clock.</summary>
    public float ClickedAt { get; internal set; } = float.NegativeInfinity;

    /// <summary>On what; it may have gone since.</summary>
    public SceneObject? Clicked { get; internal set; }

    /// <summary>While the screen shows an old picture: another click on the same place is still meant for what stood there.</summary>
    public void ExpectRepeatClick() => pointers.ExpectRepeatClick();

    /// <summary>Whether a press there, in UI coordinates, would now be ignored as one that is not meant for what stands there.</summary>
    public bool IgnoresPress(Vector2 point) => pointers.IsStray(HitTest(point), point);

    /// <summary>Whether a point in UI coordinates lies on the screen, where the pointer can get.</summary>
    public bool IsOnScreen(Vector2 point) => MathF.Abs(point.X) < Size.X / 2 && MathF.Abs(point.Y) < Size.Y / 2;

    /// <summary>The topmost object that takes presses at a point in UI coordinates, also outside the screen.</summary>
    public SceneObject? HitTest(Vector2 point)
    {
        Refresh();
        return shown.Hit(point);
    }

    /// <summary>Converts pixels from the lower left corner to UI coordinates, whose origin is the centre of the screen.</summary>
    public Vector2 ToPlane(Vector2 pixels) => (pixels - new Vector2(pixelWidth, pixelHeight) / 2) / Scale;

    public Vector2 ToPixels(Vector2 plane) => plane * Scale + new Vector2(pixelWidth, pixelHeight) / 2;

    /// <summary>The text field that has the keyboard focus, or null.</summary>
    public TextInput? Focused { get; internal set; }

    public void Dispose()
    {
        shown.Dispose();
        panel.Dispose();
        rounded.Dispose();
        fonts?.Dispose();
        if (artIsOurs)
            art?.Dispose();
    }

    // ---- internals ----

    internal void Fit(Canvas canvas)
    {
        if (!canvases.Contains(canvas))
            canvases.Add(canvas);
        if (canvas.InWorld || !canvas.IsRoot)
            return;
        canvas.Transform.SizeDelta = Size;
    }

    internal void Forget(Canvas canvas) => canvases.Remove(canvas);

    internal SKRoundRect Rounded(SKRect box, float radius)
    {
        rounded.SetRect(box, radius, radius);
        return rounded;
    }

    void Refresh()
    {
        if (listed == stage.Version)
            return;
        listed = stage.Version;
        shown.Clear();
        foreach (var canvas in canvases)
            if (!canvas.InWorld && canvas.IsRoot)
                shown.Add(canvas);
        shown.Sort();
    }

    void Input()
    {
        FitScreen();
        pointers.Step();
    }

    void Arrange()
    {
        FitScreen();
        PutInOrder();
    }

    internal void PutInOrder()
    {
        for (var i = 0; i < stage.Roots.Count; i++)
            stage.Roots[i].Transform.LayoutNow();
    }

    internal void FitScreen() => FitScreen(stage.Host.Screen.Width, stage.Host.Screen.Height);

    internal void FitScreen(int width, int height)
    {
        if (width == pixelWidth && height == pixelHeight || width <= 0 || height <= 0)
            return;
        (pixelWidth, pixelHeight) = (width, height);
        var wide = (float)pixelWidth / pixelHeight;
        Match = wide + 0.001f > DesignWidth / DesignHeight ? 1 : 0;
        Size = Match == 1 ? new(DesignHeight * wide, DesignHeight) : new(DesignWidth, DesignWidth / wide);
        Scale = pixelHeight / Size.Y;
        if (art != null)
            art.Scale = Scale;
        stage.MarkChanged();
        foreach (var canvas in canvases)
            Fit(canvas);
        Resized.Invoke();
    }
}

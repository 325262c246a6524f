using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The surface on which the 2D world is drawn, over the 3D one.</summary>
interface IFlatScreen : IDisposable
{
    /// <summary>The canvas for one frame, in pixels of the window.</summary>
    /// <param name="below">The 3D picture behind it, of the same size, if there is one.</param>
    SKCanvas Begin(int width, int height, Target? below);

    void End();

    /// <summary>A copy of the picture that was drawn last; call it before the window shows it.</summary>
    SKImage? Copy();

    /// <summary>Fills a window of another size with the last picture.</summary>
    /// <param name="below">The 3D picture in it.</param>
    /// <param name="draw">Draws what lies over that once more, for a screen that does not keep it.</param>
    void Stretch(int width, int height, Target? below, Action<SKCanvas> draw);

    static IFlatScreen New() => Gl.IsSoftware ? new ProcessorScreen() : new SkiaScreen();
}

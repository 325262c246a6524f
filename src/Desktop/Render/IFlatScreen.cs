using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The surface on which the 2D world is drawn, over the 3D one.</summary>
interface IFlatScreen : IDisposable
{
    /// <summary>The canvas for one frame, in pixels of the window.</summary>
    /// <param name="below">The 3D picture behind it, of the same size, if there is one.</param>
    SKCanvas Begin(int width, int height, Target? below);

    void End();

    static IFlatScreen New() => Gl.IsSoftware ? new ProcessorScreen() : new SkiaScreen();
}

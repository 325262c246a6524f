using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The surface on which the 2D world is drawn, over the 3D one.</summary>
interface IFlatScreen : IDisposable
{
    /// <summary>The canvas for one frame, in pixels of the window.</summary>
    /// <param name="below">The 3D picture behind it, if there is one.</param>
    /// <param name="changed">The part of it that is not what it was in the last frame, counted from the upper left corner.</param>
    SKCanvas Begin(int width, int height, SampledPicture? below, SKRectI changed);

    void End();

    /// <summary>Copies a small 3D picture once, so that the driver has compiled what the first real one needs.</summary>
    void Rehearse(SampledPicture below);

    static IFlatScreen New() => Gl.IsSoftware ? new ProcessorScreen() : new SkiaScreen();
}

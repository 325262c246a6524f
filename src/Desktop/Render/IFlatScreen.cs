using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Where the flat world is drawn, over the solid one.</summary>
interface IFlatScreen : IDisposable
{
    /// <summary>The canvas for one frame, in pixels of the window.</summary>
    /// <param name="below">The solid picture that shines through, if there is one.</param>
    /// <param name="changed">The part of it that is not what it was in the last frame, counted from the upper left corner.</param>
    SKCanvas Begin(int width, int height, SampledPicture? below, SKRectI changed);

    void End();

    /// <summary>Does once, a part a call, what the first solid picture of that size will ask for.</summary>
    void Rehearse(SampledPicture below);

    static IFlatScreen New() => Gl.IsSoftware ? new ProcessorScreen() : new SkiaScreen();
}

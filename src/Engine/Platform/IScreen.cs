using SkiaSharp;

namespace Lumora.Engine.Platform;

public interface IScreen
{
    /// <summary>Size of the drawing surface in pixels.</summary>
    int Width { get; }
    int Height { get; }
    int RefreshRate { get; }

    /// <summary>Dots per inch; 0 when the screen does not tell its size.</summary>
    float Dpi => 0;
    GraphicsDevice Graphics => new();
    FrameTiming LastFrame => default;

    /// <summary>Switches to full screen at this resolution.</summary>
    void SetResolution(int width, int height);

    /// <summary>Target frames per second; 0 follows the screen's refresh rate.</summary>
    int TargetFrameRate { get; set; }

    /// <summary>Keeps the screen from blanking while the player watches the game.</summary>
    bool KeepAwake { get; set; }

    /// <summary>A screenshot of the current frame, including the 3D scene; null when there is no screen.</summary>
    SKImage? Photograph() => null;
}

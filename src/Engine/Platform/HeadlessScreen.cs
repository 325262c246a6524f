/*
 * Stands in for a real display with plain settable values; SetResolution just overwrites Width and
 * Height, and Photograph keeps the interface's default of null.
 */
namespace Lumora.Engine.Platform;

public sealed class HeadlessScreen : IScreen
{
    public int Width { get; set; } = 1280;
    public int Height { get; set; } = 720;
    public int RefreshRate => 60;
    public int TargetFrameRate { get; set; }
    public bool KeepAwake { get; set; }
    public float Dpi { get; set; }
    public GraphicsDevice Graphics { get; set; } = new();
    public FrameTiming LastFrame { get; set; }

    public void SetResolution(int width, int height) => (Width, Height) = (width, height);
}

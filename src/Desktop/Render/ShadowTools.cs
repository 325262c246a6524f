namespace Lumora.Desktop.Render;

/// <summary>The shaders and intermediate pictures with which shadows are made. They keep nothing between frames, so all pictures share them.</summary>
sealed class ShadowTools(ScreenPass screen) : IDisposable
{
    public readonly ScreenPass Screen = screen;
    public readonly Target Heights = new(1024, 1024, Gl.Red),
        Across = new(512),
        Soft = new(512),
        Cast = new(256, 256, Gl.Red),
        CastAcross = new(256);
    public readonly ShaderProgram Height = new("tile.vs", "height.fs"),
        Blur = new("screen.vs", "blur.fs"),
        Bake = new("screen.vs", "light.fs");

    public void Dispose()
    {
        foreach (IDisposable part in new IDisposable[] { Heights, Across, Soft, Cast, CastAcross, Height, Blur, Bake })
            part.Dispose();
    }
}

namespace Lumora.Desktop.Render;

/// <summary>The shaders and intermediate pictures with which shadows are made. They keep nothing between frames, so all pictures share them.</summary>
sealed class ShadowTools(ScreenPass screen) : IDisposable
{
    Target? heights,
        across,
        soft;

    public readonly ScreenPass Screen = screen;
    public readonly Target Cast = new(256, 256, Gl.Red),
        CastAcross = new(256);
    public readonly ShaderProgram Height = new("tile.vs", "height.fs"),
        Blur = new("screen.vs", "blur.fs"),
        Bake = new("screen.vs", "light.fs");

    public Target Heights => heights ??= new(1024, 1024, Gl.Red);
    public Target Across => across ??= new(512);
    public Target Soft => soft ??= new(512);

    /// <summary>Frees the large pictures until they are used again.</summary>
    public void Release()
    {
        heights?.Dispose();
        across?.Dispose();
        soft?.Dispose();
        heights = across = soft = null;
    }

    public void Dispose()
    {
        Release();
        Cast.Dispose();
        CastAcross.Dispose();
        Height.Dispose();
        Blur.Dispose();
        Bake.Dispose();
    }
}

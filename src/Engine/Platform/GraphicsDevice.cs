namespace Lumora.Engine.Platform;

/// <summary>Information from the graphics driver. Unknown values are empty or 0.</summary>
/// <param name="Name">The GPU or software renderer.</param>
/// <param name="Version">API and driver.</param>
/// <param name="ShaderLevel">Ten times the shading language's version: 45 for 4.5.</param>
/// <param name="MemoryMegabytes">Video memory.</param>
/// <param name="MaxCubemapSize">Maximum side length in pixels.</param>
/// <param name="MaxTextureSize">Maximum side length in pixels.</param>
/// <param name="IsSoftware">True when rendering runs on the CPU.</param>
public sealed record GraphicsDevice(
    string Name = "",
    string Version = "",
    int ShaderLevel = 0,
    int MemoryMegabytes = 0,
    int MaxCubemapSize = 0,
    int MaxTextureSize = 0,
    bool IsSoftware = false
);

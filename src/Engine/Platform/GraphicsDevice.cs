namespace Lumora.Engine.Platform;

/// <summary>What the graphics driver says about itself. What it does not tell is empty or 0.</summary>
/// <param name="Name">The card, or the software renderer.</param>
/// <param name="Version">API and driver.</param>
/// <param name="ShaderLevel">Ten times the shading language's version: 45 for 4.5.</param>
/// <param name="MemoryMegabytes">The card's own memory.</param>
/// <param name="MaxCubemapSize">Pixels of a side.</param>
/// <param name="MaxTextureSize">Pixels of a side.</param>
/// <param name="IsSoftware">The processor draws.</param>
public sealed record GraphicsDevice(
    string Name = "",
    string Version = "",
    int ShaderLevel = 0,
    int MemoryMegabytes = 0,
    int MaxCubemapSize = 0,
    int MaxTextureSize = 0,
    bool IsSoftware = false
);

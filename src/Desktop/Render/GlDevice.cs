using System.Globalization;
using System.Runtime.InteropServices;
using Lumora.Engine.Platform;

namespace Lumora.Desktop.Render;

/// <summary>Asks OpenGL about the graphics device. Needs an open window.</summary>
static unsafe class GlDevice
{
    const uint Version = 0x1F02,
        ShadingLanguageVersion = 0x8B8C,
        MaxTextureSize = 0x0D33,
        MaxCubeMapSize = 0x851C;

    // Video memory in kilobytes, from vendor extensions: the first reports the total, the second what is free for textures.
    const uint DedicatedMemoryNvx = 0x9047,
        FreeTextureMemoryAti = 0x87FC;

    public static GraphicsDevice Read()
    {
        Gl.Load();
        var level = double.TryParse(Text(ShadingLanguageVersion).Split(' ')[0], CultureInfo.InvariantCulture, out var shading)
            ? shading
            : 0;
        var kilobytes = Number(DedicatedMemoryNvx) is > 0 and var dedicated ? dedicated : Number(FreeTextureMemoryAti);
        return new(
            Gl.Renderer(),
            $"OpenGL {Text(Version)}",
            (int)Math.Round(level * 10),
            kilobytes / 1024,
            Number(MaxCubeMapSize),
            Number(MaxTextureSize),
            Gl.IsSoftware
        );
    }

    static string Text(uint name) => Marshal.PtrToStringUTF8((nint)Gl.GetString(name)) ?? "";

    /// <summary>Queries an integer; 0 for an unknown name. The resulting GL error is cleared.</summary>
    static int Number(uint name)
    {
        var values = stackalloc int[4] { 0, 0, 0, 0 };
        Gl.GetIntegerv(name, values);
        Gl.GetError();
        return values[0];
    }
}

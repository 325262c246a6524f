using System.Diagnostics;

namespace Lumora.EndToEnd.Tests;

public sealed class OldDriverTests
{
    [Fact]
    public void Without_OpenGL_3_3_the_program_ends_with_one_line()
    {
        var home = Directory.CreateTempSubdirectory("lumora-old-driver").FullName;
        using var program = Process.Start(
            new ProcessStartInfo(
                Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet",
                [Path.Combine(AppContext.BaseDirectory, "Lumora.Desktop.dll")]
            )
            {
                RedirectStandardError = true,
                Environment =
                {
                    ["XDG_DATA_HOME"] = home,
                    ["__GLX_VENDOR_LIBRARY_NAME"] = "mesa",
                    ["MESA_GL_VERSION_OVERRIDE"] = "2.1",
                },
            }
        )!;
        var errors = program.StandardError.ReadToEnd();
        program.WaitForExit();
        Directory.Delete(home, recursive: true);
        Assert.Equal(
            (1, "No window could be opened. The game needs OpenGL 3.3: please update the graphics driver."),
            (program.ExitCode, errors.Trim())
        );
    }
}

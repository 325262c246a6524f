/*
 * Starts the real program in surroundings where it cannot run, and checks that it ends with exit
 * code 1 and one understandable line of error output. Each case changes one environment variable:
 * an OpenGL version that is too low, a folder with an unusable library, or a data folder that
 * cannot be created.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Lumora.EndToEnd.Tests;

public sealed class StartFailureTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lumora-start-failure").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(
        "MESA_GL_VERSION_OVERRIDE",
        "2.1",
        "No window could be opened. The game needs OpenGL 3.3: please update the graphics driver."
    )]
    [InlineData("LD_LIBRARY_PATH", "libGL", "No window can be opened without libGL. *")]
    [InlineData("LD_LIBRARY_PATH", "libX11", "No window can be opened without libX11. *")]
    [InlineData("XDG_DATA_HOME", "libGL/libGL.so", "The game keeps settings and player data in *, but cannot create it: *")]
    public void The_program_says_in_one_line_why_it_cannot_start(string variable, string value, string reason)
    {
        // An empty file in a library's place is as good as none.
        foreach (var library in (string[])["libGL/libGLX.so.0", "libGL/libGL.so.1", "libGL/libGL.so", "libX11/libX11.so.6"])
        {
            // The libGL and libX11 files lie in separate folders, so a case can spoil one library
            // and leave the other usable.
            var file = Path.Combine(folder, library);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, "");
        }
        var start = new ProcessStartInfo(
            Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet",
            [Path.Combine(AppContext.BaseDirectory, "Lumora.Desktop.dll")]
        )
        {
            RedirectStandardError = true,
            Environment = { ["XDG_DATA_HOME"] = folder, ["__GLX_VENDOR_LIBRARY_NAME"] = "mesa" },
        };
        // A value that starts with "lib" is a path in the temporary folder, while "2.1" is passed
        // as it is. In the last case this replaces the data folder set above by a path to a file,
        // in which no folder can be made.
        start.Environment[variable] = value.StartsWith("lib") ? Path.Combine(folder, value) : value;
        using var program = Process.Start(start)!;
        var errors = program.StandardError.ReadToEnd();
        program.WaitForExit();
        Assert.Equal(1, program.ExitCode);
        // Each * stands for text that differs between systems and becomes ".+", while the rest is
        // matched literally. As "." matches no line break, the reason cannot spread over several
        // lines.
        Assert.Matches($"^{string.Join(".+", reason.Split('*').Select(Regex.Escape))}\n$", errors);
    }
}

using System.Diagnostics;
using Lumora.Engine.World;

namespace Lumora.EndToEnd.Tests;

/// <summary>The tour of tools/scripts in the window of the program that ./play publishes: optimised and compiled ahead.</summary>
public sealed class PublishedTourTests : IDisposable
{
    static readonly string repository = Path.GetFullPath(Path.Combine(WorldFiles.Root, ".."));

    readonly string home = Directory.CreateTempSubdirectory("lumora-tour-test").FullName;

    public void Dispose() => Directory.Delete(home, true);

    [Fact]
    public async Task The_tour_passes_in_the_window_of_the_published_program()
    {
        // ./play builds before it reads its options. The hook must not be loaded into that build.
        var play = Path.Combine(repository, "play");
        Assert.Contains("no option", (await Run(new(play, "--only-build"))).Errors);

        // The tour lasts a quarter of an hour of the game's time, too long to draw every frame in software.
        var start = new ProcessStartInfo(
            Environment.ProcessPath!,
            [
                Path.Combine(repository, "src", "Desktop", "bin", "play", "Lumora.Desktop.dll"),
                .. "tour --window --size 640x360 --draw-every 3 --out".Split(' '),
                home,
            ]
        );
        start.Environment["XDG_DATA_HOME"] = home;
        start.Environment["DOTNET_STARTUP_HOOKS"] = Path.Combine(repository, "tools", "Tool", "bin", "Debug", "net10.0", "Lumora.Tool.dll");
        var (code, output, errors) = await Run(start);

        Assert.True(code == 0, errors);
        Assert.Contains("different buttons were pressed", output);
        Assert.Matches(@"The window drew \d{3,} pictures", output);
    }

    static async Task<(int Code, string Output, string Errors)> Run(ProcessStartInfo start)
    {
        (start.RedirectStandardOutput, start.RedirectStandardError) = (true, true);
        // A build node that stays behind would keep the pipes open.
        start.Environment["MSBUILDDISABLENODEREUSE"] = "1";
        using var process = Process.Start(start)!;
        var texts = await Task.WhenAll(process.StandardOutput.ReadToEndAsync(), process.StandardError.ReadToEndAsync());
        await process.WaitForExitAsync();
        return (process.ExitCode, texts[0], texts[1]);
    }
}

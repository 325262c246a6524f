using System.Diagnostics;

namespace Lumora.EndToEnd.Tests;

/// <summary>"./tool" as a program of its own, as a developer starts it.</summary>
static class ToolProgram
{
    /// <summary>Where "./tool" lies, with all assemblies of the game.</summary>
    public static string Folder { get; } =
        AppContext.BaseDirectory.Replace(Path.Combine("tests", "EndToEnd.Tests"), Path.Combine("tools", "Tool"));

    public static async Task<(int ExitCode, string Output, string Errors)> Run(params string[] arguments)
    {
        var dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        using var process = Process.Start(
            new ProcessStartInfo(dotnet, [Path.Combine(Folder, "Lumora.Tool.dll"), .. arguments])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
        var texts = await Task.WhenAll(process.StandardOutput.ReadToEndAsync(), process.StandardError.ReadToEndAsync());
        await process.WaitForExitAsync();
        return (process.ExitCode, texts[0], texts[1]);
    }
}

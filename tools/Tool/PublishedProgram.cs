using System.Diagnostics;
using System.Reflection;

namespace Lumora.Tool;

/// <summary>Runs a command of the tool inside the program that ./play publishes, whose code and runtime settings are the player's.</summary>
static class PublishedProgram
{
    static readonly string repository = Path.GetDirectoryName(Game.Assets)!;

    /// <summary>True when this process is that program, entered through <see cref="StartupHook"/>.</summary>
    public static bool IsThisProcess => Assembly.GetEntryAssembly() != typeof(PublishedProgram).Assembly;

    /// <summary>Has ./play build: it does so before it reads its options, and then refuses this one.</summary>
    public static void Build()
    {
        var build = new ProcessStartInfo(Path.Combine(repository, "play"), "--only-build") { RedirectStandardError = true };
        build.Environment["MSBUILDDISABLENODEREUSE"] = "1"; // a build node that stays behind would keep the pipe open
        using var play = Process.Start(build)!;
        if (play.StandardError.ReadToEnd() is var complaint && !complaint.Contains("no option"))
            throw new IOException(complaint);
    }

    /// <summary>How to start it, once it is built. The hook is for this program alone, not for the build.</summary>
    public static ProcessStartInfo Start(params string[] words)
    {
        var program = Path.Combine(repository, "src", "Desktop", "bin", "play", "Lumora.Desktop.dll");
        var start = new ProcessStartInfo(Environment.ProcessPath!, [program, .. words]);
        start.Environment["DOTNET_STARTUP_HOOKS"] = typeof(PublishedProgram).Assembly.Location;
        return start;
    }
}

using System.Diagnostics;
using System.Reflection;

namespace Lumora.Tool;

/// <summary>Runs a command of the tool inside the program that ./play publishes, whose code and runtime settings are the player's.</summary>
static class PublishedProgram
{
    /// <summary>True when this process is that program, entered through <see cref="StartupHook"/>.</summary>
    public static bool IsThisProcess => Assembly.GetEntryAssembly() != typeof(PublishedProgram).Assembly;

    public static int Run(params string[] words)
    {
        var repository = Path.GetDirectoryName(Game.Assets)!;
        // ./play builds before it reads its options, and then refuses this one. The hook must not be loaded into that build.
        var build = new ProcessStartInfo(Path.Combine(repository, "play"), "--only-build") { RedirectStandardError = true };
        build.Environment["MSBUILDDISABLENODEREUSE"] = "1"; // a build node that stays behind would keep the pipe open
        using (var play = Process.Start(build)!)
            if (play.StandardError.ReadToEnd() is var complaint && !complaint.Contains("no option"))
                throw new IOException(complaint);

        var program = Path.Combine(repository, "src", "Desktop", "bin", "play", "Lumora.Desktop.dll");
        var start = new ProcessStartInfo(Environment.ProcessPath!, [program, .. words]);
        start.Environment["DOTNET_STARTUP_HOOKS"] = typeof(PublishedProgram).Assembly.Location;
        using var game = Process.Start(start)!;
        game.WaitForExit();
        return game.ExitCode;
    }
}

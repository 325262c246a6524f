using System.ComponentModel;
using System.Diagnostics;

namespace Lumora.Desktop;

/// <summary>Starts the program again after its end, when the game has asked for it.</summary>
static class NextStart
{
    const string Launcher = "dotnet";

    public static bool IsWanted { get; set; }

    /// <summary>Call it last, since the next run needs the profile and the ports.</summary>
    /// <param name="args">The program's. An invitation among them has been followed already.</param>
    public static void Begin(string[] args)
    {
        if (!IsWanted)
            return;
        var program = Environment.ProcessPath!;
        string[] library = Path.GetFileNameWithoutExtension(program) == Launcher ? [Environment.GetCommandLineArgs()[0]] : [];
        try
        {
            Process.Start(program, [.. library, .. args.Where(argument => !Options.IsLink(argument))]).Dispose();
        }
        catch (Win32Exception e)
        {
            FailureMessage.Tell(e.Message, "游戏没能重新启动，请再次打开它。");
        }
    }
}

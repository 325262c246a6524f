using System.Runtime.InteropServices;

namespace Lumora.Desktop;

/// <summary>Tells the player why the game has ended: on the console, and in a message box when a double click has opened no console.</summary>
static class FailureMessage
{
    const uint ErrorSign = 0x10;

    /// <param name="reason">One line for the console.</param>
    /// <param name="headline">Stands above it in the message box.</param>
    public static void Tell(string reason, string headline = "游戏无法启动。")
    {
        Console.Error.WriteLine(reason);
        Show(reason, headline);
    }

    /// <summary>Only the message box, for what the console shows anyway.</summary>
    public static void Show(string reason, string headline)
    {
        if (OperatingSystem.IsWindows() && GetConsoleWindow() == 0)
            MessageBoxW(0, $"{headline}\n\n{reason}", "翠岭广东麻将", ErrorSign);
    }

    [DllImport("kernel32.dll")]
    static extern nint GetConsoleWindow();

    [DllImport("user32.dll", CharSet = CharSet.Unicode)]
    static extern int MessageBoxW(nint owner, string text, string title, uint kind);
}

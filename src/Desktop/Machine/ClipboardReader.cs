using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Reads the clipboard's text beside the game. The program that has copied it hands it over itself, and the window library would wait
/// for one that hangs.
/// </summary>
static partial class ClipboardReader
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    /// <summary>The text; empty when there is none, or when its program does not answer.</summary>
    public static async Task<string> Read()
    {
        if (OperatingSystem.IsMacOS())
            return Raylib.GetClipboardText_() ?? ""; // there the system keeps the text
        try
        {
            return await Task.Run(() => OperatingSystem.IsWindows() ? ReadWindows() : ReadLinux()).WaitAsync(patience);
        }
        catch (Exception e) when (e is TimeoutException or DllNotFoundException)
        {
            return "";
        }
    }
}

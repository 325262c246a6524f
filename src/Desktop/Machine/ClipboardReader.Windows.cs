/*
 * Copies the clipboard's Unicode text through Win32 calls, retrying about every 10 ms while the
 * clipboard cannot be opened and returning an empty text once patience has passed.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

static partial class ClipboardReader
{
    const uint UnicodeText = 13;

    static string ReadWindows()
    {
        var waited = Stopwatch.StartNew();
        while (OpenClipboard(0) == 0) // another program has it open
        {
            if (waited.Elapsed > patience)
                return "";
            Raylib.WaitTime(.01);
        }
        // While open here, the clipboard is closed to other programs, so every way out must pass
        // through CloseClipboard.
        try
        {
            nint data = GetClipboardData(UnicodeText),
                text = data == 0 ? 0 : GlobalLock(data);
            if (text == 0)
                return "";
            // Copied before the unlock, because the memory belongs to the clipboard and may not
            // outlast it.
            string copied = Marshal.PtrToStringUni(text) ?? "";
            _ = GlobalUnlock(data);
            return copied;
        }
        finally
        {
            _ = CloseClipboard();
        }
    }

    [DllImport("user32.dll")]
    static extern int OpenClipboard(nint window);

    [DllImport("user32.dll")]
    static extern nint GetClipboardData(uint format);

    [DllImport("user32.dll")]
    static extern int CloseClipboard();

    [DllImport("kernel32.dll")]
    static extern nint GlobalLock(nint memory);

    [DllImport("kernel32.dll")]
    static extern int GlobalUnlock(nint memory);
}

using System.ComponentModel;
using System.Diagnostics;
using System.Text;
using Lumora.Engine;
using SkiaSharp;

namespace Lumora.Desktop.Host;

/// <summary>Lets the player pick a picture with the system's file dialog, and copies it if it is a valid image.</summary>
sealed class PictureChooser(Stage stage, Action<string> chosen, Action<string> refused)
{
    const long LargestFile = 10 << 20;
    bool asking;

    public void Choose()
    {
        if (asking)
            return;
        asking = true;
        // The dialog may stay open for minutes, so it must not block the game.
        Task.Run(Ask)
            .ContinueWith(
                asked =>
                    stage.Post(() =>
                    {
                        asking = false;
                        Take(asked.IsCompletedSuccessfully ? asked.Result : null);
                    }),
                TaskScheduler.Default
            );
    }

    void Take(string? file)
    {
        if (file == null)
        {
            refused("没有可用的文件选择窗口");
            return;
        }
        if (file.Length == 0)
            return; // the player thought better of it
        try
        {
            var kind = Path.GetExtension(file).ToLowerInvariant();
            if (kind is not (".png" or ".jpg" or ".jpeg") || new FileInfo(file).Length > LargestFile || SKBitmap.DecodeBounds(file).IsEmpty)
            {
                refused("请选择10MB以内的PNG或JPEG图片");
                return;
            }
            // A plain file name, because the game loads it as a URL.
            var copy = Path.Combine(stage.Host.DataFolder, "avatar" + kind);
            File.Copy(file, copy, overwrite: true);
            chosen(copy);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            refused("图片无法读取");
        }
    }

    /// <summary>The chosen file, an empty text when none was chosen, or null where there is no such dialog.</summary>
    static string? Ask()
    {
        (string Program, string[] Words)[] dialogs =
            OperatingSystem.IsWindows()
                ?
                [
                    (
                        "powershell",
                        [
                            "-NoProfile",
                            "-STA",
                            "-Command",
                            "[Console]::OutputEncoding = [Text.Encoding]::UTF8; Add-Type -AssemblyName System.Windows.Forms; $d = New-Object Windows.Forms.OpenFileDialog; $d.Filter = 'PNG, JPEG|*.png;*.jpg;*.jpeg'; if ($d.ShowDialog() -eq 'OK') { $d.FileName }",
                        ]
                    ),
                ]
            : OperatingSystem.IsMacOS() ? [("osascript", ["-e", "POSIX path of (choose file of type {\"public.png\", \"public.jpeg\"})"])]
            :
            [
                ("zenity", ["--file-selection", "--file-filter=*.png *.jpg *.jpeg"]),
                ("kdialog", ["--getopenfilename", ".", "*.png *.jpg *.jpeg"]),
            ];
        foreach (var (program, words) in dialogs)
            try
            {
                using var dialog = Process.Start(
                    new ProcessStartInfo(program, words)
                    {
                        RedirectStandardOutput = true,
                        StandardOutputEncoding = Encoding.UTF8,
                        RedirectStandardError = true,
                        CreateNoWindow = true, // Windows would open a console beside the dialog
                    }
                )!;
                dialog.BeginErrorReadLine(); // a dialog whose warnings nobody reads stops when their pipe is full
                var answer = dialog.StandardOutput.ReadToEnd().Trim();
                dialog.WaitForExit();
                return answer;
            }
            catch (Win32Exception) { } // not installed
        return null;
    }
}

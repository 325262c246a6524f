/*
 * Names text logs under the host's data folder and writes them in UTF-8. A caller gets a path
 * here, then passes it to CreateText to replace the file or to AppendText to add a line. Both
 * paths share one time stamp, taken when the first is asked for and kept afterwards.
 */
using System.Text;

namespace Lumora.Client.Framework;

/// <summary>The two run-time logs of a developer's desktop run: slow listeners and loading times. Elsewhere nothing is written.</summary>
public sealed class FileUtils : MonoSingleton<FileUtils>
{
    string message_runtime_log_path = "",
        loadasset_runtime_log_path = "",
        CurrentTime = "";

    public string GetCurrentTime()
    {
        var now = Stage.Clock.WallClock().LocalDateTime;
        // Only the date is padded with zeros: three seconds past 9:05 ends in "-9.5.3".
        return $"{now:yyyyMMdd}-{now.Hour}.{now.Minute}.{now.Second}";
    }

    public string GetMessageRuntimeLogPath() => PathOf(ref message_runtime_log_path, "MessageRuntimeLog_");

    public string GetLoadAssetRuntimeLogPath() => PathOf(ref loadasset_runtime_log_path, "LoadAssetRuntimeLog_");

    public void CreateText(string path, string text)
    {
        if (Writes)
            File.WriteAllText(Prepared(path), text, new UTF8Encoding(false));
    }

    public void AppendText(string path, string text)
    {
        if (Writes)
            File.AppendAllText(Prepared(path), text + Environment.NewLine);
    }

    static bool Writes => GlobalConst.IsDebug && App.DeviceManager.GetRunningPlatform() == RunningPlatform.Editor;

    string PathOf(ref string path, string name)
    {
        if (CurrentTime.Length == 0)
            CurrentTime = GetCurrentTime();
        return path.Length > 0 ? path : path = $"{Stage.Host.DataFolder}/log/{name}{CurrentTime}.txt";
    }

    static string Prepared(string path)
    {
        // Writing a file does not create its folder, so that comes first.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }
}

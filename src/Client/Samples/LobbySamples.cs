namespace Lumora.Client.Samples;

/// <summary>Windows of the lobby.</summary>
static class LobbySamples
{
    [WindowSample("SettingWindow")]
    static void Settings() => App.WindowManager.Open(WindowConst.SettingWindow);
}

namespace Lumora.Client.Framework;

/// <summary>What the game runs on, or believes to: the desktop program runs the phone's build.</summary>
public enum RunningPlatform
{
    Unknown,
    Ios,
    Android,
    Editor,
    Windows,
    MacOS,
}

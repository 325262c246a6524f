/*
 * Simulates the operating system with settable state and records requests instead of carrying them
 * out: OpenUrl appends to OpenedUrls, and Now stands still until it is set.
 */
namespace Lumora.Engine.Platform;

public sealed class HeadlessSystem : ISystem
{
    public string Clipboard { get; set; } = "";

    /// <summary>
    /// Calls back before it returns, whereas the interface allows an answer some frames later.
    /// </summary>
    public void ReadClipboard(Action<string> read) => read(Clipboard);

    public bool NetworkReachable { get; set; } = true;
    public bool OnMobileData { get; set; }
    public float Battery { get; set; } = 1;
    public bool Charging { get; set; }
    public string Model { get; set; } = "headless";
    public string OperatingSystem => "headless";
    public bool Focused { get; set; } = true;
    public bool Minimised { get; set; }
    public List<string> OpenedUrls { get; } = [];
    public bool HasQuit { get; private set; }
    public DateTimeOffset Now { get; set; } = new(2026, 1, 5, 12, 0, 0, TimeSpan.Zero);

    public void OpenUrl(string url) => OpenedUrls.Add(url);

    public void Quit() => HasQuit = true;

    /// <summary>
    /// Sets the same flag as Quit; nothing is started again.
    /// </summary>
    public void Restart() => HasQuit = true;
}

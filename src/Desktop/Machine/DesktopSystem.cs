using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>Clipboard, browser, battery, network and the wall clock.</summary>
public sealed class DesktopSystem : ISystem
{
    const string Batteries = "/sys/class/power_supply";

    /// <summary>Listing the network's interfaces is slow, and the first picture does not need them.</summary>
    static readonly Task<NetworkWatcher> network = Task.Run(() => new NetworkWatcher());

    public string Clipboard
    {
        set => Raylib.SetClipboardText(value);
    }

    public void ReadClipboard(Action<string> read)
    {
        var stage = Stage.Current;
        ClipboardReader.Read().ContinueWith(text => stage.Post(() => read(text.Result)), TaskScheduler.Default);
    }

    /// <summary>The game's server runs on this machine, so that a player without any network misses nothing.</summary>
    public bool IsServerHere { get; set; }

    public bool NetworkReachable => IsServerHere || network.Result.Reachable;
    public bool OnMobileData => network.Result.OnMobileData;
    public float Battery =>
        ReadBattery("capacity") is { } text && int.TryParse(text, CultureInfo.InvariantCulture, out int percent) ? percent / 100f : -1;
    public bool Charging => ReadBattery("status") is "Charging" or "Full";
    public string Model => "PC";
    public string Processor => Machine.Processor.Name;
    public int ProcessorMegahertz => Machine.Processor.Megahertz;
    public string OperatingSystem => RuntimeInformation.OSDescription;
    public bool Focused => Raylib.IsWindowFocused();
    public bool Minimised => Raylib.IsWindowMinimized();
    public DateTimeOffset Now => TimeProvider.System.GetLocalNow();

    /// <summary>Set when the game wants to end.</summary>
    public bool Quitting { get; private set; }

    public void Quit() => Quitting = true;

    public void Restart()
    {
        NextStart.IsWanted = true;
        Quit();
    }

    /// <summary>Opens a page in the browser. Anything that is no web address is refused: the system would run it.</summary>
    public void OpenUrl(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? address) || address.Scheme is not ("http" or "https"))
            return;
        try
        {
            Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Exception e) when (e is Win32Exception or InvalidOperationException or PlatformNotSupportedException) { } // no browser here
    }

    /// <summary>What Linux tells of the first battery; null without one, and on other systems.</summary>
    static string? ReadBattery(string what)
    {
        try
        {
            if (!Directory.Exists(Batteries))
                return null;
            foreach (string folder in Directory.GetDirectories(Batteries, "BAT*"))
            {
                string file = Path.Combine(folder, what);
                if (File.Exists(file))
                    return File.ReadAllText(file).Trim();
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // it was taken out, or tells nothing
        return null;
    }
}

/*
 * Looks the values up afresh at each access, in the registry on Windows and in /proc/cpuinfo
 * elsewhere; a value that cannot be found becomes null and then the fallback.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace Lumora.Desktop.Machine;

/// <summary>The processor's name and clock rate, where the system tells them; else its architecture and 0.</summary>
static class Processor
{
    const string WindowsKey = @"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\CentralProcessor\0";

    public static string Name =>
        (
            OperatingSystem.IsWindows() ? Registry.GetValue(WindowsKey, "ProcessorNameString", null) as string : LinuxValue("model name")
        )?.Trim() ?? RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>
    /// The fraction is cut off: "2894.561" gives 2894. A null text fails to parse and gives 0.
    /// </summary>
    public static int Megahertz =>
        OperatingSystem.IsWindows() ? Registry.GetValue(WindowsKey, "~MHz", null) as int? ?? 0
        : double.TryParse(LinuxValue("cpu MHz"), CultureInfo.InvariantCulture, out var rate) ? (int)rate
        : 0;

    static string? LinuxValue(string key)
    {
        try
        {
            // The first match describes the first logical processor. Splitting at the first colon
            // only keeps later ones in the value, whose leading space Name trims and the number
            // parser accepts.
            return File.ReadLines("/proc/cpuinfo")
                .FirstOrDefault(line => line.StartsWith(key, StringComparison.Ordinal))
                ?.Split(':', 2)[^1];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}

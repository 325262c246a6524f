using System.Net.Sockets;
using System.Text.RegularExpressions;

namespace Lumora.Client.Platform;

/// <summary>Turns a server's host into an IPv4 or IPv6 address, and holds the iPhone's clipboard, link and notification hooks.</summary>
public sealed partial class PluginHelper : MonoSingleton<PluginHelper>
{
    public enum ADDRESSFAM
    {
        IPv4,
        IPv6,
    }

    NativePlugin Native => Stage.Single<NativePlugin>();

    // The iPhone's hooks. This build gets its links from the host and uses the engine's clipboard, so they have nothing to do.

    [CalledByPatches]
    public void CopyToClipboard(string text) { }

    [CalledByPatches]
    public string GetSchemeData() => "";

    [CalledByPatches]
    public void ClearSchemeData() { }

    [CalledByPatches]
    public string GetNotification() => "";

    [CalledByPatches]
    public void ClearNotification() { }

    /// <summary>An address to connect to, IPv6 where the name has one. The look-up of a name blocks.</summary>
    [CalledByPatches]
    public void ConvertIPOrHost(string ipOrHost, out string convertedHost, out AddressFamily convertedFamily)
    {
        convertedFamily = AddressFamily.InterNetwork;
        if (IsIPAddress(ipOrHost))
        {
            GetIPType(ipOrHost, out convertedHost, out convertedFamily);
            if (convertedHost.Length == 0)
                convertedHost = ipOrHost;
            return;
        }
        convertedHost = GetIPAddress(ipOrHost, ADDRESSFAM.IPv6) ?? "";
        if (convertedHost.Length > 0)
            convertedFamily = AddressFamily.InterNetworkV6;
        else
            convertedHost = GetIPAddress(ipOrHost, ADDRESSFAM.IPv4) ?? "";
        if (convertedHost.Length == 0)
            Log.Error("Can't get IP address");
    }

    /// <summary>Whether the text contains a dotted IPv4 address.</summary>
    public bool IsIPAddress(string data) => Dotted().IsMatch(data);

    public void GetIPType(string serverIp, out string newServerIp, out AddressFamily IPType)
    {
        (newServerIp, IPType) = (serverIp, AddressFamily.InterNetwork);
        try
        {
            if (GetIPv6(serverIp).Split("&&") is [var address, "ipv6", ..])
                (newServerIp, IPType) = (address, AddressFamily.InterNetworkV6);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            Log.Error($"GetIPv6 error: {e.Message}");
        }
    }

    /// <summary>The name's last address of that family; empty when it has none, null when there is nothing to look up.</summary>
    public string? GetIPAddress(string hostName, ADDRESSFAM AF)
    {
        if (AF == ADDRESSFAM.IPv6 && !Native.SupportsIPv6 || hostName.Length == 0)
            return null;
        var family = AF == ADDRESSFAM.IPv6 ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork;
        try
        {
            return Native.Resolve(hostName).LastOrDefault(address => address.AddressFamily == family)?.ToString() ?? "";
        }
        catch (Exception e) when (e is SocketException or ArgumentException)
        {
            Log.Error($"GetIPAddress error: {e.Message}");
            return "";
        }
    }

    public string GetIPv6(string host) => Native.GetIPv6(host);

    [GeneratedRegex(@"\b\d{1,3}(\.\d{1,3}){3}\b")]
    private static partial Regex Dotted();
}

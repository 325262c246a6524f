using System.Net;
using System.Net.Sockets;

namespace Lumora.Client.Platform;

/// <summary>The system calls used by the address helpers. Tests replace them.</summary>
public sealed class NativePlugin
{
    /// <summary>The address to use, "&amp;&amp;", and "ipv6" when the network needs a synthesised IPv6 address. Here it never does.</summary>
    public Func<string, string> GetIPv6 { get; set; } = host => host + "&&ipv4";
    public Func<string, IPAddress[]> Resolve { get; set; } = Dns.GetHostAddresses;
    public bool SupportsIPv6 { get; set; } = Socket.OSSupportsIPv6;
}

using System.Net;
using System.Net.Sockets;

namespace Lumora.TableServer.Web;

/// <summary>The host name under which clients reach an address that the server listens on.</summary>
static class PublicAddress
{
    /// <summary>What all HTTP paths of the server begin with.</summary>
    public const string Root = "server1/";

    /// <summary>The address of all HTTP paths.</summary>
    /// <param name="authority">The host with its port.</param>
    public static Uri BaseOf(string authority) => new($"http://{authority}/{Root}");

    /// <summary>A wildcard address cannot be connected to, so the machine's LAN address replaces it.</summary>
    public static string Of(IPAddress listening) =>
        listening.Equals(IPAddress.Any) || listening.Equals(IPAddress.IPv6Any) ? $"{LocalNetwork.Address() ?? IPAddress.Loopback}"
        : listening.AddressFamily == AddressFamily.InterNetworkV6 ? $"[{listening}]"
        : listening.ToString();
}

using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Lumora.TableServer.Web;

/// <summary>The host name under which clients reach an address that the server listens on.</summary>
static class PublicAddress
{
    /// <summary>A wildcard address cannot be connected to, so the machine's LAN address replaces it.</summary>
    public static string Of(IPAddress listening) =>
        listening.Equals(IPAddress.Any) || listening.Equals(IPAddress.IPv6Any) ? InNetwork().ToString()
        : listening.AddressFamily == AddressFamily.InterNetworkV6 ? $"[{listening}]"
        : listening.ToString();

    static IPAddress InNetwork() =>
        NetworkInterface
            .GetAllNetworkInterfaces()
            .Where(card => card.OperationalStatus == OperationalStatus.Up)
            .Select(card => card.GetIPProperties())
            // Network adapters without a gateway are usually virtual.
            .OrderByDescending(card => card.GatewayAddresses.Count > 0)
            .SelectMany(card => card.UnicastAddresses.Select(unicast => unicast.Address))
            .FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(address))
        ?? IPAddress.Loopback;
}

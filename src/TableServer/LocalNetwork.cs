using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Lumora.TableServer;

/// <summary>This computer as its neighbours in the network see it.</summary>
public static class LocalNetwork
{
    /// <summary>The IPv4 address at which others reach this computer; null without a network.</summary>
    public static IPAddress? Address()
    {
        try
        {
            return NetworkInterface
                .GetAllNetworkInterfaces()
                .Where(card => card.OperationalStatus == OperationalStatus.Up)
                .Select(card => card.GetIPProperties())
                // Network adapters without a gateway are usually virtual.
                .OrderByDescending(card => card.GatewayAddresses.Count > 0)
                .SelectMany(card => card.UnicastAddresses.Select(own => own.Address))
                .FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(address));
        }
        catch (NetworkInformationException)
        {
            return null;
        }
    }
}

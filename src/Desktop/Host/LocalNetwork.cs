using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Lumora.Desktop.Host;

/// <summary>This computer as its neighbours in the network see it.</summary>
static class LocalNetwork
{
    /// <summary>The address at which others reach this computer; null without a network.</summary>
    public static string? Address()
    {
        try
        {
            return NetworkInterface
                .GetAllNetworkInterfaces()
                .Where(link => link is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
                .Select(link => link.GetIPProperties())
                .Where(link => link.GatewayAddresses.Count > 0) // not one that only virtual machines see
                .SelectMany(link => link.UnicastAddresses)
                .FirstOrDefault(own => own.Address.AddressFamily == AddressFamily.InterNetwork)
                ?.Address.ToString();
        }
        catch (NetworkInformationException)
        {
            return null;
        }
    }
}

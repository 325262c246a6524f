/*
 * Reads the network's state once when built, then lets the system's change events overwrite the
 * two properties. The handlers are never detached, so these static events keep the watcher alive.
 */
using System.Net.NetworkInformation;

namespace Lumora.Desktop.Machine;

/// <summary>Tracks whether the machine has a network, and whether that is only mobile data.</summary>
sealed class NetworkWatcher
{
    public NetworkWatcher()
    {
        Reachable = NetworkInterface.GetIsNetworkAvailable();
        NetworkChange.NetworkAvailabilityChanged += (_, change) => Reachable = change.IsAvailable;
        OnMobileData = HasOnlyMobileLinks();
        NetworkChange.NetworkAddressChanged += (_, _) => OnMobileData = HasOnlyMobileLinks();
    }

    public bool Reachable { get; private set; }
    public bool OnMobileData { get; private set; }

    static bool HasOnlyMobileLinks()
    {
        try
        {
            // Loopback and tunnels say nothing about the physical link: mobile data with a tunnel
            // over it still counts as mobile, but one Ethernet link that is up makes the answer
            // false.
            var links = NetworkInterface
                .GetAllNetworkInterfaces()
                .Where(link => link.OperationalStatus == OperationalStatus.Up)
                .Select(link => link.NetworkInterfaceType)
                .Where(kind => kind is not (NetworkInterfaceType.Loopback or NetworkInterfaceType.Tunnel))
                .ToList();
            // TrueForAll is true for an empty list, so the count keeps a machine without links
            // from passing as mobile.
            return links.Count > 0 && links.TrueForAll(kind => kind is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2);
        }
        catch (NetworkInformationException)
        {
            return false;
        }
    }
}

using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Lumora.TableServer;

/// <summary>A network that this computer is in, as its neighbours there see it.</summary>
/// <param name="Address">The IPv4 address at which they reach this computer.</param>
/// <param name="Mask">Neighbours have the same bits under it.</param>
/// <param name="Gateway">The router; null in a network that leads nowhere else.</param>
/// <param name="Router">The router's hardware address; empty when it is not known.</param>
public sealed record LocalNetwork(IPAddress Address, IPAddress Mask, IPAddress? Gateway = null, string Router = "")
{
    /// <summary>All networks, those with a router first: the others are usually virtual.</summary>
    public static IReadOnlyList<LocalNetwork> All()
    {
        try
        {
            return
            [
                .. NetworkInterface
                    .GetAllNetworkInterfaces()
                    .Where(card => card.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown) // tunnels often tell none
                    .SelectMany(Of)
                    .DistinctBy(network => network.Address)
                    .OrderBy(network => network.IsWithoutServer)
                    .ThenBy(network => network.Gateway == null),
            ];
        }
        catch (NetworkInformationException)
        {
            return [];
        }
    }

    /// <summary>The network of this computer with itself, in which it has all addresses that begin with 127.</summary>
    public static LocalNetwork Loopback(IPAddress address) => new(address, IPAddress.Parse("255.0.0.0"));

    /// <summary>The address that reaches all neighbours; the general one would leave by any network card.</summary>
    public IPAddress Broadcast =>
        new([.. Address.GetAddressBytes().Zip(Mask.GetAddressBytes(), (part, fixedBits) => (byte)(part | ~fixedBits))]);

    /// <summary>Whether this is a computer of the network itself, and not one behind the router.</summary>
    public bool Holds(IPAddress neighbour) =>
        neighbour.AddressFamily == AddressFamily.InterNetwork && Part(neighbour).SequenceEqual(Part(Address));

    /// <summary>Whether this is the other network too, as far as is known: this computer may have got another address or card there.</summary>
    public bool IsSame(LocalNetwork other) =>
        Mask.Equals(other.Mask)
        && Holds(other.Address)
        && (Gateway == null || other.Gateway == null || Gateway.Equals(other.Gateway))
        && (Router.Length == 0 || other.Router.Length == 0 || Router == other.Router);

    /// <summary>Two computers on one cable give themselves such addresses.</summary>
    bool IsWithoutServer => Address.GetAddressBytes() is [169, 254, ..];

    byte[] Part(IPAddress address) =>
        [.. address.GetAddressBytes().Zip(Mask.GetAddressBytes(), (part, fixedBits) => (byte)(part & fixedBits))];

    static IEnumerable<LocalNetwork> Of(NetworkInterface card)
    {
        var properties = card.GetIPProperties();
        var gateway = properties
            .GatewayAddresses.Select(router => router.Address)
            .FirstOrDefault(router => router.AddressFamily == AddressFamily.InterNetwork && !router.Equals(IPAddress.Any));
        return properties
            .UnicastAddresses.Where(own => own.Address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(own.Address))
            .Select(own => new LocalNetwork(own.Address, own.IPv4Mask, gateway, gateway == null ? "" : HardwareAddress.Of(gateway)));
    }
}

using System.Net;
using System.Net.Sockets;

namespace Lumora.TableServer.Web;

/// <summary>The networks for whose players the owner has opened his game. Who comes in by another one is turned away.</summary>
/// <param name="listening">The address that the ports are bound to; the wildcard hears all networks.</param>
/// <param name="present">Reads the networks that this computer is in.</param>
/// <param name="everywhere">Whether the game is open in any network that the computer comes to.</param>
sealed class OpenNetworks(IPAddress listening, Func<IReadOnlyList<LocalNetwork>> present, bool everywhere)
{
    readonly Lock changing = new();
    LocalNetwork[] opened = [];

    /// <summary>The networks that the computer is in now, as far as the ports hear them.</summary>
    public IReadOnlyList<LocalNetwork> Heard { get; private set; } = [];

    /// <summary>Those of them for which the game is open.</summary>
    public IReadOnlyList<LocalNetwork> Open { get; private set; } = [];

    /// <summary>Opens the game for all networks that the computer is in now.</summary>
    public void Add()
    {
        lock (changing)
        {
            Read();
            opened = [.. opened.Where(old => !Heard.Any(old.IsSame)), .. Heard];
            Open = Heard;
        }
    }

    /// <summary>Learns where the computer is by now.</summary>
    public void Refresh()
    {
        lock (changing)
        {
            Read();
            Open = everywhere ? Heard : [.. Heard.Where(network => opened.Any(network.IsSame))];
            // Of a network that has just begun, the router's hardware address may be known only later.
            opened = [.. opened.Select(old => old.Router.Length > 0 ? old : Open.FirstOrDefault(old.IsSame, old))];
        }
    }

    /// <param name="peer">Who comes in.</param>
    /// <param name="asked">Which address of this computer he has asked; null when he has asked all his neighbours.</param>
    public bool Admits(IPAddress peer, IPAddress? asked)
    {
        if (everywhere)
            return true;
        peer = peer.MapToIPv4();
        // One from farther away has come by the network of the address that he knows.
        var way =
            Heard.FirstOrDefault(network => network.Holds(peer))
            ?? Heard.FirstOrDefault(network => network.Address.Equals(asked?.MapToIPv4()));
        return way == null ? IPAddress.IsLoopback(peer) : Open.Contains(way);
    }

    void Read() =>
        Heard =
            IsWildcard(listening) ? present()
            : everywhere || IPAddress.IsLoopback(listening) ? [LocalNetwork.Loopback(listening)]
            : [.. present().Where(network => network.Address.Equals(listening))];

    static bool IsWildcard(IPAddress address) => address.Equals(IPAddress.Any) || address.Equals(IPAddress.IPv6Any);
}

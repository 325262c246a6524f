using System.Net;

namespace Lumora.TableServer.Web;

/// <summary>
/// The places for connections from elsewhere. When all are taken, the network that has the most gives one up for another, so nobody can
/// keep the others out.
/// </summary>
sealed class Places(int count)
{
    readonly Dictionary<string, List<Place>> networks = [];
    int free = count;

    /// <summary>Takes a place until the result is disposed; null when there is none for this address.</summary>
    /// <param name="giveUp">Ends the connection, whose place another has got.</param>
    public IDisposable? Take(IPAddress address, Action giveUp)
    {
        var place = new Place(this, AddressLimits.NetworkOf(address), giveUp);
        Place? lost = null;
        lock (networks)
        {
            if (free == 0)
            {
                var most = networks.Values.MaxBy(places => places.Count)!;
                if (most.Count <= (networks.GetValueOrDefault(place.Network)?.Count ?? 0) + 1)
                    return null;
                // The newest: who plays there already stays.
                Remove(lost = most[^1]);
            }
            if (!networks.TryGetValue(place.Network, out var own))
                networks.Add(place.Network, own = []);
            own.Add(place);
            free--;
        }
        lost?.GiveUp();
        return place;
    }

    void Remove(Place place)
    {
        lock (networks)
        {
            if (!networks.TryGetValue(place.Network, out var places) || !places.Remove(place))
                return;
            free++;
            if (places.Count == 0)
                networks.Remove(place.Network);
        }
    }

    sealed class Place(Places all, string network, Action giveUp) : IDisposable
    {
        public string Network => network;

        public void GiveUp() => giveUp();

        public void Dispose() => all.Remove(this);
    }
}

using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;

namespace Lumora.TableServer.Web;

/// <summary>
/// What one network address may do to a server that is open to others. The numbers leave room for a hall full of players behind one
/// router, and on the server for everybody else.
/// </summary>
sealed class AddressLimits : IDisposable
{
    /// <summary>Waiting frames are counted in units of so many bytes.</summary>
    const int SendUnit = 64 * 1024;
    const int MostSendUnits = 512;
    const int MostNetworks = 1000;

    /// <summary>Long messages, such as spoken ones, that are being read; those above the limit wait for their turn.</summary>
    readonly PartitionedRateLimiter<IPAddress> longMessages = AtATime(32, waiting: 1500);

    /// <summary>What waits to be sent beyond the usual: 32 MB.</summary>
    readonly PartitionedRateLimiter<IPAddress> waitingFrames = AtATime(MostSendUnits);

    /// <summary>Encrypted connections that are being agreed on: each takes memory. A client that starts opens a dozen.</summary>
    readonly PartitionedRateLimiter<IPAddress> greetings = AtATime(64, waiting: KestrelHost.MostConnections);

    /// <summary>Signing in takes two: the request and the socket. Those above the rate wait for their turn.</summary>
    readonly PartitionedRateLimiter<IPAddress> logins = For(network => Rate(network, atOnce: 1500, then: 20, each: 100, waiting: 1000));

    readonly PartitionedRateLimiter<IPAddress> newAccounts = For(network => Rate(network, atOnce: 600, then: 1, each: 5000));

    /// <summary>Nobody may find strangers' rooms by trying all numbers.</summary>
    readonly PartitionedRateLimiter<IPAddress> roomNumbers = For(network => Rate(network, atOnce: 10, then: 1, each: 60_000));

    /// <summary>The number for which each network has asked last, and how often. Together these questions count as one.</summary>
    readonly Dictionary<string, (int Number, int Times)> lastNumbers = [];

    /// <summary>No player's client asks so much for long.</summary>
    readonly PartitionedRateLimiter<string> requests = PartitionedRateLimiter.Create<string, string>(who =>
        Rate(who, atOnce: 100, then: 2, each: 100, waiting: KestrelHost.MostConnections)
    );

    /// <summary>Waits for the address's turn to sign in; false when too many are waiting.</summary>
    public async ValueTask<bool> SignIn(IPAddress address, CancellationToken end)
    {
        using var lease = await logins.AcquireAsync(address, 1, end);
        return lease.IsAcquired;
    }

    /// <summary>Waits while somebody asks faster than any client does. One connection's requests come one after another.</summary>
    /// <param name="who">A player, or an address.</param>
    public async ValueTask Pace(string who, CancellationToken end) => (await requests.AcquireAsync(who, 1, end)).Dispose();

    /// <summary>Waits until a long message may be read. It counts until the result is disposed.</summary>
    public ValueTask<RateLimitLease> ReadLongMessage(IPAddress address, CancellationToken end) =>
        longMessages.AcquireAsync(address, 1, end);

    /// <summary>Waits until an encrypted connection may be agreed on. It counts until the result is disposed.</summary>
    public ValueTask<RateLimitLease> Greet(IPAddress address, CancellationToken end) => greetings.AcquireAsync(address, 1, end);

    /// <summary>Counts a frame that must wait until the result is disposed; when it is not acquired, too much waits already.</summary>
    public RateLimitLease KeepFrame(IPAddress address, int size) =>
        waitingFrames.AttemptAcquire(address, Math.Min(MostSendUnits, 1 + size / SendUnit));

    public bool MayOpenAccount(IPAddress address) => newAccounts.AttemptAcquire(address).IsAcquired;

    /// <summary>Whether somebody who has not signed in may ask for a room by its number.</summary>
    public bool MayAskForRoom(IPAddress address, int number)
    {
        var network = NetworkOf(address);
        lock (lastNumbers)
        {
            var (last, times) = lastNumbers.GetValueOrDefault(network);
            if (last != number || times == RoomFinder.Attempts)
            {
                if (!roomNumbers.AttemptAcquire(address).IsAcquired)
                    return false;
                times = 0;
            }
            // Anybody can send questions in the name of any address.
            if (lastNumbers.Count == MostNetworks)
                lastNumbers.Clear();
            lastNumbers[network] = (number, times + 1);
            return true;
        }
    }

    public void Dispose()
    {
        logins.Dispose();
        newAccounts.Dispose();
        roomNumbers.Dispose();
        longMessages.Dispose();
        greetings.Dispose();
        waitingFrames.Dispose();
        requests.Dispose();
    }

    /// <param name="atOnce">How many may pass after a long pause.</param>
    /// <param name="then">How many more may pass in each period.</param>
    /// <param name="each">The period, in milliseconds.</param>
    /// <param name="waiting">How many may wait for their turn; the others are refused.</param>
    static RateLimitPartition<T> Rate<T>(T key, int atOnce, int then, int each, int waiting = 0) =>
        RateLimitPartition.GetTokenBucketLimiter(
            key,
            _ =>
                new()
                {
                    TokenLimit = atOnce,
                    TokensPerPeriod = then,
                    ReplenishmentPeriod = TimeSpan.FromMilliseconds(each),
                    QueueLimit = waiting,
                }
        );

    static PartitionedRateLimiter<IPAddress> AtATime(int count, int waiting = 0) =>
        For(network => RateLimitPartition.GetConcurrencyLimiter(network, _ => new() { PermitLimit = count, QueueLimit = waiting }));

    static PartitionedRateLimiter<IPAddress> For(Func<string, RateLimitPartition<string>> limit) =>
        PartitionedRateLimiter.Create<IPAddress, string>(address => limit(NetworkOf(address)));

    /// <summary>A household has one IPv4 address, but a whole IPv6 network: the first 64 bits.</summary>
    public static string NetworkOf(IPAddress address) =>
        address.AddressFamily == AddressFamily.InterNetworkV6 && !address.IsIPv4MappedToIPv6
            ? Convert.ToHexString(address.GetAddressBytes(), 0, 8)
            : address.MapToIPv4().ToString();
}

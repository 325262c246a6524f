using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Lumora.Engine;

/// <summary>
/// Servers that are known by a key of their own, and not by a name or an address. Connections to them are encrypted, also those of
/// plain addresses ("http:" and "ws:"), and fail when anything else answers there.
/// </summary>
public sealed class KnownServers
{
    readonly ConcurrentDictionary<string, string> keys = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>
    /// From now on only the server with this key is spoken to at this host and port, or whoever answers there when the key is empty.
    /// </summary>
    /// <param name="key">As <see cref="AskForKey"/> tells it.</param>
    public void Add(Uri server, string key)
    {
        if (key.Length > 0)
            keys[PlaceOf(server)] = key;
        else
            keys.TryRemove(PlaceOf(server), out _);
    }

    public bool Has(Uri server) => keys.ContainsKey(PlaceOf(server));

    static string PlaceOf(Uri server) => $"{server.IdnHost}:{server.Port}";

    /// <summary>Asks a server for its key. It proves to have it; empty when it has none, and null when nothing answers.</summary>
    public static async Task<string?> AskForKey(Uri server, TimeSpan patience)
    {
        using var late = new CancellationTokenSource(patience);
        try
        {
            var shown = "";
            using var stream = await Encrypt(
                    await Connect(new(server.IdnHost, server.Port), late.Token).ConfigureAwait(false),
                    key => (shown = key).Length > 0,
                    late.Token
                )
                .ConfigureAwait(false);
            return shown;
        }
        catch (AuthenticationException)
        {
            return ""; // it has answered, but in plain text
        }
        catch (Exception e) when (e is SocketException or IOException or OperationCanceledException)
        {
            return null;
        }
    }

    /// <summary>Connects the stage's HTTP client to a known server.</summary>
    internal async ValueTask<Stream> Connect(SocketsHttpConnectionContext target, CancellationToken end) =>
        await Encrypt(
                await Connect(target.DnsEndPoint, end).ConfigureAwait(false),
                key => keys.TryGetValue(PlaceOf(target.InitialRequestMessage.RequestUri!), out var known) && key == known,
                end
            )
            .ConfigureAwait(false);

    static async Task<Stream> Connect(DnsEndPoint server, CancellationToken end)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(server, end).ConfigureAwait(false);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    static async Task<Stream> Encrypt(Stream plain, Func<string, bool> isRight, CancellationToken end)
    {
        var secure = new SslStream(plain);
        try
        {
            var options = new SslClientAuthenticationOptions
            {
                // The key is all that counts: its certificate names nobody, and its dates depend on two clocks.
                RemoteCertificateValidationCallback = (_, certificate, _, _) =>
                    certificate is X509Certificate2 shown && isRight(Fingerprint(shown)),
                // A stranger's certificate could name any address to load more certificates from.
                CertificateChainPolicy = new() { DisableCertificateDownloads = true, RevocationMode = X509RevocationMode.NoCheck },
            };
            await secure.AuthenticateAsClientAsync(options, end).ConfigureAwait(false);
            return secure;
        }
        catch
        {
            await secure.DisposeAsync().ConfigureAwait(false);
            throw;
        }
    }

    static string Fingerprint(X509Certificate2 shown) =>
        Convert.ToHexStringLower(SHA256.HashData(shown.PublicKey.ExportSubjectPublicKeyInfo()))[..32];
}

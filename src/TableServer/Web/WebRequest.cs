using System.Globalization;
using System.Net;
using Lumora.TableServer.Accounts;

namespace Lumora.TableServer.Web;

/// <summary>One HTTP request of the client: its path below the base address and its parameters.</summary>
public sealed class WebRequest
{
    readonly Dictionary<string, string> values = [];

    public WebRequest(string pathAndQuery, string body = "")
    {
        var cut = pathAndQuery.IndexOf('?');
        var path = (cut < 0 ? pathAndQuery : pathAndQuery[..cut]).Trim('/');
        Path = path.StartsWith(PublicAddress.Root, StringComparison.Ordinal) ? path[PublicAddress.Root.Length..].TrimStart('/') : path;
        Body = body;
        if (cut < 0)
            return;
        foreach (var piece in pathAndQuery[(cut + 1)..].Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var equals = piece.IndexOf('=');
            if (equals > 0)
                values[piece[..equals]] = Uri.UnescapeDataString(piece[(equals + 1)..]);
        }
    }

    public string Path { get; }
    public string Body { get; internal set; }

    /// <summary>Where the request came from.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>By which ports it has come.</summary>
    public Entrance Entrance { get; init; }

    /// <summary>How much this address may do; null for the owner.</summary>
    internal AddressLimits? Limits { get; init; }

    /// <summary>The account of the request's session token; null when not signed in.</summary>
    public Account? Player { get; internal set; }

    /// <summary>The player, on paths that only answer signed-in ones.</summary>
    public long Uid => Player!.Uid;

    /// <summary>A parameter's text; empty when it is missing.</summary>
    public string this[string name] => values.GetValueOrDefault(name, "");

    /// <summary>A parameter as an integer; 0 when it is missing or not a number.</summary>
    public long Number(string name) =>
        long.TryParse(this[name], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;
}

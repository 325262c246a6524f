using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Lumora.Engine.Ui;

namespace Lumora.Desktop;

/// <summary>The parsed command line; help.txt lists the options.</summary>
public sealed record Options
{
    public const int DesignWidth = (int)FlatWorld.DesignWidth,
        DesignHeight = (int)FlatWorld.DesignHeight;

    /// <summary>The server to play on; null for the local one.</summary>
    public Uri? Server { get; private init; }

    /// <summary>The address at which the local server accepts other players; null keeps it private.</summary>
    public IPEndPoint? Serve { get; private init; }

    /// <summary>Names the folder of settings and player data; letters, digits, - and _ only.</summary>
    public string Profile { get; private init; } = "default";

    public bool Debug { get; private init; }

    /// <summary>An invitation that opened the game, or null.</summary>
    public string? Link { get; private init; }

    /// <summary>Null chooses a size that suits the screen.</summary>
    public (int Width, int Height)? Size { get; private init; }

    /// <exception cref="ArgumentException">Says in one line what is wrong.</exception>
    public static Options Parse(string[] args)
    {
        var options = new Options();
        for (int i = 0; i < args.Length; i++)
        {
            string Value() => ++i < args.Length ? args[i] : throw new ArgumentException($"{args[i - 1]} needs a value.");
            options = args[i] switch
            {
                "--server" => options with { Server = ReadServer(Value()) },
                "--serve" => options with { Serve = ReadServe(Value()) },
                "--profile" => options with { Profile = ReadProfile(Value()) },
                "--size" => options with { Size = ReadSize(Value()) },
                "--debug" => options with { Debug = true },
                var link when IsLink(link) => options with { Link = link },
                _ => throw new ArgumentException($"There is no option {args[i]}."),
            };
        }
        if (options is { Serve: not null, Server: not null })
            throw new ArgumentException("--serve and --server exclude each other.");
        // A debug server signs anybody in as any player.
        if (options is { Debug: true, Serve.Address: var address } && !IPAddress.IsLoopback(address))
            throw new ArgumentException("--serve takes no address of the network together with --debug.");
        return options;
    }

    /// <summary>What a friend types to play on the server that <see cref="Serve"/> has opened.</summary>
    /// <param name="open">Its address; null while this computer is in no network, or in none with IPv4. It serves all the same.</param>
    public IEnumerable<string> TellWayIn(Uri? open)
    {
        var own = Serve!.AddressFamily == AddressFamily.InterNetworkV6 ? IPAddress.IPv6Loopback : IPAddress.Loopback;
        var address = open ?? new($"http://{new IPEndPoint(own, Serve.Port)}");
        var profile = address.IsLoopback ? " --profile friend" : "";
        yield return $"A friend joins with: ./play --server {address.GetLeftPart(UriPartial.Authority)}{profile}";
        if (open == null)
            yield return $"From another computer he puts the address of this one in place of {address.Host}.";
    }

    internal static bool IsLink(string argument) => argument.StartsWith("lumora://", StringComparison.OrdinalIgnoreCase);

    static IPEndPoint ReadServe(string text)
    {
        // The three game servers take the ports after the one named.
        const int HighestPort = IPEndPoint.MaxPort - 3;
        var place = int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _) ? $"{IPAddress.Loopback}:{text}" : text;
        return IPEndPoint.TryParse(place, out var serve) && serve.Port is > 0 and <= HighestPort
            ? serve
            : throw new ArgumentException($"--serve wants a port such as 9100 or 192.168.1.5:9100, not {text}.");
    }

    internal static Uri ReadServer(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out Uri? server) && server.Scheme is "http" or "https"
            ? new(server, server.AbsolutePath == "/" ? "server1/" : server.AbsolutePath.TrimEnd('/') + "/") // all its paths begin with this
            : throw new ArgumentException($"--server wants an address such as http://192.168.1.5:9100, not {text}.");

    static string ReadProfile(string text) =>
        text.Length is > 0 and <= 40 && text.All(c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_')
            ? text
            : throw new ArgumentException("--profile wants a name of letters, digits, - and _.");

    static (int, int) ReadSize(string text)
    {
        string[] sides = text.Split('x');
        return
            sides.Length == 2
            && int.TryParse(sides[0], out int width)
            && int.TryParse(sides[1], out int height)
            && width is >= 320 and <= 16384
            && height is >= 240 and <= 16384
            ? (width, height)
            : throw new ArgumentException($"--size wants two sides such as 1600x900, not {text}.");
    }
}

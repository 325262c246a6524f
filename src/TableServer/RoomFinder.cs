using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer;

/// <summary>Finds the open server in the local network that has a room with this number, see <see cref="Web.RoomListener"/>.</summary>
public static class RoomFinder
{
    /// <summary>Where open servers listen for questions (UDP).</summary>
    internal const int Port = 9109;

    internal const string Question = "lumora room ";
    internal const int LongestMessage = 512;

    /// <summary>A question may get lost on the way.</summary>
    const int Attempts = 3;

    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(400);

    /// <summary>Takes about a second when nobody has the room; then the result is null.</summary>
    /// <param name="own">This computer's address in the network to ask.</param>
    public static async Task<FoundRoom?> Find(int number, IPAddress own, CancellationToken end)
    {
        var question = Encoding.ASCII.GetBytes(Question + number.ToString(CultureInfo.InvariantCulture));
        var buffer = new byte[LongestMessage];
        try
        {
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { EnableBroadcast = true };
            socket.Bind(new IPEndPoint(own, 0));
            for (var attempt = 0; attempt < Attempts; attempt++)
            {
                await socket.SendToAsync(question, new IPEndPoint(BroadcastFrom(own), Port), end);
                using var waiting = CancellationTokenSource.CreateLinkedTokenSource(end);
                waiting.CancelAfter(patience);
                try
                {
                    while (true)
                    {
                        var got = await socket.ReceiveFromAsync(buffer, new IPEndPoint(IPAddress.Any, 0), waiting.Token);
                        if (Read(buffer.AsSpan(0, got.ReceivedBytes), number, (IPEndPoint)got.RemoteEndPoint) is { } room)
                            return room;
                    }
                }
                catch (OperationCanceledException) when (!end.IsCancellationRequested) { } // nobody has answered yet
            }
        }
        catch (SocketException) { } // there is no network
        return null;
    }

    internal static byte[] Answer(int number, int port, string host, int game) =>
        Encoding.UTF8.GetBytes(
            new JsonObject
            {
                ["room"] = number,
                ["port"] = port,
                ["host"] = host,
                ["game"] = game,
            }.ToJsonString()
        );

    /// <summary>The answer names no address, so that it can lead nobody to a third computer.</summary>
    static FoundRoom? Read(ReadOnlySpan<byte> answer, int number, IPEndPoint sender)
    {
        try
        {
            return
                JsonNode.Parse(answer) is JsonObject told
                && (int?)told["room"] == number
                && (int?)told["port"] is > 0 and <= IPEndPoint.MaxPort and var port
                ? new(PublicAddress.BaseOf($"{sender.Address}:{port}"), (string?)told["host"] ?? "", (GameType)((int?)told["game"] ?? 0))
                : null;
        }
        catch (Exception wrong) when (wrong is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>The address that reaches all neighbours; the general one would leave by any network card.</summary>
    static IPAddress BroadcastFrom(IPAddress own)
    {
        var place = own.GetAddressBytes();
        foreach (var card in NetworkInterface.GetAllNetworkInterfaces().SelectMany(card => card.GetIPProperties().UnicastAddresses))
        {
            if (card.Address.AddressFamily != AddressFamily.InterNetwork)
                continue;
            var (other, mask) = (card.Address.GetAddressBytes(), card.IPv4Mask.GetAddressBytes());
            if (place.Zip(other, mask).All(part => (part.First & part.Third) == (part.Second & part.Third)))
                return new(place.Zip(mask, (part, fixedBits) => (byte)(part | ~fixedBits)).ToArray());
        }
        return IPAddress.Broadcast;
    }
}

using System.Globalization;
using System.Net;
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
    internal const int Attempts = 3;

    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(400);

    /// <summary>Asks in all these networks at once. It takes about a second when nobody has the room; then the result is null.</summary>
    /// <param name="game">The id of the game that has the room: anybody may answer, and faster. Empty when it is not known.</param>
    public static async Task<FoundRoom?> Find(int number, string game, IEnumerable<LocalNetwork> networks)
    {
        var end = new CancellationTokenSource();
        await foreach (var answer in Task.WhenEach(networks.Select(network => Find(number, game, network, end.Token))))
            if (await answer is { } room)
            {
                await end.CancelAsync();
                return room;
            }
        return null;
    }

    static async Task<FoundRoom?> Find(int number, string game, LocalNetwork network, CancellationToken end)
    {
        var question = Encoding.ASCII.GetBytes(Question + number.ToString(CultureInfo.InvariantCulture));
        var buffer = new byte[LongestMessage];
        try
        {
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { EnableBroadcast = true };
            socket.Bind(new IPEndPoint(network.Address, 0));
            for (var attempt = 0; attempt < Attempts && !end.IsCancellationRequested; attempt++)
            {
                await socket.SendToAsync(question, new IPEndPoint(network.Broadcast, Port));
                using var waiting = CancellationTokenSource.CreateLinkedTokenSource(end);
                waiting.CancelAfter(patience);
                try
                {
                    while (true)
                    {
                        var got = await socket.ReceiveFromAsync(buffer, new IPEndPoint(IPAddress.Any, 0), waiting.Token);
                        if (
                            Read(buffer.AsSpan(0, got.ReceivedBytes), number, (IPEndPoint)got.RemoteEndPoint) is { } room
                            && (game.Length == 0 || room.GameId == game)
                        )
                            return room;
                    }
                }
                catch (OperationCanceledException) { } // nobody has answered yet
            }
        }
        catch (SocketException) { } // the network has gone, or hears no such question
        return null;
    }

    internal static byte[] Answer(int number, int port, string gameId, string host, int game) =>
        Encoding.UTF8.GetBytes(
            new JsonObject
            {
                ["room"] = number,
                ["port"] = port,
                ["id"] = gameId,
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
                ? new(
                    PublicAddress.BaseOf($"{sender.Address}:{port}"),
                    (string?)told["id"] ?? "",
                    (string?)told["host"] ?? "",
                    (GameType)((int?)told["game"] ?? 0)
                )
                : null;
        }
        catch (Exception wrong) when (wrong is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            return null;
        }
    }
}

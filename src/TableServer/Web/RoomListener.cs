using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Lumora.TableServer.Play;

namespace Lumora.TableServer.Web;

/// <summary>
/// Tells neighbours in the network who look for a friend room by its number that it is here. Who asks for a number that this server
/// does not have gets no answer at all.
/// </summary>
sealed class RoomListener : IDisposable
{
    readonly GameServer server;
    readonly AddressLimits limits;
    readonly OpenNetworks networks;
    readonly int port;

    /// <summary>Only a socket that is bound to no address hears broadcasts, but the answer must come from the server's address.</summary>
    readonly Socket hearing = NewSocket(),
        speaking = NewSocket();

    RoomListener(GameServer server, AddressLimits limits, OpenNetworks networks, IPEndPoint place)
    {
        (this.server, this.limits, this.networks, port) = (server, limits, networks, place.Port);
        try
        {
            // Several games on one computer all hear a broadcast.
            hearing.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            hearing.Bind(new IPEndPoint(IPAddress.Any, RoomFinder.Port));
            speaking.Bind(new IPEndPoint(place.Address, 0));
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Null when the port is taken: friends then come by invitation only.</summary>
    /// <param name="place">The server's address and HTTP port.</param>
    public static RoomListener? Start(GameServer server, AddressLimits limits, OpenNetworks networks, IPEndPoint place)
    {
        if (place.AddressFamily != AddressFamily.InterNetwork)
            return null;
        try
        {
            var listener = new RoomListener(server, limits, networks, place);
            _ = listener.Listen();
            return listener;
        }
        catch (SocketException)
        {
            return null;
        }
    }

    public void Dispose()
    {
        hearing.Dispose();
        speaking.Dispose();
    }

    static Socket NewSocket() => new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);

    async Task Listen()
    {
        var buffer = new byte[RoomFinder.LongestMessage];
        while (true)
            try
            {
                var got = await hearing.ReceiveFromAsync(buffer, new IPEndPoint(IPAddress.Any, 0));
                var asker = (IPEndPoint)got.RemoteEndPoint;
                var text = Encoding.ASCII.GetString(buffer, 0, got.ReceivedBytes);
                if (
                    text.StartsWith(RoomFinder.Question, StringComparison.Ordinal)
                    && int.TryParse(
                        text.AsSpan(RoomFinder.Question.Length),
                        NumberStyles.None,
                        CultureInfo.InvariantCulture,
                        out var number
                    )
                    && networks.Admits(asker.Address, null)
                    && limits.MayAskForRoom(asker.Address, number)
                )
                    server.Loop.Post(() => Answer(number, asker));
            }
            catch (Exception closed)
                when (closed is ObjectDisposedException or SocketException { SocketErrorCode: SocketError.OperationAborted })
            {
                return;
            }
            catch (SocketException) { } // one question was too long, or an earlier answer reached nobody
    }

    void Answer(int number, IPEndPoint asker)
    {
        if (server.Tables.Find(number) is not FriendRoom room || room.Find(room.Owner) is not { } owner)
            return;
        try
        {
            speaking.SendTo(RoomFinder.Answer(number, port, server.GameId!, owner.Persona.Nickname, room.Category), asker);
        }
        catch (Exception gone) when (gone is SocketException or ObjectDisposedException) { } // he may ask again
    }
}

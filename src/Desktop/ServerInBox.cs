using System.Text;
using Lumora.Engine;
using Lumora.TableServer;
using Lumora.TableServer.Gate;

namespace Lumora.Desktop;

/// <summary>
/// The server in this program, asked without the network: that saves a fifth of the work at the start. On a manually advanced loop, an
/// hour of play takes seconds and is deterministic.
/// </summary>
public sealed class ServerInBox(GameServer server) : IWebServer
{
    public bool Ask(WebRequest request, Action<WebAnswer> answered)
    {
        var address = server.BaseAddress.ToString();
        if (!request.Url.StartsWith(address, StringComparison.OrdinalIgnoreCase))
            return false;
        server.Ask(
            request.Url[address.Length..],
            Encoding.UTF8.GetString(request.Body ?? []),
            answer => answered(WebAnswer.Of(answer.Content.ToArray(), answer.Status))
        );
        return true;
    }

    public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed) =>
        server.Connect(address, received, closed) is { } connection ? new Peer(connection) : null;

    sealed class Peer(Connection connection) : IWebPeer
    {
        public void Receive(byte[] frame) => connection.Receive(frame);

        public void Close() => connection.Drop();
    }
}

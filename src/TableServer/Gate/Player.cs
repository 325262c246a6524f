using Google.Protobuf;
using Protocol;

namespace Lumora.TableServer.Gate;

/// <summary>A signed-in player with the connection of the moment, or without one.</summary>
sealed class Player(long uid, ServerLoop loop) : IPlayerLink
{
    public long Uid => uid;
    public bool Online => Connection is not null;
    public Connection? Connection { get; set; }

    public void Send(PbMessage message)
    {
        if (Connection is null)
            return;
        // The client sets its clock by this field.
        message.ResServerTime = loop.Now;
        Connection.Send(message.ToByteArray());
    }
}

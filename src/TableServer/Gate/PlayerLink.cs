using Google.Protobuf;
using Lumora.TableServer.Accounts;
using Protocol;

namespace Lumora.TableServer.Gate;

/// <summary>A signed-in player and their current connection, if any.</summary>
sealed class PlayerLink(long uid, ServerLoop loop, Database database) : IPlayerLink
{
    public long Uid => uid;
    public bool Online => Connection is not null;
    public string Address => Connection?.Address ?? "";
    public Entrance Entrance => Connection?.Entrance ?? Entrance.Guests;

    public Connection? Connection { get; set; }

    public void Send(PbMessage message)
    {
        if (Connection is not { } connection)
            return;
        // The client sets its clock by this field.
        message.ResServerTime = loop.Now;
        var frame = message.ToByteArray();
        // A player must not hear of a change that is rolled back afterwards.
        database.AfterCommit(() => connection.Send(frame));
    }
}

using Protocol;

namespace Lumora.TableServer;

/// <summary>A signed-in player to send messages to, online or not.</summary>
public interface IPlayerLink
{
    long Uid { get; }
    bool Online { get; }

    /// <summary>The IP address of the player's socket; empty while offline.</summary>
    string Address => "";

    /// <summary>By which ports he has come.</summary>
    Entrance Entrance => Entrance.Private;

    /// <summary>Sends to the player's socket; the message is dropped while the player is offline.</summary>
    void Send(PbMessage message);
}

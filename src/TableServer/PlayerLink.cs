using Protocol;

namespace Lumora.TableServer;

/// <summary>A signed-in player to send messages to, online or not.</summary>
public interface IPlayerLink
{
    long Uid { get; }
    bool Online { get; }

    /// <summary>The network address of the player's socket; empty while there is none.</summary>
    string Address => "";

    /// <summary>Sends to the player's socket; silently dropped while there is none.</summary>
    void Send(PbMessage message);
}

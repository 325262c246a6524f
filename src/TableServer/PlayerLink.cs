using Protocol;

namespace Lumora.TableServer;

/// <summary>A signed-in player as the tables see one: somebody to write to, present or not.</summary>
public interface IPlayerLink
{
    long Uid { get; }
    bool Online { get; }

    /// <summary>The numbers of the rooms that the player's server hosts; a room made for the player takes one of them.</summary>
    (int Lowest, int Highest) RoomNumbers => (100_000, 499_999);

    /// <summary>Sends to the player's socket; silently dropped while there is none.</summary>
    void Send(PbMessage message);
}

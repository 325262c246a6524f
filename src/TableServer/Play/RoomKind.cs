namespace Lumora.TableServer.Play;

/// <summary>What a room is for; the values are the protocol's and those of stored rounds.</summary>
enum RoomKind
{
    Coin = 1,
    Friend = 2,
    Level = 6,
}

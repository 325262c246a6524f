namespace Lumora.TableServer.Play;

/// <summary>How far a room's match has come; the values are the protocol's.</summary>
enum RoomState
{
    Waiting = 1,
    Ready = 2,
    BeforeDeal = 3,
    Playing = 4,
    Over = 5,
}

namespace Lumora.TableServer.Play;

/// <summary>A player's status in a room; the values are the protocol's.</summary>
enum PlayerState
{
    Free = 1,
    Joined = 2,
    Ready = 3,
    Playing = 5,
    Offline = 6,
    Left = 7,
}

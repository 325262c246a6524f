namespace Lumora.TableServer.Play;

/// <summary>The actions that a player can be offered; the values are the protocol's and differ from those of meld kinds.</summary>
enum Act
{
    Pass = 0,
    Chow = 1,
    Pong = 2,
    ExposedKong = 3,
    WinOnDiscard = 4,
    ConcealedKong = 5,
    AddedKong = 6,
    SelfDrawnWin = 8,
    Turn = 9,
    FollowDealer = 10,
}

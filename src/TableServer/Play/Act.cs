namespace Lumora.TableServer.Play;

/// <summary>What a player can be offered or do; the numbers are those of the protocol. Meld kinds are numbered apart.</summary>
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

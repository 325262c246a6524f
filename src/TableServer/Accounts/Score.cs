namespace Lumora.TableServer.Accounts;

/// <summary>A player's statistics for one game type.</summary>
public sealed record Score(
    int HomeType,
    int Category,
    int Rounds,
    int Wins,
    int Losses,
    int BestMultiple,
    int BestFan,
    string Ghosts,
    int WinTile,
    string Hand
);

namespace Lumora.TableServer.Play;

/// <summary>How the player won, for the marker at the seat.</summary>
enum Ending
{
    None,
    OnDiscard = 1,
    SelfDrawn = 2,
}

namespace Lumora.TableServer.Play;

/// <summary>What a player is asked to decide.</summary>
enum Ask
{
    ThreeTiles,
    MissingSuit,
    OwnTurn,
    Discard,
    Claim,
}

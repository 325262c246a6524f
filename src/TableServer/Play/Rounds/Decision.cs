using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>What a player does about a question. Which parts count depends on what was asked.</summary>
sealed record Decision
{
    public Act Act { get; init; }

    /// <summary>The three tiles to pass on, the tiles of a kong, the hand's tiles for a chow, or the discard.</summary>
    public Piece[] Tiles { get; init; } = [];
    public int MissingSuit { get; init; }
    public bool OpensHand { get; init; }

    /// <summary>The server decided because the player did not.</summary>
    public bool ForAbsent { get; init; }
}

using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>A meld as it lies on the table: which tiles, and who gave each.</summary>
sealed class TableMeld(MeldKind kind, Seat from, Piece? claimed, IReadOnlyList<(Piece Piece, Seat Giver)> tiles)
{
    public MeldKind Kind { get; } = kind;

    /// <summary>Whose tile was claimed; the owner himself for a concealed kong.</summary>
    public Seat From { get; } = from;
    public Piece? Claimed { get; } = claimed;
    public IReadOnlyList<(Piece Piece, Seat Giver)> Tiles { get; } = tiles;
    public int Cid => Tiles[0].Piece.Cid;

    /// <summary>The tile that a winner robbed when it was added to this pong.</summary>
    public Piece? Robbed { get; init; }

    public Meld ForRules { get; } = new(kind, [.. tiles.Select(tile => tile.Piece.Cid).Order()], from.Index);
}

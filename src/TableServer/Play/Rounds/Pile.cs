using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>
/// The wall of one round. Players draw from the front; replacements come from the far end.
/// The draw order of each tile is recorded, since the client uses it to find a hand's newest tile.
/// </summary>
sealed class Pile(Piece[] order)
{
    /// <summary>The draw order by the tiles' ids.</summary>
    readonly int[] left = new int[256];
    int front,
        back,
        leaving;

    public IReadOnlyList<Piece> Order => order;
    public int Size => order.Length;
    public int Remaining => order.Length - front - back;
    public bool IsEmpty => Remaining == 0;

    /// <summary>Tiles taken from the far end so far.</summary>
    public int Replacements => back;

    public Piece Draw() => Leave(order[front++]);

    public Piece DrawReplacement() => Leave(order[^++back]);

    /// <summary>The tile's position in the draw order, from 1.</summary>
    public int LeftAs(Piece piece) => left[piece.Sid];

    /// <summary>The tiles still there, next one first.</summary>
    public ReadOnlySpan<Piece> Rest => order.AsSpan(front, Remaining);

    Piece Leave(Piece piece)
    {
        left[piece.Sid] = ++leaving;
        return piece;
    }
}

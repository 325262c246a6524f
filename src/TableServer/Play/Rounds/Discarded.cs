using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>A discarded tile. It stays in the list after being claimed, because the client draws the rivers from that list.</summary>
sealed class Discarded(Piece piece, int number)
{
    public Piece Piece { get; } = piece;
    public int Number { get; } = number;
    public Seat? TakenBy { get; set; }
}

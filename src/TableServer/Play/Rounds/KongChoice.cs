using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>A kong that can be made now. The first tile identifies it.</summary>
sealed record KongChoice(MeldKind Kind, Piece[] Tiles)
{
    public TableMeld ToMeld(Seat seat) =>
        Kind == MeldKind.AddedKong && seat.Melds.Find(meld => meld.Kind == MeldKind.Pong && meld.Cid == Tiles[0].Cid) is { } pong
            ? new TableMeld(Kind, pong.From, pong.Claimed, [.. pong.Tiles, (Tiles[0], seat)])
            : new TableMeld(Kind, seat, null, [.. Tiles.Select(piece => (piece, seat))]);
}

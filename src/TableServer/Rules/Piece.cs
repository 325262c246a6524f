namespace Lumora.TableServer.Rules;

/// <summary>
/// A physical tile. Both numbers belong together: in the types with six red dragons the last two carry numbers
/// that elsewhere are green dragons, so the kind cannot be worked out from the number alone.
/// </summary>
public readonly record struct Piece(int Sid, int Cid)
{
    public static Piece Of(int cid, int copy) =>
        new(
            cid >= Tile.FirstFlower ? cid + 124
                : copy > 4 ? 140 + copy
                : 4 * cid + copy,
            cid
        );
}

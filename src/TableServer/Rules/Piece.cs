namespace Lumora.TableServer.Rules;

/// <summary>
/// A physical tile: its id and its kind. Ids run on in steps of four for each kind, and of one for each flower. The kind cannot be derived
/// from the id, because games with six red dragons give the last two the ids that otherwise belong to green dragons.
/// </summary>
public readonly record struct Piece(int Sid, int Cid)
{
    public static Piece Of(int cid, int copy) =>
        new(cid >= Tile.FirstFlower ? 4 * Tile.FirstFlower + 1 + cid - Tile.FirstFlower : 4 * cid + copy, cid);
}

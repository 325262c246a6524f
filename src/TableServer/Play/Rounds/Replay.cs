/*
 * Builds a single protobuf record of a round in memory, step by step. Begin creates it with the
 * round's settings and starting hands, the Note methods append steps in the order they are called,
 * and Finish adds the result and serializes everything. While the record is null, because Begin
 * has not run or found no people in the room, the notes have no effect on it, so callers need no
 * check of their own. Finish does need one and relies on IsKept.
 */
using Google.Protobuf;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Records a round in the replay format, unless only robots play. Seats are identified by their wind.</summary>
sealed class Replay(Room room, Board board)
{
    // The format's numbers for the two kinds of steps, for a discard and for the button that shows a ready hand.
    const int HandStep = 1,
        TableStep = 2;
    /// <summary>
    /// The other hand steps take their number from Act; a discard has this one instead.
    /// </summary>
    const int PutDown = 20;
    const int ReadyButton = 10;

    /// <summary>The key of the highest possible win among the round's settings.</summary>
    const int MaxWinKey = 2;

    /// <summary>
    /// The seats last noted as ready, so that NoteReady can tell a change from a repetition.
    /// </summary>
    readonly HashSet<Seat> ready = [];

    SRI? record;

    public bool IsKept => record is not null;

    /// <summary>Call after the deal, and before anything else is recorded.</summary>
    public void Begin()
    {
        // The record stays null here, which turns the later notes off for the whole round.
        if (!room.HasPeople)
            return;
        var (dealer, dice) = (board.Dealer, board.Dice);
        record = new SRI
        {
            Rb = new()
            {
                Hid = room.Id,
                Cid = room.Category,
                Did = dealer.Uid,
                Rn = board.Place.Number,
                On = board.Wall.Size,
                Oid = board.Seats.Find(seat => seat.Uid == room.Owner)?.Wind ?? dealer.Wind,
                Tn = room.RoundsToPlay,
            },
        };
        record.Rb.Din.Add([dice.First, dice.Second]);
        if (board.Indicator is { } shown)
            record.Rb.Gid.Add(shown.Cid);
        // These follow the indicator in the same list, so the indicator comes first where there is
        // one.
        record.Rb.Gid.AddRange(board.Wild);
        record.Rb.Sfl[MaxWinKey] = board.Rules.MaxWin;
        NoteHands();
    }

    /// <summary>Records the starting hands. Called again after the tile exchange, since a replay begins after it.</summary>
    public void NoteHands()
    {
        if (record is null)
            return;
        record.Rb.Rmn = board.Wall.Remaining;
        // This is a list, so a second call would add each seat again; the maps below are
        // overwritten by wind.
        record.Rb.Pl.Clear();
        foreach (var seat in board.Seats)
        {
            record.Rb.Pl.Add(
                new SimP
                {
                    Dw = seat.Wind,
                    Pt = seat.Player.Points,
                    Uid = seat.Uid,
                }
            );
            // Sorted by when each tile left the wall, so the newest tile comes last.
            record.Rb.Hif[seat.Wind] = Tiles(seat.Hand.OrderBy(board.Wall.LeftAs));
            if (seat.SetAside == 0)
                continue;
            // Where red is the only kind set aside, the count says enough. Otherwise the tiles
            // themselves are taken from the river, without the indicator.
            if (board.Rules.SetAside == Tile.Bit(Tile.Red))
                record.Rb.Rdn[seat.Wind] = seat.SetAside;
            else
                record.Rb.Fif[seat.Wind] = Tiles(seat.River.Select(tile => tile.Piece).Where(piece => piece != board.Indicator));
        }
    }

    static SimC Tiles(IEnumerable<Piece> pieces)
    {
        var tiles = new SimC();
        tiles.Sid.AddRange(pieces.Select(piece => piece.Sid));
        return tiles;
    }

    // Moves.

    public void NoteDraw(Seat seat, Piece piece) => NoteMove(seat, (int)Act.Turn, piece.Sid, board.Wall.Remaining);

    /// <summary>
    /// The count is read at the moment of the call, and is 0 for a tile of a kind that is not set
    /// aside.
    /// </summary>
    public void NoteDiscard(Seat seat, Piece piece) =>
        NoteMove(seat, PutDown, piece.Sid, Tile.IsIn(piece.Cid, board.Rules.SetAside) ? seat.SetAside : 0);

    public void NotePass(Seat seat) => NoteMove(seat, (int)Act.Pass);

    public void NoteWin(Seat seat, Act how) => NoteMove(seat, (int)how);

    public void NoteMeld(Seat seat, TableMeld meld)
    {
        // The claimed tile has another giver, so for a chow this leaves the two tiles from the
        // hand, in the meld's order.
        var own = meld.Tiles.Where(tile => tile.Giver == seat).Select(tile => tile.Piece.Sid).ToArray();
        // An added kong, the last case, is recorded by its kind; the others name single tiles by
        // their ids.
        var (what, tiles) = meld.Kind switch
        {
            MeldKind.Chow => (
                Act.Chow,
                new SimPK
                {
                    Rsid = meld.Claimed!.Value.Sid,
                    Scid = own[0],
                    Morescid = own[1],
                }
            ),
            MeldKind.Pong => (Act.Pong, new SimPK { Rsid = meld.Claimed!.Value.Sid }),
            MeldKind.ExposedKong => (Act.ExposedKong, new SimPK { Rsid = meld.Claimed!.Value.Sid }),
            MeldKind.ConcealedKong => (Act.ConcealedKong, new SimPK { Rsid = own[0] }),
            _ => (Act.AddedKong, new SimPK { Scid = meld.Cid }),
        };
        NoteMove(seat, (int)what, meld: tiles);
    }

    void NoteMove(Seat seat, int what, int tile = 0, int count = 0, SimPK? meld = null) =>
        record?.Hi.Add(
            new SimHnd
            {
                Up = seat.Wind,
                Ht = HandStep,
                Hi = new()
                {
                    Lt = what,
                    Vl = tile,
                    Rc = count,
                    Pk = meld,
                },
            }
        );

    // Everything else, while the round runs.

    public void Note(Player player, Happening what, params int[] values)
    {
        // Unlike moves, these steps are dropped once the round is over, and for a player without a
        // seat.
        if (record is not null && !board.IsOver && board.SeatOf(player) is { } seat)
            record.Hi.Add(
                new SimHnd
                {
                    Up = seat.Wind,
                    Ht = TableStep,
                    Os = new() { Lt = (int)what, Sl = { values } },
                }
            );
    }

    public void NoteOffer(Question question) =>
        Note(question.Seat.Player, Happening.Offered, [.. question.Offers.Select(offer => (int)offer)]);

    /// <summary>Only a change is recorded.</summary>
    public void NoteReady(Seat seat, bool waits)
    {
        // Add and Remove return true only if the set changed. Calls with true, true, false record
        // 1, then nothing, then 0; a first call with false records nothing.
        if (waits ? ready.Add(seat) : ready.Remove(seat))
            Note(seat.Player, Happening.Ready, ReadyButton, waits ? 1 : 0);
    }

    /// <summary>
    /// Requires a record, so check IsKept first; without one this throws.
    /// </summary>
    public byte[] Finish(Push_Desk_RoundEndInfo result)
    {
        record!.Re = result;
        record.Fi = result.FinalInfo;
        return record.ToByteArray();
    }
}

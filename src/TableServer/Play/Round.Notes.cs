using System.Text.Json.Nodes;
using Google.Protobuf;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Records the round in the replay format. Seats are identified by their wind.</summary>
sealed partial class Round
{
    const int HandStep = 1,
        TableStep = 2;
    const int PutDown = 20;

    /// <summary>Table events other than moves; the values are the replay format's.</summary>
    public enum Happening
    {
        DealerFollowed = 10,
        Offered = 21,
        Ready = 22,
        Trustee = 23,
        Offline = 24,
        Back = 25,
        Vote = 26,
        KongChoice = 27,
        Points = 29,
    }

    const int ReadyButton = 10;

    readonly HashSet<Seat> notedReady = [];

    SRI? notes;

    void NoteDeal()
    {
        if (!room.HasPeople)
            return;
        notes = new SRI
        {
            Rb = new()
            {
                Hid = room.Id,
                Cid = room.Category,
                Did = Dealer.Uid,
                Rn = Place.Number,
                On = wall.Size,
                Oid = seats.Find(seat => seat.Uid == room.Owner)?.Wind ?? Dealer.Wind,
                Tn = room.Config.Int("roundNum", 1),
            },
        };
        notes.Rb.Din.Add([board.Dice.First, board.Dice.Second]);
        if (board.Indicator is { } shown)
            notes.Rb.Gid.Add(shown.Cid);
        notes.Rb.Gid.AddRange(board.Wild);
        notes.Rb.Sfl[2] = rules.MaxWin;
        NoteHands();
    }

    /// <summary>Records the starting hands. Called again after the tile exchange, since a replay begins after it.</summary>
    void NoteHands()
    {
        if (notes is null)
            return;
        notes.Rb.Rmn = wall.Remaining;
        notes.Rb.Pl.Clear();
        foreach (var seat in seats)
        {
            notes.Rb.Pl.Add(
                new SimP
                {
                    Dw = seat.Wind,
                    Pt = seat.Player.Points,
                    Uid = seat.Uid,
                }
            );
            notes.Rb.Hif[seat.Wind] = Tiles(seat.Hand.OrderBy(wall.LeftAs));
            if (seat.SetAside == 0)
                continue;
            if (rules.SetAside == Tile.Bit(Tile.Red))
                notes.Rb.Rdn[seat.Wind] = seat.SetAside;
            else
                notes.Rb.Fif[seat.Wind] = Tiles(seat.River.Select(tile => tile.Piece).Where(piece => piece != board.Indicator));
        }
    }

    static SimC Tiles(IEnumerable<Piece> pieces)
    {
        var tiles = new SimC();
        tiles.Sid.AddRange(pieces.Select(piece => piece.Sid));
        return tiles;
    }

    void NoteStep(Seat seat, int what, int tile = 0, int count = 0, SimPK? meld = null) =>
        notes?.Hi.Add(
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

    void NoteDraw(Seat seat, Piece piece) => NoteStep(seat, (int)Act.Turn, piece.Sid, wall.Remaining);

    void NoteDiscard(Seat seat, Piece piece) =>
        NoteStep(seat, PutDown, piece.Sid, Tile.IsIn(piece.Cid, rules.SetAside) ? seat.SetAside : 0);

    void NotePass(Seat seat) => NoteStep(seat, (int)Act.Pass);

    void NoteWin(Seat seat, Act how) => NoteStep(seat, (int)how);

    void NoteOffer(Question question) => Note(question.Seat.Player, Happening.Offered, [.. question.Offers.Select(offer => (int)offer)]);

    /// <summary>Records an event of a player, while the round runs.</summary>
    public void Note(Player player, Happening what, params int[] values)
    {
        if (notes is not null && !IsOver && board.SeatOf(player) is { } seat)
            notes.Hi.Add(
                new SimHnd
                {
                    Up = seat.Wind,
                    Ht = TableStep,
                    Os = new() { Lt = (int)what, Sl = { values } },
                }
            );
    }

    /// <summary>Only a change is recorded.</summary>
    void NoteReady(Seat seat, bool waits)
    {
        if (waits ? notedReady.Add(seat) : notedReady.Remove(seat))
            Note(seat.Player, Happening.Ready, ReadyButton, waits ? 1 : 0);
    }

    void NoteMeld(Seat seat, TableMeld meld)
    {
        if (notes is null)
            return;
        var own = meld.Tiles.Where(tile => tile.Giver == seat).Select(tile => tile.Piece.Sid).ToArray();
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
        NoteStep(seat, (int)what, meld: tiles);
    }

    PlayedRound Recorded()
    {
        notes!.Re = result;
        notes.Fi = result!.FinalInfo;
        var coins = new Game_Coin_Record
        {
            BeanDeskRoundItemInfo = result.BeanDeskRoundItemInfo,
            BeanDeskSCMJRoundItemInfo = result.BeanDeskSCMJRoundItemInfo,
        };
        coins.PartnerListInfo.AddRange(seats.Select(Partner));
        return new PlayedRound(
            Place.Battle,
            Place.Number,
            room.Id,
            (int)room.Kind,
            room.Category,
            room.Config.Int("serverId"),
            room.Owner,
            startedAt,
            room.Loop.Now,
            room.Config.Text(),
            room.FanConfig,
            [.. seats.Select(seat => Played(seat) with { Journal = StoredJournal(seat) })],
            notes.ToByteArray(),
            room.Kind == RoomKind.Coin ? coins.ToByteArray() : []
        );
    }

    /// <summary>Each seat's journal is stored separately, since its entries and amounts depend on the viewer.</summary>
    byte[] StoredJournal(Seat seat) =>
        room.Kind == RoomKind.Coin ? new Game_Coin_Record { JournalAccountInfoList = { Journal(seat) } }.ToByteArray() : [];

    PlayedSeat Played(Seat seat) =>
        seat.BestWin is { } best
            ? new PlayedSeat(
                seat.Uid,
                Income(seat),
                true,
                best.Worth.Total,
                ProfileFan(best.Worth),
                board.Wild,
                best.Tile.Cid,
                seat.BestHand
            )
            : new PlayedSeat(seat.Uid, Income(seat), false);

    /// <summary>A profile reads pattern 0 as "never won", so the types that name no pattern get seven pairs or the plain win.</summary>
    static int ProfileFan(Verdict worth)
    {
        const int PlainWin = 2,
            SevenPairs = 6;
        return worth.MainFan != 0 ? worth.MainFan
            : worth.Factor("SevenPair") > 0 ? SevenPairs
            : PlainWin;
    }

    /// <summary>The hand with its winning tile, as a profile shows it. Each meld is two numbers: its kind and its lowest tile.</summary>
    static string ProfileHand(Seat seat, Piece winning) =>
        new JsonObject
        {
            ["handCardList"] = new JsonArray([.. seat.Hand.Union([winning]).Select(piece => (JsonNode)piece.Cid)]),
            ["fuuroList"] = new JsonArray([.. seat.Melds.SelectMany(meld => (JsonNode[])[(int)meld.Kind, meld.ForRules.Cid])]),
        }.ToJsonString();
}

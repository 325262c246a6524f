using Google.Protobuf;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Makes the stored record of a finished round.</summary>
sealed class RoundArchive(Room room, Board board, TableInfo info, Ledger ledger, ScoreJournal journal, Replay replay)
{
    public PlayedRound Record(Push_Desk_RoundEndInfo result)
    {
        var coins = new Game_Coin_Record
        {
            BeanDeskRoundItemInfo = result.BeanDeskRoundItemInfo,
            BeanDeskSCMJRoundItemInfo = result.BeanDeskSCMJRoundItemInfo,
            PartnerListInfo = { info.Partners },
        };
        return new PlayedRound(
            board.Place.Battle,
            board.Place.Number,
            room.Id,
            (int)room.Kind,
            room.Category,
            room.ServerId,
            room.Owner,
            board.StartedAt,
            room.Loop.Now,
            room.HomeConfig,
            room.FanConfig,
            [.. board.Seats.Select(seat => Played(seat) with { Journal = StoredJournal(seat) })],
            replay.Finish(result),
            room.Kind == RoomKind.Coin ? coins.ToByteArray() : []
        );
    }

    /// <summary>Each seat's journal is stored separately, since its entries and amounts depend on the viewer.</summary>
    byte[] StoredJournal(Seat seat) =>
        room.Kind == RoomKind.Coin ? new Game_Coin_Record { JournalAccountInfoList = { journal.Entries(seat) } }.ToByteArray() : [];

    PlayedSeat Played(Seat seat) =>
        seat.BestWin is { } best
            ? new PlayedSeat(
                seat.Uid,
                ledger.Income(seat),
                true,
                best.Worth.Total,
                ProfileFan(best.Worth),
                board.Wild,
                best.Tile.Cid,
                seat.BestHand
            )
            : new PlayedSeat(seat.Uid, ledger.Income(seat), false);

    /// <summary>A profile reads pattern 0 as "never won", so the types that name no pattern get seven pairs or the plain win.</summary>
    static int ProfileFan(Verdict worth) =>
        worth.MainFan != 0 ? worth.MainFan
        : worth.IsSevenPairs ? (int)YakuType.QiXiaoDui
        : (int)YakuType.PingHu;
}

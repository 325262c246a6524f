using System.Text.Json.Nodes;
using Google.Protobuf;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The stored record of a round.</summary>
sealed partial class Round
{
    PlayedRound Recorded()
    {
        var coins = new Game_Coin_Record
        {
            BeanDeskRoundItemInfo = result!.BeanDeskRoundItemInfo,
            BeanDeskSCMJRoundItemInfo = result.BeanDeskSCMJRoundItemInfo,
        };
        coins.PartnerListInfo.AddRange(info.Partners);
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
            Replay.Finish(result),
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

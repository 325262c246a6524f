/*
 * Translates the live state of the room and the board into protocol messages. Each property or
 * method builds a new message when it is asked, so callers get the state of that moment and may
 * alter what they receive, as TableSnapshot does when it hides the others' missing suits. The
 * larger descriptions are put together from the same board, its wall and ToProtocol.
 */
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Describes a round's table in the protocol's terms, for the deal, the draws and a reconnect.</summary>
sealed class TableInfo(Room room, Board board)
{
    // The protocol's numbers for the state of a round.
    const int Running = 2,
        Settled = 3;

    public Bean_Desk_DiceInfo Dice => new() { Point1 = board.Dice.First, Point2 = board.Dice.Second };

    public Bean_Desk_DeskInfo Desk =>
        new()
        {
            HomeId = room.Id,
            Status = (int)room.State,
            HomeType = (int)room.Kind,
        };

    /// <summary>
    /// The round's number goes out twice, as RoundNum and as RoundId; the status depends only on
    /// whether the board is over.
    /// </summary>
    public Bean_Desk_RoundInfo Round =>
        new()
        {
            DealerUid = board.Dealer.Uid,
            RoundNum = board.Place.Number,
            BenNum = board.Place.KeptDeals,
            RoundStatus = board.IsOver ? Settled : Running,
            BattleId = board.Place.Battle,
            RoundId = board.Place.Number,
        };

    /// <summary>
    /// Evaluated lazily, in seat order, so the dealer comes first.
    /// </summary>
    public IEnumerable<Bean_Desk_PartnerInfo> Partners => board.Seats.Select(Partner);

    /// <summary>
    /// Coins are reported as 0 in friend rooms. The recharge time is sent in whole seconds, rounded
    /// down, and only while the player is recharging: 12,900 ms left gives 12, and a deadline
    /// already past gives 0. The missing suit is not hidden here; a caller must do that while suits
    /// are still being named.
    /// </summary>
    public Bean_Desk_PartnerInfo Partner(Seat seat) =>
        new()
        {
            Uid = seat.Uid,
            DoorWind = seat.Wind,
            PointNum = seat.Player.Points,
            AvtarUrl = seat.Player.Persona.Avatar,
            Nickname = seat.Player.Persona.Nickname,
            Coin = room.Kind == RoomKind.Friend ? 0 : room.Held(seat.Player),
            Sex = seat.Player.Persona.Sex,
            ClAvatar = seat.Player.Persona.Frame,
            Area = Persona.Area,
            IsTrust = seat.Player.IsOnAutoPlay,
            ShortCard = seat.MissingSuit,
            BrokenStatus = (int)seat.Credit,
            InvestTime = seat.Credit == Credit.Recharging ? (int)(Math.Max(0, seat.RechargeUntil - room.Loop.Uptime) / 1000) : 0,
        };

    /// <summary>
    /// The indicator's details are filled in only if a tile was turned up; otherwise GhostTipInfo
    /// stays unset.
    /// </summary>
    public Bean_Desk_Wallnfo Wall()
    {
        var wall = board.Wall;
        var info = new Bean_Desk_Wallnfo
        {
            RemainCardNum = wall.Remaining,
            OriginCardNum = wall.Size,
            DiceInfo = Dice,
            KongCount = wall.Replacements,
        };
        info.GhostList.AddRange(board.Wild);
        if (board.Indicator is { } shown)
            info.GhostTipInfo = new()
            {
                Cid = shown.Cid,
                Type = ToProtocol.SuitOf(shown.Cid),
                Sid = shown.Sid,
                Wid = wall.LeftAs(shown),
            };
        return info;
    }

    /// <summary>
    /// Each seat gets an entry, even with an empty river, so the client can look up any player.
    /// </summary>
    public Bean_Desk_RiverInfo Rivers()
    {
        var info = new Bean_Desk_RiverInfo();
        foreach (var seat in board.Seats)
        {
            var river = new Bean_Desk_PartnerRiverInfo();
            foreach (var tile in seat.River)
                river.RiverCardList.Add(ToProtocol.Discard(tile, seat, board.Wall));
            info.PartnerRiverMap[seat.Uid] = river;
        }
        // The last discard is described separately, with the seat that made it; before the first
        // one the field stays unset.
        if (board.LastDiscard is { } last)
            info.LastRiverCardInfo = ToProtocol.Discard(last.Tile, last.Seat, board.Wall);
        return info;
    }

    /// <summary>The tile that is up for claims.</summary>
    public Bean_Card_RiverCardInfo Claimed(Claimable tile) => ToProtocol.Discard(new Discarded(tile.Piece, 0), tile.From, board.Wall);
}

using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Converts tiles, melds, hands and countdowns to protocol messages.</summary>
static class ToProtocol
{
    /// <summary>1 characters, 2 dots, 3 bamboo, 4 winds, 5 dragons, 6 flowers.</summary>
    public static int SuitOf(int cid) =>
        cid switch
        {
            < 30 => cid / 10 + 1,
            < 35 => 4,
            < 40 => 5,
            _ => 6,
        };

    public static Bean_Desk_CountdownTimeInfo Clock(int milliseconds) => new() { TotalCountdownTime = milliseconds };

    public static Bean_Card_HandCardInfo Tile(Piece piece, int leftAs, long uid) =>
        new()
        {
            Cid = piece.Cid,
            Type = SuitOf(piece.Cid),
            Sid = piece.Sid,
            Wid = leftAs,
            Uid = uid,
        };

    public static Bean_Desk_SelectCardId Choice(Piece piece) => new() { Cid = piece.Cid, Sid = piece.Sid };

    public static Bean_Desk_SelectCardInfo Choice(IEnumerable<Piece> group)
    {
        var info = new Bean_Desk_SelectCardInfo();
        info.SidList.AddRange(group.Select(Choice));
        return info;
    }

    public static Bean_Card_RiverCardInfo Discard(Discarded discard, Seat owner, Pile wall) =>
        new()
        {
            Cid = discard.Piece.Cid,
            Type = SuitOf(discard.Piece.Cid),
            Sid = discard.Piece.Sid,
            Wid = wall.LeftAs(discard.Piece),
            Uid = owner.Uid,
            Rid = discard.Number,
            Status = discard.TakenBy is null ? 0 : 1,
            PickupUid = discard.TakenBy?.Uid ?? 0,
        };

    public static Bean_Card_FuuroCardInfo Meld(TableMeld meld, Seat owner, Pile wall)
    {
        var info = new Bean_Card_FuuroCardInfo
        {
            Uid = owner.Uid,
            Type = (int)meld.Kind,
            // The client takes this tile out of the last river; an added kong takes none.
            PutdownSid = meld.Kind == MeldKind.AddedKong ? 0 : meld.Claimed?.Sid ?? 0,
            PutdownUid = meld.From.Uid,
        };
        foreach (var (piece, giver) in meld.Tiles)
            info.CardList.Add(Tile(piece, wall.LeftAs(piece), giver.Uid));
        return info;
    }

    public static Push_Desk_PartnerFuuroInfo Melds(Seat seat, Pile wall)
    {
        var info = new Push_Desk_PartnerFuuroInfo { Uid = seat.Uid };
        foreach (var meld in seat.Melds)
            info.FuuroCardInfo.Add(Meld(meld, seat, wall));
        return info;
    }

    /// <summary>The melds as the client stores them: a robbed kong stays a kong, and the client hides the robbed tile itself.</summary>
    public static Push_Desk_PartnerFuuroInfo MeldsAsLaid(Seat seat, Pile wall)
    {
        var info = Melds(seat, wall);
        for (var i = 0; i < seat.Melds.Count; i++)
            if (seat.Melds[i].Robbed is { } robbed)
            {
                info.FuuroCardInfo[i].Type = (int)MeldKind.AddedKong;
                info.FuuroCardInfo[i].PutdownSid = 0;
                info.FuuroCardInfo[i].CardList.Add(Tile(robbed, wall.LeftAs(robbed), seat.Uid));
            }
        return info;
    }

    /// <summary>
    /// A hand's public state: its wins and set-aside tiles. The concealed tiles are included only when it is open to the viewer.
    /// </summary>
    public static Bean_Card_HandCardLineInfo Hand(Seat seat, Pile wall, bool open)
    {
        var line = new Bean_Card_HandCardLineInfo
        {
            Uid = seat.Uid,
            WinIndex = seat.WinIndex,
            WinType = (int)seat.Ending,
            Maxscore = seat.BestWin?.Worth.Total ?? 0,
            // The client reads the one for dragons, the other for flowers.
            RedDragonCnt = seat.SetAside,
            FlowerCount = seat.SetAside,
        };
        if (open)
        {
            line.CardId = seat.Advice;
            foreach (var piece in seat.Hand)
                line.HandCardMap[piece.Sid] = Tile(piece, wall.LeftAs(piece), seat.Uid);
        }
        foreach (var won in seat.Won)
            line.WinCardMap[won.Piece.Sid] = Won(won, wall);
        return line;
    }

    /// <summary>A tile that was won on. The client keeps it, and takes a marked one away from the robbed kong whenever it redraws the table.</summary>
    public static Bean_Card_HandCardInfo Won(WonTile won, Pile wall)
    {
        var tile = Tile(won.Piece, wall.LeftAs(won.Piece), won.From.Uid);
        tile.MoreData = won.RobbedKong ? 1 : 0;
        return tile;
    }

    /// <summary>Whether the player is on auto-play.</summary>
    public static PbMessage AutoPlay(Player player) =>
        new()
        {
            PushDeskPlayerInfo = new()
            {
                IsTrust = player.IsOnAutoPlay,
                PartnerInfo = new() { Uid = player.Uid, IsTrust = player.IsOnAutoPlay },
            },
        };

    /// <summary>What a payment of the score flow is in: 1 for beans, 0 for coins or points.</summary>
    public static int Currency(GameRules rules) => rules.PaysInBeans ? 1 : 0;

    /// <summary>Clamps an amount for the protocol's older 32-bit fields; 64-bit fields exist beside them where it matters.</summary>
    public static int Narrow(long amount) => (int)Math.Clamp(amount, int.MinValue, int.MaxValue);

    /// <summary>The breakdown of a win's value. Factor names match the message's field names.</summary>
    public static Bean_Desk_BaseMultiInfo Worth(Verdict win)
    {
        var info = new Bean_Desk_BaseMultiInfo { TotalBaseMulti = win.Total, FanName = Pattern.Find(win.MainFan)?.Name ?? "" };
        foreach (var (name, value) in win.Factors)
            if (MessageField.Find<Bean_Desk_BaseMultiInfo>(name) is { } field)
                field.SetValue(info, value);
        info.AllFanDetail.AddRange(win.Fans.Select(Fan));
        return info;
    }

    public static Bean_Desk_PerFanDetail Fan(Fan fan) =>
        new()
        {
            FanType = fan.Id,
            Point = fan.Point,
            FanCount = fan.Count,
        };

    public static Bean_Desk_SimpleMultiInfo Summary(Verdict worth)
    {
        var info = new Bean_Desk_SimpleMultiInfo
        {
            TotalBaseMulti = worth.Total,
            FanType = worth.MainFan,
            MaxWin = worth.Capped,
        };
        foreach (var (name, value) in worth.Factors)
            if (MessageField.Find<Bean_Desk_SimpleMultiInfo>(name) is { } field)
                field.SetValue(info, value);
        info.AllFanDetail.AddRange(worth.Fans.Select(Fan));
        return info;
    }
}

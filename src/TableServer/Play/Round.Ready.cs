using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The ready-hand analysis that goes to a player after every change of his hand, and to nobody else.</summary>
sealed partial class Round
{
    /// <summary>For a hand with one tile too many: what each discard would leave it waiting on.</summary>
    void TellReadiness(Seat seat)
    {
        if (seat.Player.IsRobot)
            return;
        Tell(seat, Readiness(seat));
    }

    /// <summary>For a hand after its discard: what it waits on now.</summary>
    void TellWaits(Seat seat)
    {
        if (seat.Player.IsRobot)
            return;
        var waits = Waits(seat);
        NoteReady(seat, waits.TingListMap.ContainsKey(0) || waits.TingAllInfoMap.ContainsKey(0));
        Tell(seat, waits);
    }

    void Tell(Seat seat, Bean_Desk_HandCardTingInfo info) =>
        room.Tell(seat.Player, new() { PushDeskHandCardTingInfo = new() { BeanDeskHandCardTingInfo = info } });

    Bean_Desk_HandCardTingInfo Readiness(Seat seat)
    {
        var info = new Bean_Desk_HandCardTingInfo { UpdateType = UpdateType(seat) };
        if (seat.IsLocked)
            return info;
        var ready = judge.ReadyDiscards(seat.Holding(keptDeals: KeptDeals(seat)));
        if (ready.Count == 0)
            return info;
        var unseen = Unseen(seat);
        foreach (var (cid, waits) in ready)
            Add(info, cid, waits, unseen);
        return info;
    }

    /// <param name="seat">Whose hand.</param>
    /// <param name="without">A tile that does not count yet.</param>
    Bean_Desk_HandCardTingInfo Waits(Seat seat, Piece? without = null)
    {
        var info = new Bean_Desk_HandCardTingInfo { IsLastTing = true, UpdateType = UpdateType(seat) };
        if (seat.IsOut)
            return info; // whoever has left the round waits for nothing
        var waits = judge.Waits(seat.Holding(without, KeptDeals(seat)));
        if (waits.Count > 0)
            Add(info, 0, waits, Unseen(seat));
        return info;
    }

    /// <summary>2 keeps the panel open: in the crazy types a winner likes to watch what else he may win on.</summary>
    int UpdateType(Seat seat) => rules.Family == Family.Crazy && seat.Won.Count > 0 ? 2 : 0;

    void Add(Bean_Desk_HandCardTingInfo info, int discard, IReadOnlyList<Wait> waits, int[] unseen)
    {
        var list = new Bean_Card_Ting_List();
        foreach (var wait in waits)
        {
            var entry = new Bean_Card_TingInfo
            {
                Cid = wait.Cid,
                RemainCount = unseen[wait.Cid],
                Multi = wait.Total,
            };
            entry.AllFanDetail.AddRange(
                wait.Fans.Select(fan => new Bean_Desk_PerFanDetail
                {
                    FanType = fan.Id,
                    Point = fan.Point,
                    FanCount = fan.Count,
                })
            );
            list.BeanCardTingInfo.Add(entry);
        }
        if (waits.Count < judge.DrawableKinds)
        {
            info.TingListMap[discard] = list;
            return;
        }
        info.TingAllListMap[discard] = list;
        info.TingAllInfoMap[discard] = new()
        {
            MinMulti = waits.Min(wait => wait.Total),
            MaxMulti = waits.Max(wait => wait.Total),
            AllCount = list.BeanCardTingInfo.Sum(entry => entry.RemainCount),
        };
    }

    public (Round, string, IDictionary<int, int>)? CheckWaits(Player player, int discard)
    {
        var seat = SeatOf(player)!;
        // With a tile too many and none named, the client means the one just drawn.
        Piece? gone =
            discard == 0
                ? seat.MustDiscard
                    ? seat.Hand.MaxBy(wall.LeftAs)
                    : null
                : seat.Hand.Exists(piece => piece.Cid == discard)
                    ? seat.Hand.Find(piece => piece.Cid == discard)
                    : null;
        var holding = seat.Holding(gone);
        if (holding.Concealed.Count % 3 != 1)
            return null;
        var left = judge.Waits(holding).ToDictionary(wait => wait.Cid, wait => WallTiles.Count(piece => piece.Cid == wait.Cid));
        return (this, string.Concat(holding.Concealed.Select(cid => $"_{cid}")), left);
    }

    /// <summary>What the tile counter must show: it does not count the open hands of others.</summary>
    public int[] Unseen(long uid) => Unseen(seats.First(seat => seat.Uid == uid), seesOpenHands: false);

    /// <summary>Copies of each kind that a player cannot see anywhere; the wall may hold fewer.</summary>
    int[] Unseen(Seat viewer, bool seesOpenHands = true)
    {
        var counts = new int[Tile.Kinds];
        foreach (var piece in wall.Order)
            counts[piece.Cid]++;
        var seen = new HashSet<int>();
        void See(Piece piece)
        {
            if (seen.Add(piece.Sid))
                counts[piece.Cid]--;
        }
        foreach (var seat in seats)
        {
            if (seat == viewer || seesOpenHands && seat.OpenHand > 1)
                seat.Hand.ForEach(See);
            foreach (var meld in seat.Melds)
            foreach (var tile in meld.Tiles)
                See(tile.Piece);
            foreach (var tile in seat.River)
                See(tile.Piece);
            foreach (var won in seat.Won)
                See(won.Piece);
        }
        return counts;
    }
}
